#pragma once

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/base/Log.h"
#include "engine/data/Class.h"
#include "engine/scene/Scenes.h"
#include "support/TemporaryFolder.h"

// A fresh engine without window or devices, stepped by hand. An error in the log that the test has not taken fails it.
class EngineTest : public testing::Test {
protected:
    EngineTest();
    ~EngineTest() override;

    void Step(int frames = 1);
    void StepSeconds(double seconds);
    [[nodiscard]] bool StepUntil(const std::function<bool()>& condition, double seconds = 30);

    // A file of this test's own, laid over the content: "resources/Row.template.json".
    void WriteContent(std::string_view path, std::string_view bytes);

    // Loads a scene from its text, up to the created and enabled calls.
    Scene* LoadScene(std::string_view json, std::string_view name = "test");

    // The first object whose path ends so, active or not; throws when there is none.
    static Object& At(std::string_view path);

    template <class T>
    static T& At(std::string_view path) {
        return *Ref<T>(At(path).Get<T>());
    }

    std::vector<std::string> TakeErrors() { return std::exchange(log.errors, {}); }

    Log::Capture log;
    TemporaryFolder folder;
};
