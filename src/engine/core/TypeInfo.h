#pragma once
#include "engine/core/Enum.h"
#include "engine/core/Geometry.h"
#include "engine/core/Object.h"

#include <functional>
#include <string>
#include <string_view>
#include <type_traits>
#include <variant>
#include <vector>

// What templates and animations know of a component class: its name, the fields they may set and the
// operations they may call. In the header the class names itself and its base,
//
//   class Meter : public engine::Component {
//     COMPONENT(Meter, engine::Component)
//
// and in the source file it lists its members:
//
//   COMPONENT_TYPE(Meter, FIELD(share), FIELD(label), OPERATION(Refill), CLIP_EVENT(OnFull))
//
// CLIP_EVENT is an operation that the class waits for: some clip of its node must call it. A Ref that
// templates may leave empty is listed with OPTIONAL; all others are there whenever code asks.

namespace engine {

class Component;
class Curve;
class Gradient;
class Node;
class TypeInfo;
struct Call;

enum class FieldKind {
    Bool,
    Int,
    Long,
    Float,
    Text,
    Vec2,
    Vec3,
    Color,
    Curve,
    Gradient,
    Enum,
    Reference,
    Call
};

struct Field {
    std::string_view name;
    FieldKind kind;
    void* (*address)(Component&);
    const TypeInfo& (*referenced)(); // for a Ref to a component; null for a Ref to a node
    const EnumNames* enumNames;      // for an enumeration
    // For a field that is a std::vector of the kind: sets its length and returns its first element.
    void* (*resize)(void* list, std::size_t length);
    std::size_t (*length)(const void* list);
    std::size_t stride;
    void (*copy)(void* to, const void* from); // one element
    bool isOptional = false;                  // of a Ref: templates may leave it empty
};

// The value a template or an animation event hands to an operation.
struct Argument {
    double number = 0;
    std::string text;
};

struct Operation {
    using Method = std::variant<
        void (Component::*)(),
        void (Component::*)(bool),
        void (Component::*)(int),
        void (Component::*)(float),
        void (Component::*)(const std::string&),
        void (Component::*)(const Argument&)>;
    std::string_view name;
    Method method;
    bool isClipEvent = false;

    void Invoke(Component& component, const Argument& argument) const;
};

// A field of this type holds operations that a template names, such as those of a button.
struct Call {
    Ref<Component> target;
    const Operation* operation = nullptr;
    Argument argument;

    void Invoke() const;
};
using Calls = std::vector<Call>;

// All of them, even if one sets the list anew. Controls hand them their new value in place of the argument
// that the template gives.
void Invoke(Calls calls);
void Invoke(Calls calls, const Argument& argument);

class TypeInfo {
public:
    using Members = std::vector<std::variant<Field, Operation>>;

    TypeInfo(
        std::string_view name,
        const TypeInfo* base,
        Component* (*create)(),
        bool hasFrame,
        bool hasLateFrame,
        const Members& members);

    static const TypeInfo* Find(std::string_view name);
    static void VisitAll(const std::function<void(const TypeInfo&)>& visitor);
    const Field* FindField(std::string_view name) const;
    const Operation* FindOperation(std::string_view name) const;
    bool Is(const TypeInfo& other) const;

    // Calls visitor(const Field&) for every field, inherited ones first.
    template <class Visitor>
    void VisitFields(const Visitor& visitor) const {
        if (base)
            base->VisitFields(visitor);
        for (const Field& field : _fields)
            visitor(field);
    }
    template <class Visitor>
    void VisitOperations(const Visitor& visitor) const {
        if (base)
            base->VisitOperations(visitor);
        for (const Operation& operation : _operations)
            visitor(operation);
    }

