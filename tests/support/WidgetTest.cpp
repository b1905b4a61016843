/*
 * Builds a scene with a canvas and a camera and plays scripted mouse and key input on it. Each
 * gesture steps frames before it returns, so the engine has had the input by then; a tap is made
 * of a press and a release.
 */
#include "support/WidgetTest.h"

WidgetTest::WidgetTest() { Screen::SetSize(2048, 1152); }
WidgetTest::~WidgetTest() { Screen::SetSize(1280, 720); }

void WidgetTest::Show(std::string_view widgets, std::string_view roots) {
    LoadScene(Concat(R"([{"name": "Canvas", "Canvas": {}, "children": [)", widgets,
                     R"(]}, {"name": "Camera", "tag": "MainCamera", "Camera": {}},)", roots, "]"));
    Step();
}

void WidgetTest::MoveTo(Vec2 point, int frames) {
    const Vec2 from = Input::MousePosition();
    for (int frame = 1; frame <= frames; ++frame) {
        // With 4 frames the mouse stands at 1/4, 1/2 and 3/4 of the way, then at the point.
        ScriptedDevice::MoveMouse(Lerp(from, point, static_cast<float>(frame) / frames));
        Step();
    }
}

void WidgetTest::PressAt(Vec2 point) {
    MoveTo(point);
    ScriptedDevice::PressMouse();
    Step();
}

void WidgetTest::Release() {
    ScriptedDevice::ReleaseMouse();
    Step();
}

void WidgetTest::Tap(Vec2 point) {
    PressAt(point);
    Release();
}

void WidgetTest::Strike(Key key) {
    ScriptedDevice::Strike(key);
    Step(2);
}

void WidgetTest::Strike(Key modifier, Key key) {
    ScriptedDevice::Press(modifier);
    Step();
    Strike(key);
    ScriptedDevice::Release(modifier);
    Step();
}

int& WidgetTest::Count(Event<>& event) {
    const auto count = std::make_shared<int>();
    // Keeps the counter alive for the returned reference, whatever becomes of the event.
    _records.push_back(count);
    event.Subscribe(&_listener, [count] { ++*count; });
    return *count;
}
