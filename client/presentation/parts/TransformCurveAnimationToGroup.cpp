/*
 * Runs a list of independent curve motions, each of which writes one value to all its targets. An
 * element begins through Play, by name, by index or on enabling. After that, onFrame asks each
 * element to advance and passes on a value only if there is one.
 */
#include "client/presentation/parts/TransformCurveAnimationToGroup.h"

namespace game {

void TransformCurveAnimationToGroup::GroupElement::Play() {
    // Applying the value at 0 right after the start puts the targets at the beginning of the curve
    // without waiting for a frame.
    Start();
    SetValue(At(0));
}
void TransformCurveAnimationToGroup::GroupElement::SetValue(Vector3 value) {
    for (auto& target : targets)
        if (target) Apply(*target, value);
}

int TransformCurveAnimationToGroup::GetIndex(const std::string& name) const {
    // If two elements have the same name, the first one is found.
    for (size_t i = 0; i < group.size(); i++)
        if (group[i].name == name) return static_cast<int>(i);
    return -1;
}

void TransformCurveAnimationToGroup::Play(int index) {
    // Ignores an index outside the list, so the -1 that GetIndex returns for an unknown name plays
    // nothing.
    if (index >= 0 && static_cast<size_t>(index) < group.size()) group[static_cast<size_t>(index)].Play();
}

void TransformCurveAnimationToGroup::onEnabled() {
    for (auto& element : group)
        if (element.isPlayOnAwake) element.Play();
}

void TransformCurveAnimationToGroup::onFrame() {
    for (auto& element : group)
        if (const auto value = element.Advance()) element.SetValue(*value);
}

// Everything from `from` onwards is inherited from CurveMotion and is listed here together with
// the element's own two fields.
RECORD(TransformCurveAnimationToGroup::GroupElement) {
    FIELDS(name, targets, from, to, animationType, playStyle, animationCurve, duration, startDelay, isPlayOnAwake,
           ignoreTimeScale);
}

REGISTER(TransformCurveAnimationToGroup, Component) {
    FIELDS(group);
    OVERLOAD(Play, void, const std::string&);
    OVERLOAD(Play, void, int);
}

} // namespace game
