#pragma once

// The parts of a level, in the order in which they are played.
enum class TimelineType { None, Intro, Gameplay, Outro, Summary };
