/*
 * Turns a chosen actor and skeleton into a row of slots, one for each animation of the rig.
 * `Populate` starts a routine that opens the actor's content package if neither the level nor the
 * viewer holds it; `AddRow` then asks a temporary actor for the rig and fills the row. The other
 * methods share `horizontalLists`: filtering, closing and clearing walk it, and each change of the
 * rows writes it to the store, from which the first frame brings them back.
 */
#include "core/debug/AnimationViewer.h"

#include "core/C.h"
#include "core/M.h"
#include "core/MainManager.h"
#include "core/debug/AnimationViewerList.h"
#include "core/debug/AnimationViewerSlot.h"
#include "core/debug/DebugManager.h"
#include "core/delivery/ContentPackage.h"
#include "engine/data/Class.h"
#include "engine/files/Store.h"
#include "engine/graphics/Screen.h"
#include "engine/scene/Template.h"
#include "engine/skeletons/Skeleton.h"
#include "engine/widgets/Text.h"
#include "engine/widgets/controls/DropDown.h"
#include "engine/widgets/controls/TextInput.h"
#include "input/InputManager.h"
#include "level/LevelManager.h"
#include "ui/UIManager.h"
#include "world/actors/Actor.h"

template class Registered<AnimationViewer>;

namespace {

constexpr auto ACTORS_FOLDER = "Actors";
constexpr char STORED_END = '@';  // follows each entry: "Mara@Odo@" and "1@0@"
constexpr int SECOND_DISPLAY = 1;

std::string PackageOf(const std::string& actorName) {
    return Concat("ab_", ToLower(C::GetActorTemplateName(actorName)));
}

// Asks a short-lived actor, as only it knows which rig stands in for a skeleton that it lacks.
Asset<Rig> RigOf(const std::string& actorName, SkeletonType type) {
    const auto original = Resources::Load<Template>(Concat(ACTORS_FOLDER, '/', C::GetActorTemplateName(actorName)));
    if (!original || !original->Root()->Get<Actor>()) return nullptr;

    Actor& actor = *CopyOf(Needed(original->Root()->Get<Actor>()));
    actor.Init("", "");
    actor.SetSkeleton(type, false);
    // Taken before the actor is destroyed, and held by a reference of its own. It stays null when
    // the actor ends up without a skeleton animation.
    Asset<Rig> rig = actor.skeletonAnimation ? actor.skeletonAnimation->GetRig() : nullptr;
    actor.object->Destroy();
    return rig;
}

}  // namespace

void AnimationViewer::Describe(Class<AnimationViewer>& table) {
    table.Base<InputView>();
    table.Field<&AnimationViewer::slotListTemplate>();
    table.Field<&AnimationViewer::slotTemplate>();
    table.Field<&AnimationViewer::horizontalListParent>();
    table.Field<&AnimationViewer::populateButton>();
    table.Field<&AnimationViewer::clearButton>();
    table.Field<&AnimationViewer::changeScreenButton>();
    table.Field<&AnimationViewer::animationFilter>();
    table.Field<&AnimationViewer::actorDropdown>();
    table.Field<&AnimationViewer::skeletonDropdown>();
    table.Operation("Hide", &AnimationViewer::Hide);
}

void AnimationViewer::OnFirstFrame() {
    animationFilter->onChanged.Subscribe(this, [this](const std::string&) { FilterAnimations(); });
    populateButton->onClick.Subscribe(this,
                                      [this] { Populate(actorDropdown->ChosenText(), skeletonDropdown->Index()); });
    clearButton->onClick.Subscribe(this, &AnimationViewer::Clear);
    changeScreenButton->onClick.Subscribe(this, &AnimationViewer::ChangeScreen);
    for (const auto& actor : Resources::LoadAll<Template>(ACTORS_FOLDER)) actorDropdown->AddOption(actor->Root()->name);
    RestoreRows();
}

void AnimationViewer::Show() {
    M::IN()->SetView(this);
    object->SetActive(true);
    changeScreenButton->interactable = Screen::DisplayCount() > SECOND_DISPLAY;
    // The argument tells whether the game runs: false pauses it here, and true lets it go on in
    // `Hide`.
    M::LM()->PauseGame(false);
}

void AnimationViewer::Hide() {
    ReturnToPreviousView();
    object->SetActive(false);
    // A popup that pauses the game may still be open beneath the viewer, and then the pause has to
    // outlast it.
    if (!M::UI()->IsAnyPausingPopupOpen()) M::LM()->PauseGame(true);
}

void AnimationViewer::Populate(const std::string& actorName, int skeletonIndex) {
    // The routine takes the name by value, as it may wait for a package long after the caller's
    // string is gone.
    StartRoutine(OpenAndAddRow(actorName, skeletonIndex));
}

