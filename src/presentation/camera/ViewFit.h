#pragma once

#include <optional>
#include <vector>

#include "engine/base/Math.h"

template <class T>
class Class;

// A shape of the screen, and the view that suits it.
struct AspectRatioSettings {
    float Value() const { return aspectX / aspectY; }

    float aspectX = 16, aspectY = 9;
    float cameraSize = 0;  // half the visible height, in units of the world
    Vec2 cameraPosition = {};

    // In pixels of the canvas.
    Vec2 objectivesUIOffset = {}, boosterUIOffset = {};
    float minBonusLabelCanvasOffset = 0;
    float additionalHudWidth = 0;

    static void Describe(Class<AspectRatioSettings>& table);
};

// From the widest shape to the narrowest, at least two. Where neighbours have the same ratio, the view jumps.
using AspectTable = std::vector<AspectRatioSettings>;

struct FitRules {
    Vec2 referenceSize;             // of the canvas
    bool shiftsSideways = false;    // beyond the widest shape the HUD takes up the spare width
    float hudWideningAspect = 1e9;  // else from this shape on it is wider by the table's figure
};

struct ViewFit {
    float size = 0;
    Vec2 position = {};
    Vec2 hudGrowth = {};               // pixels of the canvas
    std::optional<size_t> entry = {};  // of the table, to place the panels; none for a screen narrower than all
};

// Between two entries the view is interpolated. A screen narrower than all keeps the width of the narrowest.
ViewFit FitView(const AspectTable& table, float aspect, const FitRules& rules);

ViewFit FitBaseView(float aspect);  // for the start, before there is a table

// The size to which a window is cut down so that its shape lies within the table.
Vec2 FitWindow(const AspectTable& table, Vec2 size);
