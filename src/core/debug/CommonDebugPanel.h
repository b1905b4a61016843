#pragma once

#include "engine/scene/Object.h"

class Button;
class Text;
class TextInput;

// The developer's general controls: time, contents, the profile, files. Any control may be absent.
class CommonDebugPanel : public Component {
public:
    void Init();

    Ref<Text> contentText;
    Ref<Text> progressText;  // the last level's result, and the level that comes next

    Ref<Button> timescaleZeroButton, timescaleHalfButton, timescaleOneButton, timescaleDoubbleButton;
    Ref<Button> mainMenuButton, mapMenuButton, journalButton, levelListButton, upgradeListButton;
    Ref<Button> introButton, outroButton, creditsButton;
    Ref<Button> toggleOnlineButton, openLogButton, timelineDebugButton;
    Ref<Button> completeLevelsButton, deleteAllUpgradesButton, increaseCoinsByOneThousand, disableAllTutorials;
    Ref<Button> changeDateAndTimeButton;
    Ref<Button> streamingAssetsPathButton, checkIfFileExistsButton, downloadFileOfTag, downloadBundlesForEpisode;
    Ref<Button> testPushNotification;
    Ref<TextInput> targetLevelName, targetDate, contentPackagesInput, resourceToSearchInput;

    Ref<Object> outputPanel;  // shown and hidden with the panel
    Ref<Text> outputText;

    static void Describe(Class<CommonDebugPanel>& table);

protected:
    void OnEnabled() override;
    void OnDisabled() override;
    void OnFrame() override;
};
