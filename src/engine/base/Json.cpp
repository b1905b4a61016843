#include "engine/base/Json.h"

#include <rapidjson/error/en.h>
#include <rapidjson/reader.h>

#include <cstdio>

namespace {

constexpr size_t MAX_DEPTH = 200;  // values are freed recursively
constexpr unsigned PARSE_FLAGS = rapidjson::kParseCommentsFlag | rapidjson::kParseTrailingCommasFlag;

std::string EscapedControl(char c) {
    char escaped[8];
    std::snprintf(escaped, sizeof escaped, "\\u%04x", c);
    return escaped;
}

// Copies the text that begins at `at`, up to its closing quote, and answers where that quote stands.
size_t CopyQuoted(std::string_view source, size_t at, std::string& copy) {
    copy += source[at++];
    for (; at < source.size() && source[at] != '"'; ++at) {
        if (source[at] == '\\' && at + 1 < source.size()) {
            copy += source.substr(at++, 2);
        } else if (static_cast<unsigned char>(source[at]) < ' ') {
            copy += EscapedControl(source[at]);
        } else {
            copy += source[at];
        }
    }
    return at;
}

// The parser refuses control characters inside texts, so they are escaped beforehand.
std::string WithControlsEscaped(std::string_view source) {
    std::string copy;
    copy.reserve(source.size());
    for (size_t at = 0; at < source.size(); ++at) {
        size_t end = at;
        if (source[at] == '"')
            end = at = CopyQuoted(source, at, copy);
        else if (source[at] == '/' && source.substr(at, 2) == "//")
            end = source.find('\n', at);
        else if (source[at] == '/' && source.substr(at, 2) == "/*")
            end = source.find("*/", at + 2);
        end = std::min(end, source.size());
        if (end == at && at < source.size())
            copy += source[at];
        else
            copy += source.substr(at, end - at + 1);
        at = end;
    }
    return copy;
}

struct LineCountingStream {
    using Ch = char;

    char Peek() const { return *at; }
    char Take() {
        line += *at == '\n';
        return *at ? *at++ : '\0';
    }
    size_t Tell() const { return at - begin; }

    // For parsing in place, which is not used.
    char* PutBegin() { return nullptr; }
    void Put(char) {}
    size_t PutEnd(char*) { return 0; }

    const char* begin;
    const char* at = begin;
    int line = 1;
};

class Builder : public rapidjson::BaseReaderHandler<rapidjson::UTF8<>, Builder> {
public:
    explicit Builder(const LineCountingStream& stream) : _stream(stream) {}

    bool Null() { return Add(std::monostate{}); }
    bool Bool(bool flag) { return Add(flag); }
    bool Int(int number) { return Double(number); }
    bool Uint(unsigned number) { return Double(number); }
    bool Int64(int64_t number) { return Double(number); }
    bool Uint64(uint64_t number) { return Double(number); }
    bool Double(double number) { return Add(number); }
    bool String(const char* text, size_t length, bool) { return Add(std::string(text, length)); }
    bool StartObject() { return Open(Json::Map{}); }
    bool StartArray() { return Open(Json::List{}); }
    bool EndObject(size_t) { return Close(); }
    bool EndArray(size_t) { return Close(); }
    bool Key(const char* text, size_t length, bool) {
        auto& map = std::get<Json::Map>(_open.back()->value);
        if (map.empty()) map.reserve(4);
        map.push_back({std::string(text, length), {}});
        return true;
    }

    Json root;

private:
    Json& Next() {
        if (_open.empty()) return root;
        if (auto* list = std::get_if<Json::List>(&_open.back()->value)) return list->emplace_back();
        return std::get<Json::Map>(_open.back()->value).back().value;
    }

    Json* Add(auto value) {
        Json& added = Next();
        added.value = std::move(value);
        added.line = _stream.line;
        return &added;
    }

    bool Open(auto container) {
        _open.push_back(Add(std::move(container)));
        return _open.size() <= MAX_DEPTH;
    }

    bool Close() {
        _open.pop_back();
        return true;
    }

    const LineCountingStream& _stream;
    std::vector<Json*> _open;
};

template <class T>
const T& OrEmpty(const Json& json) {
    static const T empty;
    const T* found = std::get_if<T>(&json.value);
    return found ? *found : empty;
}

}  // namespace

std::optional<Json> Json::Parse(std::string_view text, Error* error) {
    if (text.starts_with("\xEF\xBB\xBF")) text.remove_prefix(3);
    const std::string source = WithControlsEscaped(text);
    LineCountingStream stream{source.c_str()};
    Builder builder(stream);
    const auto result = rapidjson::Reader().Parse<PARSE_FLAGS>(stream, builder);
    if (!result.IsError() && stream.Tell() == source.size()) return std::move(builder.root);
    if (error)
        *error = {stream.line, result.IsError() ? rapidjson::GetParseError_En(result.Code()) : "Not a text file."};
    return {};
}

std::string Json::Quote(std::string_view text) {
    std::string quoted = "\"";
    for (const char c : text) {
        if (c == '"' || c == '\\') quoted += '\\';
        if (static_cast<unsigned char>(c) < ' ')
            quoted += EscapedControl(c);
        else
            quoted += c;
    }
    return quoted + '"';
}

bool Json::AsBool(bool fallback) const { return IsBool() ? std::get<bool>(value) : fallback; }
double Json::AsNumber(double fallback) const { return IsNumber() ? std::get<double>(value) : fallback; }
const std::string& Json::AsText() const { return OrEmpty<std::string>(*this); }
const Json::List& Json::AsList() const { return OrEmpty<List>(*this); }
const Json::Map& Json::AsMap() const { return OrEmpty<Map>(*this); }

const Json* Json::Find(std::string_view key) const {
    const Map& map = AsMap();
    for (auto member = map.rbegin(); member != map.rend(); ++member)
        if (member->key == key) return &member->value;
    return nullptr;
}

const Json& Json::operator[](std::string_view key) const {
    static const Json nothing;
    const Json* found = Find(key);
    return found ? *found : nothing;
}
