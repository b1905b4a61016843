#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>

#include "engine/routines/Operation.h"

// Fetches a file or a web address in the background. Dropping the last pointer to it cancels it.
class Request : public Operation {
public:
    static constexpr uint64_t OWN_FILE = uint64_t{1} << 30;  // enough for whatever the game itself comes with

    // An http or https address, a "file://" address or an absolute path. Anything else ends with an error, as does a
    // web address while the device has no network, and an answer of more than `mostBytes`. It is done in a later frame
    // at the earliest.
    static std::shared_ptr<Request> Get(std::string address, uint64_t mostBytes);
    static std::shared_ptr<Request> GetNow(std::string address, uint64_t mostBytes);  // holds the game up until then
    ~Request() override;

    bool IsDone() const override;
    float Progress() const override;  // 0 for as long as the length is unknown
    int64_t BytesReceived() const;

    // These are empty, false or 0 until it is done.
    bool Failed() const { return !Error().empty(); }  // also for a status of 400 and above
    const std::string& Error() const;
    int Status() const;               // 0 for a file, and when no answer came
    const std::string& Body() const;  // empty after a failure

    const std::string& Address() const { return _address; }

    static bool IsWebAddress(std::string_view address);  // http or https

    // For frames of a fixed length, which would outrun the network: waits for web requests, but no longer than this.
    static void WaitForNetwork(double seconds);

    struct Transfer;

private:
    Request(std::string address, uint64_t mostBytes);

    std::string _address;
    int64_t _frame;
    std::shared_ptr<Transfer> _transfer;
};
