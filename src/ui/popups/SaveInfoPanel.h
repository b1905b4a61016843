#pragma once

#include "engine/scene/Component.h"

class Image;
class Text;

// How far one save has come.
class SaveInfoPanel : public Component {
public:
    void Init();
    void Set(int levelNumber, int premiumCurrencyCount, int virtualCurrencyCount);

    Ref<Text> levelText, premiumCurrencyText, virtualCurrencyText;
    Ref<Image> premiumCurrencyImage, virtualCurrencyImage;

    static void Describe(Class<SaveInfoPanel>& table);
};
