/*
 * Finds classes by name, and finds and uses their fields and operations through their tables. A
 * table holds only what its class adds, so lookups go on through its bases. At each step to a base
 * the instance's address is converted along with its type, since a base part may lie elsewhere in
 * the object.
 */
#include "engine/data/ClassInfo.h"

#include <cxxabi.h>

#include <algorithm>
#include <map>

#include "engine/base/Log.h"

namespace {

// Tables are filled on first use, not while statics are being made.
auto& Registry() {
    // Made on first use, so it exists whichever source file registers a class first.
    static std::map<std::string, const ClassInfo& (*)(), std::less<>> classes;
    return classes;
}

}  // namespace

ClassInfo::ClassInfo() = default;
ClassInfo::~ClassInfo() = default;

const ClassInfo* ClassInfo::Find(std::string_view name) {
    const auto found = Registry().find(name);
    // Calling the stored function is what builds the table, the first time it is asked for.
    return found != Registry().end() ? &found->second() : nullptr;
}

bool ClassInfo::Register(const ClassInfo& (*describe)(), const std::type_info& type) {
    // `emplace` keeps the earlier class when a name is taken.
    if (Registry().emplace(NameOf(type), describe).second) return true;
    Log::Error("two classes are registered as ", NameOf(type));
    return false;
}

std::string ClassInfo::NameOf(const std::type_info& type) {
    // The demangled text comes from `malloc`, so it is released with `free`; if demangling fails,
    // the raw name serves.
    const std::unique_ptr<char, void (*)(void*)> name(abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr),
                                                      std::free);
    return ReplaceAll(name ? name.get() : type.name(), "(anonymous namespace)::", "");
}

void ClassInfo::AddBase(BaseInfo base) { _bases.push_back(base); }
void ClassInfo::Adopt(FieldInfo* field) { _fields.emplace_back(field); }
void ClassInfo::Adopt(OperationInfo* operation) { _operations.emplace_back(operation); }

// Tables are compared by address, which works because `ClassOf` keeps one per type. A class counts
// as its own base.
bool ClassInfo::IsA(const ClassInfo& base) const {
    return this == &base || std::ranges::any_of(_bases, [&](const BaseInfo& own) { return own.type->IsA(base); });
}

// A name that both a class and its base use appears twice, the class's own first.
std::vector<std::string_view> ClassInfo::FieldNames() const {
    std::vector<std::string_view> names;
    for (const auto& field : _fields) names.push_back(field->name);
    for (const BaseInfo& base : _bases) std::ranges::copy(base.type->FieldNames(), std::back_inserter(names));
    return names;
}

// Own fields come first, so they hide those of the same name in a base.
BoundField Instance::Field(std::string_view name) const {
    for (const auto& field : type->_fields)
        if (field->name == name) return {field.get(), address};
    for (const auto& base : type->_bases)
        if (const BoundField field = Instance{base.type, base.cast(address)}.Field(name)) return field;
    return {};
}

bool Instance::HasOperation(std::string_view name) const {
    return std::ranges::count(type->_operations, name, &ClassInfo::OperationInfo::name) > 0 ||
           std::ranges::any_of(type->_bases, [&](const auto& base) { return Instance{base.type}.HasOperation(name); });
}

// A refused argument is logged but still returns true, since false means that the name was not
// found. The search ends at the first match.
bool Instance::Call(std::string_view name, const Value& argument) const {
    for (const auto& operation : type->_operations) {
        if (operation->name != name) continue;
        if (!operation->Call(address, argument)) Log::Error(type->name, "::", name, " cannot take this argument");
        return true;
    }
    return std::ranges::any_of(type->_bases, [&](const auto& base) {
        return Instance{base.type, base.cast(address)}.Call(name, argument);
    });
}

// Bases are copied first, so where a class and its base both write the same state, the class has
// the last word.
void Instance::CopyFields(Instance from, const Redirection& redirection) const {
    for (const auto& base : type->_bases)
        Instance{base.type, base.cast(address)}.CopyFields({base.type, base.cast(from.address)}, redirection);
    for (const auto& field : type->_fields) field->Copy(from.address, address, redirection);
}

// The plain address does not tell its type, so the way to the wanted base is walked one recorded
// cast at a time.
void* Instance::As(const ClassInfo& wanted) const {
    if (type == &wanted) return address;
    for (const auto& base : type->_bases)
        if (void* found = Instance{base.type, base.cast(address)}.As(wanted)) return found;
    return nullptr;
}
