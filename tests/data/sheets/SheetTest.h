#pragma once

#include "core/C.h"
#include "core/debug/DebugManager.h"
#include "support/EngineTest.h"
#include "support/Worksheet.h"

// Readers on their own, in debug mode and the premium edition. A message that the test has not taken fails it.
class SheetTest : public EngineTest {
protected:
    SheetTest() { C::IF_DEBUG_MODE = true; }
    ~SheetTest() override {
        EXPECT_THAT(log.warnings, testing::IsEmpty());
        DebugManager::Clean();
        C::Reset();
    }

    std::vector<std::string> TakeWarnings() { return std::exchange(log.warnings, {}); }
};
