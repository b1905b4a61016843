#include "level/LevelDisplay.h"

#include "core/M.h"
#include "presentation/bubbles/BubbleSpeaker.h"
#include "presentation/feedback/ScoreLabelCanvas.h"
#include "presentation/hud/HUD.h"
#include "presentation/hud/IngameMenu.h"
#include "presentation/hud/ObjectivesUI.h"
#include "presentation/popups/Banners.h"
#include "ui/UIManager.h"

IngameMenu* LevelDisplay::Menu() { return M::UI() ? M::UI()->gamePlayMenu.Get() : nullptr; }
HUD* LevelDisplay::Hud() { return Menu() ? Menu()->currentHUD.Get() : nullptr; }
ObjectivesUI* LevelDisplay::Objectives() { return Menu() ? Menu()->objectives.Get() : nullptr; }

void LevelDisplay::Fly(FlyingCanvas::Flight flight) {
    if (M::UI() && M::UI()->flyingCanvas) {
        M::UI()->flyingCanvas->FlyItem(std::move(flight));
    } else if (flight.onArrival) {
        flight.onArrival();
    }
}

void LevelDisplay::ShowStar(int star) {
    if (!Hud()) return;
    if (star == 3 && Menu()->starReachedPopup) return Menu()->starReachedPopup->Open(star);
    Hud()->FlyStarIn(star, {});
}

void LevelDisplay::ShowScoreLabel(const Object* source, int score, const std::string& text) {
    BubbleSpeaker* const speaker = source ? source->Get<BubbleSpeaker>() : nullptr;
    ScoreLabelCanvas* const labels = M::UI() ? M::UI()->scoreLabelCanvas.Get() : nullptr;
    if (!speaker || !labels) return;
    text.empty() ? labels->ShowScoreLabel(speaker, score) : labels->ShowScoreLabel(speaker, score, text);
}
