#include "ui/Popup.h"

#include "core/EventManager.h"
#include "core/M.h"
#include "core/MainManager.h"
#include "engine/animators/Animator.h"
#include "engine/data/Class.h"
#include "engine/widgets/Canvas.h"
#include "engine/widgets/FadeGroup.h"
#include "engine/widgets/controls/Button.h"
#include "input/DoublePress.h"
#include "input/tutorials/UITutorialSequence.h"
#include "level/LevelManager.h"
#include "level/hints/HintManager.h"
#include "meta/economy/CurrencyCanvas.h"
#include "ui/UIManager.h"
#include "ui/components/SoftDim.h"
#include "ui/widgets/Text.h"

template class Registered<Popup>;

namespace {

constexpr ContentType LEVEL_CONTENTS[] = {ContentType::GamePlay, ContentType::Episodes, ContentType::CutsceneIntro,
                                          ContentType::CutsceneOutro, ContentType::CutsceneCredits};

}  // namespace

void Popup::Describe(Class<Popup>& table) {
    table.Base<InputView>();
    table.Field<&Popup::showPopupDim>();
    table.Field<&Popup::pauseGame>();
    table.Field<&Popup::blockGameplayControl>();
    table.Field<&Popup::playGenericPopupSound>();
    table.Field<&Popup::header>();
    table.Field<&Popup::systemMessageText>();
    table.Field<&Popup::returnButton>();
    table.Field<&Popup::closeButton>();
    table.Field<&Popup::objectsToActivateOnSwitch>();
    table.Operation("Open", [](Popup& popup) { popup.Open(); });
    table.Operation("Close", [](Popup& popup) { popup.Close(); });
    table.Operation("Return", &Popup::Return);
    table.Operation("OnOpenAnimationFinish", &Popup::OnOpenAnimationFinish);
    table.Operation("OnAnimationFinish", &Popup::OnAnimationFinish);
    table.Operation("OnPopupClosed", &Popup::OnPopupClosed);
    table.Operation("OnPopupShow", &Popup::OnPopupShow);
    table.Operation("OnClose", &Popup::OnClose);
}

void Popup::Init() {
    FindParts();
    InputView::Init();
    isOpen = false;
    if (animator && IsVisible()) {
        animator->Rebind();
        animator->SetTrigger("Reset");
    }
    if (animator) animator->SetEnabled(false);
    Hide();
    if (systemMessageText) systemMessageText->SetKey("");
    for (Object* switched : objectsToActivateOnSwitch)
        if (switched) switched->SetActive(false);
}

void Popup::Open() {
    OnAnimationFinish();  // of a closing that is still seen
    if (!isOpen) {
        isOpen = true;
        Show();
        if (animator) {
            animator->SetEnabled(true);
            animator->Rebind();
            animator->SetTrigger("InState");
        }
    }
    if (pauseGame) PauseLevel();
    M::UI()->RegisterOpenPopup(this);
    if (showPopupDim) ShowPopupDim();
    M::EM()->OnPopupShow(this);  // last, as whoever hears of it may close it
}

void Popup::Close() {
    if (isOpen) {
        M::HM()->EnableHints();
        if (animator) animator->SetTrigger("OutState");
    }
    M::EM()->OnPopupHide(this);
    GiveWay();
    OnClose();
}

void Popup::Close(bool instant) {
    if (!instant) return Close();
    if (IsListed()) GiveWay();
    OnAnimationFinish();
}

void Popup::GiveWay() {
    if (pauseGame && !IsAnotherPausing()) M::LM()->PauseGame(true);
    RemoveFromOpenPopups();
    M::UI()->UpdatePopupDim();
}

void Popup::Return() { Close(); }

bool Popup::Escape() {
    Close();
    return true;
}

void Popup::SetOnTop() {
    int highest = object->SiblingIndex();
    for (const Popup* open : M::UI()->openPopups)
        if (open && open->object->Parent() == object->Parent())
            highest = std::max(highest, open->object->SiblingIndex());
    object->SetSiblingIndex(highest);
}

bool Popup::IsVisible() const { return canvas && canvas->IsEnabled(); }

bool Popup::IsListed() const { return std::ranges::count(M::UI()->openPopups, this) > 0; }

bool Popup::IsInFront() const { return IsVisible() && IsListed() && M::UI()->openPopups.back() == this; }

void Popup::CloseIfListed() {
    if (IsListed()) Close();
}

void Popup::Show() {
    FindParts();
    canvas->SetEnabled(true);
    _group->takesPointers = true;
    if (blockGameplayControl) Deafen(DoublePress::SECONDS);
    M::HM()->DisableHints();
    for (UITutorialSequence* sequence : object->GetAll<UITutorialSequence>())
        if (sequence->IsEnabled()) sequence->Initialize();
}

void Popup::Hide() {
    FindParts();
    M::HM()->EnableHints();
    canvas->SetEnabled(false);
    for (UITutorialSequence* sequence : object->GetAll<UITutorialSequence>()) sequence->Disable();
}

void Popup::ShowPopupDim() {
    M::UI()->UpdatePopupDim();
    SoftDim::SetShown(*M::UI()->popupDim, true);
}

void Popup::RemoveFromOpenPopups() {
    std::erase(M::UI()->openPopups, this);
    if (_group) _group->takesPointers = false;
    ReturnToPreviousView();
}

void Popup::InitCloseButtons() {
    for (Button* button : closeButton)
        if (button) button->onClick.Subscribe(this, [this] { Close(); });
    if (returnButton) returnButton->onClick.Subscribe(this, &Popup::Return);
}

void Popup::OnAnimationFinish() {
    isOpen = false;
    Hide();
}

void Popup::OnPopupClosed() {
    if (animator) animator->SetEnabled(false);
}

void Popup::OnClose() {
    if (const auto action = std::exchange(_onNextClose, {})) action();
    for (Popup* open : std::vector(M::UI()->openPopups))
        if (open) open->Refresh();
}

void Popup::RefreshView() {
    CollectSelectableObjectsFromChildren();
    M::UI()->currencyCanvas->OfferTo(*this);
}

void Popup::OnViewReturn() { M::UI()->UpdatePopupDim(); }

void Popup::Deafen(double seconds) {
    if (Object* window = object->Child("Window")) window->GetOrAdd<FadeGroup>()->Deafen(seconds);
}

// A menu has nothing to wait for, and its curtain, which rises on game time, would stay down.
void Popup::PauseLevel() {
    if (std::ranges::count(LEVEL_CONTENTS, M::MM()->GetContentType())) M::LM()->PauseGame(false);
}

// The hub may reach a popup before its object has ever been active.
void Popup::FindParts() {
    if (canvas) return;
    animator = object->Get<Animator>();
    _group = object->GetOrAdd<FadeGroup>();
    canvas = object->GetOrAdd<Canvas>();
    canvas->SetEnabled(false);
}

bool Popup::IsAnotherPausing() const {
    return std::ranges::any_of(M::UI()->openPopups,
                               [this](const Popup* open) { return open && open != this && open->pauseGame; });
}
