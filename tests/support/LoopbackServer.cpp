/*
 * Answers HTTP requests from a thread that accepts connections and gives each a further thread for
 * one request and one answer. The test and these threads share the answers, the paths asked for
 * and the flags under `_mutex`. Waiting for a connection, a request or the release is done in
 * short polls with a look at `_closing` between them, so these waits end once the destructor sets
 * it.
 */
#include "support/LoopbackServer.h"

#include <arpa/inet.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <stdexcept>

#include "engine/base/Strings.h"

namespace {

constexpr int GLANCE = 5;  // milliseconds between two looks at the flags

bool IsReadable(int socket) {
    pollfd watched{socket, POLLIN, 0};
    // A hang-up or an error counts as readable too; the `recv` that follows tells them apart from
    // data.
    return poll(&watched, 1, GLANCE) > 0;
}

void Send(int connection, std::string_view bytes) {
    // `send` may take only a part, so the rest is offered again. MSG_NOSIGNAL turns a client that
    // has hung up into an error instead of a signal that would end the process.
    for (ssize_t sent; !bytes.empty() && (sent = send(connection, bytes.data(), bytes.size(), MSG_NOSIGNAL)) > 0;)
        bytes.remove_prefix(sent);
}

std::string HeadOf(const LoopbackServer::Answer& answer) {
    // The length is that of the whole body even when `cutAfter` shortens it, so the client can
    // notice that bytes are lacking.
    return Concat("HTTP/1.1 ", answer.status, " Answer\r\nConnection: close\r\nContent-Length: ", answer.body.size(),
                  answer.location.empty() ? "" : "\r\nLocation: " + answer.location, "\r\n\r\n");
}

}  // namespace

LoopbackServer::LoopbackServer() : _listener(socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0)) {
    setenv("no_proxy", "127.0.0.1", 1);
    sockaddr_in address{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
    auto* const generic = reinterpret_cast<sockaddr*>(&address);
    socklen_t length = sizeof address;
    // The port was left at 0, so the system picks a free one, and `getsockname` reads it back.
    if (bind(_listener, generic, length) || listen(_listener, SOMAXCONN) || getsockname(_listener, generic, &length))
        throw std::runtime_error("cannot listen on the loopback address");
    _port = ntohs(address.sin_port);
    _thread = std::thread(&LoopbackServer::Listen, this);
}

LoopbackServer::~LoopbackServer() {
    {
        const std::lock_guard lock(_mutex);
        _closing = true;
    }
    // The lock is released by now, since the threads need it to see `_closing`. The listener stays
    // open until nothing polls it.
    _thread.join();
    close(_listener);
}

std::string LoopbackServer::Serve(std::string path, Answer answer) {
    const std::lock_guard lock(_mutex);
    _answers[path] = std::move(answer);
    return Address(path);
}

std::string LoopbackServer::Address(std::string_view path) const { return Concat("http://127.0.0.1:", _port, path); }

void LoopbackServer::Release() {
    const std::lock_guard lock(_mutex);
    _released = true;
}

std::vector<std::string> LoopbackServer::Asked() const {
    const std::lock_guard lock(_mutex);
    return _asked;
}

int LoopbackServer::OpenConnections() const {
    const std::lock_guard lock(_mutex);
    return _openConnections;
}

void LoopbackServer::Listen() {
    // Leaving `Listen` joins these threads, so the destructor's one join waits for the
    // conversations too.
    std::vector<std::jthread> talks;
    while (!IsClosing()) {
        const int connection = IsReadable(_listener) ? accept4(_listener, nullptr, nullptr, SOCK_CLOEXEC) : -1;
        if (connection < 0) continue;
        const std::lock_guard lock(_mutex);
        // Counted before its thread starts, and counted down only after the connection is closed.
        ++_openConnections;
        talks.emplace_back([this, connection] {
            Talk(connection);
            close(connection);
            const std::lock_guard ending(_mutex);
            --_openConnections;
        });
    }
}

void LoopbackServer::Talk(int connection) {
    std::string request;
    while (!Contains(request, "\r\n\r\n")) {
        if (IsClosing()) return;
        if (!IsReadable(connection)) continue;
        char bytes[1024];
        const ssize_t count = recv(connection, bytes, sizeof bytes, 0);
        if (count <= 0) return;
        request.append(bytes, count);
    }
    // The second word of "GET /a HTTP/1.1" is the path, "/a".
    const Answer answer = AnswerTo(SplitWords(request).at(1));
    const std::string_view body = std::string_view(answer.body).substr(0, answer.cutAfter);
    Send(connection, HeadOf(answer));
    Send(connection, body.substr(0, answer.holdAfter));
    // With a body of 10 bytes, `holdAfter` 2 and `cutAfter` 6, 2 bytes go out at once and 4 after
    // the release.
    if (answer.holdAfter < body.size() && WaitForRelease(connection)) Send(connection, body.substr(answer.holdAfter));
}

LoopbackServer::Answer LoopbackServer::AnswerTo(const std::string& path) {
    const std::lock_guard lock(_mutex);
    _asked.push_back(path);
    return _answers.contains(path) ? _answers[path] : Answer{.body = "There is no such page.", .status = 404};
}

// False when the client hangs up first, which makes its connection readable.
bool LoopbackServer::WaitForRelease(int connection) {
    while (!IsClosing() && !IsReadable(connection)) {
        const std::lock_guard lock(_mutex);
        if (_released) return true;
    }
    return false;
}

bool LoopbackServer::IsClosing() const {
    const std::lock_guard lock(_mutex);
    return _closing;
}
