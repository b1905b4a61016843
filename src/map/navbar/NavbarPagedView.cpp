#include "map/navbar/NavbarPagedView.h"

#include "core/M.h"
#include "data/profile/PlayerProfile.h"
#include "engine/data/Class.h"
#include "engine/widgets/Canvas.h"
#include "map/chapters/ChapterPopup.h"
#include "map/overview/MapMenu.h"
#include "map/overview/Route.h"
#include "ui/UIManager.h"

template class Registered<NavbarPagedView>;

void NavbarPagedView::OnCreated() {
    PagedView::OnCreated();
    if (nextButton) nextButton->onClick.Set(this, &NavbarPagedView::OnNextClick);
}

// Half a page to either side is shown too, for the movement of this frame is still to come.
void NavbarPagedView::OnAfterFrame() {
    const Rect opening = Viewport()->WorldBounds();
    for (const Object* page : Pages()) {
        const bool isNear = std::abs(page->WorldBounds().Center().x - opening.Center().x) < 1.5f * opening.Size().x;
        for (const Object* row : page->Children())
            if (Canvas* const canvas = row->Get<Canvas>()) canvas->SetEnabled(isNear);
    }
}

void NavbarPagedView::UpdateButtons() {
    PagedView::UpdateButtons();
    if (nextButton && LeadsToNextEpisode()) nextButton->object->SetActive(true);
}

bool NavbarPagedView::LeadsToNextEpisode() const {
    return PageCount() > 0 && CurrentPage() == PageCount() - 1 && Route::GoesByEpisode() &&
           M::PP()->NextEpisodeAvaliable();
}

void NavbarPagedView::OnNextClick() {
    if (!LeadsToNextEpisode()) return NextPage();
    M::UI()->chapterPopup->Open();
    M::UI()->chapterPopup->ActivateNextEpisode();
    MapMenu::StopNotification(nullptr, M::UI()->mapMenu->chapterNotification);
}
