#include "input/tutorials/ClickRule.h"

#include "core/M.h"
#include "core/MainManager.h"
#include "engine/queries/Collider.h"
#include "engine/scene/Object.h"
#include "engine/widgets/controls/Button.h"
#include "input/ButtonBlocker.h"
#include "input/ClickCallback.h"
#include "input/InputManager.h"
#include "input/tutorials/TutorialStep.h"
#include "minigames/MinigameElementButton.h"
#include "ui/Popup.h"
#include "ui/UIManager.h"
#include "ui/popups/ContinuePopup.h"
#include "ui/widgets/Text.h"

namespace {

constexpr auto GO_ON = "ui_click_to_continue", DECLINE = "ui_click_to_decline";

// Of the place, nothing but the target answers; menus and buttons go on.
class WorldRule final : public ClickRule {
public:
    WorldRule(Object* target, Done done) { M::IN()->SetTutorialAction(target, std::move(done)); }
    ~WorldRule() override {
        if (!M::IN()) return;
        const TutorialBlocker held = M::IN()->GetTutorialBlocker();
        M::IN()->SetTutorialAction(held.event ? held.object.Get() : nullptr, {});  // a script's hint has its own
    }
};

// Of the whole interface, nothing but the exception answers; without one the blocker itself does.
class InterfaceRule : public ClickRule {
public:
    InterfaceRule(Button* button, ClickCallback* callback, Done done) : _button(button), _callback(callback) {
        if (callback) {
            callback->AddAction(ActionButtonEventType::ButtonUp, this, std::move(done));
        } else if (button) {
            button->onClick.Subscribe(this, std::move(done));
        } else {
            Blocker().onOtherClick.Subscribe(this, std::move(done));
        }
        Uphold();
    }
    ~InterfaceRule() override {
        if (M::UI()) Blocker().HideFor(*this);
    }

    void Uphold() override {
        if (!Blocker().blockerShown) Blocker().ShowFor(*this, _button, _callback);
    }

protected:
    static ButtonBlocker& Blocker() { return *M::UI()->buttonBlocker; }

private:
    Ref<Button> _button;
    Ref<ClickCallback> _callback;
};

class OfferRule final : public InterfaceRule {
public:
    OfferRule(Button& button, const Done& done) : InterfaceRule(&button, nullptr, done) {
        Blocker().onOtherClick.Subscribe(this, done);
    }
};

// In a minigame a wrong touch is the player's own affair.
class ElementRule final : public ClickRule {
public:
    ElementRule(ClickCallback& element, Done done) {
        element.AddAction(ActionButtonEventType::ButtonDown, this, std::move(done));
    }
};

// The prompt goes with the rule. Scripts use the same one, and always for "Click to continue".
class PromptedRule final : public ClickRule {
public:
    PromptedRule(std::unique_ptr<ClickRule> rule, const char* text) : _rule(std::move(rule)) {
        Prompt().text->key = text;
        Prompt().Open();
    }
    ~PromptedRule() override {
        if (!M::UI()) return;
        Prompt().text->key = GO_ON;
        Prompt().CloseIfListed();
    }

    void Uphold() override { _rule->Uphold(); }

private:
    static ContinuePopup& Prompt() { return *M::UI()->clickToContinueTutorialPopup.As<ContinuePopup>(); }

    std::unique_ptr<ClickRule> _rule;
};

}  // namespace

std::unique_ptr<ClickRule> ClickRule::For(Object* target, Done done) {
    if (Button* const button = target ? target->Get<Button>() : nullptr) return Only(*button, std::move(done));
    if (auto* const element = target ? target->FindBelow<MinigameElementButton>() : nullptr)
        if (element->clickCallback) return std::make_unique<ElementRule>(*element->clickCallback, std::move(done));
    if (!target || !target->Get<Collider>()) return AnyClick(std::move(done));
    return std::make_unique<WorldRule>(target, std::move(done));
}

// In a level the player may still reach for the pause button. Over a menu or a popup, a click that went through would
// leave the hint standing over the next screen.
std::unique_ptr<ClickRule> ClickRule::AnyClick(Done done, Button* offered) {
    std::unique_ptr<ClickRule> rule;
    const char* prompt = GO_ON;
    if (M::MM()->GetContentType() == ContentType::GamePlay && !TutorialStep::PopupInFront()) {
        rule = std::make_unique<WorldRule>(nullptr, std::move(done));
    } else if (offered) {
        rule = std::make_unique<OfferRule>(*offered, done);
        prompt = DECLINE;
    } else {
        rule = std::make_unique<InterfaceRule>(nullptr, nullptr, std::move(done));
    }
    return std::make_unique<PromptedRule>(std::move(rule), prompt);
}

std::unique_ptr<ClickRule> ClickRule::Only(Button& button, Done done) {
    return std::make_unique<InterfaceRule>(&button, nullptr, std::move(done));
}

std::unique_ptr<ClickRule> ClickRule::Only(ClickCallback& callback, Done done) {
    return std::make_unique<InterfaceRule>(nullptr, &callback, std::move(done));
}
