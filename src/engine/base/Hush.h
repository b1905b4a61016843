#pragma once

// While it lives, standard error leads nowhere. The system's libraries complain there as they look for a display or a
// sound card, and the player is to read our one sentence instead. The log is not heard either, so keep it short.
class Hush {
public:
    Hush();
    ~Hush();
    Hush(const Hush&) = delete;

private:
    int _standardError;
};
