#include "data/profile/JSONSerializationMethods.h"

#include <algorithm>

#include "engine/base/Json.h"
#include "engine/base/Strings.h"

void JSONSerializationMethods::AppendString(std::string_view text) {
    // Nearly every text is a key or an id, and worth sparing the copy that quoting makes.
    const auto isPlain = [](unsigned char c) { return c >= ' ' && c != '"' && c != '\\'; };
    if (std::ranges::all_of(text, isPlain))
        _builder.append(1, '"').append(text).push_back('"');
    else
        _builder += Json::Quote(text);
}

void JSONSerializationMethods::AppendInt(int number) { _builder += ToText(number); }
void JSONSerializationMethods::AppendFloat(float number) { _builder += ToText(number); }
