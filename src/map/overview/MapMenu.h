#pragma once

#include "ui/Menu.h"

class Button;
class LevelMenuEnvironment;
class Notification;
namespace Root {
class Text;
}

// The buttons that lie over the map, their badges, and the title of the current episode.
class MapMenu : public Menu {
public:
    void Init() override;
    void Enable() override;
    void Disable(std::function<void()> onFinish = {}) override;

    void HandleNotifications();
    void HandleAchievementNotification();

    // Without a notification these take the one on the button, if there is one.
    static void HandleButtonNotification(const Button* button, Notification* notification, bool condition);
    static void StopNotification(const Button* button, Notification* notification);

    LevelMenuEnvironment* GetCurrentEnviro() const;  // none while the map's scene is away

    void UpdateEpisodeLabels();
    static void RefreshCurrentEpisode();  // it becomes that of the next level

    SelectableObject* GetDefaultSelectableObject() const override;  // the place where the story goes on

    std::string currentEnviroName;  // stays from one visit to the next

    // A menu may lack any of these.
    Ref<Button> mainMenuButton;  // opens the settings
    Ref<Button> backButton;      // leaves at once, where the back key would first close the bar
    Ref<Button> collectiblesButton, achievementsButton, mainShopButton, dailyTasksButton;
    Ref<Button> chaptersButton, chapterTitlePanelButton, storyJournalButton;
    Ref<Notification> collectiblesNotification, achievementsNotification, chapterNotification;
    Ref<Object> multiplayerAdds;
    Ref<Root::Text> episodeTitleText, episodeSubtitleText;
    Ref<Object> tutorialObjectsParent;  // of the notices that are shown over the map

    static void Describe(Class<MapMenu>& table);

protected:
    void OnFirstFrame() override;

private:
    void ShowButtons() const;
};
