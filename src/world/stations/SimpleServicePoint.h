#pragma once

#include "world/stations/ServicePoint.h"

// The service point of a place whose guest asks for a quick service, which one visit gives.
class SimpleServicePoint : public ServicePoint {
protected:
    Routine Interaction(Ref<Operative> worker, Callback onFinish, Ref<Mechanics>) override;
    Routine UnlockNextTarget() override;
    std::string Spoken(const std::string& line) const override { return line; }
};
