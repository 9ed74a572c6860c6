#pragma once

#include "engine/core/Class.h"
#include "engine/core/Component.h"

namespace engine {

// Registers functions as operations of a component class, so that the class needs no methods for them:
//
//     static void Ring(Tower& tower, int times) { ... }
//     REGISTER(Tower, Component) { addOperation("Ring", Ring); }
//
// Call addOperation only inside REGISTER of the component class. Besides the component, the function has one parameter
// or none. An object that exists until the program ends can be passed as an additional argument:
//
//     static void RingBell(Tower& tower, const Bell& bell, int times) { ... }
//     REGISTER(Tower, Component) { addOperation(bell, "Ring", RingBell); }
template <class T>
struct FunctionsOf {};

template <class T>
class ClassBuilder<FunctionsOf<T>> {
public:
    template <class... A>
    static void add(const char* name, void (*function)(T&, A...)) {
        add<A...>(name, std::pair(function, nullptr),
                  [](T& self, auto& bound, const void* argument) { bound.first(self, Passed<A>::from(argument)...); });
    }
    template <class Entry, class... A>
    static void addFor(const Entry& entry, const char* name, void (*function)(T&, const Entry&, A...)) {
        add<A...>(name, std::pair(function, &entry), [](T& self, auto& bound, const void* argument) {
            bound.first(self, *bound.second, Passed<A>::from(argument)...);
        });
    }

private:
    template <class A>
    struct Passed { // how an argument is passed: a value as it is, an object or component as a Ref
        using Value = std::remove_cv_t<std::remove_pointer_t<std::remove_cvref_t<A>>>;
        static constexpr bool isTracked = std::is_base_of_v<Tracked, Value>;
        using Type = std::conditional_t<isTracked, Ref<Value>, std::remove_cvref_t<A>>;
        static decltype(auto) from(const void* argument) {
            const auto& value = *static_cast<const Type*>(argument);
            if constexpr (!isTracked) return (value);
            else if constexpr (std::is_pointer_v<std::remove_reference_t<A>>) return value.get();
            else return (*value);
        }
    };

    // `Call` is the type of a lambda without captures. Each call of the operation creates a new lambda of this type.
    template <class... A, class Bound, class Call>
    static void add(const char* name, Bound bound, Call) {
        static_assert(sizeof(bound) <= sizeof(Operation::method) && sizeof...(A) <= 1);
        Operation& operation = const_cast<ClassInfo*>(registered<T>)->operations_.emplace_back();
        operation.name = Name(std::string_view(name));
        if constexpr (sizeof...(A) == 1) operation.parameter = &typeOf<typename Passed<A...>::Type>();
        new (operation.method) Bound(bound);
        operation.call = [](const Operation& self, Component& on, const void* argument) {
            Call{}(static_cast<T&>(on), *reinterpret_cast<const Bound*>(self.method), argument);
        };
    }
};

template <class T, class... A>
void addOperation(const char* name, void (*function)(T&, A...)) {
    ClassBuilder<FunctionsOf<T>>::add(name, function);
}
template <class T, class Entry, class... A>
void addOperation(const Entry& entry, const char* name, void (*function)(T&, const Entry&, A...)) {
    ClassBuilder<FunctionsOf<T>>::addFor(entry, name, function);
}

} // namespace engine
