#pragma once

#include "engine/resources/Resources.h"
#include "presentation/bubbles/BubbleComponent.h"

class Button;
class Image;
class Sprite;

// A text or pictures that point at nobody.
class BubbleComponentSimpleNoTip : public BubbleComponent {
public:
    void ComponentSpecificUpdate() override;
};

// A text or pictures in a cloud: what somebody does not say.
class BubbleComponentMind : public BubbleComponent {
public:
    void ComponentSpecificUpdate() override;

    Asset<Sprite> mindBackground, thoughtBackground;  // a wide cloud, and a small one
    Vec2 mindMargin{50, 100};

    static void Describe(Class<BubbleComponentMind>& table);
};

// A small cloud that shows the bubble's pictures one after another. A text it shows as a mind does.
class BubbleComponentThought : public BubbleComponentMind {
public:
    void ComponentSpecificUpdate() override;

    Ref<Image> icon;
    float thoughtDelayBetweenSprites = .6f;

    static void Describe(Class<BubbleComponentThought>& table);

protected:
    void OnFrame() override;

private:
    void ShowThought(size_t index);

    size_t _thoughtIndex = 0;
    float _timeLeftForChange = 0;
};

// A text above two buttons, which takes the focus.
class BubbleComponentTutorialQuestion : public BubbleComponent {
public:
    void OnOpen() override;
    void ComponentSpecificUpdate() override;

    Ref<Object> tutorialButtonsContainerRT;
    Ref<Button> tutorialButtonYes;  // has the focus at first

    static void Describe(Class<BubbleComponentTutorialQuestion>& table);

protected:
    virtual void ManageTips() {}

private:
    void AnswerYes();
    void AnswerNo();
};

class BubbleComponentTutorialQuestionNoTip : public BubbleComponentTutorialQuestion {
protected:
    void ManageTips() override;
};
