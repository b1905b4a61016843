#pragma once

#include <map>
#include <optional>
#include <string_view>
#include <vector>

#include "core/ContentType.h"
#include "engine/resources/Resources.h"
#include "engine/scene/Object.h"
#include "ui/skins/SkinTypes.h"

class AchievementsMessagePopup;
class AchievementsPopup;
class BoosterDescriptionTooltip;
class BoostersPopup;
class BriefingPopup;
class BubbleCanvas;
class ButtonBlocker;
class Camera;
class CameraManager;
class Canvas;
class ChangeProfilePopup;
class ChapterPopup;
class Clock;
class CodePopup;
class CollectiblesMenu;
class ConfirmationPopup;
class CurrencyCanvas;
class DailyRewardPopup;
class DailyTasksPopup;
class DownloadManagerPopup;
class EnvironmentPopup;
class FlyingCanvas;
class IngameMenu;
class LanguagePopup;
class LevelPopup;
class LoadingDim;
class LoadingMenu;
class MainMenu;
class MapManager;
class MapMenu;
class Menu;
class MenuBackground;
class MinigameGameplayRewardPopup;
class MinigamePopup;
class NavbarPopup;
class NewProfilePopup;
class PaymentPopup;
class Popup;
class PreviousGameInfoPopup;
class PrivacyPolicyPopup;
class PurchasePanel;
class PurchasePopup;
class RewardPopup;
class SaveChoicePopup;
class ScoreLabelCanvas;
class SettingsPopup;
class ShopPopup;
class SkinableManager;
class Sprite;
class StoryAchievementsMenu;
class StoryJournalPopup;
class StoryTextPopup;
class SummaryPopup;
class SummaryPopupML;
class TextureImage;
class TimelineRewardPopup;
class UIConfig;
class UILocationConfig;
class UpgradePopup;

// The hub of the interface: menus, popups, the curtain and the skins. Its tree is the template "UI/Hub".
class UIManager : public Component {
public:
    using Sprites = std::vector<Asset<Sprite>>;

    // What a focused object shows beside itself, for one player.
    struct ControllerHintSet {
        Ref<Object> controllerHintUp, controllerHintDown, controllerHintRight, controllerHintLeft, controllerHintAny;

        static void Describe(Class<ControllerHintSet>& table);
    };

    void Init();
    bool Initialized() const { return _initialized; }

    // For the loader: what the old content has left behind goes.
    void Clear();
    void OnLoadGameContent();

    void ShowMenu(ContentType content, ContentType sourceContent = ContentType::None);
    void HideMenus();
    void AddBackground(ContentType content, MenuBackground* background);
    MenuBackground* GetBackground(ContentType content) const;
    void ShowBackground(ContentType content, ContentType sourceContent);

    void PauseGame();  // opens the pause popup, when a level runs undisturbed
    void AddScore(int score);
    Clock* CurrentClock() const;  // may be none
    void StopClock();
    void StartClock();
    void HideAllHintsForPlayer(int playerId);
    void HideAllHints();
    float ReferenceWidth() const;
    float ReferenceHeight() const;

    // Popups: UIManager.Popups.cpp

    void RegisterOpenPopup(Popup* popup);
    void CloseOpenPopups();
    void UpdatePopupDim();             // moves the dim or fades it out; only `Popup::ShowPopupDim` shows it
    void PreservePopup(Popup* popup);  // to open again when the present content is next shown
    bool IsAnyPausingPopupOpen() const;
    Popup* GetPopupByName(std::string_view fieldName) const;
    Camera* GetMinigamePopupCamera(const MinigamePopup& popup) const;

    // The curtain, on game time: UIManager.Curtain.cpp

    void FadeOut(float seconds);
    void FadeIn(float seconds);
    Routine FadeInWithDelay(float realDelay, float seconds);

    // For level scripts. From a fade-out until the next fade-in, or `UnlockCurtain`, plain fades are ignored.
    void SheetFadeOut(float seconds);
    void SheetFadeIn(float seconds);
    void UnlockCurtain() { _curtainSheetLock = false; }

    // Skins: UIManager.Skins.cpp. Every sprite that is answered is a new one.

    UIConfig* GameSkin() const;
    UILocationConfig* LocationSkin() const;
    void SetLocationSkin(UILocationConfig* skin);

    // For a name that no type bears: the type for none. Only the first ignores letter case.
    static Root::ImageSkinType GetImageSkinType(std::string_view name);
    static Root::TextSkinType GetTextSkinType(std::string_view name);
    static Root::ButtonSkinType GetButtonSkinType(std::string_view name);

    // The three names, joined, are that of an image skin type.
    Asset<Sprite> GetButtonSprites(std::string_view type, std::string_view element, std::string_view state,
                                   bool* changeSprite = nullptr) const;
    Color GetButtonColors(std::string_view type, std::string_view element, std::string_view state,
                          bool* changeColor = nullptr) const;

    Asset<Sprite> GetDifficultyStarSprite(int difficulty, bool hud) const;
    Asset<Sprite> GetDifficultyCritterSprite(int difficulty, bool hud) const;
    Asset<Sprite> GetDifficultyDiamondSprite(int difficulty, bool hud) const;
    Asset<Sprite> StarSilverSprite() const { return ImageOf(Root::ImageSkinType::PopupStarEasy); }
    Asset<Sprite> StarGoldSprite() const { return ImageOf(Root::ImageSkinType::PopupStarNormal); }
    Asset<Sprite> StarRainbowSprite() const { return ImageOf(Root::ImageSkinType::PopupStarHard); }
    Asset<Sprite> ExclamationMark() const;
    const Sprites* DotSprites() const;
    const Sprites* PaymentSprites() const;
    const Sprites* StockerCounterSprites() const;
    const Sprites& PayoutSpritesFlying() const;

