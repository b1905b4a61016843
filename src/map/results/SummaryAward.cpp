/*
 * Shows one award of the summary and animates its winning. Prepare puts every widget into its
 * starting look, Fill raises the icon in real time, and a full share ends in Land with its
 * animation and sound.
 */
#include "map/results/SummaryAward.h"

#include "core/M.h"
#include "engine/animators/Animator.h"
#include "engine/base/Strings.h"
#include "engine/data/Class.h"
#include "engine/tweens/Tweens.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Text.h"
#include "presentation/audio/AudioManager.h"

template class Registered<SummaryAward>;

namespace {

constexpr float UNFINISHED_ALPHA = .85f;  // so that a star that is nearly full is not taken for a won one

}  // namespace

void SummaryAward::Describe(Class<SummaryAward>& table) {
    table.Field<&SummaryAward::icon>();
    table.Field<&SummaryAward::lockIcon>();
    table.Field<&SummaryAward::waitingPrize>();
    table.Field<&SummaryAward::takenPrize>();
    table.Field<&SummaryAward::thresholdText>();
    table.Field<&SummaryAward::sound>();
    table.Field<&SummaryAward::fillTime>();
}

void SummaryAward::Prepare(Look look) {
    // A tween from an earlier showing would go on writing the fill and might still call Land on
    // the new look.
    Tweens::Stop(object);
    Needed(object->Get<Animator>()).Rebind();
    icon->sprite = std::move(look.sprite);
    icon->fillAmount = look.held ? 1 : 0;
    icon->color.a = 1;
    lockIcon->SetActive(look.locked);
    thresholdText->object->Parent()->SetActive(look.threshold.has_value());
    thresholdText->SetText(ToText(look.threshold.value_or(0)));
    SetPrize(look.prize);
}

void SummaryAward::Fill(float share) {
    // Nothing to fill leaves the state from Prepare, so a held award stays full.
    if (share <= 0) return;
    TweenOptions rising{.seconds = fillTime, .ease = share < 1 ? Ease::OutQuad : Ease::Linear, .realTime = true};
    // Only a full share lands: .8 stops there, dimmed and silent.
    if (share >= 1) rising.onEnd = [this] { Land(); };
    icon->color.a = share < 1 ? UNFINISHED_ALPHA : 1;
    Tweens::Value(
        object, 0, share, [this](float amount) { icon->fillAmount = amount; }, std::move(rising));
}

void SummaryAward::Land() {
    // Set here as well, so that Land also works without a Fill before it.
    icon->fillAmount = 1;
    Needed(object->Get<Animator>()).SetTrigger("Land");
    M::AM()->PlaySound(sound, object);
}

void SummaryAward::SetPrize(Prize prize) {
    waitingPrize->SetActive(prize == Prize::Waiting);
    takenPrize->SetActive(prize == Prize::Taken);
}
