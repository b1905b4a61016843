/*
 * Checks how widgets get their look from records that are kept by type: the location's record
 * comes first, then the game's, then the defaults. Templates in the scene fill the game's records,
 * so a test lends a template first and shows its widget afterwards, as a widget takes its skin
 * when it is added. Later changes to a record reach only some widgets, at the next content load.
 * Other tests cover lookups by name, change of language and the order in which a click is handled.
 */
#include "core/EventManager.h"
#include "engine/widgets/Outline.h"
#include "input/InputManager.h"
#include "support/InterfaceTest.h"
#include "ui/skins/SkinTemplate.h"
#include "ui/skins/SkinableManager.h"
#include "ui/skins/UILocationConfig.h"
#include "ui/widgets/Skinable.h"

using testing::ElementsAre;
using testing::HasSubstr;
using namespace std::literals;

namespace {

using Root::ImageSkinType;

class SkinsTest : public InterfaceTest {
protected:
    static SkinableManager& Skins() { return *M::UI()->skinableManager; }
    static Asset<Sprite> Picture(std::string_view name) { return Resources::Load<Sprite>("Art/Icons/"s.append(name)); }

    // Lays more skin templates over the game's.
    void Lend(std::string_view templates) {
        // The templates have to be in the scene before the search below can find them. Init() runs
        // on all of them, so the lent ones come on top of what the game's have already written.
        AddTo("Config", templates);
        for (auto* lent : Scenes::FindAll<Root::SkinTemplate>()) lent->Init();
    }
    void Show(std::string_view widgets) { AddTo("Interface/Menus", widgets); }
    // The new location has no records, so it changes nothing until a test adds one.
    UILocationConfig& UseLocationSkin() {
        M::UI()->SetLocationSkin(Object::Create("Location")->Add<UILocationConfig>());
        return *M::UI()->LocationSkin();
    }
    // Only raises the event of a content load, without loading anything.
    static void LoadContent() { M::EM()->OnContentLoaded(ContentType::MainMenu, ContentType::MainMenu, ""); }
};

TEST_F(SkinsTest, SpritesComeFromTheLocationElseTheGameElseTheDefaults) {
    constexpr auto TYPE = ImageSkinType::MiscSlotBackground;
    // Starts as true so that the lookup has to set it to false itself when it falls back to the
    // defaults.
    bool fromSkin = true;
    const auto found = [&] { return Skins().GetImage(TYPE, &fromSkin)->name; };
    UILocationConfig& location = UseLocationSkin();

    M::UI()->GameSkin()->GetSkin(TYPE, true)->sprite = Picture("bell");  // and not flagged as changed
    EXPECT_EQ(found(), "star_empty");
    EXPECT_FALSE(fromSkin);
    M::UI()->GameSkin()->GetSkin(TYPE)->changeSprite = true;
    EXPECT_EQ(found(), "bell");
    // Needs no flag set by hand, unlike the plain assignment to the game's record above.
    location.GetSkin(TYPE, true)->SetSprite(Picture("map"));
    EXPECT_EQ(found(), "map");
    EXPECT_TRUE(fromSkin);

    // Two lookups give two different sprites, which is why the checks above compare names.
    EXPECT_NE(Skins().GetImage(TYPE), Skins().GetImage(TYPE));
    EXPECT_EQ(Skins().GetImage(ImageSkinType::ObsoleteLogo), nullptr);
    EXPECT_EQ(location.GetSkin(ImageSkinType::ObsoleteLogo), nullptr) << "asking makes no record";
}

TEST_F(SkinsTest, TheColourFlagIsFalseOnlyForARecordWithoutAColour) {
    constexpr auto TYPE = ImageSkinType::ObsoleteLogo;
    bool changed = false;
    // Without any record the answer is white and the flag is true. A record whose changeColor is
    // not set also gives white, not its own black, but turns the flag to false.
    EXPECT_EQ(Skins().GetColor(TYPE, &changed), Color::WHITE);
    EXPECT_TRUE(changed);
    *M::UI()->GameSkin()->GetSkin(TYPE, true) = {.color = Color::BLACK};
    EXPECT_EQ(Skins().GetColor(TYPE, &changed), Color::WHITE);
    EXPECT_FALSE(changed);
    *UseLocationSkin().GetSkin(TYPE, true) = {.changeColor = true, .color = Color::CLEAR};
    // A clear colour is a real answer here, not a sign that none was given.
    EXPECT_EQ(Skins().GetColor(TYPE, &changed), Color::CLEAR);
    EXPECT_TRUE(changed);
}

TEST_F(SkinsTest, TypesAreFoundByName) {
    EXPECT_EQ(UIManager::GetImageSkinType("iconcrosspromotionqxr2"), ImageSkinType{1732});
    EXPECT_EQ(UIManager::GetButtonSkinType("appleIdButton"), Root::ButtonSkinType{64});
    // Case matters for buttons: the templates know a type "cancel", but "Cancel" finds none.
    EXPECT_EQ(UIManager::GetButtonSkinType("Cancel"), Root::ButtonSkinType::none);
    EXPECT_EQ(UIManager::GetTextSkinType("levelButtonTextLocked"), Root::TextSkinType{19});
    // Two names may stand for one value, so a type cannot be turned back into a single name.
    EXPECT_EQ(UIManager::GetTextSkinType("currencyScore"), Root::TextSkinType{19});
}

TEST_F(SkinsTest, ALaterTemplateOverwritesOnlyWhatItLends) {
    Lend(R"({"from": "UI/Skin/Button", "Image": {"sprite": "Art/Icons/bell", "color": "#000000"},
             "Root::ButtonSkinTemplate": {"types": ["cancel"], "changeSprite": false, "changeText": false}})");
    Show(R"({"name": "Back", "from": "UI/Looks/DriftwoodButton", "Button": {"glyph": "Art/Icons/back"}})");

