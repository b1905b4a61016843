#pragma once

// What is in this folder runs twice: whole in the optimised program, and as a short sample under the sanitizers.
#ifdef MARRAM_LONG_PLAYS
constexpr bool LONG_PLAYS = true;
#else
constexpr bool LONG_PLAYS = false;
#endif
