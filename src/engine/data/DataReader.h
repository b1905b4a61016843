#pragma once

#include <string>
#include <string_view>

#include "engine/base/Json.h"
#include "engine/data/ClassInfo.h"

class Component;

// Reads one file into fields. A mistake is logged with file, line and field; the field keeps its value and the
// reading goes on.
class DataReader {
public:
    explicit DataReader(std::string source) : _source(std::move(source)) {}

    std::optional<Json> Parse(std::string_view text);
    void ReadFields(Instance instance, const Json& json);
    void ReadField(Instance instance, const Json::Member& member);
    void Error(const Json& at, std::string_view message) const;

    // A reference is a name or the end of a path ("Yes/Label"), and means the nearest such object: first below the
    // object being read, then below its parent, and so on. "." is that object itself, ".." its parent, "@path" a
    // template. ":Class" and ":Class#2" choose among the components.
    Object* FindObject(const Json& reference);
    Component* FindComponent(const Json& reference, bool (*fits)(Component*), const std::type_info& wanted);

    Object* object = nullptr;  // the one being read

private:
    Object* FindTemplate(std::string_view path, const Json& reference);

    std::string _source;
    std::string_view _class, _field;
};

// "; did you mean …?" when one of the names is close to the wrong one, else nothing.
std::string Suggestion(std::string_view wrong, const std::vector<std::string_view>& names);
