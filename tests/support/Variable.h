#pragma once

#include <cstdlib>
#include <optional>
#include <string>

// Gives a variable of the environment another value, or none, for as long as it lives.
class Variable {
public:
    Variable(const char* name, const char* value) : _name(name) {
        if (const char* before = getenv(name)) _before = before;
        Set(value);
    }
    Variable(const Variable&) = delete;
    ~Variable() { Set(_before ? _before->c_str() : nullptr); }

private:
    void Set(const char* value) { value ? setenv(_name, value, true) : unsetenv(_name); }

    const char* _name;
    std::optional<std::string> _before;
};
