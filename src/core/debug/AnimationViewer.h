#pragma once

#include <string>
#include <vector>

#include "engine/resources/Resources.h"
#include "ui/InputView.h"

class AnimationViewerList;
class AnimationViewerSlot;
class Button;
class DropDown;
class TextInput;
struct ContentPackage;

// Shows all animations of chosen actors side by side, a row for each actor and skeleton, so that their names can be
// copied into worksheets. The rows come back in the next run.
class AnimationViewer : public InputView {
public:
    void Show();  // the game is paused until `Hide`
    void Hide();

    void Populate(const std::string& actorName, int skeletonIndex);  // adds a row
    void DestroyViewerList(AnimationViewerList* list);
    void Clear();
    void FilterAnimations();
    void ChangeScreen();  // to the second display, when there is one

    static int SetSkeletonType(int skeletonIndex);  // the index, or 0 for one that names no skeleton

    std::vector<Ref<AnimationViewerList>> horizontalLists;
    std::vector<Asset<ContentPackage>> actorsUsedInViewerOnlyContentPackages;  // held until `Clear`

    Ref<AnimationViewerList> slotListTemplate;
    Ref<AnimationViewerSlot> slotTemplate;
    Ref<Object> horizontalListParent;
    Ref<Button> populateButton, clearButton, changeScreenButton;
    Ref<TextInput> animationFilter;
    Ref<DropDown> actorDropdown, skeletonDropdown;

    static void Describe(Class<AnimationViewer>& table);

protected:
    void OnFirstFrame() override;

private:
    Routine OpenAndAddRow(std::string actorName, int skeletonIndex);
    void AddRow(const std::string& actorName, int skeletonIndex);
    void RestoreRows();
    void UpdateKeyStore() const;
};
