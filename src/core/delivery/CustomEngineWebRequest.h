#pragma once

#include <memory>
#include <string>

#include "engine/routines/Routine.h"

class Request;

// The text of one file or web address, to be polled or awaited. What cannot be read is the empty text.
class CustomEngineWebRequest : public Operation, public Tracked {
public:
    static constexpr uint64_t LONGEST_TEXT = 16 << 20;  // bytes, of the largest worksheet anybody would write

    // An offline load is done only once a routine has seen its request end.
    CustomEngineWebRequest& Load(std::string path, bool online);

    bool IsDone() const override;  // also before any load
    float Progress() const override;
    std::string GetData() const;
    void Dispose();

private:
    Routine LoadOffline();

    std::shared_ptr<Request> _request;
    RoutineHandle _offlineLoad;
};
