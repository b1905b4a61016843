#pragma once

#include <string>
#include <vector>

#include "engine/data/ClassInfo.h"
#include "engine/routines/Routine.h"
#include "engine/scene/Entity.h"

// A piece of behaviour on an object.
class Component : public Entity {
public:
    bool IsEnabled() const { return _enabled; }
    void SetEnabled(bool enabled);
    bool IsActiveAndEnabled() const { return _running; }

    // Gone at once for references and searches; the memory lasts until the end of the frame.
    void Destroy();

    // Runs it to its first wait. It ends with this component, and when the object is deactivated; on an inactive
    // object it does not begin.
    RoutineHandle StartRoutine(Routine routine);
    void StopAllRoutines();

    // Calls an operation of this class's table after some game time, unless the component is destroyed by then.
    RoutineHandle CallLater(std::string operation, float seconds);

    // Runs `call`; an exception that leaves it is logged with this component's path.
    void Guard(auto&& call) {
        try {
            call();
        } catch (...) {
            ReportException();
        }
    }

    const ClassInfo& Type() const { return *_type; }
    Instance Data() { return {_type, dynamic_cast<void*>(this)}; }
    std::string Path() const;  // "Hub/Popups/SettingsPopup:Animator"

    Object* object = nullptr;  // set before the first call, and valid for as long as this component's memory

    static void Describe(Class<Component>& table);

protected:
    virtual void OnCreated() {}     // once, inside the call that first makes the object active; also when disabled
    virtual void OnEnabled() {}     // each time it becomes active and enabled
    virtual void OnFirstFrame() {}  // once, before the first OnFrame, never inside the activating call
    virtual void OnFrame() {}       // in order of creation
    virtual void OnAfterFrame() {}  // after routines, tweens and animators; before layout and drawing
    virtual void OnDisabled() {}
    virtual void OnDeactivated() {}  // the object became inactive; also when disabled
    virtual void OnDestroyed() {}    // only after an OnCreated

    virtual void OnFocusChanged(bool /*focused*/) {}
    virtual void OnPauseChanged(bool /*paused*/) {}
    virtual void OnQuit() {}

private:
    friend class Object;
    friend class ComponentCalls;
    friend RoutineHandle Routines::Start(Routine, Component*);

    void CallCreated();
    void CallEnabledOrDisabled();
    void CallDeactivated();
    void CallDestroyed();
    void Bury();
    void Adopt(RoutineHandle routine);
    Routine DelayedCall(std::string operation, float seconds);
    void ReportException() const;

    const ClassInfo* _type = nullptr;
    std::vector<RoutineHandle> _routines;
    bool _enabled = true;
    bool _created = false;
    bool _running = false;  // between OnEnabled and OnDisabled
    bool _hadFirstFrame = false;
    bool _dying = false;
};

// The frame loop's and the application's calls to all components that are active and enabled.
class ComponentCalls {
public:
    static void FirstFrame();
    static void Frame();
    static void AfterFrame();
    static void FocusChanged(bool focused);
    static void PauseChanged(bool paused);
    static void Quit();
};
