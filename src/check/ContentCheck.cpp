/*
 * Runs the rules over the content and gathers what they find as lines of text. Rules about files
 * and scenes run once, then the others run for each edition whose configuration scene exists. Each
 * edition collects into its own Inspection, which is merged into the common findings at the end.
 * The run changes global switches, and resets them before it returns.
 */
#include "check/ContentCheck.h"

#include <cstdlib>
#include <iostream>

#include "check/Rules.h"
#include "core/C.h"
#include "core/Edition.h"
#include "core/debug/DebugManager.h"
#include "engine/app/Frame.h"
#include "engine/scene/Scenes.h"

namespace {

template <class Subject>
void Apply(std::span<const Rule<Subject>> rules, Subject& subject, std::string_view onlyRule) {
    // Collect wraps the rule, so what the loaders log while it runs becomes a finding too, beside
    // what the rule reports itself.
    for (const Rule<Subject>& rule : rules)
        if (onlyRule.empty() || rule.name == onlyRule) subject.Collect([&] { rule.check(subject); });
}

// A scene without the components to go by is the business of the rules about scenes.
void CheckEdition(const Edition& edition, const Scene& configScene, Findings& findings, std::string_view onlyRule) {
    auto game = Inspection::Of(edition, configScene);
    if (!game) return;
    C::IF_ENABLE_FREE_TO_PLAY = game->config.enableFreeToPlay;
    for (const auto rules : {ConfigRules(), MainSheetRules(), LevelRules(), PlaceRules(), ScriptRules(), TextRules()})
        Apply(rules, *game, onlyRule);
    // The same mistake met in both editions is kept once, as equal lines merge.
    findings.Add(*game);
}

}  // namespace

std::vector<std::string> ContentCheck::Run(std::string_view onlyRule) {
    Resources::ForgetAll();   // a file tells its mistakes only when it is first loaded
    C::IF_DEBUG_MODE = true;  // and the worksheets' readers only in this mode

    Findings findings;
    for (const auto rules : {FileRules(), SceneRules()}) Apply(rules, findings, onlyRule);
    for (const Edition& edition : Edition::All()) {
        const auto check = [&](const Scene& scene) { CheckEdition(edition, scene, findings, onlyRule); };
        // The rules run inside the callback because an Inspection only refers to the scene and its
        // components.
        if (Scenes::Exists(edition.configScene)) findings.Collect([&] { Scenes::Inspect(edition.configScene, check); });
    }

    C::Reset();
    DebugManager::Clean();
    return findings.Lines();
}

int ContentCheck::RunAndPrint() {
    if (C::IF_LOAD_ASSETS_FROM_BUNDLES) {
        std::cout << "Only loose files can be checked, and this game plays content packages.\n";
        return EXIT_FAILURE;
    }
    const std::vector<std::string> findings = Run();
    Frame::Reset();
    for (const std::string& finding : findings) std::cout << finding << '\n';
    std::cout << (findings.empty() ? "The content is in order." : Concat("Mistakes in the content: ", findings.size()))
              << '\n';
    // A warning counts as much as an error here: one line is enough for a failing status.
    return findings.empty() ? EXIT_SUCCESS : EXIT_FAILURE;
}
