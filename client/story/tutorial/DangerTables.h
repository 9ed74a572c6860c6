#pragma once

#include <optional>
#include <string_view>
#include <vector>

#include "client/battle/statuses/EffectType.h"
#include "client/data/Heroes.h"
#include "client/story/tutorial/Danger.h"
#include "engine/base/Enum.h"
#include "engine/base/Text.h"

// Functions that Danger.cpp, DangerSigns.cpp and DangerAnswers.cpp share. Other sources don't need this header.
namespace game {

using Unit = PlayerController;
using Text = std::string_view;

// In the table TutorialData, "FoeReadies:Certain" stands for an enemy's blow that nothing can stop.
inline constexpr Text certainBlow = "Certain", certainBlowOnAll = "CertainForAll";

// ---- The text behind a colon in the table TutorialData, such as "Frost" in "HeroHas:Frost" ----

inline bool isStatus(Text of) { return tryEnum<EffectType>(of).has_value(); }
inline bool isStatusOrEmpty(Text of) { return of.empty() || isStatus(of); }
inline bool isJob(Text of) { return tryEnum<JOB_TYPE>(of).has_value(); }
inline EffectType statusOf(Text of) { return tryEnum<EffectType>(of).value_or(EffectType::None); }
inline bool isNumber(Text of) { return of.empty() || isNumbered(of); }

// ---- Who fights ----

inline std::vector<Unit*> friendsOf(const Unit& unit) {
    std::vector<Unit*> friends;
    eachUnit(unit.object().tag(), [&](Unit& other) {
        if (&other != &unit && isThere(other)) friends.push_back(&other);
    });
    return friends;
}
inline bool isInFront(const Unit& hero) { return hero.characterInfo->Job > JOB_TYPE::Support; }

// ---- Defined in DangerSigns.cpp and DangerAnswers.cpp ----

// Whether the hero stands in a circle that an enemy will strike. `number` is the enemy's CharacterStatInfo::No.
bool isOnMark(const Unit& hero, Text number);
bool isJustShowing(const Unit& foe);
bool isBlow(Text of);
bool isBlowWith(const Skill& skill, Text of);
std::optional<DangerHelp> stopBlow(Unit& foe, Text);
bool wasAimedAt(const Unit& foe, const DangerDeeds& deeds);
bool wasStopped(const Unit& foe, Text, const DangerDeeds& deeds); // the player has stopped the enemy's blow
bool isHarmShown(); // a skill's button warns that the skill would harm the heroes

} // namespace game
