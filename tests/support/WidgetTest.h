#pragma once

#include "engine/input/ScriptedDevice.h"
#include "engine/widgets/Canvas.h"
#include "support/EngineTest.h"

// A camera and a canvas on a screen of the reference size, so that a unit of the canvas is a pixel.
class WidgetTest : public EngineTest {
protected:
    WidgetTest();
    ~WidgetTest() override;

    // Loads the children of the canvas, without the brackets, and further roots of the scene; then steps once.
    void Show(std::string_view widgets, std::string_view roots = {});

    static Rect OnScreen(std::string_view path) { return Canvas::ScreenRect(At(path)); }
    static Vec2 Middle(std::string_view path) { return OnScreen(path).Center(); }

    // Each takes the frames that it needs.
    void MoveTo(Vec2 point, int frames = 1);
    void PressAt(Vec2 point);
    void Release();
    void Tap(Vec2 point);
    void Tap(std::string_view path) { Tap(Middle(path)); }
    void Strike(Key key);
    void Strike(Key modifier, Key key);

    // What an event is raised with, from now on.
    template <class T>
    std::vector<T>& Record(Event<T>& event) {
        const auto values = std::make_shared<std::vector<T>>();
        _records.push_back(values);
        event.Subscribe(&_listener, [values](T value) { values->push_back(value); });
        return *values;
    }
    int& Count(Event<>& event);

private:
    Tracked _listener;
    std::vector<std::shared_ptr<void>> _records;
};

MATCHER_P(IsNear, wanted, "") {
    *result_listener << "which is (" << arg.x << ", " << arg.y << "), not (" << wanted.x << ", " << wanted.y << ")";
    return (arg - wanted).Length() < .01f;
}
