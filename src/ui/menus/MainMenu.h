#pragma once

#include "core/ContentType.h"
#include "ui/Menu.h"

class Animator;
class Button;
class Popup;
class Text;

// Greets the player and leads to the map. Until the privacy policy is accepted it offers next to nothing.
class MainMenu : public Menu {
public:
    void Init() override;
    void Enable() override;
    void OnViewReturn() override;

    void UpdateProfile();  // the greeting, after any change of profile

    bool IsInTransition() const { return _transition.IsRunning(); }  // to the map

    void OnClickPlay();
    void OnClickMultiplayer();
    void OnClickOpenProfile();
    void OnClickNewProfile();
    void OnClickOpenSettings();

    Ref<Text> welcomeText, playerName;
    Ref<Object> logo;
    Ref<Object> plusMinusSwitchIcon;            // may be none; where there is one, two-player games are not offered
    Ref<Button> playButton, multiplayerButton;  // the file binds these two
    Ref<Button> changeProfileButton, settingsButton, languageButton, publisherServicesButton;
    Ref<Button> cloudSaveButton;   // always hidden
    Ref<Button> otherGamesButton;  // may be none; the file binds it
    Ref<Object> profileRect;       // hidden in free-to-play
    Ref<Object> startPanelRect;
    Ref<Popup> twoPlayersPopup;  // their keys, for two who have not won a day yet; may be none
    Ref<Animator> animator;      // on "leave" it moves everything out, and then calls `HideControls`

    static void Describe(Class<MainMenu>& table);

protected:
    void OnFirstFrame() override;

private:
    void ShowControls();
    void HideControls();
    void OpenLanguagePopup();

    void PlayAlone();
    void PlayTogether();
    void LeaveTogether();
    void Leave();  // for the map
    Routine PlayTransition();

    bool _showsKeys = false;  // to two players, before they leave
    RoutineHandle _transition;
};
