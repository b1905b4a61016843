#include "engine/web/Request.h"

#include <curl/curl.h>

#include <atomic>
#include <condition_variable>
#include <list>
#include <mutex>
#include <thread>

#include "engine/app/App.h"
#include "engine/base/Math.h"
#include "engine/base/Strings.h"
#include "engine/base/Time.h"
#include "engine/base/Workers.h"
#include "engine/device/Device.h"
#include "engine/files/Files.h"

// The texts and the status belong to the thread that does the work until `done` is set.
struct Request::Transfer {
    explicit Transfer(uint64_t mostBytes) : mostBytes(mostBytes) {}

    void Finish(std::string failure = {}) {
        error = std::move(failure);
        if (!error.empty()) body = {};
        done = true;
        done.notify_all();
    }

    std::string TooLong() const { return Concat("the answer has more than the expected ", mostBytes, " bytes"); }

    const uint64_t mostBytes;
    std::atomic<bool> done = false, cancelled = false;
    std::atomic<int64_t> received = 0, expected = 0;
    std::string body, error;
    int status = 0;
};

namespace {

using Transfer = Request::Transfer;

constexpr std::string_view FILE_SCHEME = "file://";
constexpr const char* WEB_SCHEMES = "http,https";
constexpr long CONNECT_PATIENCE = 15;  // seconds
constexpr long SILENCE_PATIENCE = 30;  // seconds without a byte
constexpr long MOST_REDIRECTS = 10;
constexpr int CANCEL_LATENCY = 20;  // milliseconds
constexpr int FIRST_ERROR_STATUS = 400;

const std::string NOTHING;

size_t Receive(char* bytes, size_t, size_t count, Transfer* transfer) {
    if (transfer->body.size() + count > transfer->mostBytes) return 0;
    transfer->body.append(bytes, count);
    transfer->received += count;
    return count;
}

int NoteLength(Transfer* transfer, curl_off_t expected, curl_off_t, curl_off_t, curl_off_t) {
    transfer->expected = expected;
    return 0;
}

void Configure(CURL* curl, const std::string& address, Transfer& transfer) {
    curl_easy_setopt(curl, CURLOPT_URL, ReplaceAll(address, " ", "%20").c_str());
    curl_easy_setopt(curl, CURLOPT_USERAGENT, Concat(App::IDENTIFIER, "/", App::Version()).c_str());
    curl_easy_setopt(curl, CURLOPT_PROTOCOLS_STR, WEB_SCHEMES);
    curl_easy_setopt(curl, CURLOPT_REDIR_PROTOCOLS_STR, WEB_SCHEMES);
    curl_easy_setopt(curl, CURLOPT_FOLLOWLOCATION, 1L);
    curl_easy_setopt(curl, CURLOPT_MAXREDIRS, MOST_REDIRECTS);
    curl_easy_setopt(curl, CURLOPT_CONNECTTIMEOUT, CONNECT_PATIENCE);
    curl_easy_setopt(curl, CURLOPT_LOW_SPEED_LIMIT, 1L);
    curl_easy_setopt(curl, CURLOPT_LOW_SPEED_TIME, SILENCE_PATIENCE);
    curl_easy_setopt(curl, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(curl, CURLOPT_QUICK_EXIT, 1L);  // a cancelled request does not wait for a name server
    curl_easy_setopt(curl, CURLOPT_WRITEFUNCTION, Receive);
    curl_easy_setopt(curl, CURLOPT_WRITEDATA, &transfer);
    curl_easy_setopt(curl, CURLOPT_NOPROGRESS, 0L);
    curl_easy_setopt(curl, CURLOPT_XFERINFOFUNCTION, NoteLength);
    curl_easy_setopt(curl, CURLOPT_XFERINFODATA, &transfer);
}

CURLcode Perform(CURL* curl, const std::function<bool()>& isCancelled) {
    const std::unique_ptr<CURLM, decltype(&curl_multi_cleanup)> multi(curl_multi_init(), curl_multi_cleanup);
    curl_multi_add_handle(multi.get(), curl);
    int running = 0;
    while (!isCancelled() && curl_multi_perform(multi.get(), &running) == CURLM_OK && running > 0)
        curl_multi_poll(multi.get(), nullptr, 0, CANCEL_LATENCY, nullptr);

    int waiting = 0;
    const CURLMsg* outcome = curl_multi_info_read(multi.get(), &waiting);
    const CURLcode code = outcome ? outcome->data.result : CURLE_ABORTED_BY_CALLBACK;
    curl_multi_remove_handle(multi.get(), curl);
    return code;
}

// Answers what went wrong.
std::string Download(const std::string& address, Transfer& transfer, std::stop_token exit) {
    const std::unique_ptr<CURL, decltype(&curl_easy_cleanup)> curl(curl_easy_init(), curl_easy_cleanup);
    Configure(curl.get(), address, transfer);
    const CURLcode code = Perform(curl.get(), [&] { return transfer.cancelled || exit.stop_requested(); });

    long status = 0;
    curl_easy_getinfo(curl.get(), CURLINFO_RESPONSE_CODE, &status);
    transfer.status = static_cast<int>(status);
    if (status >= FIRST_ERROR_STATUS) return Concat("HTTP status ", status);
    if (code == CURLE_WRITE_ERROR) return transfer.TooLong();
    return code == CURLE_OK ? "" : curl_easy_strerror(code);
}

// A thread for each web request. They are joined here, so that dropping a request never waits.
class Downloads {
public:
    Downloads() { curl_global_init(CURL_GLOBAL_DEFAULT); }
    ~Downloads() {
        for (Running& download : _running) download.thread.request_stop();
        _running.clear();
        curl_global_cleanup();
    }

    void Start(std::string address, std::shared_ptr<Transfer> transfer) {
        _running.remove_if([](const Running& download) { return download.transfer->done.load(); });
        const auto work = [this, address, transfer](std::stop_token exit) {
            std::string error = Download(address, *transfer, exit);
            const std::lock_guard lock(_mutex);
            transfer->Finish(std::move(error));
            _oneEnded.notify_all();
        };
        _running.push_back({transfer, std::jthread(work)});
    }

    void Wait(double seconds) {
        const auto isOver = [](const Running& download) { return download.transfer->done.load(); };
        std::unique_lock lock(_mutex);
        _oneEnded.wait_for(lock, std::chrono::duration<double>(seconds),
                           [&] { return std::ranges::all_of(_running, isOver); });
    }

private:
    struct Running {
        std::shared_ptr<Transfer> transfer;
        std::jthread thread;
    };

    std::mutex _mutex;
    std::condition_variable _oneEnded;
    std::list<Running> _running;
};

bool hasDownloads = false;  // most runs never start the web library

Downloads& TheDownloads() {
    static Downloads downloads;
    hasDownloads = true;
    return downloads;
}

void ReadFile(const std::string& path, Transfer& transfer) {
    if (Files::Size(path).value_or(0) > transfer.mostBytes) return transfer.Finish(transfer.TooLong());
    auto bytes = Files::Read(path);
    if (!bytes) return transfer.Finish(Concat("cannot read ", path));
    transfer.received = bytes->size();
    transfer.body = std::move(*bytes);
    transfer.Finish();
}

}  // namespace

std::shared_ptr<Request> Request::Get(std::string address, uint64_t mostBytes) {
    return std::shared_ptr<Request>(new Request(std::move(address), mostBytes));
}

std::shared_ptr<Request> Request::GetNow(std::string address, uint64_t mostBytes) {
    const auto request = Get(std::move(address), mostBytes);
    request->_transfer->done.wait(false);
    request->_frame = -1;
    return request;
}

Request::Request(std::string address, uint64_t mostBytes)
    : _address(std::move(address)), _frame(Time::FrameNumber()), _transfer(std::make_shared<Transfer>(mostBytes)) {
    const std::string path = _address.starts_with(FILE_SCHEME) ? _address.substr(FILE_SCHEME.size()) : _address;
    if (path.starts_with('/')) {
        Workers::Enqueue([path, transfer = _transfer] { ReadFile(path, *transfer); });
    } else if (!IsWebAddress(_address)) {
        _transfer->Finish(Concat(Quoted(_address), " is neither a file nor an http or https address"));
    } else if (Device::GetReachability() == Reachability::None) {
        _transfer->Finish("there is no network");
    } else {
        TheDownloads().Start(_address, _transfer);
    }
}

Request::~Request() { _transfer->cancelled = true; }

bool Request::IsDone() const { return _transfer->done && Time::FrameNumber() != _frame; }

float Request::Progress() const {
    if (IsDone()) return 1;
    const int64_t expected = _transfer->expected;
    return expected > 0 ? Clamp01(static_cast<float>(BytesReceived()) / expected) : 0;
}

int64_t Request::BytesReceived() const { return _transfer->received; }
const std::string& Request::Error() const { return IsDone() ? _transfer->error : NOTHING; }
int Request::Status() const { return IsDone() ? _transfer->status : 0; }
const std::string& Request::Body() const { return IsDone() ? _transfer->body : NOTHING; }

bool Request::IsWebAddress(std::string_view address) {
    return std::ranges::any_of(Split(WEB_SCHEMES, ','), [&](const std::string& scheme) {
        const std::string start = scheme + "://";
        return address.size() > start.size() && EqualsIgnoringCase(address.substr(0, start.size()), start);
    });
}

void Request::WaitForNetwork(double seconds) {
    if (hasDownloads) TheDownloads().Wait(seconds);
}
