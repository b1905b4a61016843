#pragma once

#include <string>

#include "core/ObjectPool.h"
#include "presentation/feedback/ScoreLabel.h"

class BubbleSpeaker;

using ScoreLabelPool = ObjectPool<ScoreLabel>;
using BonusLabelPool = ObjectPool<BonusLabel>;

// Shows labels at a speaker's bubble point, and keeps them on the screen and apart. A title is translated; in its key
// "[quantity]" stands for its number.
class ScoreLabelCanvas : public Component {
public:
    void ShowScoreLabel(BubbleSpeaker* speaker, int score);
    void ShowScoreLabel(BubbleSpeaker* speaker, int score, const std::string& label);
    void ShowWarningLabel(BubbleSpeaker* speaker, const std::string& label);
    void Clear();

    std::vector<Ref<ScoreLabel>> scoreLabels;  // those that show, the newest first

    Ref<Object> scoreLabelPrefab, bonusLabelPrefab, warningLabelPrefab;

    static void Describe(Class<ScoreLabelCanvas>& table);

protected:
    void OnFirstFrame() override;
    void OnAfterFrame() override;

private:
    static BonusLabel& TakeTitled(BonusLabelPool& pool, const std::string& title);
    void Show(ScoreLabel& label, BubbleSpeaker& speaker, const std::string& score);
    void UpdateScoreLabelPositions();
    void ReturnToPool(ScoreLabel* label);

    ScoreLabelPool _scoreLabelPool;
    BonusLabelPool _bonusLabelPool, _warningLabelPool;
};
