/*
 * Records the lifecycle calls of components in one static list and lets a test hook its code into
 * them. The list starts empty for each ProbeTest, and the hooks go at its end.
 */
#pragma once

#include "support/EngineTest.h"

// Notes the calls that it gets, as "Name.call", and runs a test's own code inside them.
class Probe : public Component {
public:
    static std::vector<std::string> TakeCalls() { return std::exchange(calls, {}); }

    static inline std::vector<std::string> calls;
    static inline std::map<std::string, std::function<void(Probe&)>> inside;

private:
    void Note(std::string_view call) {
        // A copy, not a reference, since the hook may cause further calls whose notes move the
        // list's memory.
        const std::string note = calls.emplace_back(Concat(object->name, ".", call));
        if (inside.contains(note)) inside[note](*this);
    }

    void OnCreated() override { Note("created"); }
    void OnEnabled() override { Note("enabled"); }
    void OnFirstFrame() override { Note("first"); }
    void OnFrame() override { Note("frame"); }
    void OnAfterFrame() override { Note("after"); }
    void OnDisabled() override { Note("disabled"); }
    void OnDestroyed() override { Note("destroyed"); }
};

struct ProbeTest : EngineTest {
    ProbeTest() { Probe::calls.clear(); }
    ~ProbeTest() override { Probe::inside.clear(); }
};
