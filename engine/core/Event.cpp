/*
 * Stores what an event is bound to and carries out the bindings when it is raised. A binding
 * either holds a function, which gets no argument, or names an operation of a target component.
 * For an operation, the binding's own argument replaces the event's, and callWithNearest() then
 * looks for a form of it that the target accepts.
 */
#include "engine/core/Event.h"

#include "engine/base/Log.h"
#include "engine/core/Object.h"

namespace engine {

void Event::add(Component& target, Name operation) {
    Binding binding;
    binding.target = target;
    binding.operation = operation;
    bindings.push_back(std::move(binding));
}

void Event::add(std::function<void()> call) {
    Binding binding;
    binding.call = std::move(call);
    bindings.push_back(std::move(binding));
}

// Calls the operation with the argument. If the operation needs a component of another class, passes the nearest
// component of that class on the argument's object or its ancestors.
static bool callWithNearest(Component& target, Name operation, const Argument& argument) {
    bool known = false;
    if (target.call(operation, argument, known)) return true;
    // Without an operation of this name, or without a reference to start from, climbing the tree
    // could not help.
    if (!known || !argument.type || argument.type->kind != Type::Kind::Reference) return false;
    Tracked* given = static_cast<const AnyRef*>(argument.value)->target();
    const auto* component = dynamic_cast<const Component*>(given);
    for (Object* object = component ? &component->object() : dynamic_cast<Object*>(given); object;
         object = object->parent())
        if (target.call(operation, Argument::of(Ref<Object>(object)), known)) return true;
    return false;
}

void Event::call(const Argument& argument) const {
    // Loops over a copy, because a binding can add to or clear the list.
    for (const Binding& binding : std::vector<Binding>(bindings)) {
        try {
            if (binding.call) {
                binding.call();
                continue;
            }
            Component* target = binding.target.get();
            if (!target) continue; // the target has been destroyed
            // Declared outside the `if`, because `given` refers to it during the call below.
            Ref<Tracked> chosen;
            Argument given = argument;
            if (binding.hasArgument) {
                chosen.set(binding.argument.target());
                given = Argument::of(chosen);
            }
            if (!callWithNearest(*target, binding.operation, given))
                log::error("{0} on \"{1}\" has no operation \"{2}\" for this event", target->className(),
                           target->object().name(), binding.operation.text());
        } catch (...) {
            log::exception(format("An event that calls \"{0}\"", binding.operation.text()));
        }
    }
}

} // namespace engine
