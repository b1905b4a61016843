#pragma once

#include "level/timeline/TimelineEvent.h"

class Minigame;

// MINIGAME, QTE and POPUP: the script waits for a minigame, which finishes the row. The player may close a POPUP.
class TimelineEventMINIGAME final : public TimelineEvent {
public:
    TimelineEventMINIGAME(Timeline& timeline, Row row, Minigame* minigame);

    void Play() override;
    void Skip() override;

private:
    Ref<Minigame> _minigame;
};
