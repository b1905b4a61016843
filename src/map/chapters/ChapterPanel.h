#pragma once

#include <functional>

#include "data/records/EpisodeData.h"
#include "engine/scene/Object.h"

class Animator;
class Button;
class Image;
class Slider;
namespace Root {
class Text;
}

// The page of an episode on the chapters screen. One without an id shows only its picture, its title and a note.
class ChapterPanel : public Component {
public:
    void Init(const EpisodeData& episode, bool unlocked, std::function<void()> onClick = {});
    const std::string& GetId() const { return _id; }
    bool IsUnlocked() const { return _isUnlocked; }

    void ShowLock(bool closed);
    void Unlock();       // opens the lock before the player's eyes, and records that
    void CheckReward();  // shows the present as waiting, due or taken
    void ToggleAnimators(bool on);

    // The chosen page is larger. The animations run on real time.
    void Select() { Resize(bigScale); }
    void Deselect() { Resize(1); }
    void AnimateSelect() { Resize(bigScale, overTime); }
    void AnimateDeselect() { Resize(1, overTime); }

    float overTime = 2;     // seconds
    float bigScale = 1.1f;  // times its first size
    Ref<Image> main, locationImage;
    Ref<Root::Text> title, locationNameLabel, progressBarText, sideProgressCountText;
    Ref<Slider> progressBar;
    Ref<Object> location, progressBarContainer, complete, coomingSoonLabel, lockedLabel, crownRibbon;
    Ref<Object> note;    // on the page without an id
    Ref<Animator> lock;  // "unlock", "alreadyUnlocked", "refuse"
    Ref<Button> chapterButton, scenePreviewButton;
    Ref<Button> rewardButton;  // with an animator: "unlock", "click", "refuse"

    // For a page that stands in a scene by itself.
    bool initWhenShown = false, unlockedWhenShown = false;
    std::string episodeIdWhenShown;

    static void Describe(Class<ChapterPanel>& table);

protected:
    void OnCreated() override;
    void OnEnabled() override;

private:
    void ShowLocation();
    void ShowProgress();
    void Resize(float factor, float seconds = 0);
    void OnChapterClick();
    void OnRewardClick();
    Routine CollectReward();

    std::string _id;
    bool _isUnlocked = false, _isComingSoon = false;
    Vec2 _startScale{1, 1};
    std::function<void()> _onClick;
    RoutineHandle _collecting;
};
