#pragma once

#include <functional>

#include "data/profile/LevelData.h"
#include "engine/scene/Component.h"
#include "presentation/audio/SoundMarkers.h"

class Animator;
class AwardIcon;
struct LevelSheetData;
namespace Root {
class SkinableButton;
class Text;
}  // namespace Root

// A level in the bar: its number and its awards. The animator beside it plays the two sequences, and calls back: that
// of the score, in which new awards land, and that in which the lock comes off.
class LevelButton : public Component {
public:
    using Action = std::function<void()>;

    // Once. A level that has no saved data is locked.
    void Init(const LevelSheetData& row, bool inMysteryChapter, Action onClick);
    void SetButtonState(std::string_view state);  // "Locked", "Unlocked" or "Current"
    void ChangeButtonScale(float factor);         // with the room that it takes in its row

    void PlayScore(Action onEnd);
    void HandleUnlock(Action onEnd);  // at once, where the lock is off already

    bool IsCurrent() const;
    bool IsUnlocked() const { return _saved.unlocked; }
    bool HasScoreToShow() const { return _hasScoreToShow; }  // until its sequence has ended

    Ref<Root::Text> levelNumberLabel;
    std::vector<Ref<AwardIcon>> awards;  // stars 1 to 3, critter, crown

    static void Describe(Class<LevelButton>& table);

private:
    void ShowAwards();
    void ShowSlots();
    void ShowFreeToPlaySkin();
    bool IsSlotOpen(int award) const;
    bool IsOffered(int award) const;
    int Held(int award) const;  // the difficulty on which it was won, or -1

    void Animate(int award);
    void OnScoreAnimationEnd();
    void OnUnlockAnimationEnd();
    void PlaySound(UISoundMarker marker) const;

    Ref<Root::SkinableButton> _button;
    Ref<Animator> _animator;
    std::string _levelName;
    PlayerProfile::LevelData _saved;
    bool _inMysteryChapter = false;
    bool _hasScoreToShow = false;
    bool _awaitsUnlock = false;
    Action _onScoreAnimationEnd, _onButtonUnlockCallback;
};
