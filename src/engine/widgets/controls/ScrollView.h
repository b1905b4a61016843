#pragma once

#include "engine/widgets/controls/ScrollBar.h"

// Moves a content behind the opening of its parent, the viewport, by dragging, the wheel and scroll bars; on real time.
class ScrollView : public Widget, public DragHandler, public WheelHandler {
public:
    // From 0 to 1: x is 0 at the left end, y is 1 at the top. Reading and writing lay the content out first.
    Vec2 NormalizedPosition();
    void SetNormalizedPosition(Vec2 position);
    void SetNormalizedX(float x) { SetNormalizedPosition({x, NormalizedPosition().y}); }
    void SetNormalizedY(float y) { SetNormalizedPosition({NormalizedPosition().x, y}); }
    void ScrollToStart() { SetNormalizedPosition({0, 1}); }

    virtual void CenterOn(const Object& element);  // glides until it is as near the middle as the ends allow
    void StopMoving();
    bool IsMoving() const { return _dragging || _goal || velocity != Vec2{}; }
    Object* Viewport() const { return content ? content->Parent() : nullptr; }

    bool WantsDragAlong(int axis) const override { return axis == 0 ? horizontal : vertical; }
    void OnDragPossible(const PointerEvent& event) override;
    void OnDragBegin(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnDragEnd(const PointerEvent& event) override;
    void OnWheel(const PointerEvent& event) override;
    bool TakesPointerAt(Vec2 local) const override;

    Ref<Object> content;  // the first child when none is named
    bool horizontal = false, vertical = true;
    bool elastic = true;  // whether it can be pulled beyond its ends, and springs back
    bool inertia = true;
    float wheelStep = 120;
    Ref<ScrollBar> horizontalBar, verticalBar;
    bool hideIdleBars = true;  // while everything fits
    SceneEvent<Vec2> onMoved;  // with the normalized position, whatever moved it

    Vec2 velocity;  // of the content, in units of the viewport a second

    static void Describe(Class<ScrollView>& table);
    static void MoveAll();  // for the frame loop, after layout

protected:
    void OnCreated() override;
    void OnDisabled() override;

    virtual void Move(float seconds);

    // Positions are the content's anchored ones.
    Rect Limits() const;
    Vec2 PositionCentering(const Object& element) const;
    void GlideTo(Vec2 position);
    void PutAt(Vec2 position);
    bool IsDragged() const { return _dragging; }

private:
    Vec2 Overhang() const;
    Vec2 CurrentNormalized() const;
    void Glide(float seconds);
    void Coast(int axis, float seconds);
    void Tell();
    void UpdateBar(ScrollBar* bar, int axis);

    bool _dragging = false;
    Vec2 _grip;  // from the pointer to the content, as if there were no ends
    Vec2 _lastPosition;
    std::optional<Vec2> _goal;
    std::optional<Vec2> _told;
    bool _updatingBars = false;
};
