/*
 * Moves rectangles into an area and off each other in two stages. The first works sideways only:
 * touching pairs are settled from the newest back, then three rules deal with what still touches,
 * guided by the `settled` and `canBePushed` flags that earlier steps leave behind. The second
 * looks for a free place along both axes for each bubble still covered, and only there do
 * obstacles count. The order of the steps matters, since each builds on the positions and flags
 * before it.
 */
#include "presentation/bubbles/BubbleLayout.h"

#include <limits>
#include <ranges>
#include <vector>

namespace {

using Places = std::span<BubblePlace>;

constexpr float TOUCHING = .01f;      // edges that were put together may overlap by a rounding error
constexpr float COST_OF_SINKING = 3;  // a bubble that goes down covers its speaker

bool Intersects(Rect a, Rect b) {
    const Rect shared = a.Intersection(b);
    return shared.Width() > TOUCHING && shared.Height() > TOUCHING;
}

Rect MovedTo(Rect rect, Vec2 corner) { return {corner, corner + rect.Size()}; }
void PutLeftEdge(BubblePlace& place, float x) { place.rect = MovedTo(place.rect, {x, place.rect.min.y}); }
void PutRightEdge(BubblePlace& place, float x) { PutLeftEdge(place, x - place.rect.Width()); }
bool IsFixed(const BubblePlace& place) { return place.settled || !place.canBePushed; }

Rect KeptInside(Rect rect, Rect area) {
    // Limits the lower corner to where the whole rectangle fits: in an area from 0 to 100, one 30
    // wide may start at 70 at most.
    return MovedTo(rect, Rect{area.min, area.max - rect.Size()}.ClosestPoint(rect.min));
}

void FitToCanvas(BubblePlace& place, Rect area) {
    const Rect inside = KeptInside(place.rect, area);
    // One that had to move sideways stands at the edge of the area, so neighbours must not push it
    // back out. A shift up or down does not matter here.
    if (inside.min.x != place.rect.min.x) place.canBePushed = false;
    place.rect = inside;
}

BubblePlace* FirstTouching(const BubblePlace& place, auto&& others) {
    for (BubblePlace& other : others)
        if (Intersects(place.rect, other.rect)) return &other;
    return nullptr;
}

// Beside one that stays, or beside its own point where that lies under the other.
void ConstrictRect(BubblePlace& place, Rect fixed) {
    const float middle = place.rect.Center().x;
    // The right edges decide the side. Beside a fixed 100 to 200, a place at 60 to 130 has its
    // middle at 95 and moves to 30 to 100. One at 80 to 150 has its middle at 115 and ends at its
    // anchor instead, which may leave an overlap for later steps.
    if (place.rect.max.x <= fixed.max.x) {
        PutRightEdge(place, middle > fixed.min.x ? place.anchorX : fixed.min.x);
    } else {
        PutLeftEdge(place, middle < fixed.max.x ? place.anchorX : fixed.max.x);
    }
}

// Until they meet in the middle of what they shared.
void PushApart(BubblePlace& first, BubblePlace& second) {
    // Taken before either moves. For 0 to 60 and 40 to 100 the seam is 50, and they end at -10 to
    // 50 and 50 to 110.
    const float seam = first.rect.Intersection(second.rect).Center().x;
    const bool firstIsLeft = first.rect.Center().x < seam;
    PutRightEdge(firstIsLeft ? first : second, seam);
    PutLeftEdge(firstIsLeft ? second : first, seam);
}

void SettlePairs(Places places, Rect area) {
    for (size_t i = places.size(); i-- > 0;) {
        BubblePlace& place = places[i];
        // Searched backwards, so it finds the nearest older one in the order of age.
        BubblePlace* const older = FirstTouching(place, places.first(i) | std::views::reverse);
        if (IsFixed(place) || !older) continue;
        if (IsFixed(*older)) {
            ConstrictRect(place, older->rect);
        } else {
            PushApart(*older, place);
            FitToCanvas(*older, area);
        }
        FitToCanvas(place, area);
        // Both now count as fixed, so a third bubble that touches them gives way and does not undo
        // the pair.
        place.settled = older->settled = true;
    }
}

using PairRule = void (*)(BubblePlace& older, BubblePlace& newer, Rect area);

void NewerYieldsToFixed(BubblePlace& older, BubblePlace& newer, Rect area) {
    if (!IsFixed(older)) return;
    if (!IsFixed(newer)) {
        ConstrictRect(newer, older.rect);
        FitToCanvas(newer, area);
    }
    newer.settled = true;
}

void OlderYieldsToFixed(BubblePlace& older, BubblePlace& newer, Rect area) {
    if (IsFixed(older)) return;
    if (IsFixed(newer)) {
        ConstrictRect(older, newer.rect);
        FitToCanvas(older, area);
    }
    // Reached even when neither was fixed. The older one then holds its ground, and in the next
    // rule the newer one has to move.
    older.canBePushed = false;
    older.settled = true;
}

void PartWhatStillTouches(BubblePlace& older, BubblePlace& newer, Rect area) {
    if (older.canBePushed) {
        PushApart(newer, older);
    } else {
        const bool goesLeft = older.rect.Center().x > newer.rect.Center().x;
        // The newer one clears the whole width: at 40 to 80 against an older 50 to 110 it goes to
        // 10 to 50.
        PutLeftEdge(newer, goesLeft ? older.rect.min.x - newer.rect.Width() : older.rect.max.x);
        newer.canBePushed = false;
    }
    FitToCanvas(older, area);
}

// Each is applied to every bubble and the first newer one that it touches.
constexpr PairRule PAIR_RULES[] = {NewerYieldsToFixed, OlderYieldsToFixed, PartWhatStillTouches};

// A nearest free place lies where the bubble is or against another one, along either axis.
void MoveIntoTheClear(BubblePlace& place, std::span<const Rect> taken, Rect area) {
    const auto isFree = [&](Rect rect) {
        return std::ranges::none_of(taken, [&](Rect other) { return Intersects(rect, other); });
    };
    const Rect wished = place.rect;
    if (isFree(wished)) return;

    std::vector<Vec2> corners{wished.min};
    // Right of or above the other, and left of or below it. The loops combine the x of one corner
    // with the y of another, so a place may lean on two neighbours at once.
    for (const Rect other : taken) corners.insert(corners.end(), {other.max, other.min - wished.Size()});
    float least = std::numeric_limits<float>::infinity();
    for (const Vec2 across : corners) {
        const float sideways = KeptInside(MovedTo(wished, across), area).min.x - wished.min.x;
        // The sideways part alone already costs as much as the best place found, so no height can
        // improve on it.
        if (sideways * sideways >= least) continue;
        for (const Vec2 up : corners) {
            const Rect rect = KeptInside(MovedTo(wished, {across.x, up.y}), area);
            const Vec2 way = rect.min - wished.min;
            // Going down 10 weighs as much as going up 30, so a free place 25 higher wins. If
            // nothing is free, the bubble stays where it was.
            const Vec2 weighed = way * Vec2{1, way.y < 0 ? COST_OF_SINKING : 1};
            const float cost = Dot(weighed, weighed);
            if (cost >= least || !isFree(rect)) continue;
            least = cost;
            place.rect = rect;
        }
    }
}

}  // namespace

void LayOutBubbles(std::span<BubblePlace> places, Rect area, std::span<const Rect> obstacles) {
    for (BubblePlace& place : places) FitToCanvas(place, area);
    SettlePairs(places, area);
    for (const PairRule rule : PAIR_RULES)
        for (size_t i = 0; i < places.size(); ++i)
            if (BubblePlace* newer = FirstTouching(places[i], places.subspan(i + 1))) rule(places[i], *newer, area);

    // The last rule can leave a newer bubble outside the area, so all are brought back before the
    // search.
    for (BubblePlace& place : places) FitToCanvas(place, area);
    std::vector<Rect> taken;
    for (BubblePlace& place : places | std::views::reverse) {
        // Rebuilt for each bubble, because those handled before it may have moved. The newest
        // looks first, and the older ones then often need not move.
        taken.assign(obstacles.begin(), obstacles.end());
        for (const BubblePlace& other : places)
            if (&other != &place) taken.push_back(other.rect);
        MoveIntoTheClear(place, taken, area);
    }
}
