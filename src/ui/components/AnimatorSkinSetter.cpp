/*
 * On being enabled, checks that the configuration lists the skin type, then hands the matching
 * controller to the animator beside it.
 */
#include "ui/components/AnimatorSkinSetter.h"

#include "core/M.h"
#include "core/MainManager.h"
#include "core/config/ConfigManager.h"
#include "engine/animators/Animator.h"
#include "engine/data/Class.h"
#include "world/actors/AnimatorConfig.h"

template class Registered<AnimatorSkinSetter>;

void AnimatorSkinSetter::Describe(Class<AnimatorSkinSetter>& table) { table.Field<&AnimatorSkinSetter::skinType>(); }

void AnimatorSkinSetter::OnEnabled() {
    auto* const animator = object->Get<Animator>();
    // Without an animator the flag stays unset, so a later enabling tries again; with one, the
    // single attempt is spent even if no controller turns up below.
    if (!animator || std::exchange(_skinned, true)) return;
    const AnimatorConfig* const config = M::CFG() ? M::CFG()->animatorConfig.Get() : nullptr;
    if (!config || !config->animatorSkins.contains(skinType)) return;
    if (auto controller = M::MM()->GetAnimatorController(skinType)) animator->SetController(std::move(controller));
}