// A package that the level holds is not opened again. Where assets need no packages, this never waits.
Routine AnimationViewer::OpenAndAddRow(std::string actorName, int skeletonIndex) {
    const std::string name = PackageOf(actorName);
    const auto isWanted = [&](const Asset<ContentPackage>& package) { return package->name == name; };
    if (std::ranges::none_of(M::MM()->ActorsContentPackages(), isWanted) &&
        std::ranges::none_of(actorsUsedInViewerOnlyContentPackages, isWanted)) {
        Asset<ContentPackage> package;
        co_await MainManager::OpenPackage(name, &package);
        // A package that could not be opened is not kept, but the row is tried all the same;
        // `AddRow` logs a warning if the actor is not found.
        if (package) actorsUsedInViewerOnlyContentPackages.push_back(package);
    }
    AddRow(actorName, skeletonIndex);
}

void AnimationViewer::AddRow(const std::string& actorName, int skeletonIndex) {
    const auto type = SkeletonType{SetSkeletonType(skeletonIndex)};
    const Asset<Rig> rig = RigOf(actorName, type);
    if (!rig) return DebugManager::LogWarning(Concat("The animation viewer finds no actor ", Quoted(actorName)));

    AnimationViewerList* const list = CopyOf(*slotListTemplate, horizontalListParent);
    list->object->name = Concat(actorName, EnumName(type));
    // The two labels double as the saved state: `UpdateKeyStore` reads them back, and
    // `RestoreRows` parses the skeleton's as a number. It must therefore show the index and not
    // the name of the type.
    list->actorName->SetText(actorName);
    list->skeletonName->SetText(ToText(skeletonIndex));
    list->closeButton->onClick.Subscribe(this, [this, list] { DestroyViewerList(list); });
    for (const Rig::Animation& animation : rig->animations) {
        AnimationViewerSlot* const slot = CopyOf(*slotTemplate, list->contentTransform);
        slot->SetAnimation(rig, animation.name);
        list->slots.push_back(slot);
    }
    // Added before the two calls below, since both walk `horizontalLists` and would otherwise miss
    // the new row.
    horizontalLists.push_back(list);
    FilterAnimations();
    UpdateKeyStore();
}

void AnimationViewer::DestroyViewerList(AnimationViewerList* list) {
    // Taken out first, so that the store is written without this row and no reference to it stays
    // behind.
    std::erase(horizontalLists, list);
    UpdateKeyStore();
    list->object->Destroy();
}

void AnimationViewer::Clear() {
    while (!horizontalLists.empty()) DestroyViewerList(horizontalLists.back());
    UpdateKeyStore();
    // The rows go before the packages that their rigs may come from, and the release comes last,
    // when nothing here refers to either any more.
    actorsUsedInViewerOnlyContentPackages.clear();
    Resources::ReleaseUnused();
}

void AnimationViewer::FilterAnimations() {
    // Both sides are put in lower case, so "walk" also finds "Slow_Walk".
    const std::string filter = ToLower(animationFilter->GetText());
    for (const AnimationViewerList* list : horizontalLists)
        for (const AnimationViewerSlot* slot : list->slots)
            slot->object->SetActive(Contains(ToLower(slot->animationName->GetText()), filter));
}

void AnimationViewer::ChangeScreen() {
    // Checked again, because the button was last updated in `Show` and the number of displays may
    // have changed since.
    if (Screen::DisplayCount() <= SECOND_DISPLAY) return;
    Screen::MoveToDisplay(SECOND_DISPLAY);
    changeScreenButton->object->SetActive(false);
}

int AnimationViewer::SetSkeletonType(int skeletonIndex) {
    // `SkeletonType::Default` is the upper bound and is itself excluded: -1, `Default` and
    // whatever lies above it all give 0.
    return skeletonIndex >= 0 && skeletonIndex < static_cast<int>(SkeletonType::Default) ? skeletonIndex : 0;
}

void AnimationViewer::RestoreRows() {
    // Both texts are read before any row is added, because `AddRow` overwrites them with the rows
    // present so far.
    const auto actors = Split(Store::GetText(C::VIEWER_ACTORS_KEY), STORED_END);
    const auto skeletons = Split(Store::GetText(C::VIEWER_SKELETONS_KEY), STORED_END);
    // Entries are paired by position: "Mara@Odo@" with "1@0@" gives Mara with 1 and Odo with 0. An
    // entry without a partner, a name or a readable number is skipped.
    for (size_t row = 0; row < std::min(actors.size(), skeletons.size()); ++row)
        if (const auto index = ParseInt(skeletons[row]); index && !actors[row].empty()) Populate(actors[row], *index);
}

void AnimationViewer::UpdateKeyStore() const {
    std::string actors, skeletons;
    // Both texts are built in one pass, as only the shared order ties an actor to its skeleton.
    for (const AnimationViewerList* list : horizontalLists) {
        actors += list->actorName->GetText() + STORED_END;
        skeletons += list->skeletonName->GetText() + STORED_END;
    }
    Store::SetText(C::VIEWER_ACTORS_KEY, actors);
    Store::SetText(C::VIEWER_SKELETONS_KEY, skeletons);
}
