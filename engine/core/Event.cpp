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

void Event::call(const Argument& argument) const {
    for (const Binding& binding : std::vector<Binding>(bindings)) {
        try {
            if (binding.call) {
                binding.call();
                continue;
            }
            Component* target = binding.target.get();
            if (!target) continue; // the target has been destroyed
            Ref<Tracked> chosen;
            Argument given = argument;
            if (binding.hasArgument) {
                chosen.set(binding.argument.target());
                given = Argument::of(chosen);
            }
            bool known = false;
            if (!target->call(binding.operation, given, known))
                log::error("{0} on \"{1}\" has no operation \"{2}\" for this event", target->className(),
                           target->object().name(), binding.operation.text());
        } catch (...) {
            log::exception(format("An event that calls \"{0}\"", binding.operation.text()));
        }
    }
}

} // namespace engine
