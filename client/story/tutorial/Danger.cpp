#include "client/story/tutorial/DangerTables.h"

#include <algorithm>

#include "client/battle/Battle.h"
#include "client/battle/Skill.h"
#include "client/battle/blows/BlowStopping.h"
#include "client/battle/blows/Debut.h"
#include "client/battle/blows/HelpOnTheWay.h"
#include "client/battle/orders/StruckPlaces.h"
#include "client/battle/units/LeftAlone.h"
#include "engine/base/Text.h"

namespace game {

template <class Word>
static const Word* wordIn(std::span<const Word> words, Text text, std::string& of) {
    const size_t colon = std::min(text.find(':'), text.size());
    of = text.substr(std::min(colon + 1, text.size()));
    const auto found = std::ranges::find(words, text.substr(0, colon), [](auto& word) { return word.name; });
    const bool isKnown = found != words.end() && (found->knows ? found->knows(of) : of.empty());
    return isKnown ? &*found : nullptr;
}

std::optional<Danger> Danger::Read(Text text) {
    const auto parts = split(text, ' ');
    if (parts.size() != 2) return {};
    Danger danger;
    danger.sign = wordIn(DangerSigns::All(), parts[0], danger.signOf);
    danger.answer = wordIn(DangerAnswers::All(), parts[1], danger.answerOf);
    return danger.sign && danger.answer ? std::optional(danger) : std::nullopt;
}

// Returns the enemy who causes the danger. That is the unit itself if it is an enemy, or else the enemy who is about to
// strike the circle in which the unit stands. Null: the unit stands in no such circle.
static Unit* strikerOf(Unit& unit) {
    if (unit.object().tag() == names::Monster) return &unit;
    const auto mark = markedPlaceOf(unit);
    return mark ? mark->by.get() : nullptr;
}

PlayerController* Danger::Find() const { return sign->find(signOf); }
PlayerController* Danger::Victim(const PlayerController& unit) const {
    return sign->Is(DangerSign::HasVictim) ? unitOf(unit.WantedTarget()) : nullptr;
}
std::vector<PlayerController*> Danger::Others(const PlayerController& unit) const {
    std::vector<PlayerController*> others;
    const auto mark = sign->Is(DangerSign::IsShared) ? markedPlaceOf(unit) : std::nullopt;
    if (mark)
        eachUnit(names::Player, [&](Unit& hero) {
            const bool mayGo = &hero != &unit && isThere(hero) && !hero.IsPreventMove() && !isSummonHero(hero);
            const auto same = mayGo ? markedPlaceOf(hero) : std::nullopt;
            if (same && same->by == mark->by) others.push_back(&hero);
        });
    return others;
}
// The best advice is to stop the enemy's blow, if a skill can do that: then nobody has to be cured or to run away.
std::optional<DangerHelp> Danger::Help(PlayerController& unit) const {
    Unit* striker = sign->Is(DangerSign::IsAnnounced) ? strikerOf(unit) : nullptr;
    auto stop = striker && announcesBlow(*striker) ? stopBlow(*striker, "") : std::nullopt;
    if (stop) return stop;
    if (striker && KeepsSkill() && canBeStopped(*striker, timeToBlow(*striker)))
        return {}; // saving a skill is needless: a hero can stop the blow in time
    const bool isEarly = sign->Is(DangerSign::IsOnButtons) && !Battle::IsAutoMode() && !isHarmShown();
    return isEarly ? std::nullopt : answer->help(unit, answerOf);
}
bool Danger::IsAnswered(const PlayerController& unit, const DangerDeeds& deeds) const {
    return answer->isGiven(unit, answerOf, deeds) || (signOf == "All" && wasStopped(unit, "", deeds)) ||
           (sign->Is(DangerSign::EndsWithAim) && wasAimedAt(unit, deeds));
}
bool Danger::IsAboutBlow() const { return answer->help == stopBlow; }
bool Danger::ExplainsBlow() const { return IsAboutBlow() || signOf == certainBlow || signOf == certainBlowOnAll; }
bool Danger::ExplainsAtOnce() const { return ExplainsBlow() || sign->Is(DangerSign::IsStrange); }
bool Danger::HasSign() const { return sign->Is(DangerSign::IsOverFoe); }
bool Danger::IsBeingAnswered(PlayerController& unit) {
    const Unit* foe = strikerOf(unit);
    return unit.AwaitsCure() || (foe && announcesBlow(*foe) && waitsWithBlow(*foe));
}
bool Danger::IsHarmless() const { return answer->mayBeLeftOut || sign->Is(DangerSign::IsBlamedOnOthers); }
bool Danger::NeedsSkill() const { return answer->skill != nullptr; }
bool Danger::NeedsTouch() const { return answer->name == "Touch"; }
bool Danger::KeepsSkill() const { return answer->name == "Keep"; }
bool Danger::IsMerePresence() const { return sign->Is(DangerSign::IsPresence) && NeedsSkill(); }
bool Danger::Passes() const { return sign->Is(DangerSign::Passes); }
bool Danger::IsAtPost() const { return sign->Is(DangerSign::IsAtPost); }
Skill* Danger::Remedy() const { return answer->skill ? answer->skill(answerOf) : nullptr; }

bool Danger::IsAhead() const {
    const auto brings = [&](auto& skill) { return skill && skill->isEnabled() && isBlowWith(*skill, signOf); };
    return firstOf(names::Monster, [&](const Unit& foe) {
        if (foe.object().component<LeftAlone>() || !(showsNewTrick(foe) || isJustShowing(foe))) return false;
        if (sign->Is(DangerSign::IsTrick)) return foe.characterInfo->No == tryInt64(signOf);
        return isBlow(signOf) && std::ranges::any_of(foe.skills, brings);
    });
}

} // namespace game
