#include "client/story/tutorial/DangerTables.h"

#include <algorithm>

#include "client/battle/BlowStopping.h"
#include "client/battle/HelpOnTheWay.h"
#include "client/battle/Skill_Strikes.h"
#include "client/battle/StatusKind.h"
#include "client/data/Monsters.h"
#include "client/data/Skills.h"
#include "engine/base/Format.h"
#include "engine/base/Text.h"

namespace game {

template <class Word>
static const Word* wordIn(std::span<const Word> words, Text text, std::string& of) {
    const size_t colon = std::min(text.find(':'), text.size());
    of = text.substr(std::min(colon + 1, text.size()));
    const auto found = std::ranges::find(words, text.substr(0, colon), [](auto& word) { return word.name; });
    return found != words.end() && found->knows(of) ? &*found : nullptr;
}

std::optional<Danger> Danger::Read(Text text) {
    const auto parts = split(text, ' ');
    if (parts.size() != 2) return {};
    Danger danger;
    danger.sign = wordIn(Signs(), parts[0], danger.signOf);
    danger.answer = wordIn(Answers(), parts[1], danger.answerOf);
    return danger.sign && danger.answer ? std::optional(danger) : std::nullopt;
}

// Who strikes where a hero stands, or the foe himself.
static Unit* strikerOf(Unit& unit) {
    if (unit.object().tag() == names::Monster) return &unit;
    const auto mark = markedPlaceOf(unit);
    return mark ? mark->by.get() : nullptr;
}

PlayerController* Danger::Find() const { return sign->find(signOf); }
PlayerController* Danger::Victim(const PlayerController& unit) const {
    return sign->Is(Sign::HasVictim) ? unitOf(unit.WantedTarget()) : nullptr;
}
std::vector<PlayerController*> Danger::Others(const PlayerController& unit) const {
    std::vector<PlayerController*> others;
    if (sign->Is(Sign::IsShared))
        eachUnit(names::Player, [&](Unit& hero) {
            if (&hero != &unit && isThere(hero) && isOnMark(hero, signOf)) others.push_back(&hero);
        });
    return others;
}
// What never happens needs no cure, and nobody has to run from it.
std::optional<DangerHelp> Danger::Help(PlayerController& unit) const {
    Unit* striker = sign->Is(Sign::IsAnnounced) ? strikerOf(unit) : nullptr;
    auto stop = striker && announcesBlow(*striker) ? stopBlow(*striker, "") : std::nullopt;
    return stop ? stop : answer->help(unit, answerOf);
}
bool Danger::IsAnswered(const PlayerController& unit, const DangerDeeds& deeds) const {
    return answer->isGiven(unit, answerOf, deeds) || (sign->Is(Sign::EndsWithAim) && wasAimedAt(unit, "", deeds));
}
bool Danger::IsAboutBlow() const { return answer->help == stopBlow; }
bool Danger::ExplainsBlow() const { return IsAboutBlow() || signOf == certainBlow || signOf == landing; }
bool Danger::ExplainsAtOnce() const { return ExplainsBlow() || sign->Is(Sign::IsStrange); }
bool Danger::HasSign() const { return sign->Is(Sign::IsOverFoe); }
bool Danger::IsBeingStopped(PlayerController& unit) {
    const Unit* foe = strikerOf(unit);
    return foe && announcesBlow(*foe) && awaitsAnswer(*foe);
}
bool Danger::IsHarmless() const { return answer->mayBeLeftOut || sign->Is(Sign::IsBlamedOnOthers); }
bool Danger::NeedsSkill() const { return answer->knows == isStatus; }
bool Danger::KeepsSkill() const { return answer->name == "Keep"; }
bool Danger::WantsQuiet() const {
    return sign->Is(Sign::WantsQuiet) || StatusKind::Of(statusOf(signOf)).price != nullptr;
}
bool Danger::IsMerePresence() const { return sign->Is(Sign::IsPresence) && NeedsSkill(); }
bool Danger::Passes() const { return sign->Is(Sign::Passes); }
Skill* Danger::Remedy() const { return NeedsSkill() ? Answering() : nullptr; }
Skill* Danger::Answering() const { return answer->skill ? answer->skill(answerOf) : nullptr; }

// The fields of its skills as the tables write them.
static std::string fieldOf(const SMonsterInfo& foe, size_t skill, const CHeroSkillLevelData& usual, Text name) {
    if (skill < foe.usedSkillPropValues.size())
        for (auto& [field, value] : foe.usedSkillPropValues[skill])
            if (field == name) return value;
    return std::string(usual.Params[name]);
}
bool Danger::ComesWith(const SMonsterInfo& foe) const {
    constexpr double everywhere = 9; // metres
    if (signOf.empty()) return false;
    for (size_t i = 0; i < foe.usedSkills.size(); i++) {
        CHeroSkillLevelData usual;
        findSkillLevel(usual, foe.No, foe.usedSkills[i] - 1, i < foe.usedSkillLevel.size() ? foe.usedSkillLevel[i] : 1);
        const bool isWide = tryDouble(fieldOf(foe, i, usual, "Radius")).value_or(0) >= everywhere,
                   isMeant = signOf == certainBlow || (signOf == landing && isWide);
        if (isMeant && equalsIgnoringCase(fieldOf(foe, i, usual, certainBlow), "TRUE")) return true;
        for (int number = 1; number <= 3; number++) {
            const auto effect = tryEnum<EffectType>(fieldOf(foe, i, usual, format("Status{0}_Type", number)));
            const bool isSure = tryDouble(fieldOf(foe, i, usual, format("Status{0}_Rate", number))).value_or(0) >= 1;
            if (!effect || *effect == EffectType::None || !isSure) continue;
            if (signOf == enumText(*effect) || signOf == StatusKind::Of(*effect).Icon() || (signOf == "All" && isWide))
                return true;
        }
    }
    return false;
}

} // namespace game
