#pragma once

#include "engine/scene/Component.h"
#include "presentation/camera/ViewFit.h"

// How the view is fitted to screens of different shapes. The game's own is the template "Config/Camera".
class CameraConfig : public Component {
public:
    virtual void Init();  // becomes the global one

    AspectTable GameplayTable() const;
    AspectTable CutsceneTable() const;
    AspectTable MenuTable() const { return {maxMenuAspect, minMenuAspect}; }

    float HudOrientationBorderAspect() const { return hudOrientationBorderX / hudOrientationBorderY; }
    float HudAdditionalWidthBorderAspect() const { return hudAdditionalWidthBorderX / hudAdditionalWidthBorderY; }

    bool useShiftingHorizontallyCameraAndHUD = false;
    bool useUpperLimit = false;
    float upperLimit = 8.5f;  // the top of the view never rises above it

    AspectRatioSettings maxGameplayAspect{2960, 1440, 5.1f, {-.77f, .41f}};
    AspectTable keyGameplayAspects{{16, 10.1f, 6.6f, {-.78f, 1.75f}}, {16, 10.1f, 6.1f, {0, .19f}}};
    AspectRatioSettings minGameplayAspect{4, 3, 7.1f, {0, .5f}};

    float hudOrientationBorderX = 16, hudOrientationBorderY = 10.1f;  // a wider screen has the HUD at its left
    float hudAdditionalWidthBorderX = 16.1f, hudAdditionalWidthBorderY = 10;

    AspectRatioSettings maxCutsceneAspect{2960, 1440, 3.8f};
    AspectTable keyCutsceneAspects{{16, 9, 4.608f}, {16, 10, 4.71024f, {0, .6142f}}};
    AspectRatioSettings minCutsceneAspect{4, 3, 5.655f, {0, 1.559f}};

    AspectRatioSettings maxMenuAspect{2960, 1440, 4.95f};
    AspectRatioSettings minMenuAspect{5, 4, 7.68f, {0, 2.56f}};

    static void Describe(Class<CameraConfig>& table);
};
