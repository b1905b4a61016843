/*
 * Keeps a fill share between 0 and 1 that presses raise and time lowers, and shows it as the scale
 * of an object. Reaching 1 freezes the share, which stops both the shrinking and further presses,
 * so the delayed finish is started only once.
 */
#include "minigames/kinds/MinigamePUMP.h"

#include "core/M.h"
#include "engine/base/Time.h"
#include "engine/data/Class.h"
#include "presentation/feedback/VFXManager.h"

template class Registered<MinigamePUMP>;

void MinigamePUMP::Describe(Class<MinigamePUMP>& table) {
    table.Base<Minigame>();
    table.Field<&MinigamePUMP::fillObject>();
    table.Field<&MinigamePUMP::fillPercentPerPush>();
    table.Field<&MinigamePUMP::dropPercentPerSecond>();
    table.Field<&MinigamePUMP::textInstructionsObject>();
}

void MinigamePUMP::OnStart() {
    // Remembered on the first start only: the next line scales the object to nothing, and a later
    // start would read that as its full size.
    if (!_fullScale) _fullScale = fillObject->Scale();
    SetFill(0);
    if (textInstructionsObject) textInstructionsObject->SetActive(true);
    Minigame::OnStart();
}

void MinigamePUMP::OnUpdate(float) {
    if (_fill < 1) SetFill(_fill - dropPercentPerSecond / 100 * Time::Delta());
}

void MinigamePUMP::OnButtonDown(MinigameElementButton*) {
    if (_fill >= 1) return;
    SetFill(_fill + fillPercentPerPush / 100);
    onClickEvent.Raise(object);
    if (textInstructionsObject) M::VFX()->DoPulse(textInstructionsObject, .5f, {-.25f, -.25f});
    if (_fill < 1) return;
    if (textInstructionsObject) textInstructionsObject->SetActive(false);
    StartRoutine(OnMinigameFinishWithDelay());
}

void MinigamePUMP::SetFill(float share) {
    constexpr float ROUNDING = 1e-4f;  // of ten presses of a tenth
    // Anything above .9999 becomes exactly 1, so the comparisons with 1 elsewhere are reliable.
    _fill = share > 1 - ROUNDING ? 1 : std::max(share, 0.f);
    fillObject->SetScale(*_fullScale * _fill);
}