    const std::string_view name;
    const TypeInfo* const base;
    Component* (*const create)(); // null for an abstract class
    const bool hasFrame, hasLateFrame;

private:
    std::vector<Field> _fields;
    std::vector<Operation> _operations;
};

// Makes a class known by name before main begins.
struct TypeRegistration {
    TypeRegistration(std::string_view name, const TypeInfo& (*type)());
};

namespace detail {

template <class T>
struct Element {
    using Type = T;
    static constexpr bool isList = false;
};
template <class T>
struct Element<std::vector<T>> {
    using Type = T;
    static constexpr bool isList = true;
};

template <class T>
consteval FieldKind KindOf() {
    if constexpr (std::is_same_v<T, bool>)
        return FieldKind::Bool;
    else if constexpr (std::is_same_v<T, int>)
        return FieldKind::Int;
    else if constexpr (std::is_same_v<T, std::int64_t>)
        return FieldKind::Long;
    else if constexpr (std::is_same_v<T, float>)
        return FieldKind::Float;
    else if constexpr (std::is_same_v<T, std::string>)
        return FieldKind::Text;
    else if constexpr (std::is_same_v<T, Vec2>)
        return FieldKind::Vec2;
    else if constexpr (std::is_same_v<T, Vec3>)
        return FieldKind::Vec3;
    else if constexpr (std::is_same_v<T, Color>)
        return FieldKind::Color;
    else if constexpr (std::is_same_v<T, Curve>)
        return FieldKind::Curve;
    else if constexpr (std::is_same_v<T, Gradient>)
        return FieldKind::Gradient;
    else if constexpr (std::is_enum_v<T>)
        return FieldKind::Enum;
    else if constexpr (std::is_same_v<T, Call>)
        return FieldKind::Call;
    else if constexpr (std::is_base_of_v<Handle, T>)
        return FieldKind::Reference;
    else
        static_assert(!sizeof(T), "templates cannot set a field of this type");
}

template <auto member, class Class, class T>
Field MakeField(std::string_view name, T Class::*, bool isOptional = false) {
    using Item = typename Element<T>::Type;
    Field field{name, KindOf<Item>(), nullptr, nullptr, nullptr, nullptr, nullptr, sizeof(Item), nullptr};
    field.address = [](Component& component) -> void* { return &(static_cast<Class&>(component).*member); };
    field.copy = [](void* to, const void* from) {
        *static_cast<Item*>(to) = *static_cast<const Item*>(from);
    };
    field.isOptional = isOptional;
    if constexpr (std::is_base_of_v<Handle, Item>) {
        using Target = typename Item::Type;
        if constexpr (!std::is_same_v<Target, Node>) {
            static_assert(
                std::is_same_v<typename Target::Self, Target>, "the class lacks its COMPONENT line");
            field.referenced = &Target::StaticType;
        }
    }
    if constexpr (std::is_enum_v<Item>) {
        static_assert(sizeof(Item) == sizeof(int), "declare the enumeration with ENUM");
        field.enumNames = &NamesOf(Item());
    }
    if constexpr (Element<T>::isList) {
        static_assert(!std::is_same_v<Item, bool>, "a std::vector<bool> has no elements to point at");
        field.resize = [](void* list, std::size_t length) -> void* {
            static_cast<T*>(list)->resize(length);
            return static_cast<T*>(list)->data();
        };
        field.length = [](const void* list) { return static_cast<const T*>(list)->size(); };
    }
    return field;
}

template <class Class, class... Parameter>
Operation
MakeOperation(std::string_view name, void (Class::*method)(Parameter...), bool isClipEvent = false) {
    return {name, static_cast<void (Component::*)(Parameter...)>(method), isClipEvent};
}

template <class Class>
constexpr auto Creator() -> Component* (*)() {
    if constexpr (std::is_abstract_v<Class>)
        return nullptr;
    else
        return []() -> Component* { return new Class; };
}

// A moment that no class below Component overrides still has Component's type.
constexpr bool IsOverridden(void (Component::*)()) {
    return false;
}
template <class Class>
constexpr bool IsOverridden(void (Class::*)()) {
    return true;
}

} // namespace detail
} // namespace engine

// In the class.
#define COMPONENT(Class, BaseClass)                                                                          \
public:                                                                                                      \
    using Self = Class;                                                                                      \
    using Base = BaseClass;                                                                                  \
    static const ::engine::TypeInfo& StaticType();                                                           \
    const ::engine::TypeInfo& Type() const override {                                                        \
        return Class::StaticType();                                                                          \
    }                                                                                                        \
                                                                                                             \
private:

// In the source file, inside the namespace of the class.
#define COMPONENT_TYPE(Class, ...)                                                                           \
    const ::engine::TypeInfo& Class::StaticType() {                                                          \
        static const ::engine::TypeInfo type(                                                                \
            #Class,                                                                                          \
            &Base::StaticType(),                                                                             \
            ::engine::detail::Creator<Class>(),                                                              \
            ::engine::detail::IsOverridden(&Class::OnFrame),                                                 \
            ::engine::detail::IsOverridden(&Class::OnLateFrame),                                             \
            {__VA_ARGS__});                                                                                  \
        return type;                                                                                         \
    }                                                                                                        \
    static const ::engine::TypeRegistration registrationOf##Class(#Class, &Class::StaticType);

// Templates name a field without the underscore that marks it private.
#define FIELD(member) ::engine::detail::MakeField<&Self::member>(&#member[*#member == '_'], &Self::member)
#define OPTIONAL(member)                                                                                     \
    ::engine::detail::MakeField<&Self::member>(&#member[*#member == '_'], &Self::member, true)
#define OPERATION(method) ::engine::detail::MakeOperation(#method, &Self::method)
#define CLIP_EVENT(method) ::engine::detail::MakeOperation(#method, &Self::method, true)