    Ref<Menu> currentMenu;
    std::vector<Ref<Popup>> openPopups;  // the oldest first; walk a copy, and skip those that are gone
    Ref<Popup> preservedPopup;
    Ref<SkinableManager> skinableManager;  // on the hub's own object
    Ref<MapManager> mapManager;            // while the map's scene is loaded

    // The scene sets all that follows.

    Ref<MainMenu> mainMenu;
    Ref<MapMenu> mapMenu;
    Ref<IngameMenu> gamePlayMenu;
    Ref<LoadingMenu> loadingMenu;
    Ref<CollectiblesMenu> collectiblesMenu;
    Ref<StoryAchievementsMenu> storyAchievementsMenu;

    // The hub initialises these.
    Ref<BriefingPopup> briefingPopup;
    Ref<SummaryPopup> summaryPopup;
    Ref<SummaryPopupML> summaryPopupML;
    Ref<SettingsPopup> settingsPopup;
    Ref<Popup> journalPopup;
    Ref<NavbarPopup> navbarPopup;
    Ref<ChangeProfilePopup> changeProfilePopup;
    Ref<NewProfilePopup> newProfilePopup;
    Ref<ConfirmationPopup> confirmationPopup;
    Ref<PaymentPopup> paymentPopup;
    Ref<::PurchasePopup> PurchasePopup;
    Ref<AchievementsPopup> achievementsPopup;
    Ref<AchievementsMessagePopup> achievementsMessagePopup;
    Ref<Popup> clickToContinuePopup;
    Ref<Popup> clickToContinueTutorialPopup;
    Ref<EnvironmentPopup> enviroPopup;
    Ref<StoryTextPopup> storyTextPopup;
    Ref<LanguagePopup> languagePopup;
    Ref<DownloadManagerPopup> downloadPopup;
    Ref<PrivacyPolicyPopup> privacyPolicyPopup;
    Ref<BoostersPopup> boostersPopup;
    Ref<DailyTasksPopup> dailyTasksPopup;
    Ref<DailyRewardPopup> dailyRewardPopup;
    Ref<SaveChoicePopup> saveChoicePopup;
    Ref<StoryJournalPopup> storyJournalPopup;
    Ref<CodePopup> codePopup;
    Ref<LevelPopup> levelPopup;
    Ref<MinigamePopup> minigamePopup1024x768;

    // Their owners initialise these.
    Ref<ShopPopup> shopPopup;
    Ref<PurchasePanel> briefingBoosterPurchasePopup;  // the shop's panel for a single thing
    Ref<UpgradePopup> upgradePopup;
    Ref<BoosterDescriptionTooltip> descriptionPopup;
    Ref<RewardPopup> rewardPopup;
    Ref<TimelineRewardPopup> timelineRewardPopup;
    Ref<MinigameGameplayRewardPopup> minigameGameplayRewardPopup;
    Ref<ChapterPopup> chapterPopup;
    Ref<PreviousGameInfoPopup> previousGameInfoPopup;

    Ref<CameraManager> cameraManager;  // none: the first one below the hub
    Ref<Canvas> rootCanvas;
    Ref<TextureImage> curtain;
    Ref<Object> popupDim;  // a sibling of the popups
    Ref<Object> storyPopupDim;
    Ref<LoadingDim> loadingDim;
    Ref<ButtonBlocker> buttonBlocker;
    Ref<Object> buttonsAboveButtonBlockerParent;
    Ref<CurrencyCanvas> currencyCanvas;
    Ref<BubbleCanvas> bubbleCanvas, UITutorialBubbleCanvas;
    Ref<FlyingCanvas> flyingCanvas, flyingCanvasOnTop;
    Ref<ScoreLabelCanvas> scoreLabelCanvas;
    Ref<Canvas> cursorCanvas, controllerHintCanvas;
    std::vector<ControllerHintSet> controllerHintSets;  // by player
    Ref<Object> newItemPopupPrefab, creditsLinePrefab;

    static void Describe(Class<UIManager>& table);

protected:
    void OnCreated() override;
    void OnFocusChanged(bool focused) override;
    void OnPauseChanged(bool paused) override;

private:
    std::vector<Menu*> Menus() const;
    Menu* MenuOf(ContentType content) const;

    static void DescribePopups(Class<UIManager>& table);
    void ReportMissingPopups() const;
    void InitPopups();
    void OpenPreservedPopup(ContentType content);

    void FadeCurtain(float alpha, float seconds, std::function<void()> onEnd);
    void CloseCurtain(float seconds);
    void OpenCurtain(float seconds);
    void ChangeCurtainAlpha(float alpha);
    void DeactivateCurtain();

    Asset<Sprite> ImageOf(std::optional<Root::ImageSkinType> type) const;

    std::map<ContentType, Ref<MenuBackground>> _backgrounds;
    ContentType _preservedPopupContent = ContentType::MainMenu;
    bool _curtainSheetLock = false;
    bool _initialized = false;
};
