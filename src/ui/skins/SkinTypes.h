/*
 * Defines the keys by which templates and widgets pick a record from a skin. Within an enum,
 * values count up by one from each explicit number to the next, so a name inserted in the middle
 * of a run renumbers all that follow it in that run. The enums are scoped and independent:
 * `CollectiblesCostBackgroundCanPurchase` is 1000 as an image and 708 as a panel, and the two
 * select different records. A rename must be carried into the scene files too, since they hold the
 * names.
 */
#pragma once

#include "engine/base/Enum.h"

// The names under which widgets ask for their look. Scene files and the map's code spell them out, misspellings
// included.
namespace Root {

// clang-format off
enum class ImageSkinType {
    // Most groups start at a round hundred, which leaves room to append to a group without moving
    // the next. The highest value is 1732, under the limit of 1800 in SkinTypes.cpp; raise that
    // limit with any value that would reach it.
    None, ObsoleteLogo, ObsoleteLogoBlink, QuorvaneFablewrightLogo, ObsoleteLogoBig, ObsoleteLogoBigBlink,
    // This run ends at 124 with `InGameHudCritterFrame`.
    HudInventorySlot = 100, HudCritterSlot, HudCritterFrame, HudCritter, HudDiamondFrame, HudDiamondSlot, HudDiamond,
    HudStarFrame, HudStarSlot, HudStarEasy, HudStarNormal, HudStarHard, HudCritterEasy, HudCritterNormal,
    HudCritterHard, HudCrownEasy, HudCrownNormal, HudCrownHard, HudSettingsSelectableFrame, HudSelectableFrameButton,
    HudCurrencyHeart, LockStarBackground, LockCritterBackground, LockCrownBackground, InGameHudCritterFrame,
    // Counts from 200 to 249, where `PopupMLCrown` ends the first part of the group.
    PopupStarFrame = 200, PopupStarSlot, PopupStarEasy, PopupStarNormal, PopupStarHard, PopupCritterFrame,
    PopupCritterSlot, PopupCritter, PopupDiamondFrame, PopupDiamondSlot, PopupDiamond, PopupSummaryComet, PopupStarGlow,
    PopupStarHighlight, PopupCritterHighlight, PopupDiamondHighlight, PopupStarBgEffect1, PopupStarBgEffect2,
    PopupStarFgEffect3, PopupStarFgEffect4, PopupCritterEasy, PopupCritterNormal, PopupCritterHard, PopupCrownEasy,
    // The number of stars is part of the name, and the values follow it: left is 226 to 229 for 0
    // to 3 stars, right is 230 to 233.
    PopupCrownNormal, PopupCrownHard, PopupSummaryCharacterLeft0stars, PopupSummaryCharacterLeft1stars,
    PopupSummaryCharacterLeft2stars, PopupSummaryCharacterLeft3stars, PopupSummaryCharacterRight0stars,
    PopupSummaryCharacterRight1stars, PopupSummaryCharacterRight2stars, PopupSummaryCharacterRight3stars,
    PopupSummaryDiamondsBackground, PopupSummaryDiamondsFrame, PopupSummaryDiamondsIcon, PopupSummaryDiamondsHighlight,
    // Each difficulty has background, frame and icon in a row: 238 to 240 for easy, 241 to 243 for
    // normal, 244 to 246 for hard. The icons spell "Acheivement", unlike their neighbours.
    PopupAchievementStarEasyBackground, PopupAchievementStarEasyFrame, PopupAcheivementStarEasyIcon,
    PopupAchievementStarNormalBackground, PopupAchievementStarNormalFrame, PopupAcheivementStarNormalIcon,
    PopupAchievementStarHardBackground, PopupAchievementStarHardFrame, PopupAcheivementStarHardIcon,
    // The jump to 294 leaves 250 to 293 unused.
    PopupScenePreviewWatchedIcon, LevelComplete, PopupMLCrown, LevelCompleteGlow = 294, PopupUpgradeFrame,
    // `PopupUbgradeFrame` is 299 and a separate entry from `PopupUpgradeFrame`, which is 295;
    // correcting the spelling would make the two names collide.
    PopupSummaryStarGoalFrame, PopupBoosterSlotBackground, PopupBoosterSlotLocked, PopupUbgradeFrame,
    // The run that began at 294 passes the hundred here without a new explicit number, so these
    // four are 300 to 303. A name added before them would shift them.
    ObjectiveCounterPlateOut, ObjectiveCounterPlateIn, ObjectiveCounterProgress, ObjectiveTextBG,
    // Runs up to 419, `MiscIconUnlocked`.
    MiscCoin = 400, MiscLastCustomer, MiscNewItem, MiscAchievementPlaque, MiscSlotBackground, MiscFrames,
    MiscPlaySparkles, MiscButtonsBling1, MiscButtonsBling2, MiscSummaryRaysBackground, MiscSummaryStarsBackground,
    MiscEnviroTempFix, MiscEnviroFrame, MiscButtonNotification, MiscScenePreviewCurtainTm, MiscScenePreviewCurtainMl,
    MiscLoadingScreenProgress, MiscEnviroOver, MiscIconLocked, MiscIconUnlocked,
    // Runs up to 522, `IconShop`.
    IconExclamationMark = 500, IconObjectiveSuccess, IconObjectiveFailure, IconCancelMark, IconCheckmark, IconMenu,
    IconJournal, IconCollectible, IconAchievements, IconLevelLocked, IconLocationCompleted, IconMysteryObjective,
    IconJournalIntro, IconJournalOutro, IconObjectiveSuccessEasy, IconObjectiveSuccessNormal, IconObjectiveSuccessHard,
    IconCalendar, IconUpgradeFrame, IconAchievementBG, IconMLLevelButton, IconChapters, IconShop,
    TutorialArrowBackground = 600, TutorialArrowMidtones, TutorialArrowShadow, TutorialArrowHighlight,
    HourglassBackground = 700, HourglassFrame, HourglassUpperSand, HourglassLowerSand, HourglassSandStream,
    HourglassHighlight,
    ControllerHintUp = 900, ControllerHintDown, ControllerHintLeft, ControllerHintRight,
    CollectiblesCostBackgroundCanPurchase = 1000, CollectiblesCostBackgroundCannotPurchase,
    SwitchIconUp = 1100, SwitchIconDown, SwitchIconLeft, SwitchIconRight, SwitchIconCursor, SwitchIconAny,
    Player1ControllerColor = 1200, Player2ControllerColor,
    MultiplayerMapPlayer1 = 1300, MultiplayerMapPlayer2,
    ArrowPointerImg = 1400,
    // The segments are consecutive, so segment n has the value 1499 + n: segment 8 is 1507. Keep
    // them together and in order.
    EnviroWheelSegment1 = 1500, EnviroWheelSegment2, EnviroWheelSegment3, EnviroWheelSegment4, EnviroWheelSegment5,
    EnviroWheelSegment6, EnviroWheelSegment7, EnviroWheelSegment8,
    F2PDailyAwardSmall = 1600, F2PDailyAwardBig, F2PNormalCurrency, F2PPremiumCurrency, F2PProgressBarFill,
    F2PEpisodePresent, F2PEpisodeProgressBarFill, F2PLife, F2PLockedEpisode, F2PChaptersBG, F2PBrokenHeart,
    F2PChapterBarRight, F2PChapterBarLeft, F2PBoosterIcon, F2pPresentSmall, F2PBundleBG, F2PBundleIconBG,
    F2PBundleNameBG, F2PInfiniteLife, F2PDailyAwardSmallOpen, F2PUnlockableAward,
    // The last and still growing group; `IconCrosspromotionQXR2` at its end is 1732.
    SpecialCurrencyBackground = 1700, SpecialCurrencyFrame, SpecialCurrencyIcon, MinigameStarBackground,
    MinigameStarFrame, MinigameStarIcon, EpisodeCrownRibbon, NavbarStarFrame, AchievementSideIcon,
    RecommendedUpgradeLabel, PreviouslyCharacter1, PreviouslyCharacter2, PreviouslySeparator, PopupSummaryCoinIcon1,
    PopupSummaryCoinIcon2, PopupSummaryCoinIcon3, PopupSummaryCoinIcon4, PopupSummaryCoinIcon5, PopupSummaryCoinIcon6,
    PreviousGameIcon, BriefingBGPart, CounterDiamond, NavbarPreviewBG, DailyTasksIconLocked, DailyTasksIconBG,
    LaterLevelIcon, UpgradeStarFrame, NavbarPlateStarFrame, UpgradesBG, StoryJournalEyeOpen, LevelLock,
    LevelLockUnlocked, IconCrosspromotionQXR2,
};

// Starts at `none` = 0 and ends at `appleIdButton` = 64, under the limit of 100 in SkinTypes.cpp.
// The states of a marker or level button are separate types, so a widget changes its look by
// changing its type.
enum class ButtonSkinType {
    none, normal, play, close, arrow, profile, confirmation, cancel, debug, navbarPopupChangePage, regular,
    emptyProfile, activeProfile, locationMarkerCurrent, locationMarkerUnlocked, locationMarkerSelected,
    locationMarkerMysteryCurrent, locationMarkerMysteryUnlocked, locationMarkerMysterySelected, levelButtonCurrent,
    levelButtonUnlocked, levelButtonSelected, levelButtonLocked, arrowMinigameRight, arrowMinigameWrong, changeProfile,
    arrowObjective, arrowNavigation, languageSelect, QVFW, facebook, languageSlot, minigameButtonPlay,
    // `OtherGames` is 34, and the explicit 37 leaves 35 and 36 without a name.
    minigameButtonAction, OtherGames, mysteryButton = 37, upgradesButton, storyReelButton, shopButton, calendarButton,
    dailyRewardButton, shopHeaderButton, locationMarkerDisabled, locationMarkerMysteryDisabled, icon, hudIcon,
    buttonGreen, buttonBrown, settings, F2PLockedEpisode, levelButtonUnlockedFull, levelButtonUnlockedML,
    upgradeNavbarButton, RoundMenuButtom, MainMenuSmallButton, PowerUpButton, SmallCloseButton, ingameMenuButton,
    F2PDoubleCoins, levelButtonUnlockedFullAndReplayable, levelButtonUnlockedAndReplayableML, PreviousGameButton,
    appleIdButton,
};

// Ends at `LivesText` = 74, under the limit of 100 in SkinTypes.cpp. Two of its names share one
// value, so a `switch` cannot have a case for both.
enum class TextSkinType {
    none, popupContent, popupHeader, popupcontentHeader, briefingStarScore, summaryStarScore, summaryScore,
    flyingScoreLabel, flyingBonusLabel, mainWelcome, objectiveProgress, objectiveDescription, newProfile,
    messageContent, settingsContent, levelButtonText, navbarPopupLocationName, hudLocationName, hudScore, currencyScore,
    // `currencyScore` has already counted up to 19, so `levelButtonTextLocked` is the same value
    // and selects the same record. SkinTypes.cpp lists it as an alias; without the explicit number
    // it and the names after it would move up by one.
    levelButtonTextLocked = 19, levelButtonTextUnlocked, levelButtonTextCurrent, levelButtonTextSelected, dayEnd,
    // `ConfirmationContent` is 28, so 29 to 31 are free before the explicit 32.
    newItem, starScore, clickToContinue, creditsLine, ConfirmationContent, EnviroWheelDayText = 32, ProfileName,
    BriefingMlName, BriefingTmName, BriefingLvlNumber, ScenePreviewNames, ScenePreviewNumbers, AchievementTitle,
    AchievementDescription, SystemMessageProfile, LoadingScreenHint, LoadingScreenHintHeader, LoadingScreenHeader,
    PurchaseContentDescription, CollectibleSignPriceCanPurchase, CollectibleSignPriceCannotPurchase,
    // The value 48 is free, as the line before ends at 47.
    HowToPlayContent = 49, ProfileTipText, LifeNumber, UpgradesTitle, EnviroWheelChapterText, PowerupContentText,
    CoinsCounter, DifficultyHeader, DailyAwardDescr, hudLocationNameHorizontal, F2PShopItem, F2PShopItemBig,
    EpisodeCompleted, TutorialPopup, PreviousGamedownload, PurchaseCost, DailyTaskAward, DailyTaskContent, PlayerID,
    Version, VersionNumber, PreviousGamedownload2, RewardDescription, StoryAchievementTitle, BoosterDesc, LivesText,
};

// Grouped by hundreds like the images, with the highest value at 1612, `DownloadBackground`, and a
// limit of 1700 in SkinTypes.cpp.
enum class PanelSkinType {
    None,
    PopupBackground = 100, PopupContent, PopupScore, PopupHeader, PopupCoins, CurrenciesScore,
    BriefingBackground = 200, BriefingContent, BriefingScore, BriefingHeader,
    SummaryBackground = 300, SummaryContent, SummaryScore, SummaryHeader, SummaryCoins,
    // Horizontal and vertical forms are separate types: a bar that turns has to ask for the other
    // one.
    HudBackgroundHorizontal = 400, HudBackgroundVertical, HudInventoryHorizontal, HudInventoryVertical,
    HudScoreHorizontal, HudScoreVertical, HudLevel, HudLevelHorizontal,
    AchievementPlateBackground = 500, AchievementPlateContent, AchievementPopupBackground, AchievementPopupContent,
    AchievementPopupHeader, AchievementMessagePlateBackground,
    // `SettingsContent` is 601; 602 has no name.
    SettingsBackground = 600, SettingsContent, SettingsPauseBackground = 603,
    // This group and the objectives start at 701 and 801, not at the round hundred.
    CollectiblesCoinsBackground = 701, CollectiblesCoinsContent, CollectiblesPopupBackground, CollectiblesPopupContent,
    CollectiblesPopupHeader, CollectiblesPopupImage, CollectiblesPopupCoins, CollectiblesCostBackgroundCanPurchase,
    CollectiblesCostBackgroundCannotPurchase,
    ObjectiveDescription = 801, ObjectiveCounter,
    NavigationBar = 900,
    ConfirmationPopupBackground = 1000, ConfirmationPopupHeader,
    InputPopupBackground = 1100, InputPopupHeader, InputPopupField,
    ChangeProfileBackground = 1200, ChangeProfileHeader,
    EnviroFrameLabel = 1300,
    LoadingScreenProgress = 1500, LoadingScreenCharacter, LoadingScreenTextBar,
    // `F2PShopBG` is 1601 and 1602 is free. `DialyRewardRibbon` is misspelled, and has to be asked
    // for in that form.
    F2PMapBG = 1600, F2PShopBG, DailyRewardContent = 1603, DialyRewardRibbon, UpgradePopupContent, UpgradesBackground,
    F2PUpgradeBG, DailyRewardBG, F2PPurchaseBG, DailyTaskContentLocked, DailyTaskContentUnlocked, DownloadBackground,
};

// `none` is 0 and the rest count up to `DownloadProgress` = 16. Opposite drag directions have a
// type each, since the way a slider fills can be part of its record.
enum class SliderSkinType {
    none, Settings, ScoreHorizontal, ScoreVertical, Clock, Minigame, ProgressBar, MinigameDragLR, MinigameDragRL,
    LoadingScreenBar, AchievementProgress, LevelsProgress, UpgradeProgress, DailyTaskProgress, DailyTaskContentProgress,
    StoryJournal, DownloadProgress,
};

// `setings_music` lacks a "t", unlike its neighbours, and must be spelled so wherever it is named.
enum class CheckboxSkinType {
    none, settings, settings_notification, settings_hints, setings_music, settings_sound,
};

enum class ScrollbarSkinType { none, journal, previously };

// Selects a list of frames, not a widget's look. Counting starts at 2, so a value-initialized
// variable holds 0, which is none of these names.
enum class AnimationSkinType { dot = 2, cash, objectivesProgressFrames, summaryCoins, stockerCounterStates };

// Separate from the frame lists above, and here 0 does have a name, `None`.
enum class AnimatorSkinType { None, SummaryPopup, LocationMarker };
// clang-format on

}  // namespace Root

// The names of the long ones are gathered once, in SkinTypes.cpp.
extern template std::span<const EnumEntry> EnumEntries<Root::ImageSkinType>();
// Files that include this header link to the one instantiation and do not make their own, which
// would not see the limits and the alias set in SkinTypes.cpp.
extern template std::span<const EnumEntry> EnumEntries<Root::ButtonSkinType>();
extern template std::span<const EnumEntry> EnumEntries<Root::TextSkinType>();
extern template std::span<const EnumEntry> EnumEntries<Root::PanelSkinType>();
