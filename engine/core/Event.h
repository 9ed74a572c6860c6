#pragma once

#include <functional>
#include <vector>

#include "engine/core/Class.h"

namespace engine {

// An event that a widget or animation raises. Templates bind it to operations of components; code can add functions.
class Event {
public:
    struct Binding {
        Ref<Component> target;
        Name operation;
        AnyRef argument; // an object or component set in the template, passed instead of the event's own argument
        bool hasArgument = false;
        std::function<void()> call; // called in place of an operation, if set
    };
    std::vector<Binding> bindings;

    void add(Component& target, Name operation);
    void add(std::function<void()> call);
    void clear() { bindings.clear(); }
    bool empty() const { return bindings.empty(); }

    // Calls the bindings in order. They can change or destroy anything, including this event.
    void raise() const { call({}); }

protected:
    void call(const Argument& argument) const;
};

// An event that passes an argument: a value, or the component or object that raises the event. Operations that are
// bound to the event must accept this argument or have no parameter.
template <class T>
class EventWith : public Event {
public:
    void raise(const T& argument) const {
        if constexpr (std::is_base_of_v<Tracked, T>) call(Argument::of(Ref<T>(const_cast<T&>(argument))));
        else call(Argument::of(argument));
    }
};

} // namespace engine
