#pragma once

#include <string>

#include "engine/base/Math.h"
#include "ui/Popup.h"

class MinigameTimeManagement;
class Skeleton;
class Tally;
struct LevelSheetData;

// What both summaries share: the opening, the diamonds' way into their counter, the advert and the way back.
// The level has been paid and saved before a summary opens, so its counters start from what the player had before, and
// it may be left at any moment. The order of its show lies in the controller of `ceremony`.
class SummaryPopupBase : public Popup {
public:
    using Popup::Close;
    using Popup::Open;

    void Open(std::string_view location, std::string_view level);  // "3" and "7a"
    void Continue();                                               // the level goes on to its end
    void Replay();                                                 // from the level's intro
    void Confirmation();                                           // to the map, without the level's end
    void UserOptToWatchAd();                                       // for the score in coins once more

    void Close() override;
    bool Escape() override;
    void OnOpenAnimationFinish() override;

    Ref<Animator> ceremony;
    Ref<Tally> diamondCounter;
    Ref<Object> premiumCurrencyF2P;           // where the diamonds of free-to-play set off
    Ref<Root::Text> gatheredDiamondsCounter;  // how many this round has brought
    Ref<Object> flyingRewardTemplate;
    std::vector<Ref<Skeleton>> winFrames;  // onlookers, who come only for a star

    static void Describe(Class<SummaryPopupBase>& table);

protected:
    virtual void ShowResult() = 0;
    virtual void PayForAd(const std::string& level, int score) = 0;  // also when the popup has closed meanwhile
    virtual void ShowPayForAd(int score) = 0;
    virtual void OnContinue() {}
    virtual Vec3 CoinPosition(int index) const;  // where the diamond of that number, from 0, waits

    static MinigameTimeManagement& Played();
    const LevelSheetData& Row() const;
    void Leave(std::function<void()> then);  // behind the curtain; of several calls the first counts
    void Fly(const Object& flyingTemplate, Vec3 from, Vec3 to, std::function<void()> onArrival) const;
    void PlayLevelCompleteAnimation();

    std::string levelName;
    int coinsGathered = 0;  // diamonds

private:
    void Fill();
    int CountGatheredCoins() const;
    void CollectCoins();
    Routine Collecting();
    void Cheer();
    Routine Leaving(std::function<void()> then);

    bool _isLeaving = false;
    std::shared_ptr<bool> _adWasRewarded;  // one for each opening, since an advert may outlast it
};
