#pragma once

#include <optional>
#include <string_view>
#include <vector>

#include "client/battle/statuses/EffectType.h"
#include "client/data/Heroes.h"
#include "client/story/tutorial/Danger.h"
#include "engine/base/Enum.h"
#include "engine/base/Text.h"

// For the sources of Danger only: what the words for several dangers ask.
namespace game {

using Unit = PlayerController;
using Text = std::string_view;

// That nothing stops; the same on everybody.
inline constexpr Text certainBlow = "Certain", landing = "CertainForAll";

// ---- What stands behind the colon ----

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

// ---- What rows share with Danger ----

bool isOnMark(const Unit& hero, Text number); // of this foe
bool isJustShowing(const Unit& foe);
bool isBlow(Text of);
bool isBlowWith(const Skill& skill, Text of);
std::optional<DangerHelp> stopBlow(Unit& foe, Text);
bool wasAimedAt(const Unit& foe, const DangerDeeds& deeds);
bool wasStopped(const Unit& foe, Text, const DangerDeeds& deeds); // by the player: his blow does not come
bool isHarmShown(); // by a button: its skill would harm the heroes

} // namespace game
