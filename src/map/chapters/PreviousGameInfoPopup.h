#pragma once

#include "engine/resources/Resources.h"
#include "ui/Popup.h"

class Image;
class ScrollView;
class Sprite;

// Tells of the quay before this story, and leads to the store's page of the earlier game where there is one.
class PreviousGameInfoPopup : public Popup {
public:
    using Popup::Open;
    void Init() override;
    void Open(std::string gameOnStoreID, const std::string& descriptionKey, Asset<Sprite> icon);

    Ref<Root::Text> descriptionText;
    Ref<ScrollView> descriptionView;
    Ref<Image> chapterIcon;
    Ref<Button> actionButton;
    std::string storeAddress;  // the id is appended to it; while it is empty, there is no action button

    static void Describe(Class<PreviousGameInfoPopup>& table);

private:
    std::string _storeGameID;
};
