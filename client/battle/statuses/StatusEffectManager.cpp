/*
 * Keeps the timed effects of one unit and tells its owner when they begin, change in amount or
 * end. ActiveStatus appends an entry and counts it by type. The functions that end effects only
 * mark entries; StatusProcess later ages the list, erases the marked entries and lowers the
 * counts. StatusCount must therefore match the entries in StatusList, ended ones included, because
 * the queries rely on it to skip or shorten their search.
 */
#include "client/battle/statuses/StatusEffectManager.h"

#include <algorithm>

#include "client/battle/PlayerController.h"
#include "client/battle/statuses/StatusKind.h"
#include "client/data/UtilRandom.h"
#include "engine/base/Log.h"
#include "engine/core/Object.h"

namespace game {

// ---- Classes of effects ----

bool StatusEffectManager::IsAllow(EffectType type) { return StatusKind::Of(type).lasts; }
// A kind has a single sign, so no type is both a buff and a debuff.
bool StatusEffectManager::IsBuff(EffectType type) { return StatusKind::Of(type).sign == StatusKind::Good; }
bool StatusEffectManager::IsDebuff(EffectType type) { return StatusKind::Of(type).sign == StatusKind::Bad; }
bool StatusEffectManager::IsReflectionEffectType(EffectType type) { return StatusKind::Of(type).isReflected; }

// ---- Questions ----

StatusEffectManager::Status StatusEffectManager::operator[](EffectType type) const {
    Status sum{.type = type};
    const int* count = StatusCount.find(type);
    if (!count) return sum;
    // An upper limit for the active entries, as ended ones are counted too. Once that many are
    // found, the rest of the list can't hold another.
    int left = *count;
    for (auto& entry : StatusList) {
        if (entry.type != type || !entry.isActive) continue;
        sum.Amount += entry.Amount;
        // Durations add up like amounts: entries of 100 for 5 seconds and 50 for 3 seconds give
        // 150 for 8 seconds.
        sum.duration += entry.duration;
        if (--left == 0) break;
    }
    sum.isActive = sum.duration > 0;
    return sum;
}

OrderedMap<Ref<PlayerController>, float> StatusEffectManager::GetStatus_Attacker(EffectType type, int& count) const {
    OrderedMap<Ref<PlayerController>, float> amounts;
    // Includes ended entries, so it can be above 0 while the returned map is empty.
    count = StatusCount.valueOr(type, 0);
    if (count == 0) return amounts;
    // Entries without an attacker are summed under the null reference.
    for (auto& entry : StatusList)
        if (entry.type == type && entry.isActive) amounts[entry.Attacker] += entry.Amount;
    return amounts;
}

// ---- Changes ----

// Gets a copy of the entry, since receivers of the message may change the list.
void StatusEffectManager::Send(Name message, Status entry) const {
    if (Owner) Owner->object().send(message, entry);
}

// Only marks the entry. Erasing it here would break the loops over StatusList that call this, and
// the end would not be reported.
void StatusEffectManager::End(Status& entry) {
    entry.duration = 0;
    entry.Amount = 0; // keeps a bomb from exploding in OnStatusEnd
    entry.isActive = false;
}

void StatusEffectManager::ActiveStatus(EffectType type, float amount, float duration, Ref<PlayerController> attacker,
                                       int amountSkillType) {
    if (!IsAllow(type)) {
        log::error("[Status] Not alloed status {0}", enumText(type));
        return;
    }
    // With a duration of 0 or less the entry starts out ended: the owner hears of its beginning
    // now and of its end at the next StatusProcess.
    const Status entry{type, duration, amount, duration > 0, amountSkillType, std::move(attacker)};
    StatusList.push_back(entry);
    StatusCount[type]++;
    // Sent after the entry is listed and counted, so a receiver that queries this manager already
    // finds it.
    Send("OnStatusActive", entry);
}

void StatusEffectManager::StatusProcess(float deltaTime) {
    for (auto& entry : StatusList) {
        if (!entry.isActive) continue;
        entry.duration -= deltaTime;
        // Some kinds last only as long as their caster: they end early when the attacker is dead
        // or no longer exists.
        const bool isFreed = StatusKind::Of(entry.type).endsWithCaster && (!entry.Attacker || entry.Attacker->IsDead());
        if (isFreed) entry.duration = 0;
        entry.isActive = entry.duration > 0;
    }
    // Reporting an end can end other entries or call this function again. So the entry is erased first, and the search
    // starts anew.
    for (;;) {
        auto ended = std::ranges::find(StatusList, false, &Status::isActive);
        if (ended == StatusList.end()) return;
        const Status entry = *ended;
        StatusList.erase(ended);
        // Dropping a type at 0 lets IsActive return false once the list is empty. This comes
        // before the message, so receivers no longer find the entry counted.
        if (int* count = StatusCount.find(entry.type); count && --*count <= 0) StatusCount.remove(entry.type);
        Send("OnStatusEnd", entry);
    }
}

void StatusEffectManager::Clear() {
    // Also zeroes entries that have ended but aren't reported yet, so their amounts are gone when
    // "OnStatusEnd" is sent.
    for (auto& entry : StatusList) End(entry);
}
void StatusEffectManager::ClearStatus(EffectType type) {
    for (auto& entry : StatusList)
        if (entry.type == type) End(entry);
}
// Against a new 100 for 5 seconds, an old 80 for 3 seconds ends, but an old 80 for 8 seconds
// stays. Call this before adding the new entry, which would otherwise match its own values and end
// at once.
void StatusEffectManager::ClearOutdone(EffectType type, float amount, float duration) {
    for (auto& entry : StatusList)
        if (entry.type == type && !entry.Attacker && entry.Amount <= amount && entry.duration <= duration) End(entry);
}

void StatusEffectManager::ModifyStatusAmount(EffectType type, float factor) {
    for (auto& entry : StatusList)
        if (entry.type == type && entry.exInfo & AddictedPostDamage) {
            // A share of 0.3 and a factor of 200 give 60. Clearing the bit afterwards keeps the
            // next hit from multiplying the amount again.
            entry.Amount *= factor;
            entry.exInfo &= ~AddictedPostDamage;
        }
}

float StatusEffectManager::DecAmount(EffectType type, float decAmount) {
    for (size_t i = 0; i < StatusList.size(); i++) { // by index, since receivers of the message may append entries
        Status& entry = StatusList[i];
        if (entry.type != type || !entry.isActive) continue;
        entry.Amount -= decAmount;
        // What this entry could not cover goes on to the next. Taking 40 from 30 and 50 leaves the
        // first at -10, which ends it, carries 10 over and leaves the second at 40; the result is
        // 0.
        decAmount = std::max(0.0f, -entry.Amount);
        if (entry.Amount <= 0) {
            entry.duration = 0;
            entry.isActive = false;
        }
        // Don't use `entry` after this call: a receiver that appends an entry can move the list's
        // storage.
        Send("OnStatusAmountChanaged", entry);
    }
    return decAmount;
}

void StatusEffectManager::IncDuration(EffectType type, float seconds) {
    for (auto& entry : StatusList)
        if (entry.isActive && entry.type == type) entry.duration += seconds;
}
bool StatusEffectManager::Lengthen(Test test, float seconds) {
    bool any = false;
    for (auto& entry : StatusList) {
        if (!entry.isActive || !test(entry.type)) continue;
        entry.duration += seconds;
        any = true;
    }
    return any;
}

bool StatusEffectManager::RemoveBuff(int count) {
    int left = count;
    for (auto& entry : StatusList) {
        if (left <= 0) break;
        if (!entry.isActive || !IsBuff(entry.type)) continue;
        // Unlike End, this keeps the amount, so "OnStatusEnd" still carries it for a removed buff.
        entry.duration = 0;
        entry.isActive = false;
        left--;
    }
    // True if at least one entry was ended; a count of 0 or less gives false.
    return left < count;
}
bool StatusEffectManager::RemoveDebuff(int count) {
    int left = count;
    for (auto& entry : StatusList) {
        if (left <= 0) break;
        if (!entry.isActive || !IsDebuff(entry.type)) continue;
        End(entry);
        left--;
    }
    return left < count;
}

std::vector<StatusEffectManager::Status> StatusEffectManager::StealBuff(int count, bool isBuff) {
    std::vector<Status> candidates;
    for (auto& entry : StatusList)
        if (entry.isActive && (isBuff ? IsBuff(entry.type) : IsDebuff(entry.type))) candidates.push_back(entry);
    auto picked = UtilFunctions::GetRandomListIndex(candidates, count);
    // The picks are copies, so each is found again by comparing all fields. Of two equal entries,
    // the first no longer matches once it has ended, so a second equal pick finds the other one.
    // The returned copies keep their amounts and durations.
    for (auto& one : picked)
        if (auto entry = std::ranges::find(StatusList, one); entry != StatusList.end()) End(*entry);
    return picked;
}

RECORD(StatusEffectManager::Status) { FIELDS(type, duration, Amount, isActive, exInfo, Attacker); }

} // namespace game
