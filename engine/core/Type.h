#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <type_traits>
#include <typeinfo>
#include <vector>

#include "engine/base/DateTime.h"
#include "engine/base/Enum.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/Vector.h"
#include "engine/core/Reference.h"

namespace engine {

class ClassInfo;
class Component;
class Object;
class Asset;
class Event;
template <class T>
class EventWith;

// Describes a C++ type so that templates, messages, table rows, settings and JSON can read and write its values at run
// time. typeOf<T>() returns the description of T.
struct Type {
    enum class Kind : uint8_t {
        Flag,
        Int,
        Int64,
        Float,
        Double,
        Text,
        Enum,
        Date,
        Vector2,
        Vector3,
        Vector4,
        Color,
        Rotation,
        Optional, // std::optional and Shared
        List,     // std::vector and std::array
        Map,      // OrderedMap
        Record, // a class with registered fields
        Reference,
        Event,
        Other
    };

    Kind kind = Kind::Other;
    const std::type_info* cpp = nullptr; // gives the name of the type for error messages
    bool plain = false; // can be copied with memcpy
    bool references = false; // may hold references, which have to point into the copy after cloning
    uint32_t size = 0;
    void (*construct)(void* at) = nullptr;
    void (*destroy)(void* at) = nullptr;
    void (*copy)(void* to, const void* from) = nullptr; // `to` must be a constructed value
    void (*move)(void* to, void* from) = nullptr;

    const EnumTable& (*members)() = nullptr; // for Kind::Enum
    const Type& (*element)() = nullptr; // type of an Optional's, List's or Map's content, or of an Event's argument
    const Type& (*key)() = nullptr; // for Kind::Map
    const ClassInfo* (*record)() = nullptr; // for Kind::Record; returns null if the class is not registered

    // Only for Kind::Optional
    void* (*content)(const void* optional) = nullptr; // null if the optional is empty
    void* (*fill)(void* optional) = nullptr; // sets a default value and returns it
    void (*empty)(void* optional) = nullptr;

    // Only for Kind::List and Kind::Map
    size_t (*count)(const void* container) = nullptr;
    void* (*item)(const void* container, size_t index) = nullptr; // the entry of a List, or the value of a Map entry
    void (*resize)(void* list, size_t count) = nullptr; // throws if a std::array has fewer than `count` entries
    const void* (*keyAt)(const void* map, size_t index) = nullptr;
    void* (*insert)(void* map, const void* key) = nullptr; // returns the value of the key, new or existing

    // Only for Kind::Reference
    enum class Target : uint8_t { Object, Component, Asset, Any };
    Target target = Target::Any;
    Tracked* (*fit)(Tracked* candidate) = nullptr; // returns the candidate, or null if it has another type
    const ClassInfo* (*targetClass)() = nullptr;
    const char* (*targetName)() = nullptr; // for Target::Asset: the kind of the asset, such as "texture"

