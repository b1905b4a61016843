#pragma once

#include <optional>

#include "core/C.h"
#include "ui/Popup.h"

class ScrollBar;

// Lists the offered languages. A press changes the language at once; the popup shows that for a moment, and closes.
class LanguagePopup : public Popup {
public:
    using Popup::Close;
    void Init() override;
    void Open() override;   // not while texts are being read
    void Close() override;  // not during a change
    void OnClose() override;

    void OnChangeLanguageClick(C::SupportedLanguages language);

    Ref<Object> languageButtonPrefab;  // a button with a text; a child "Checkmark" shows on the chosen one
    Ref<Object> languageButtonsParent;
    Ref<ScrollBar> selectableSlider;

    static void Describe(Class<LanguagePopup>& table);

private:
    struct Row {
        C::SupportedLanguages language;
        Ref<Object> object;
    };

    void CreateButtonForLanguage(C::SupportedLanguages language);
    void MakeRoom();  // the list gets as high as its rows, up to the most that its template allows
    void Mark(C::SupportedLanguages chosen);
    Routine ChangeLanguage(C::SupportedLanguages language);
    Routine CloseCooldown();

    std::vector<Row> _rows;
    std::optional<C::SupportedLanguages> _newLanguage;  // the last one pressed in this opening
    bool _isChangedLanguage = false;
    RoutineHandle _closeCooldown;
};
