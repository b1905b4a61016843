#pragma once

// Work that goes on over several frames. Poll it, or `co_await` a shared pointer to it.
class Operation {
public:
    virtual ~Operation() = default;

    virtual bool IsDone() const = 0;
    virtual float Progress() const { return IsDone() ? 1 : 0; }
};
