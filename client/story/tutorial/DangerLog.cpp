#include "client/story/tutorial/DangerLog.h"

#include <algorithm>

#include "client/battle/Battle.h"
#include "client/battle/Skill.h"
#include "client/battle/Units.h"
#include "client/battle/blows/AnnouncedBlows.h"
#include "client/battle/statuses/StatusKind.h"
#include "client/battle/units/StatusRules.h"
#include "client/data/GameDataTable.h"
#include "client/data/Story.h"
#include "client/story/tutorial/DangerGuide.h"
#include "client/story/tutorial/DangerWords.h"
#include "client/story/tutorial/TutorialScript.h"
#include "engine/widgets/Localization.h"

namespace game {

// Seconds after the end of a danger: the player can still react within `timeToAnswer`, and a hero's death is still
// blamed on the danger within `longEffect`.
constexpr float timeToAnswer = 6, longEffect = 20;

// Whether the player has dealt with the danger.
bool DangerLog::WasAnswered(const Known& known) const {
    constexpr float moment = 1; // seconds: a skill that was cast just before the danger's end has helped, too
    if (known.danger.NeedsSkill())
        return known.remedy && known.remedy->castAt > known.until - moment && !known.remedy->castByAuto;
    const auto* guide = object().component<DangerGuide>();
    return known.danger.IsAnswered(*known.unit, guide ? guide->DeedsSince(known.since) : DangerDeeds{known.since});
}

void DangerLog::Watch(Known& known) {
    PlayerController* unit = known.danger.Find();
    const float now = battleTime();
    if (unit && !known.isThere) {
        known.since = now;
        known.isAnswered = false;
    }
    known.isThere = unit != nullptr;
    if (unit) {
        known.until = now;
        known.unit = unit;
        known.victim = known.danger.Victim(*unit);
        known.name = localized(unit->characterInfo->NAME);
        if (Skill* remedy = known.danger.Remedy()) known.remedy = remedy;
        if (const Skill* blow = comingBlow(*unit)) {
            known.blow = blow->GetName();
            known.stopsRemedy = strikesAll(*blow) && StatusKind::Of(worstEffect(*blow)).stopsSkills;
        }
    }
    if (known.unit && !known.isAnswered && now < known.until + timeToAnswer) known.isAnswered = WasAnswered(known);
}

// Whether this danger is blamed if a hero dies now. A danger with an icon over an enemy is blamed until shortly after
// the icon has disappeared; other dangers are blamed longer.
bool DangerLog::IsToBlame(const Known& known) {
    if (known.until == 0 || known.isAnswered || (known.victim && !known.victim->IsDead())) return false;
    const bool isFoe = known.unit && !known.unit->IsDead() && known.unit->object().tag() == names::Monster;
    if (known.danger.HasSign()) return isFoe && battleTime() < known.until + timeToAnswer;
    return isFoe || battleTime() < known.until + longEffect;
}

static Skill* healKeptFor(float seconds, bool isCure) {
    Skill* kept = nullptr;
    eachUnit(names::Player, [&](const PlayerController& hero) {
        if (captorOf(hero)) return; // an enemy keeps this hero from casting: the player is not to blame
        for (auto& skill : hero.skills)
            if (skill && skill->isEnabled() && skill->Target() == Skill::TargetType::Team &&
                skill->AmountBase != Skill::AmountBaseType::None && (!isCure || curesAll(*skill)) &&
                skill->EnoughCost() && skill->unused >= std::max(seconds, kept ? kept->unused : 0))
                kept = skill.get();
    });
    return kept;
}

void DangerLog::WatchParty() {
    constexpr float nearlyDown = 0.4f, // share of health below which a hero needs help
        longEnough = 4; // seconds in which the player can heal such a hero
    eachUnit(names::Player, [&](PlayerController& hero) {
        if (isSummonHero(hero)) return;
        const bool isIll = needsCure(hero), isAlive = !hero.IsDead();
        const bool needsHelp = isAlive && (isIll || hero.HPRate() < nearlyDown) && !unhealedWordsOf(hero);
        const auto known = std::ranges::find(weak, &hero, [](auto& one) { return one.hero.get(); });
        if (known == weak.end()) {
            if (needsHelp) weak.push_back({hero, battleTime(), isIll});
            return;
        }
        if (needsHelp) return;
        const bool hadTime = battleTime() - known->since >= longEnough;
        Skill* heal = !isAlive && hadTime ? healKeptFor(longEnough, known->isIll) : nullptr;
        if (heal) keptHeal = {heal, heal->unused};
        const bool hasHealerFallen = keptHeal.skill && keptHeal.skill->owner->IsDead();
        // If the hero with the unused heal has died first, later deaths count as avoidable, too: he could have helped.
        if (!isAlive) (heal || hasHealerFallen ? avoidableDeaths : otherDeaths)++;
        weak.erase(known);
    });
}

void DangerLog::onFrame() {
    constexpr float lookInterval = 0.1f;
    const Battle* battle = Battle::Current();
    if (!battle || !battle->IsPlaying() || Battle::ArenaMode() || battleTime() < nextLook) return;
    nextLook = battleTime() + lookInterval;
    if (dangers.empty()) {
        deathsSoFar = Battle::GetDeathCount(battle->Players()); // heroes who died in earlier zones don't count
        for (auto& [key, rows] : GameDataTable::Instance().GetTutorialData())
            if (TutorialScript::IsDanger(*rows.front()))
                if (const auto danger = Danger::Read(rows.front()->BehaviorValue); danger && !danger->IsHarmless())
                    dangers.push_back({rows.front(), *danger});
    }
    for (auto& known : dangers) Watch(known);
    WatchParty();
    const int before = std::exchange(deathsSoFar, Battle::GetDeathCount(battle->Players()));
    if (deathsSoFar <= before) return;
    const bool isSpecial =
        std::ranges::any_of(dangers, [](auto& known) { return !known.danger.IsMerePresence() && IsToBlame(known); });
    for (auto& known : dangers)
        if (IsToBlame(known) && !(isSpecial && known.danger.IsMerePresence())) known.victims += deathsSoFar - before;
}

std::string DangerLog::AdviceOn(const Known& known) {
    const bool isAboutAuto = known.danger.KeepsSkill(); // the text only makes sense with the Auto mode
    if (known.danger.NeedsSkill() && (!known.remedy || known.stopsRemedy || (isAboutAuto && !Battle::IsAutoMode())))
        return known.blow.empty() ? "" : localized("Text_Defeat_StrikeFirst", known.blow);
    const std::string& words = known.row->Description_Nimue;
    const std::string afterwards = words + "_After";
    return dangerWords(Localization::has(afterwards) ? afterwards : words,
                       {known.remedy ? known.remedy->GetName() : "", known.name, known.blow});
}

bool DangerLog::HasHelped(const Skill& skill) {
    const auto* log = findAny<DangerLog>();
    return log && std::ranges::any_of(log->dangers,
                                      [&](auto& known) { return known.isAnswered && known.remedy.get() == &skill; });
}

const DangerLog::KeptSkill* DangerLog::KeptHeal() {
    const auto* log = findAny<DangerLog>();
    return log && log->keptHeal.skill && log->avoidableDeaths > log->otherDeaths ? &log->keptHeal : nullptr;
}

std::string DangerLog::Advice() {
    const auto* log = findAny<DangerLog>();
    const Known* worst = nullptr;
    if (log)
        for (auto& known : log->dangers)
            if (known.victims > 0 && (!worst || known.victims >= worst->victims)) worst = &known;
    return worst ? AdviceOn(*worst) : "";
}

REGISTER(DangerLog, Component) {}

} // namespace game
