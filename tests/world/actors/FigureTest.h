/*
 * Writes a small drawing, three rigs and an actor template into the test content, so that tests
 * can create a figure from JSON without the assets of the game. The constructor has to run before
 * a scene names "Figure", which holds for a derived fixture that loads its scene in its own
 * constructor. Showing sums up the visible state in one string for comparison.
 */
#pragma once

#include "core/M.h"
#include "engine/skeletons/Skeleton.h"
#include "support/EngineTest.h"
#include "world/actors/Actor.h"

// An engine without the game, and the template "Figure": an actor whose rigs are told apart by their names.
class FigureTest : public EngineTest {
protected:
    FigureTest() {
        WriteContent("resources/figure.svg", R"(<svg viewBox="-50 -200 100 200">
            <g id="body"><path d="M-20 0V-180H20V0Z"/></g><g id="hat"><path d="M-20 -180V-198H20Z"/></g>
            <g id="hat_outline"><path d="M-22 -180V-199H22Z"/></g></svg>)");
        WriteContent("resources/Front.rig.json", R"({"drawing": "figure", "bones": {"all": {}},
            "slots": {"body": "all", "hat": {"bone": "all", "attachments": ["hat"], "hidden": true},
                      "hat_outline": {"bone": "all", "attachments": ["hat_outline"], "hidden": true}},
            "animations": {"ambient": {"duration": 2}, "walk": {"duration": 1}, "run": {"duration": 1}, "wave": {"duration": 0.5},
                           "wave_hat": {"duration": 0.5}, "wave_tray": {"duration": 0.5}}})");
        // Both take everything from Front, so they have the same animations and differ only in the
        // name that Showing prints.
        for (const char* rig : {"Side", "Back"})
            WriteContent(Concat("resources/", rig, ".rig.json"), R"({"from": "Front"})");
        // W and Sit are left out on purpose of the lookup: W is shown by mirroring Side, and Sit
        // falls back to Default.
        WriteContent("resources/Figure.template.json", R"({"Skeleton": {"rig": "Front"},
            "Actor": {"skeletons": {"Default": "Front", "S": "Front", "E": "Side", "N": "Back"}},
            "Movement": {"animationToMovementRatio": 1.6}})");
    }
    // The managers reached through M outlive a fixture unless they are reset.
    ~FigureTest() override { M::Reset(); }

    // "Side mirrored: walk"
    static std::string Showing(const Actor& actor) {
        // A mirrored actor is recognised by its negative x scale, as the rig keeps its name.
        return Concat(actor.skeletonAnimation->GetRig()->name, actor.object->Scale().x < 0 ? " mirrored: " : ": ",
                      actor.GetCurrentAnimationName());
    }
};
