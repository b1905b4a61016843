/*
 * Keeps the bubbles of one canvas, opens them for speakers, stories and tutorials, and finds room
 * for them. Story and tutorial bubbles go through `ShowBubble`, which takes one of the right type
 * and tip, opens it and aligns. `AlignBubbles` gathers those that are shown, has `LayOutBubbles`
 * place them with the free area and the obstacles in view, and gives each a target. `OnAfterFrame`
 * does this again when the area or an obstacle has changed, or when `_mustAlign` asks for it.
 * Closed bubbles stay in `bubbles` for reuse.
 */
#include "presentation/bubbles/BubbleCanvas.h"

#include "core/M.h"
#include "engine/base/Time.h"
#include "engine/data/Class.h"
#include "engine/graphics/Camera.h"
#include "engine/queries/Collider.h"
#include "engine/skeletons/SkeletonRenderer.h"
#include "engine/widgets/controls/Button.h"
#include "input/FlyingSelectionFrame.h"
#include "input/InputManager.h"
#include "level/LevelManager.h"
#include "meta/achievements/AchievementsMessagePopup.h"
#include "meta/achievements/AchievementsPopupRow.h"
#include "presentation/audio/AudioManager.h"
#include "presentation/bubbles/Bubble.h"
#include "presentation/bubbles/BubbleLayout.h"
#include "presentation/bubbles/BubbleSpeaker.h"
#include "presentation/camera/CameraManager.h"
#include "presentation/hud/BoosterObject.h"
#include "presentation/hud/HUD.h"
#include "presentation/hud/IngameMenu.h"
#include "presentation/hud/ObjectivesUI.h"
#include "ui/Popup.h"
#include "ui/UIManager.h"

template class Registered<BubbleCanvas>;

void BubbleCanvas::Describe(Class<BubbleCanvas>& table) {
    table.Field<&BubbleCanvas::bubblePrefab>();
    table.Field<&BubbleCanvas::margins>();
}

Ref<Bubble> BubbleCanvas::ShowBubble(BubbleSpeaker* speaker, BubbleContent content, BubbleType type, TipType tipType,
                                     BubbleOptions options) {
    // Closed first, so that it may be taken again when the pool is searched below.
    if (speaker && speaker->bubble) speaker->bubble->Remove();
    const bool isSpeech = std::holds_alternative<std::string>(content);  // a picture comes with a sound of its own
    if (isSpeech) M::AM()->OnPlayUISoundDelegate(UISoundMarker::bubblePopUp, speaker ? &*speaker->object : nullptr);
    // The tip is settled before the search, for a bubble is found by the very pair it was made
    // with.
    Bubble& taken = TakeBubbleFromPool(type, type == BubbleType::Mind ? TipType::Mind : tipType, options.takeFromPool);
    const Ref<Bubble> bubble = taken.Activate(speaker, std::move(content), std::move(options));
    if (speaker) speaker->bubble = bubble;

    // `FindAnchor` falls back on this for a bubble without a speaker, which then points at the
    // world's origin, and for a compound one, which does not follow its speaker.
    bubble->SetAnchor(GetLocalPointByWorldPoint(speaker ? speaker->BubblePoint() : Vec3{}));
    AlignBubbles();
    // Otherwise a reused bubble would glide in from where it last stood.
    bubble->JumpToTarget();
    return bubble;
}

Ref<Bubble> BubbleCanvas::ShowStoryBubble(BubbleSpeaker* speaker, BubbleContent content, BubbleType type,
                                          TipType tipType, bool flipH, bool flipV) {
    M::LM()->storyBubble = true;
    M::UI()->clickToContinuePopup->Open();
    std::erase(_storyBubbles, nullptr);
    return _storyBubbles.emplace_back(
        ShowBubble(speaker, std::move(content), type, tipType, {.flipH = flipH, .flipV = flipV}));
}

bool BubbleCanvas::HasOpenStoryBubble() const {
    return std::ranges::any_of(_storyBubbles, [](const Bubble* bubble) { return bubble && bubble->IsShown(); });
}

