#include "ui/MenuBackground.h"

#include "core/M.h"
#include "engine/animators/Animator.h"
#include "engine/data/Class.h"
#include "engine/scene/Scenes.h"
#include "ui/UIManager.h"
#include "ui/menus/MainMenu.h"

template class Registered<MenuBackground>;

void MenuBackground::Describe(Class<MenuBackground>& table) {
    table.Field<&MenuBackground::contentType>();
    table.Field<&MenuBackground::transitionAnimator>();
}

void MenuBackground::Init(ContentType) {
    if (transitionAnimator && Scenes::Find<MainMenu>()) transitionAnimator->SetTrigger("set_scale");
}

void MenuBackground::OnFirstFrame() {
    if (!M::MM()) return Scenes::Restart();  // its scene was started on its own
    M::UI()->AddBackground(contentType, this);
    object->SetActive(false);
}
