#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/data/Value.h"

class ClassInfo;
class DataReader;

// From the objects and components of a tree to those of its copy.
using Redirection = std::unordered_map<const Tracked*, Tracked*>;

// A member of a class that files may name.
class FieldInfo {
public:
    explicit FieldInfo(std::string_view name) : name(name) {}
    virtual ~FieldInfo() = default;

    virtual void Read(void* owner, const Json& json, DataReader& reader) const = 0;
    virtual void Copy(void* from, void* to, const Redirection& redirection) const = 0;
    virtual Value Get(void* owner) const = 0;
    virtual bool Set(void* owner, const Value& value) const = 0;

    const std::string_view name;
};

// One field of one instance.
struct BoundField {
    explicit operator bool() const { return info; }
    Value Get() const { return info->Get(owner); }                          // nothing for lists and records
    bool Set(const Value& value) const { return info->Set(owner, value); }  // false for a value of the wrong kind

    const FieldInfo* info = nullptr;
    void* owner = nullptr;
};

// Something with a class table, reached by names.
struct Instance {
    BoundField Field(std::string_view name) const;
    bool HasOperation(std::string_view name) const;
    bool Call(std::string_view name, const Value& argument = {}) const;  // false when there is no such operation
    void CopyFields(Instance from, const Redirection& redirection) const;
    void* As(const ClassInfo& base) const;

    const ClassInfo* type = nullptr;
    void* address = nullptr;
};

// What a class's `Describe` has told about it.
class ClassInfo {
public:
    ClassInfo();
    ~ClassInfo();

    static const ClassInfo* Find(std::string_view name);  // among the registered classes
    static bool Register(const ClassInfo& (*describe)(), const std::type_info& type);
    static std::string NameOf(const std::type_info& type);

    bool IsA(const ClassInfo& base) const;
    std::vector<std::string_view> FieldNames() const;  // with those of its bases

    // None when the class is abstract or no `T`.
    template <class T>
    std::unique_ptr<T> Create() const;

    std::string name;

protected:
    friend struct Instance;

    struct BaseInfo {
        const ClassInfo* type;
        void* (*cast)(void*);
    };
    struct OperationInfo {
        explicit OperationInfo(std::string_view called) : name(called) {}
        virtual ~OperationInfo() = default;
        virtual bool Call(void* self, const Value& argument) const = 0;  // false when the argument does not fit

        std::string_view name;
    };

    // Plain pointers and no inline code: what stands in a table's templates is compiled again for every field.
    void AddBase(BaseInfo base);
    void Adopt(FieldInfo* field);
    void Adopt(OperationInfo* operation);

    void* (*_create)() = nullptr;
    std::vector<BaseInfo> _bases;
    std::vector<std::unique_ptr<FieldInfo>> _fields;
    std::vector<std::unique_ptr<OperationInfo>> _operations;
};

// The table that `Describe` fills; a source file that does so includes "engine/data/Class.h".
template <class T>
class Class;

template <class T>
const ClassInfo& ClassOf();

template <class T>
std::unique_ptr<T> ClassInfo::Create() const {
    if (!_create || !IsA(ClassOf<T>())) return nullptr;
    return std::unique_ptr<T>(static_cast<T*>(Instance{this, _create()}.As(ClassOf<T>())));
}
