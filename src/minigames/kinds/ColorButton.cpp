#include "minigames/kinds/ColorButton.h"

#include "engine/data/Class.h"
#include "engine/tweens/Tweens.h"

template class Registered<ColorButton>;

void ColorButton::Describe(Class<ColorButton>& table) {
    table.Field<&ColorButton::colorType>();
    table.Field<&ColorButton::placeHolder>();
}

void ColorButton::ShowMarker(float fadeSeconds) const {
    if (!placeHolder) return;
    Tweens::Stop(placeHolder, TweenKind::Fade);
    Tweens::Fade(placeHolder, 1, {.seconds = fadeSeconds, .realTime = true});
}

void ColorButton::HideMarker(float delay, float fadeSeconds) const {
    if (placeHolder) Tweens::Fade(placeHolder, 0, {.seconds = fadeSeconds, .delay = delay, .realTime = true});
}
