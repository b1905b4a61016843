#pragma once

#include <map>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

// A web server on 127.0.0.1 for one test. It answers 404 for every path that it was not given.
class LoopbackServer {
public:
    struct Answer {
        std::string body;
        int status = 200;
        std::string location;                  // for a redirect
        size_t holdAfter = std::string::npos;  // bytes of the body after which it waits for `Release`
        size_t cutAfter = std::string::npos;   // bytes of the body after which it hangs up
    };

    LoopbackServer();
    ~LoopbackServer();

    // Answers the path's address. It may be called again with another answer.
    std::string Serve(std::string path, Answer answer);
    std::string Address(std::string_view path) const;  // "http://127.0.0.1:PORT" + path

    void Release();  // lets all held answers go on, now and later

    std::vector<std::string> Asked() const;  // the paths, in order of arrival
    int OpenConnections() const;

private:
    void Listen();
    void Talk(int connection);
    Answer AnswerTo(const std::string& path);
    bool WaitForRelease(int connection);
    bool IsClosing() const;

    int _listener;
    int _port = 0;
    mutable std::mutex _mutex;
    std::map<std::string, Answer> _answers;
    std::vector<std::string> _asked;
    int _openConnections = 0;
    bool _released = false, _closing = false;
    std::thread _thread;
};
