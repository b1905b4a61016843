/*
 * Names the kinds of bonus as a scoped enum.
 */
#pragma once

enum class BonusType { Critter, AllClean, FullOrder, Combo, QuickService, InARow, MultiOrder, TipForOrder };