Ref<Bubble> BubbleCanvas::ShowTutorialBubble(BubbleSpeaker* speaker, BubbleContent content, BubbleType type,
                                             std::function<void()> onAnimationFinish) {
    return ShowBubble(speaker, std::move(content), type, TipType::Simple, {.onOpened = std::move(onAnimationFinish)});
}

Ref<Bubble> BubbleCanvas::ShowTutorialQuestion(BubbleContent content, std::function<void()> yes,
                                               std::function<void()> no, BubbleSpeaker* speaker, BubbleType type) {
    _answers = {std::move(yes), std::move(no)};
    return ShowBubble(speaker, std::move(content), type);
}

// Both are taken out before one runs, for it may ask again.
void BubbleCanvas::TutorialYes() {
    if (const auto answer = std::exchange(_answers, {}).yes) answer();
}

// After either answer both are empty, so a second call runs nothing.
void BubbleCanvas::TutorialNo() {
    if (const auto answer = std::exchange(_answers, {}).no) answer();
}

void BubbleCanvas::AlignBubbles(bool onLateUpdate) {
    // A request for the end of the frame only sets the flag, so several in one frame cost one
    // layout; an immediate one clears it, as it does the work itself.
    _mustAlign = onLateUpdate;
    if (onLateUpdate) return;

    std::vector<Bubble*> shown;
    std::vector<BubblePlace> places;
    for (Bubble* bubble : bubbles) {
        if (!bubble || !bubble->IsShown()) continue;
        const Vec2 anchor = bubble->FindAnchor();
        const Rect extent = bubble->Extent();
        shown.push_back(bubble);
        // The extent is measured from the bubble's origin, the point of its tip: at anchor 100, an
        // extent of -40 to 40 asks for 60 to 140.
        places.push_back({{anchor + extent.min, anchor + extent.max}, anchor.x});
    }
    LayOutBubbles(places, FreeArea(), Obstacles());
    for (size_t i = 0; i < shown.size(); ++i) {
        // Back from a rectangle to an origin: if the layout moved that left edge from 60 to 80,
        // the origin goes to 80 + 40 = 120, while the tip still aims at 100.
        shown[i]->SetPositions(places[i].rect.min - shown[i]->Extent().min, shown[i]->FindAnchor());
        if (Time::Scale() == 0) shown[i]->JumpToTarget();  // gliding needs game time, which a hint stops
    }
}

void BubbleCanvas::HideAllBubbles() {
    // A copy, because `OnDeactivate` is raised on the way, and a listener that opens a bubble may
    // enlarge the list.
    for (Bubble* bubble : std::vector(bubbles))
        if (bubble) bubble->Deactivate();
}

void BubbleCanvas::ShowAllBubbles() {
    // Plays the opening animation again for those that are open; one that is closed or fading
    // stays as it is.
    for (Bubble* bubble : bubbles)
        if (bubble) bubble->ShowBubble();
}

void BubbleCanvas::DestroyAllBubbles() {
    HideAllBubbles();
    for (Bubble* bubble : std::exchange(bubbles, {}))
        if (bubble) bubble->object->Destroy();
    _answers = {};
}

// The canvas fills the view, but follows the camera only at the end of a frame: so not by way of its place.
Vec2 BubbleCanvas::GetLocalPointByWorldPoint(Vec3 world) const {
    const Rect view = M::CM()->gameplayCamera->View();
    if (view.IsEmpty()) return {};
    const Vec2 inView = world.XY() - view.min;
    // The same fraction of the canvas as of the view: 5 into a view 20 wide is .25, which on a
    // canvas from -800 to 800 is -400.
    return object->LocalRect().At({inView.x / view.Width(), inView.y / view.Height()});
}

void BubbleCanvas::OnAfterFrame() {
    if (bubbles.empty()) return;
    if (const auto obstacles = Obstacles(); std::exchange(_obstacles, obstacles) != obstacles) _mustAlign = true;
    const Rect area = FreeArea();
    // The exchange stands first so that the new area is stored even when `_mustAlign` is already
    // set; else the next frame would align once more.
    if (std::exchange(_area, area) != area || _mustAlign) AlignBubbles();
}

