#include "map/overview/LevelMenuBackground.h"

#include "core/M.h"
#include "core/MainManager.h"
#include "engine/animators/Animator.h"
#include "engine/data/Class.h"
#include "input/SelectableObject.h"
#include "map/overview/MapManager.h"
#include "map/overview/MapMenu.h"
#include "ui/UIManager.h"

template class Registered<LevelMenuBackground>;

void LevelMenuBackground::Init(ContentType sourceContent) {
    MenuBackground::Init(sourceContent);
    if (transitionAnimator && !M::MM()->IsLoadingScene()) transitionAnimator->Play("Uncover");  // there is no curtain
    M::UI()->mapManager->Init();
    M::UI()->mapMenu->AddSlotsToView(object->FindAllBelow<SelectableObject>(Reach::Everything));
}