    const auto& button = At<Root::Button>("Menus/Back");
    // The template above was lent with changeSprite and changeText off, so the driftwood sprite
    // and the outline of the text stay. Only the colour of the background is taken over.
    EXPECT_EQ(button.background->sprite->name, "btn_driftwood");
    EXPECT_EQ(button.background->color, Color::BLACK);
    EXPECT_EQ(button.text->object->Get<Outline>()->color, Color::Hex(0x5c4530));
    EXPECT_TRUE(button.icon->object->IsActiveSelf() && button.icon->sprite == Picture("back"));
}

TEST_F(SkinsTest, PartsWithoutASpriteAreSwitchedOffButForTheSelectionFrame) {
    Lend(R"({"Root::Image": {}, "Root::Button": {"background": ".", "selectionFrame": "Focus"},
             "Root::ButtonSkinTemplate": {"types": ["QVFW"]}, "children": [{"name": "Focus", "Root::Image": {}}]})");
    Show(R"({"name": "Bare", "from": "UI/Looks/TealButton", "Button": {"selectionFrame": "Focus"},
             "children": [{"name": "Focus", "Root::Image": {}}]})");
    auto& button = At<Root::SkinableButton>("Bare");
    // Switches the selection frame on before the skin is changed; otherwise the check below could
    // not tell whether the skin had left it alone.
    button.Select();
    button.SetSkinType(Root::ButtonSkinType::QVFW);
    EXPECT_FALSE(button.background->object->IsActiveSelf());
    EXPECT_TRUE(button.selectionFrame->object->IsActiveSelf());
}

TEST_F(SkinsTest, ATextLosesItsOutlineToARecordWithoutOneAndKeepsAllWithoutARecord) {
    Show(R"({"name": "Plain", "Root::SkinableText": {"skinType": "popupContent", "size": 99}, "Outline": {}},
            {"name": "Own", "Root::SkinableText": {"skinType": "EpisodeCompleted", "size": 99}, "Outline": {}})");
    // The size of 99 marks what came from the scene. The first type has a record, which replaces
    // the size and, having no outline, switches the outline off. The second has no record and
    // keeps both.
    EXPECT_FALSE(At<Outline>("Menus/Plain").IsEnabled());
    EXPECT_NE(At<Text>("Menus/Plain").size, 99);
    EXPECT_TRUE(At<Outline>("Menus/Own").IsEnabled());
    EXPECT_EQ(At<Text>("Menus/Own").size, 99);
}

TEST_F(SkinsTest, AnAnimationTemplateKeepsAGapForAChildWithoutAnImage) {
    Lend(R"({"Root::AnimationSkinTemplate": {"types": ["dot"]}, "children": [
               {"Root::Image": {"sprite": "Art/Icons/bell"}}, {}, {"Root::Image": {"sprite": "Art/Icons/map"}}]})");
    // The middle child has no image but keeps its place as null, so the third picture stays at
    // index 2.
    EXPECT_THAT(*M::UI()->DotSprites(), ElementsAre(Picture("bell"), nullptr, Picture("map")));
    // A type without a template gives null, not an empty list.
    EXPECT_EQ(Skins().GetAnimationFrames(Root::AnimationSkinType::summaryCoins), nullptr);
}

TEST_F(SkinsTest, PicturesWithWordsFollowTheLanguageInTheSameRecord) {
    const auto record = M::UI()->GameSkin()->GetSkin(ImageSkinType::LevelComplete);
    C::SetLanguage(C::SupportedLanguages::ja);
    // The record was fetched before the change, so its sprite has to be replaced in place. The new
    // picture may take some frames to arrive.
    EXPECT_TRUE(StepUntil([&] { return record->sprite->name == "level_complete_ja"; }));
}

