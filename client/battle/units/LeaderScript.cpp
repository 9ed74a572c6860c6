#include "client/battle/units/LeaderScript.h"

#include "client/battle/Battle.h"
#include "client/battle/Units.h"
#include "client/battle/statuses/SkillFields.h"
#include "client/battle/statuses/StatModifiers.h"
#include "client/data/GameDataTable.h"
#include "client/data/Heroes.h"
#include "client/data/MemberText.h"
#include "client/data/Skills.h"
#include "client/settings/KVGlobalSettings.h"
#include "engine/base/Log.h"
#include "engine/base/Number.h"
#include "engine/core/Object.h"
#include "engine/draw/Texture.h"

namespace game {

// ---- Units that the skill reaches ----

bool LeaderScript::IsJob(JOB_TYPE job, int flags) {
    return JOB_TYPE::Healer <= job && job <= JOB_TYPE::Etc && flags >> (static_cast<int>(job) - 1) & 1;
}

bool LeaderScript::IsProperty(PROPERTY_TYPE property, int flags) {
    switch (property) {
        case PROPERTY_TYPE::Fire: return flags & Fire;
        case PROPERTY_TYPE::Water: return flags & Water;
        case PROPERTY_TYPE::Forest: return flags & Forest;
        case PROPERTY_TYPE::Light: return flags & Light;
        case PROPERTY_TYPE::Dark: return flags & Dark;
        case PROPERTY_TYPE::None: break;
    }
    return false;
}

bool LeaderScript::IsTarget(const PlayerController& unit) const {
    return IsJob(unit.characterInfo->Job) && IsProperty(unit.characterInfo->Type);
}

// ---- Stats that the skill raises ----

void LeaderScript::ApplyLeaderBuff(PlayerController& unit, ApplyLeaderSkillInfo& sums, LeaderType type, float amount) {
    switch (type) {
        case LeaderType::None: break;
        case LeaderType::AttackPointUp: sums.ATK += amount; break;
        case LeaderType::DefPointUp: sums.Def += amount; break;
        case LeaderType::HPMaximumUp: sums.HP += amount; break;
        case LeaderType::CriticalUp: sums.Cri += amount; break;
        case LeaderType::CriticalDamageUp: sums.CriDmg += amount; break;
        case LeaderType::TakeHealUp: unit.AddModifier(make<Mod_TakeHealUp>(amount)); break;
        case LeaderType::ResistUp: sums.Resist += amount; break;
        case LeaderType::HitRateUp: sums.HitRate += amount; break;
        case LeaderType::AttackSpeedUp: sums.AtkSpeed += amount; break;
        case LeaderType::MoveSpeedUp: sums.MoveSpeed += amount; break;
    }
}

static bool isInHallOfArena(const Object& leader) {
    return Battle::World() == WORLD_TYPE::FRIEND_BATTLE && leader.tag() == names::Monster && Battle::isHallOfArena();
}

void LeaderScript::Apply(PlayerController& unit, ApplyLeaderSkillInfo& sums) const {
    if (!IsTarget(unit)) return;
    if (!KVGlobalSettings::ARENA_AUTOMODE && !applied2xMode && isInHallOfArena(object()))
        log::info("in HallOfArenaBattle");
    log::info("Leader {0} to {1}: {2}", object().name(), unit.object().name(), Amount);
    ApplyLeaderBuff(unit, sums, Type, Amount);
}

void LeaderScript::ApplyLeaderSkillInfo::Apply(PlayerController& unit) const {
    CharacterStatInfo& stats = *unit.characterInfo;
    auto raise = [](int& value, float share) { value = added(value, roundToInt(static_cast<float>(value) * share)); };
    raise(stats.ATK, ATK);
    stats.AtkSpeed += stats.AtkSpeed * AtkSpeed;
    stats.CriDmgRate += CriDmg;
    stats.CriRate += Cri;
    raise(stats.DEF, Def);
    stats.AccuracyRate += HitRate;
    raise(stats.HP, HP);
    raise(stats.HPMaximum, HP);
    stats.MoveSpeed += MoveSpeed;
    stats.ResistRate += Resist;
}

// ---- Tables ----

void LeaderScript::ApplySkillData(const CHeroSkillLevelData& row) {
    row.Params.each([&](auto name, auto value) {
        int* flags = name == "JobFlags" ? &JobFlags : name == "PropertyFlags" ? &PropertyFlags : nullptr;
        if (!flags) return setCell(*this, name, value);
        try {
            *flags = flagsFromText(value);
        } catch (const Error& error) {
            reportField(*this, name, value, error.what());
        }
        return true;
    });
}

static Row<CSkillDesc> textsOf(const Component& skill) {
    auto* unit = skill.object().component<PlayerController>();
    return unit && unit->characterInfo ? GameDataTable::Instance().GetLeaderSkill(unit->characterInfo->No) : nullptr;
}
std::string LeaderScript::GetName() const {
    auto texts = textsOf(*this);
    return texts ? texts->GetSkillName() : "";
}
std::string LeaderScript::GetDesc() const {
    auto texts = textsOf(*this);
    return texts ? texts->GetSkillDesc(Level, false) : "";
}

// The descriptions of leader skills show the names of these types. "./play tables" reports types without a name.
static const MemberTexts namesOfTypes("Text_Leader_", enumTable<LeaderType>());

REGISTER(LeaderScript, Component) { FIELDS(Level, Icon, Type, JobFlags, PropertyFlags, Amount, applied2xMode); }

} // namespace game
