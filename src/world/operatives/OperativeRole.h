#pragma once

// An operative's place in the level's team. Only the main one has a tray; what helpers fetch lands on it.
enum class OperativeRole { Main, Helper1, Helper2, Helper3 };
