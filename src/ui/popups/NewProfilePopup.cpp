#include "ui/popups/NewProfilePopup.h"

#include "core/M.h"
#include "core/MainManager.h"
#include "data/language/LangManager.h"
#include "data/profile/Slot.h"
#include "engine/data/Class.h"
#include "engine/input/Input.h"
#include "engine/text/Utf8.h"
#include "engine/widgets/controls/Button.h"
#include "engine/widgets/controls/TextInput.h"
#include "engine/widgets/pointer/Selection.h"
#include "ui/UIManager.h"
#include "ui/menus/MainMenu.h"
#include "ui/popups/ChangeProfilePopup.h"
#include "ui/widgets/Text.h"

template class Registered<NewProfilePopup>;

namespace {

constexpr std::string_view WIDE_SPACE = "\u3000";  // what the space bar gives in Japanese

int LengthWithoutSpaces(std::string_view name) {
    return Utf8::Length(ReplaceAll(ReplaceAll(name, " ", ""), WIDE_SPACE, ""));
}

// Only once the name is whole: while it is typed, another word may follow the blank.
std::string WithoutBlanksAtEnd(std::string name) {
    for (const std::string_view blank : {std::string_view(" "), WIDE_SPACE})
        if (name.ends_with(blank)) return WithoutBlanksAtEnd(name.substr(0, name.size() - blank.size()));
    return name;
}

bool IsTaken(const std::string& name) {
    return name == PlayerProfile::Slot::BLANK_NAME || std::ranges::count(M::PP()->GetSlotsNames(), name) > 0;
}

// Whoever has no keyboard can take it as it stands.
std::string FreeName() {
    const std::string suggested = M::LANG()->Item("ui_default_profile_name");
    std::string name = suggested;
    for (int number = 2; IsTaken(name); ++number) name = Concat(suggested, ' ', number);
    return name;
}

}  // namespace

void NewProfilePopup::Describe(Class<NewProfilePopup>& table) {
    table.Base<Popup>();
    table.Field<&NewProfilePopup::nameInput>();
    table.Field<&NewProfilePopup::acceptButton>();
    table.Field<&NewProfilePopup::backButton>();
    table.Field<&NewProfilePopup::tipText>();
    table.Field<&NewProfilePopup::minCharacters>();
    table.Field<&NewProfilePopup::forbiddenChars>();
    table.Operation("ForceNameInputFocus", &NewProfilePopup::ForceNameInputFocus);
}

// The suggested name is selected, so that the first key replaces it.
void NewProfilePopup::Open(bool firstProfile) {
    _editingFirstProfile = firstProfile;
    M::UI()->changeProfilePopup->CloseIfListed();
    backButton->interactable = !M::PP()->IsNameless();
    backButton->object->SetActive(backButton->interactable);
    Popup::Open();
    nameInput->caretColor = nameInput->label->color;
    nameInput->SetTextSilently(FreeName());
    OnValueChanged();
    ForceNameInputFocus();
    nameInput->SelectAll();
}

bool NewProfilePopup::Escape() {
    if (!backButton->interactable) return false;
    backButton->Press();
    return true;
}

void NewProfilePopup::Refresh() {
    if (IsInFront()) ForceNameInputFocus();
}

bool NewProfilePopup::IsNameValid(const std::string& name, std::string& validationMessage) const {
    const char* const objection = LengthWithoutSpaces(name) < minCharacters ? "player_name_too_short"
                                  : IsTaken(WithoutBlanksAtEnd(name))       ? "player_name_already_taken"
                                                                            : nullptr;
    validationMessage = objection ? M::LANG()->Item(objection) : "";
    return !objection;
}

void NewProfilePopup::ForceNameInputFocus() { nameInput->BeginEditing(); }

void NewProfilePopup::OnFirstFrame() {
    Popup::OnFirstFrame();
    nameInput->onChanged.Subscribe(this, [this] { OnValueChanged(); });
    nameInput->onSubmit.Subscribe(this, [this] { OnSubmit(); });
    acceptButton->onClick.Subscribe(this, &NewProfilePopup::Accept);
    backButton->onClick.Subscribe(this, [] { M::UI()->changeProfilePopup->Open(); });
}

// A click beside the field leaves the player typing, and the suggested name ready to be replaced.
void NewProfilePopup::OnFrame() {
    if (Input::Mouse().wentUp && IsInFront() && !Selection::Current()) GoOnTyping();
}

void NewProfilePopup::GoOnTyping() {
    ForceNameInputFocus();
    if (nameInput->GetText() == FreeName()) nameInput->SelectAll();
}

void NewProfilePopup::OnValueChanged() {
    std::string name = nameInput->GetText();
    name.erase(name.find_last_not_of(forbiddenChars) + 1);
    nameInput->SetTextSilently(name);
    tipText->object->SetActive(name.empty());

    std::string message;
    acceptButton->interactable = IsNameValid(name, message);
    if (systemMessageText) systemMessageText->SetText(message);
}

// Return ends the typing, which goes on when the name will not do.
void NewProfilePopup::OnSubmit() {
    if (IsInFront() && acceptButton->interactable) acceptButton->OnClick({});
    if (IsInFront()) GoOnTyping();
}

// The popup is still there while it closes, and must not take the name twice.
void NewProfilePopup::Accept() {
    if (!std::exchange(acceptButton->interactable, false)) return;
    nameInput->EndEditing();
    OnAcceptTouchEnd();
    CloseIfListed();
}

void NewProfilePopup::OnAcceptTouchEnd() {
    M::UI()->changeProfilePopup->CloseIfListed();
    PlayerProfile& profile = *M::PP();
    const bool namesBlank = profile.IsNameless();
    const std::string name = WithoutBlanksAtEnd(nameInput->GetText());
    namesBlank ? profile.SetCurrentName(name) : profile.AddSlot(name);
    profile.Save();

    // A blank slot that stands for a lost one need not be the last.
    namesBlank ? profile.SelectSlot(profile.GetSelectedSlotIndex()) : profile.SelectLastSlot();
    if (!std::exchange(_editingFirstProfile, false)) M::MM()->PlayNewProfile();
    M::UI()->mainMenu->UpdateProfile();
}
