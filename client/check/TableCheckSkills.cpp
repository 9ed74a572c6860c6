// Checks the rows of skills: each skill reads its row as in a battle, and reports values that it does not understand.
#include <algorithm>
#include <cmath>

#include "client/battle/PlayerController.h"
#include "client/battle/Skill.h"
#include "client/battle/units/LeaderScript.h"
#include "client/battle/units/PassiveScript.h"
#include "client/battle/units/PassiveStack.h"
#include "client/check/TableCheck.h"
#include "client/data/GameDataTable.h"
#include "client/data/Heroes.h"
#include "client/data/Monsters.h"
#include "engine/base/Text.h"
#include "engine/core/Template.h"
#include "engine/motion/Animator.h"

namespace game {
namespace {

constexpr int passiveSlot = CHeroSkillLevelData::Passive, leaderSlot = CHeroSkillLevelData::Leader;

// Copies of skills, into which the check reads the rows. The skills of a template itself must not change, since all its
// units share them.
class SkillCopies {
public:
    ~SkillCopies() { object.destroyNow(); }

    template <class S>
    S& of(const S& skill) {
        for (auto* known : object.all<S>())
            if (&known->kind() == &skill.kind()) return *known;
        return static_cast<S&>(object.add(*skill.kind().info));
    }

private:
    Object& object = *readObjects("[Skills]", "skills").front();
};

// Returns why a passive or leader skill does nothing, whatever happens in the battle. Empty: it does something.
std::string whyIdle(const PassiveScript& passive, const Object& unit) {
    const std::string type = enumText(passive.Type);
    const auto is = [&](std::string_view part) { return type.find(part) != std::string::npos; };
    if (passive.Type == PassiveScript::PassiveType::None) return "Type None does nothing";
    if (is("AddStatus") && passive.AttackAddStatus == EffectType::None) return type + " needs AttackAddStatus";
    if (is("AddStatus") && passive.AttackAddStatusRate <= 0) return type + " needs AttackAddStatusRate";
    if ((is("Kinship_") || is("BarelyDeath_")) && passive.Amount == 0) return type + " needs Amount";
    if (is("Stack_") && !unit.component<PassiveStack>())
        return format("{0} needs a PassiveStack in the template {1}", type, unit.name());
    return {};
}
std::string whyIdle(const LeaderScript& leader) {
    if (leader.Type == LeaderType::None) return "Type None does nothing";
    if (leader.Amount == 0) return enumText(leader.Type) + " needs Amount";
    if (leader.JobFlags == 0 || leader.PropertyFlags == 0) return "JobFlags or PropertyFlags reach nobody";
    return {};
}

// Reports status effects whose chance is 0 or above 100 %.
void checkChances(const CHeroSkillLevelData& level) {
    for (const std::string status : {"Status1_", "Status2_", "Status3_", "AttackAddStatus"}) {
        const std::string typeColumn = status + (status.ends_with('_') ? "Type" : ""), rateColumn = status + "Rate";
        const std::string type(level.Params[typeColumn]);
        if (!level.Params.has(rateColumn) || type.empty() || type == "None") continue;
        const float rate = toFloatOr(level.Params[rateColumn], 1); // unreadable text is reported elsewhere
        if (rate <= 0 || rate > 1)
            level.Params.tell(
                format("{0} {1} is no chance of {2}: write 0.5 for 50 %", rateColumn, level.Params[rateColumn], type));
    }
}

// Reports a Percent that differs from Amount: texts show Percent, battles use Amount.
void checkPercent(const CHeroSkillLevelData& level) {
    if (!level.Params.has("Percent")) return;
    const std::string_view percent = level.Params["Percent"], amount = level.Params["Amount"];
    const float shown = percent.empty() ? 0 : toFloatOr(percent, NAN);
    if (std::abs(toFloatOr(amount, 0) * 100 - shown) <= 0.01f) return; // false for NAN, so unreadable text is reported
    level.Params.tell(format("Percent {0} is not Amount {1} times 100", percent, amount));
}

} // namespace

// Reports skills whose animation is missing in the animator of their unit.
void TableCheck::checkMotions(const CHeroData& hero, const Object& unit) {
    const auto* animator = unit.component<Animator>();
    if (!animator || !animator->controller) return;
    for (const Skill* skill : unit.all<Skill>())
        if (!skill->AnimName.empty() && !animator->controller->state(skill->AnimName))
            faults.insert(
                {fileOf(hero.MODEL()), 0, format("{0} has no animation {1}", skill->className(), skill->AnimName)});
}

void TableCheck::checkSkills() {
    for (const char* name : {"HeroSkillData", "HeroSkillData_LeaderPassive"}) {
        auto& levels = table(name);
        each(levels, [&](int row) {
            const std::string id(levels.GetData(row, "ID"));
            const int hero = toInt(std::string_view(id).substr(std::min<size_t>(1, id.size()), 6));
            const int slot = levels.GetDataInt(row, "Slot"), level = levels.GetDataInt(row, "Level");
            const std::string part = slot == passiveSlot ? "P" : slot == leaderSlot ? "L" : format("{0:D2}", slot);
            needKey(levels, row, "ID", std::to_string(hero), "hero_table", "vnum");
            if (const std::string right = format("H{0:D6}_{1}_{2}", hero, part, level); id != right)
                fault(levels, row,
                      format("ID {0} is no skill of slot {1} and level {2}: write {3}", id, slot, level, right));
        });
    }

    SkillCopies copies;
    for (auto& hero : GameDataTable::Instance().GetHeroInfos()) {
        const Object* unit = templateOf(hero->MODEL());
        if (unit) checkMotions(*hero, *unit);
        for (auto& level : hero->skillLevelData) {
            bool isRead = !unit;
            const auto give = [&](const auto& skill) -> auto& {
                auto& copy = copies.of(skill);
                copy.ApplySkillData(level);
                isRead = true;
                return copy;
            };
            std::string fault;
            const size_t before = faults.size();
            for (auto* skill : unit ? unit->all<Skill>() : std::vector<Skill*>())
                if (skill->Slot == level.Slot) give(*skill);
            const auto* passive = unit && level.Slot == passiveSlot ? unit->component<PassiveScript>() : nullptr;
            const auto* leader = unit && level.Slot == leaderSlot ? unit->component<LeaderScript>() : nullptr;
            if (passive) fault = whyIdle(give(*passive), *unit);
            if (leader) fault = whyIdle(give(*leader));
            if (!isRead) fault = format("{0} has no skill in slot {1}", hero->MODEL(), level.Slot);
            if (!fault.empty() && faults.size() == before) level.Params.tell(fault);
            checkChances(level);
            checkPercent(level);
        }
    }
}

// Whether a skill for allies reaches only its caster, since mob_table limits it to one target: usually a mistake.
static bool helpsOnlyItself(const Skill& skill, const SMonsterInfo::Properties& changes) {
    return skill.Target() == Skill::TargetType::Team && skill.Interaction == Skill::InteractionType::None &&
           std::ranges::count(changes, std::pair<std::string, std::string>("TargetCount", "1")) > 0;
}

// Checks the values with which mob_table changes a monster's skills, such as [Radius=9].
void TableCheck::checkChangedSkills(const Sheet& sheet, int row, const SMonsterInfo& monster) {
    const auto hero = GameDataTable::Instance().GetHeroInfo(monster.No);
    const Object* unit = hero ? templateOf(hero->MODEL()) : nullptr;
    if (!unit) return;
    SkillCopies copies;
    inGame(sheet, row, [&] {
        for (size_t i = 0; i < monster.usedSkills.size(); i++) {
            const int number = monster.usedSkills[i];
            if (monster.usedSkillPropValues[i].empty()) continue;
            if (const auto* passive = number == passiveSlot ? unit->component<PassiveScript>() : nullptr)
                copies.of(*passive).ApplySkillData({}, monster.usedSkillPropValues[i]);
            for (auto* skill : unit->all<Skill>()) {
                if (skill->Slot + 1 != number) continue;
                copies.of(*skill).ApplySkillData({}, monster.usedSkillPropValues[i]);
                if (helpsOnlyItself(*skill, monster.usedSkillPropValues[i]))
                    fault(sheet, row,
                          format("With TargetCount=1, skill {0} of hero {1} reaches only itself: write 0 for all",
                                 number, monster.No));
            }
        }
    });
}

} // namespace game
