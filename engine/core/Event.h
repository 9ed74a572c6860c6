#pragma once

#include <functional>
#include <vector>

#include "engine/core/Class.h"

namespace engine {

// What a widget or an animation tells others. Templates bind operations of components by name; code adds functions.
class Event {
public:
    struct Binding {
        Ref<Component> target;
        Name operation;
        AnyRef argument; // an object or component chosen in the template, handed over in place of the event's own
        bool hasArgument = false;
        std::function<void()> call; // instead of a target
    };
    std::vector<Binding> bindings;

    void add(Component& target, Name operation);
    void add(std::function<void()> call);
    void clear() { bindings.clear(); }
    bool empty() const { return bindings.empty(); }

    // Calls them in order. Receivers may change or destroy anything meanwhile, this event included.
    void raise() const { call({}); }
    template <class T>
    void raise(const T& argument) const {
        if constexpr (std::is_base_of_v<Tracked, T>) call(Argument::of(Ref<T>(const_cast<T&>(argument))));
        else call(Argument::of(argument));
    }

private:
    void call(const Argument& argument) const;
};

} // namespace engine
