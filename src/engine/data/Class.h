#pragma once

#include "engine/base/SpeltName.h"
#include "engine/data/Codec.h"

namespace ClassDetail {

template <class T, class Member>
class MemberField final : public FieldInfo {
    using V = std::remove_reference_t<std::invoke_result_t<Member, T&>>;

public:
    MemberField(std::string_view name, Member member) : FieldInfo(name), _member(member) {}

    void Read(void* owner, const Json& json, DataReader& reader) const override {
        Codec<V>::Read(Of(owner), json, reader);
    }
    void Copy(void* from, void* to, const Redirection& redirection) const override {
        Codec<V>::Copy(Of(from), Of(to), redirection);
    }
    Value Get(void* owner) const override { return Codec<V>::Get(Of(owner)); }
    bool Set(void* owner, const Value& value) const override { return Codec<V>::Set(Of(owner), value); }

private:
    V& Of(void* owner) const { return std::invoke(_member, *static_cast<T*>(owner)); }

    Member _member;
};

template <class T, class Getter, class Setter>
class PropertyField final : public FieldInfo {
    using V = std::remove_cvref_t<std::invoke_result_t<Getter, T&>>;

public:
    PropertyField(std::string_view name, Getter get, Setter set) : FieldInfo(name), _get(get), _set(set) {}

    void Read(void* owner, const Json& json, DataReader& reader) const override {
        V value = Of(owner);
        Codec<V>::Read(value, json, reader);
        Store(owner, value);
    }
    void Copy(void* from, void* to, const Redirection& redirection) const override {
        V value{};
        Codec<V>::Copy(Of(from), value, redirection);
        Store(to, value);
    }
    Value Get(void* owner) const override { return Codec<V>::Get(Of(owner)); }
    bool Set(void* owner, const Value& given) const override {
        V value = Of(owner);
        if (!Codec<V>::Set(value, given)) return false;
        Store(owner, value);
        return true;
    }

private:
    V Of(void* owner) const { return std::invoke(_get, *static_cast<T*>(owner)); }
    void Store(void* owner, V& value) const { std::invoke(_set, *static_cast<T*>(owner), std::move(value)); }

    Getter _get;
    Setter _set;
};

// The type in which the one argument of a method or lambda is held: a pointer travels as a `Ref`.
template <class A>
using Held = std::conditional_t<std::is_pointer_v<A>, Ref<std::remove_pointer_t<A>>, std::remove_cvref_t<A>>;
template <class R, class T, class A>
Held<A> ArgumentOf(R (T::*)(A));
template <class R, class T, class A>
Held<A> ArgumentOf(R (T::*)(A) const);
template <class R, class L, class T, class A>
Held<A> ArgumentOf(R (L::*)(T&, A) const);
template <class L>
auto ArgumentOf(L) -> decltype(ArgumentOf(&L::operator()));

template <class Describer>
Describer* DescriberOf(void (*)(Class<Describer>&));

}  // namespace ClassDetail

// The table in which a class names the fields and operations that files may use. A class without a `Describe` of its
// own has the table of its base.
template <class T>
class Class : public ClassInfo {
public:
    Class() {
        name = NameOf(typeid(T));
        if constexpr (std::is_default_constructible_v<T>) _create = []() -> void* { return new T(); };
        using Describer = std::remove_pointer_t<decltype(ClassDetail::DescriberOf(&T::Describe))>;
        if constexpr (std::is_same_v<Describer, T>) {
            T::Describe(*this);
        } else {
            Base<Describer>();
        }
        if constexpr (std::is_base_of_v<Component, T>) {
            if (!std::is_same_v<T, Component> && _bases.empty()) Base<Component>();
        }
    }

    // Takes over the table of a base class. `Component` need not be named.
    template <class B>
    void Base() {
        AddBase({&ClassOf<B>(), [](void* self) -> void* { return static_cast<B*>(static_cast<T*>(self)); }});
    }

    // A member under its own name.
    template <auto MEMBER>
    void Field() {
        Field(SpeltName<MEMBER>(), MEMBER);
    }

    // `member` points to a member, or is a function from the instance to one.
    template <class Member>
    void Field(std::string_view name, Member member) {
        Adopt(new ClassDetail::MemberField<T, Member>(name, member));
    }

    // A field that is read and written through two methods.
    template <class Getter, class Setter>
    void Field(std::string_view name, Getter get, Setter set) {
        Adopt(new ClassDetail::PropertyField<T, Getter, Setter>(name, get, set));
    }

    // A method, or a function of the instance, with at most one argument; called without one it gets the zero value.
    template <class F>
    void Operation(std::string_view name, F method) {
        Adopt(new MethodOperation<F>(name, method));
    }

private:
    template <class F>
    struct MethodOperation final : OperationInfo {
        MethodOperation(std::string_view name, F given) : OperationInfo(name), method(given) {}
        bool Call(void* self, const Value& given) const override {
            return Invoke(method, *static_cast<T*>(self), given);
        }

        F method;
    };

    template <class F>
    static bool Invoke(F method, T& self, const Value& given) {
        if constexpr (std::is_invocable_v<F, T&>) {
            std::invoke(method, self);
        } else {
            using A = decltype(ClassDetail::ArgumentOf(method));
            A argument{};
            if (!std::holds_alternative<std::monostate>(given) && !Codec<A>::Set(argument, given)) return false;
            std::invoke(method, self, argument);
        }
        return true;
    }
};

template <class T>
const ClassInfo& ClassOf() {
    static const Class<T> table;
    return table;
}

// `template class Registered<Popup>;` in its source file lets files name a class.
template <class T>
class Registered {
    static const bool DONE;
};
template <class T>
const bool Registered<T>::DONE = ClassInfo::Register(&ClassOf<T>, typeid(T));

template <class T>
Asset<T> LoadRecord(AssetFile file) {
    DataReader reader(file.source);
    const auto json = reader.Parse(file.bytes);
    if (!json) return nullptr;
    auto record = std::make_shared<T>();
    Codec<T>::Read(*record, *json, reader);
    return record;
}
