/*
 * Keeps effects in a fixed number of slots, where a slot is free once its time is 0. Push fills
 * free slots, Update counts the times down, and the sums skip free slots.
 */
#include "client/battle/statuses/StatusEffect.h"

#include <algorithm>

namespace game {

void StatusEffect::Push(float inAmount, float inTime, float inParam) {
    // Takes the first free slot, so the order of the slots need not be the order of age. Replacing
    // the last entry needs a list with at least one slot.
    auto free = std::ranges::find_if_not(infos, &Info::IsAlive);
    (free == infos.end() ? infos.back() : *free) = {inAmount, inTime, inParam};
}

void StatusEffect::RemoveFirst() {
    auto first = std::ranges::find_if(infos, &Info::IsAlive);
    if (first != infos.end()) *first = {};
}

void StatusEffect::DecAmount(float amount) {
    for (auto& info : infos) {
        // Entries without a positive amount can't be used up, so they stay until their time ends.
        if (!info.IsAlive() || info.amount <= 0) continue;
        if (info.amount > amount) {
            info.amount -= amount;
            return;
        }
        // Taking 40 from amounts of 30 and 50 empties the first slot and leaves 40 in the second.
        amount -= info.amount;
        info = {};
        if (amount <= 0) return;
    }
}

void StatusEffect::IncTime(float time) {
    for (auto& info : infos)
        if (info.IsAlive()) info.time += time;
}
void StatusEffect::Clear() { std::ranges::fill(infos, Info()); }
void StatusEffect::Update(float deltaTime) {
    // Stopping at 0 frees the slot for Push; the old amount stays in it but no longer counts.
    for (auto& info : infos)
        if (info.IsAlive()) info.time = std::max(0.0f, info.time - deltaTime);
}

int StatusEffect::ActiveCount() const { return static_cast<int>(std::ranges::count_if(infos, &Info::IsAlive)); }
float StatusEffect::RemainTime() const {
    float longest = 0;
    for (auto& info : infos) longest = std::max(longest, info.time);
    return longest;
}
float StatusEffect::Amount() const {
    float sum = 0;
    for (auto& info : infos) sum += info.IsAlive() ? info.amount : 0;
    return sum;
}
float StatusEffect::Param() const {
    float sum = 0;
    for (auto& info : infos) sum += info.IsAlive() ? info.param : 0;
    return sum;
}

} // namespace game
