#pragma once

#include <optional>
#include <span>
#include <string_view>
#include <vector>

#include "client/battle/Units.h"
#include "client/battle/statuses/EffectType.h"
#include "client/data/Heroes.h"
#include "client/story/tutorial/Danger.h"
#include "engine/base/Enum.h"
#include "engine/base/Text.h"

// For the sources of Danger only: the columns of its two tables, and what both ask.
namespace game {

using Unit = PlayerController;
using Text = std::string_view;

// The signs: when a danger is there. The rows are in DangerSigns.cpp.
struct Danger::Sign {
    enum Trait {
        Passes = 1, // by itself
        IsPresence = 2, // of a foe, and nothing more
        IsBlamedOnOthers = 4, // on what has brought it
        HasVictim = 8, // whom the foe is after
        IsShared = 16, // by all who stand there
        IsAnnounced = 32, // by the blow that brings it
        IsOverFoe = 64, // he shows it to everybody
        IsStrange = 128, // nobody could guess what it means
        EndsWithAim = 256, // of any skill at the foe: the player has noticed him
        IsTrick = 512 // of the foe with this number
    };
    Text name;
    bool (*knows)(Text of);
    Unit* (*find)(Text of);
    int traits = 0;
    bool Is(Trait trait) const { return traits & trait; }
};

// The answers: what one touch does about it. The rows are in DangerAnswers.cpp.
struct Danger::Answer {
    Text name;
    bool (*knows)(Text of);
    std::optional<DangerHelp> (*help)(Unit& unit, Text of);
    bool (*isGiven)(const Unit& unit, Text of, const DangerDeeds& deeds);
    Skill* (*skill)(Text of) = nullptr; // without which there is no answer, also while it loads
    bool mayBeLeftOut = false; // nobody falls because the player has not given it
};

// That nothing stops; the same on everybody.
inline constexpr Text certainBlow = "Certain", landing = "CertainForAll";

// ---- What stands behind the colon ----

inline bool isEmpty(Text of) { return of.empty(); }
inline bool isStatus(Text of) { return tryEnum<EffectType>(of).has_value(); }
inline bool isStatusOrEmpty(Text of) { return isEmpty(of) || isStatus(of); }
inline bool isJob(Text of) { return tryEnum<JOB_TYPE>(of).has_value(); }
inline EffectType statusOf(Text of) { return tryEnum<EffectType>(of).value_or(EffectType::None); }
inline bool isNumbered(Text of) { return tryInt64(of).has_value(); }
inline bool isNumber(Text of) { return of.empty() || isNumbered(of); }

// ---- Who fights ----

inline bool isThere(const Unit& unit) { return !unit.IsDead() && unit.characterInfo && unit.InGround(); }

template <class Test>
Unit* firstOf(Name side, Test test) {
    Unit* found = nullptr;
    eachUnit(side, [&](Unit& unit) {
        if (!found && isThere(unit) && test(unit)) found = &unit;
    });
    return found;
}

inline std::vector<Unit*> friendsOf(const Unit& unit) {
    std::vector<Unit*> friends;
    eachUnit(unit.object().tag(), [&](Unit& other) {
        if (&other != &unit && isThere(other)) friends.push_back(&other);
    });
    return friends;
}
inline bool isInFront(const Unit& hero) { return hero.characterInfo->Job > JOB_TYPE::Support; }

// ---- What rows share with Danger ----

bool isOnMark(const Unit& hero, Text number); // of this foe
bool isJustShowing(const Unit& foe);
bool isBlow(Text of);
bool isBlowWith(const Skill& skill, Text of);
std::optional<DangerHelp> stopBlow(Unit& foe, Text);
bool wasAimedAt(const Unit& foe, Text, const DangerDeeds& deeds);

} // namespace game
