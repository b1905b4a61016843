#pragma once

#include "engine/resources/Resources.h"
#include "ui/RaisedPopup.h"

class HowToPlayPanel;
class ScrollBar;
class Slider;
class Sprite;
class Toggle;

// The pause popup, and behind it the settings and the help. The first `Open` shows the pause layer and makes it half
// open; the second shows a page and makes it `isOpen`. It closes as a whole from either, and pauses any level.
class SettingsPopup : public RaisedPopup {
public:
    // The two layers: SettingsPopup.cpp

    using RaisedPopup::Close;
    void Init() override;
    void Open() override;   // not during a load or a cutscene
    void Close() override;  // saves the profile
    void OnClose() override;
    bool IsHalfOpen() const { return _isHalfOpen; }

    void ShowSettings();
    void HideSettings();
    void ShowHowToPlay();
    void HideHowToPlay();

    // The buttons of the pause layer: SettingsPopup.Actions.cpp

    void OnMapButtonClick();
    void OnRestartButtonClick();
    void OnQuitTouchEnd();  // without a question
    void SaveGame();
    void ManageCloudInfo();

    // The settings page: SettingsPopup.Options.cpp

    void OnMusicSliderChanged(float volume);
    void OnSoundSliderChanged(float volume);
    void OnFullScreenChanged(bool fullScreen);
    void OnShowHintsChanged(bool on);  // in free-to-play, on means off
    void OnPlayMusicToggleChanged(bool off);
    void OnPlaySoundToggleChanged(bool off);
    void OnNotificationsToggleChanged(bool off);
    void ConfirmNotificationChange(bool accepted);
    void OnChangeDifficulty(int difficulty, bool on);
    void ConfirmChangeDifficulty(int difficulty);  // a running level begins again
    void DeclineChangeDifficulty();

    // The scene sets all that follows.

    Ref<Button> continueButton;  // list it among the close buttons
    Ref<Button> mapButton, mainMenuButton, restartButton, quitButton;
    Ref<Button> howToPlayButton, settingsButton, creditsButton, supportButton, restoreButton, facebookPageButton;
    Ref<Root::Text> versionLabel;

    Ref<HowToPlayPanel> howToPlayPanel;
    Ref<ScrollBar> howToPlaySlider;

    Ref<Object> settingsContent, PremiumSettingsObject, F2PSettingsObject;
    Ref<Slider> musicSlider, soundSlider;
    Ref<Toggle> showHintToggle, hintToggleF2P, notificationsToggle, musicToggle, soundToggle;
    Ref<FadeGroup> difficultyContent;
    std::vector<Ref<Toggle>> difficultyToggles;  // by difficulty
    Ref<Root::Text> versionLabelOnPopup;

    // For services that this build does not have; never shown.
    Ref<Toggle> fullscreenToggle;
    Ref<Button> languageButton, moreStoriesButton, saveButton, cloudButton, copyUserIdButton;
    Ref<Root::Text> userIdText, cloudInfoText;

    static void Describe(Class<SettingsPopup>& table);

protected:
    void OnFirstFrame() override {}  // `Init` wires the buttons

private:
    void OpenHowToPlayPage();
    void OpenSettingsPage();
    const Component& FirstControl() const;
    void AdvanceLayer();
    const char* TitleKey() const;

    void InitButtons();
    void ShowButtonsOfContent();
    void AskToQuit();

    void InitOptions();
    void InitVolumeSliders();
    void SetDifficultyPanel();
    void ShowDifficulty();
    void ShowSwitches();

    bool _isHalfOpen = false;
};