// The level's display takes a strip at the left or at the bottom of the screen.
Rect BubbleCanvas::FreeArea() const {
    Rect area = object->LocalRect();
    const IngameMenu* const menu = M::UI()->gamePlayMenu;
    const HUD* const hud = menu ? menu->currentHUD.Get() : nullptr;
    if (hud && hud->IsActiveAndEnabled()) {
        const Rect strip = AreaOf(*hud->object);
        // The strip's shape tells where it lies: one wider than high raises the lower edge,
        // another moves the left edge in. A strip that ends outside the area changes nothing.
        const int across = strip.Width() > strip.Height() ? 1 : 0;
        area.min[across] = std::max(area.min[across], strip.max[across]);
    }
    return margins.Inside(area);
}

// The level's menu is drawn over the level's bubbles; a tutorial's lie above it.
std::vector<Rect> BubbleCanvas::Obstacles() const {
    std::vector<Rect> obstacles;
    const auto add = [&](const Object* widget) {
        if (widget->IsActiveInHierarchy()) obstacles.push_back(AreaOf(*widget));
    };
    if (keptClear) std::ranges::for_each(keptClear->Children(), add);
    if (explained) {
        for (const Collider* thing : explained->FindAllBelow<Collider>()) obstacles.push_back(AreaOf(thing->Bounds()));
        const Bubble* const wish = explained->Get<Bubble>();
        const BubbleSpeaker* const guest = wish ? wish->GetCharacter() : nullptr;
        if (const auto* figure = guest ? guest->object->Get<SkeletonRenderer>() : nullptr)
            obstacles.push_back(AreaOf(figure->Bounds()));
    }
    // Other canvases stop here, so the menu's parts below count only for the canvas that `M::UI()`
    // names.
    if (this != M::UI()->bubbleCanvas) {
        const FlyingSelectionFrame* const focus = M::IN()->SelectionFrame(0);  // it is drawn over a hint
        if (focus && focus->IsShown()) add(focus->object);
        return obstacles;
    }
    const IngameMenu* const menu = M::UI()->gamePlayMenu;
    if (!menu) return obstacles;
    const std::initializer_list<const Component*> parts = {menu->boosterObject, menu->skipButton, menu->menuButton,
                                                           menu->objectives, menu->ingameBriefing};
    for (const Component* part : parts)
        if (part) add(part->object);
    for (const ObjectivesUI* panel : {menu->objectives, menu->ingameBriefing})
        if (panel && panel->isOpen && panel->descriptionFrame) add(panel->descriptionFrame);
    const AchievementsMessagePopup* const notice = M::UI()->achievementsMessagePopup;
    if (notice && notice->isOpen) add(notice->achievementRow->object);
    return obstacles;
}

// In whole pixels, so that a widget at rest does not seem to move with the camera's rounding errors.
Rect BubbleCanvas::AreaOf(const Object& widget) const { return AreaOf(widget.WorldBounds()); }

Rect BubbleCanvas::AreaOf(const Rect& inWorld) const {
    const Rect area = object->WorldMatrix().Inverse().Bounds(inWorld);
    return {{std::round(area.min.x), std::round(area.min.y)}, {std::round(area.max.x), std::round(area.max.y)}};
}

Bubble& BubbleCanvas::TakeBubbleFromPool(BubbleType type, TipType tipType, bool tryTakeFromPool) {
    const auto spare = std::ranges::find_if(bubbles, [&](const Bubble* bubble) {
        // Type and tip are fixed when a bubble is made, so both must match; one that is still
        // fading counts as active and is not taken.
        return bubble && !bubble->IsActive() && bubble->GetBubbleType() == type && bubble->GetTipType() == tipType;
    });
    if (tryTakeFromPool && spare != bubbles.end()) return **spare;
    Bubble& made = *bubbles.emplace_back(CopyOf(*bubblePrefab, object));
    made.InitBubble(type, tipType);
    return made;
}
