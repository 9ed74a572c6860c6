/*
 * Gives each group element its own clock. onEnabled starts all clocks and Play restarts a single
 * one, while onFrame lets each element compare its time with its delay and duration.
 */
#include "client/presentation/parts/ObjectStarterAsGroup.h"

#include "engine/core/Object.h"
#include "engine/core/Time.h"

namespace game {

void ObjectStarterAsGroup::GroupElement::SetActive(bool on) {
    isEnable = on;
    for (auto& target : targets)
        if (target) target->show(on);
}

void ObjectStarterAsGroup::GroupElement::Start() {
    startTime = gameTime();
    SetActive(startDelay <= 0);
}

void ObjectStarterAsGroup::GroupElement::Update() {
    const auto passed = static_cast<float>(gameTime() - startTime) - startDelay;
    // With a delay of 1 and a duration of 2, the element is on from 1 second up to, but not
    // including, 3 seconds.
    const bool on = passed >= 0 && (duration <= 0 || passed < duration);
    // Targets are touched only when the state changes, not in each frame.
    if (on != isEnable) SetActive(on);
}

// If several elements share a name, the first one is found.
int ObjectStarterAsGroup::GetIndex(const std::string& name) const {
    for (size_t i = 0; i < group.size(); i++)
        if (group[i].name == name) return static_cast<int>(i);
    return -1;
}

void ObjectStarterAsGroup::Play(int index) {
    // An unknown name arrives here as -1 and is ignored.
    if (index >= 0 && static_cast<size_t>(index) < group.size()) group[static_cast<size_t>(index)].Start();
}

void ObjectStarterAsGroup::onEnabled() {
    for (auto& element : group) element.Start();
}
void ObjectStarterAsGroup::onFrame() {
    for (auto& element : group) element.Update();
}

RECORD(ObjectStarterAsGroup::GroupElement) { FIELDS(name, targets, startDelay, duration); }

REGISTER(ObjectStarterAsGroup, Component) {
    FIELDS(group);
    OVERLOAD(Play, void, const std::string&);
    OVERLOAD(Play, void, int);
}

} // namespace game
