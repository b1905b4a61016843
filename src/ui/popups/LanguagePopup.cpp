#include "ui/popups/LanguagePopup.h"

#include "core/M.h"
#include "data/language/LangManager.h"
#include "data/language/LanguageConfig.h"
#include "engine/animators/Animator.h"
#include "engine/base/Enum.h"
#include "engine/data/Class.h"
#include "engine/widgets/controls/ScrollBar.h"
#include "engine/widgets/controls/ScrollView.h"
#include "engine/widgets/layout/Layout.h"
#include "engine/widgets/layout/LayoutWish.h"
#include "input/SelectableObject.h"
#include "ui/widgets/Skinable.h"

template class Registered<LanguagePopup>;

namespace {

using Language = C::SupportedLanguages;

constexpr int CHANGE_FRAMES = 32;
constexpr float CLOSE_COOLDOWN_SECONDS = .3f;

// Each once; all that the game knows, when the configuration names none.
std::vector<Language> OfferedLanguages() {
    std::vector<Language> offered;
    if (const LanguageConfig* config = LanguageConfig::Current())
        for (const Language language : config->supportedLanguages)
            if (!std::ranges::count(offered, language)) offered.push_back(language);
    if (offered.empty())
        for (int value = 0; value <= static_cast<int>(Language::tr); ++value) offered.push_back(Language{value});
    return offered;
}

}  // namespace

void LanguagePopup::Describe(Class<LanguagePopup>& table) {
    table.Base<Popup>();
    table.Field<&LanguagePopup::languageButtonPrefab>();
    table.Field<&LanguagePopup::languageButtonsParent>();
    table.Field<&LanguagePopup::selectableSlider>();
}

void LanguagePopup::Init() {
    for (const Language language : OfferedLanguages()) CreateButtonForLanguage(language);
    MakeRoom();
    Popup::Init();
}

void LanguagePopup::Open() {
    if (M::LANG()->isReloadingLanguage) return;
    _closeCooldown.Stop();
    selectableSlider->SetValue(1);
    Mark(C::LANGUAGE());
    Popup::Open();
}

void LanguagePopup::Close() {
    if (_isChangedLanguage) return;
    _closeCooldown.Stop();
    _closeCooldown = StartRoutine(CloseCooldown());  // first, as a close action may open it again
    Popup::Close();
}

// A language that was pressed during a change has waited until now.
void LanguagePopup::OnClose() {
    const auto wanted = std::exchange(_newLanguage, std::nullopt);
    Popup::OnClose();
    if (wanted && *wanted != C::LANGUAGE()) C::SetLanguage(*wanted);
}

void LanguagePopup::OnChangeLanguageClick(Language language) {
    _newLanguage = language;
    Mark(language);
    if (language != C::LANGUAGE() && !_isChangedLanguage) StartRoutine(ChangeLanguage(language));
}

void LanguagePopup::CreateButtonForLanguage(Language language) {
    Object& row = *languageButtonPrefab->Copy(languageButtonsParent);
    row.name = Concat("lng_", EnumName(language));
    _rows.push_back({language, &row});

    const Ref<Root::Button> button = row.Get<Root::Button>();
    button->text->SetKey(row.name);
    button->onClick.Subscribe(this, [this, language] { OnChangeLanguageClick(language); });
}

void LanguagePopup::MakeRoom() {
    const ScrollView& list = Needed(languageButtonsParent->FindAbove<ScrollView>());
    const float frame = list.object->Size().y - list.Viewport()->Size().y;
    Needed(list.object->Get<LayoutWish>()).height = Layout::WishOf(*languageButtonsParent, 1).preferred + frame;
}

void LanguagePopup::Mark(Language chosen) {
    using enum Root::ButtonSkinType;
    for (const auto& [language, row] : _rows) {
        if (auto* button = row->Get<Root::SkinableButton>())
            button->SetSkinType(language == chosen ? activeProfile : languageSlot);
        if (Object* checkmark = row->FindDescendant("Checkmark")) checkmark->SetActive(language == chosen);
        if (language == chosen) startSlot = row->Get<SelectableObject>();
    }
}

Routine LanguagePopup::ChangeLanguage(Language language) {
    C::SetLanguage(language);
    _isChangedLanguage = true;
    for (int frame = 0; frame < CHANGE_FRAMES; ++frame) co_await NextFrame();
    _isChangedLanguage = false;
    Close();
}

// Closes it once more, unless `Open` comes first.
Routine LanguagePopup::CloseCooldown() {
    co_await Seconds(CLOSE_COOLDOWN_SECONDS);
    Popup::Close();
    if (animator) animator->SetTrigger("OutState");
}
