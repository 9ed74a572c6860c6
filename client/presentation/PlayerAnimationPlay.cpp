/*
 * Turns the comma-separated text of an animation event into an action on one object of targetList
 * or on the Animator below it. Each operation splits its text, checks the number of parts and
 * resolves the first one through Target; text that fails a check has no effect.
 */
#include "client/presentation/PlayerAnimationPlay.h"

#include "engine/base/Text.h"
#include "engine/core/Object.h"
#include "engine/motion/Animator.h"

namespace game {

Object* PlayerAnimationPlay::Target(const std::string& index) const {
    // The index is compared as a double before the cast, so that a negative or too large number
    // never reaches size_t. The cast drops a fraction: 1.7 selects entry 1.
    const auto place = tryDouble(index);
    if (!place || *place < 0 || *place >= static_cast<double>(targetList.size())) return nullptr;
    return targetList[static_cast<size_t>(*place)].get();
}

Animator* PlayerAnimationPlay::GetAnimator(const std::string& index) const {
    const Object* target = Target(index);
    return target ? target->below<Animator>() : nullptr;
}

void PlayerAnimationPlay::SetAnimatorSpeed(const std::string& text) {
    const auto parts = split(text, ',');
    const auto speed = parts.size() > 1 ? tryDouble(parts[1]) : std::nullopt;
    if (auto* animator = speed ? GetAnimator(parts[0]) : nullptr) animator->speed = static_cast<float>(*speed);
}

void PlayerAnimationPlay::SetAnimatorParamsBool(const std::string& text) {
    const auto parts = split(text, ',');
    if (auto* animator = parts.size() > 2 ? GetAnimator(parts[0]) : nullptr)
        animator->set(Name(parts[1]), upper(parts[2]) == "TRUE" ? 1.0f : 0.0f);
}

void PlayerAnimationPlay::SetState(const std::string& text) {
    const auto parts = split(text, ',');
    if (auto* animator = parts.size() > 1 ? GetAnimator(parts[0]) : nullptr) animator->play(Name(parts[1]));
}

void PlayerAnimationPlay::OnSendEvent(const std::string& text) {
    const auto parts = split(text, ',');
    if (Object* target = parts.size() > 1 ? Target(parts[0]) : nullptr) target->broadcast(Name(parts[1]));
}

REGISTER(PlayerAnimationPlay, Component) {
    FIELDS(targetList);
    OPERATIONS(SetAnimatorSpeed, SetAnimatorParamsBool, SetState, OnSendEvent);
}

} // namespace game
