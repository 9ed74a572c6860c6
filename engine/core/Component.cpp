/*
 * Answers for the component's state and passes changes of its own flag on to refresh().
 */
#include "engine/core/Component.h"

#include "engine/core/Object.h"
#include "engine/core/Task.h"
#include "engine/core/World.h"

namespace engine {

Component::~Component() = default;

const char* Component::className() const { return kind_ && kind_->info ? kind_->info->name() : "component"; }

bool Component::isActive() const { return enabled_ && object_->isActive() && !dying_; }

void Component::setEnabled(bool on) {
    if (enabled_ == on) return;
    enabled_ = on;
    // The object may be hidden, so refresh() decides whether the change calls a hook.
    refresh();
}

void Component::stopTasks() { Tasks::stopAll(*this); }

REGISTER(Component, NoBase) {}

} // namespace engine
