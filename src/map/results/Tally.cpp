/*
 * Shows a whole number at once or counts to it with a tween. Both ways end a running count first,
 * which would otherwise overwrite the new value.
 */
#include "map/results/Tally.h"

#include "engine/base/Strings.h"
#include "engine/data/Class.h"
#include "engine/tweens/Tweens.h"
#include "engine/widgets/Text.h"

template class Registered<Tally>;

void Tally::Describe(Class<Tally>& table) {
    table.Field<&Tally::label>();
    table.Field<&Tally::icon>();
}

void Tally::Show(int value) {
    Tweens::Stop(object, TweenKind::Value);
    Write(value);
}

// The tween gives only the share of the way: a float would round a large balance.
void Tally::CountTo(int value, float seconds) {
    Tweens::Stop(object, TweenKind::Value);
    // Halfway from 100 to 200 it writes 150. Working in double also keeps the difference of two
    // large numbers from overflowing.
    const auto step = [this, from = _value, value](double share) { Write(from + (1. * value - from) * share); };
    Tweens::Value(object, 0, 1, step, {.seconds = seconds, .ease = Ease::Linear, .realTime = true});
}

void Tally::Bump() { Tweens::PunchScale(icon, {.35f, .35f}, {.seconds = .4f, .realTime = true}); }

void Tally::Write(int value) {
    _value = value;
    label->SetText(ToText(value));
}
