#pragma once

#include "engine/data/Class.h"

// Base of the readers of files that have a syntax of their own beside plain fields.
class SyntaxReader : public DataReader {
public:
    using DataReader::DataReader;

protected:
    // After a mistake, which is logged, `value` is answered as it was.
    template <class V>
    V As(const Json& json, V value = {}) {
        Codec<V>::Read(value, json, *this);
        return value;
    }

    // In the file's order; none of a null.
    const Json::Map& Entries(const Json& json) const {
        if (!json.IsMap() && !json.IsNull()) Error(json, "expected named entries in { }");
        return json.AsMap();
    }

    // Logs a mistake, and answers false.
    bool Refuse(const Json& at, const auto&... parts) const {
        Error(at, Concat(parts...));
        return false;
    }
};
