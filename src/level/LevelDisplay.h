#pragma once

#include "presentation/feedback/FlyingCanvas.h"

class HUD;
class IngameMenu;
class ObjectivesUI;

// How the rules of a level reach what shows it. Each part may be missing, and the rules then go on without it.
namespace LevelDisplay {

IngameMenu* Menu();
HUD* Hud();
ObjectivesUI* Objectives();  // the side objective's panel

void Fly(FlyingCanvas::Flight flight);  // without a canvas it arrives at once
void ShowStar(int star);                // flies into the HUD; the third one with a banner
void ShowScoreLabel(const Object* source, int score, const std::string& text = {});  // at its bubble speaker

}  // namespace LevelDisplay