TEST_F(SkinsTest, ATextTemplateTakesTheFontOfALanguageThatHasAVariant) {
    Lend(R"({"name": "Lent", "Root::Text": {"size": 30}, "Root::TextSkinTemplate": {"types": ["LivesText"],
             "languageDependent": true, "languageVariants": [{"language": "ja", "size": 44}]}})");
    const auto record = M::UI()->GameSkin()->GetSkin(Root::TextSkinType::LivesText);
    EXPECT_EQ(record->textSize, 30);

    C::SetLanguage(C::SupportedLanguages::ja);
    // The font of the language arrives later than the language itself, and Refresh() copies it
    // into the record, so it has to be there first.
    ASSERT_TRUE(StepUntil([] { return M::LGM()->languageFont != nullptr; }));
    At<Root::SkinTemplate>("Lent").Refresh();
    EXPECT_EQ(record->textSize, 44);
    EXPECT_EQ(record->textFont, M::LGM()->languageFont);
}

TEST_F(SkinsTest, OnlyWidgetsOlderThanTheHubFollowContentLoadsAndNotOnceTheyAreGone) {
    // Added after the hub was set up, so it takes its look once and does not follow the later
    // content load.
    Show(R"({"name": "Late", "from": "UI/Looks/Body"})");
    UILocationConfig& location = UseLocationSkin();
    for (const auto type : {Root::TextSkinType::popupContent, Root::TextSkinType::ConfirmationContent})
        *location.GetSkin(type, true) = {.changeSize = true, .textSize = 77};
    // Takes away widgets that the hub has already met; the content load below has to pass over
    // them. The step lets the destruction go through first.
    At("CodePopup").Destroy();
    Step();
    LoadContent();

    EXPECT_EQ(At<Text>("ConfirmationPopup/Window/Content/Message").size, 77);
    EXPECT_NE(At<Text>("Late").size, 77);
}

TEST_F(SkinsTest, EverySliderOfATypeKeepsItsWayOfFillingUnlessTheRecordHasOne) {
    Lend(R"({"Root::Image": {"sprite": "Art/Icons/bell"}, "Root::Slider": {"fill": "."},
             "Root::SliderSkinTemplate": {"types": ["Clock"], "changeSliderType": false}})");
    // Two sliders share one record. Skinning the first must not leave anything in it that changes
    // the filling of the second.
    for (const char* name : {"First", "Second"})
        Show(Concat(R"({"name": ")", name, R"(", "Root::Image": {"fillMethod": "Vertical"},
                        "Root::SkinableSlider": {"skinType": "Clock", "fill": "."}})"));
    EXPECT_EQ(At<Image>("Menus/First").fillMethod, FillMethod::Vertical);
    EXPECT_EQ(At<Image>("Menus/Second").fillMethod, FillMethod::Vertical);
}

TEST_F(SkinsTest, UpgradeIconsAndPreviewsTellWhatIsMissing) {
    UIConfig& config = *M::UI()->GameSkin();
    config.upgradeShopIcons = {{"tray", nullptr, {Picture("bell"), Picture("map")}}};
    config.minigamePreviews = {{"4_1", "gears"}};
    C::IF_DEBUG_MODE = true;

    EXPECT_EQ(config.GetIconForUpgrade("tray", 1), Picture("map"));
    // Each lookup fails and gives null, so the chain goes on to the next and all three run in this
    // order, which the list of errors below relies on.
    EXPECT_FALSE(config.GetIconForUpgrade("tray", 2) || config.GetIconForUpgrade("tray", -1) ||
                 config.GetIconForUpgrade("jar", 0));
    // The message counts levels from one above the index: index 2 is reported as level 3, and -1
    // as Basic, whose icon was left null in the entry.
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("level: 3"), HasSubstr("level: Basic"), HasSubstr("id jar")));
    // The extension is added to the name in the config, but an unknown id gives an empty text
    // without one.
    EXPECT_EQ(config.GetMinigamePreviewName("4_1"), "gears.png");
    EXPECT_EQ(config.GetMinigamePreviewName("4_2"), "");
}

TEST_F(SkinsTest, AClickRunsTheListenersThenIsReportedThenIsKeptFromTheLevel) {
    Show(R"({"name": "Bell", "from": "UI/Looks/TealButton"})");
    std::vector<std::string> order;
    At<Button>("Menus/Bell").onClick.Subscribe(&listener, [&] { order.push_back("listener"); });
    // Reads the flag at the moment of the event. If the click had been marked as served before
    // that, the list would hold "late".
    M::EM()->ButtonClick.Subscribe(&listener, [&] { order.push_back(M::IN()->InputServedUI() ? "late" : "event"); });

    At<Button>("Menus/Bell").OnClick({});
    EXPECT_THAT(order, ElementsAre("listener", "event"));
    EXPECT_TRUE(M::IN()->InputServedUI());
}

}  // namespace