    std::string unregistered() const; // for example "the record Garden is not registered"
};

template <class T>
const Type& typeOf();

// What REGISTER or RECORD has registered for T, or null.
template <class T>
inline const ClassInfo* registered = nullptr;

namespace detail {

template <class T>
Type valueType(Type::Kind kind) {
    Type type;
    type.kind = kind;
    type.cpp = &typeid(T);
    type.plain = std::is_trivially_copyable_v<T>;
    type.size = sizeof(T);
    if constexpr (std::is_default_constructible_v<T>) type.construct = [](void* at) { new (at) T(); };
    type.destroy = [](void* at) { static_cast<T*>(at)->~T(); };
    if constexpr (std::is_copy_assignable_v<T>)
        type.copy = [](void* to, const void* from) { *static_cast<T*>(to) = *static_cast<const T*>(from); };
    if constexpr (std::is_move_assignable_v<T>)
        type.move = [](void* to, void* from) { *static_cast<T*>(to) = std::move(*static_cast<T*>(from)); };
    return type;
}

template <class T>
struct TypeMaker {
    static Type make() {
        using Kind = Type::Kind;
        if constexpr (std::is_same_v<T, bool>) return valueType<T>(Kind::Flag);
        else if constexpr (std::is_integral_v<T> && sizeof(T) == 4) return valueType<T>(Kind::Int);
        else if constexpr (std::is_integral_v<T> && sizeof(T) == 8) return valueType<T>(Kind::Int64);
        else if constexpr (std::is_same_v<T, float>) return valueType<T>(Kind::Float);
        else if constexpr (std::is_same_v<T, double>) return valueType<T>(Kind::Double);
        else if constexpr (std::is_same_v<T, std::string>) return valueType<T>(Kind::Text);
        else if constexpr (std::is_same_v<T, DateTime>) return valueType<T>(Kind::Date);
        else if constexpr (std::is_same_v<T, Vector2>) return valueType<T>(Kind::Vector2);
        else if constexpr (std::is_same_v<T, Vector3>) return valueType<T>(Kind::Vector3);
        else if constexpr (std::is_same_v<T, Vector4>) return valueType<T>(Kind::Vector4);
        else if constexpr (std::is_same_v<T, Color>) return valueType<T>(Kind::Color);
        else if constexpr (std::is_same_v<T, Quaternion>) return valueType<T>(Kind::Rotation);
        else if constexpr (std::is_same_v<T, Event>) {
            Type type = valueType<T>(Kind::Event);
            type.references = true;
            return type;
        } else if constexpr (NamedEnum<T>) {
            static_assert(sizeof(T) == 4);
            Type type = valueType<T>(Kind::Enum);
            type.members = []() -> const EnumTable& { return enumTable<T>(); };
            return type;
        } else if constexpr (std::is_class_v<T>) {
            Type type = valueType<T>(Kind::Record);
            type.references = true; // assumed, as the fields are not known before all classes are registered
            type.record = [] { return registered<T>; };
            return type;
        } else {
            return valueType<T>(Kind::Other);
        }
    }
};

template <class T>
struct TypeMaker<EventWith<T>> {
    static Type make() {
        Type type = valueType<EventWith<T>>(Type::Kind::Event);
        type.references = true;
        type.element = []() -> const Type& {
            if constexpr (std::is_base_of_v<Tracked, T>) return typeOf<Ref<T>>();
            else return typeOf<T>();
        };
        return type;
    }
};

template <class T>
Type optionalType() {
    using Content = std::remove_cvref_t<decltype(*std::declval<T&>())>;
    Type type = valueType<T>(Type::Kind::Optional);
    type.references = typeOf<Content>().references;
    type.element = []() -> const Type& { return typeOf<Content>(); };
    type.content = [](const void* at) -> void* {
        const T& optional = *static_cast<const T*>(at);
        return optional ? const_cast<std::remove_const_t<Content>*>(&*optional) : nullptr;
    };
    type.empty = [](void* at) { static_cast<T*>(at)->reset(); };
    return type;
}

template <class T>
struct TypeMaker<std::optional<T>> {
    static Type make() {
        Type type = optionalType<std::optional<T>>();
        type.fill = [](void* at) -> void* { return &static_cast<std::optional<T>*>(at)->emplace(); };
        return type;
    }
};

template <class T>
struct TypeMaker<Shared<T>> {
    static Type make() {
        Type type = optionalType<Shared<T>>();
        type.references = false; // clones share the record, so its references stay as they are
        type.fill = [](void* at) -> void* {
            auto& shared = *static_cast<Shared<T>*>(at);
            shared = engine::make<T>();
            return shared.get();
        };
        return type;
    }
};

template <class List, class T>
Type listType() {
    Type type = valueType<List>(Type::Kind::List);
    type.references = typeOf<T>().references;
    type.element = []() -> const Type& { return typeOf<T>(); };
    type.count = [](const void* at) { return static_cast<const List*>(at)->size(); };
    type.item = [](const void* at, size_t index) -> void* {
        return const_cast<T*>(&(*static_cast<const List*>(at))[index]);
    };
    return type;
}

template <class T>
struct TypeMaker<std::vector<T>> {
    static_assert(!std::is_same_v<T, bool>, "write std::vector<char> or a list of a record instead");
    static Type make() {
        Type type = listType<std::vector<T>, T>();
        type.resize = [](void* at, size_t count) { static_cast<std::vector<T>*>(at)->resize(count); };
        return type;
    }
};

template <class T, size_t N>
struct TypeMaker<std::array<T, N>> {
    static Type make() {
        Type type = listType<std::array<T, N>, T>();
        type.resize = [](void* at, size_t count) {
            if (count > N) throw IndexError("More entries than the " + std::to_string(N) + " that there is room for");
            auto& list = *static_cast<std::array<T, N>*>(at);
            for (size_t i = count; i < N; i++) list[i] = T{};
        };
        return type;
    }
};

template <class K, class V>
struct TypeMaker<OrderedMap<K, V>> {
    static Type make() {
        using Map = OrderedMap<K, V>;
        Type type = valueType<Map>(Type::Kind::Map);
        type.references = typeOf<V>().references;
        type.element = []() -> const Type& { return typeOf<V>(); };
        type.key = []() -> const Type& { return typeOf<K>(); };
        type.count = [](const void* at) { return static_cast<const Map*>(at)->size(); };
        type.keyAt = [](const void* at, size_t index) -> const void* {
            return &(static_cast<const Map*>(at)->begin() + static_cast<std::ptrdiff_t>(index))->first;
        };
        type.item = [](const void* at, size_t index) -> void* {
            return const_cast<V*>(&(static_cast<const Map*>(at)->begin() + static_cast<std::ptrdiff_t>(index))->second);
        };
        type.resize = [](void* at, size_t count) { // a map can only be made smaller
            Map& map = *static_cast<Map*>(at);
            if (count == 0) map.clear();
            while (map.size() > count) map.remove(K((map.end() - 1)->first));
        };
        type.insert = [](void* at, const void* key) -> void* {
            return &(*static_cast<Map*>(at))[*static_cast<const K*>(key)];
        };
        return type;
    }
};

template <class T>
struct TypeMaker<Ref<T>> {
    static Type make() {
        static_assert(requires { sizeof(T); }, "Include the header of the class to which this Ref in FIELDS points");
        Type type = valueType<Ref<T>>(Type::Kind::Reference);
        type.references = true;
        type.fit = [](Tracked* candidate) -> Tracked* { return dynamic_cast<T*>(candidate); };
        type.targetClass = [] { return registered<T>; };
        if constexpr (std::is_same_v<T, Object>) type.target = Type::Target::Object;
        else if constexpr (std::is_base_of_v<Component, T>) type.target = Type::Target::Component;
        else if constexpr (std::is_base_of_v<Asset, T>) {
            type.target = Type::Target::Asset;
            type.targetName = [] { return T::kind; };
        }
        return type;
    }
};

} // namespace detail

template <class T>
const Type& typeOf() {
    static const Type type = detail::TypeMaker<T>::make();
    return type;
}

// Reads a value as written in tables and templates: numbers with ".", true or false, enum members in any letter case,
// "1, 2, 3" for vectors, RRGGBB or RRGGBBAA for colours. Throws a FormatError or RangeError.
void setFromText(const Type& type, void* value, std::string_view text);

} // namespace engine
