#include "client/battle/skills/Skill_Summon.h"

#include <algorithm>

#include "client/assets/AssetBundleManager.h"
#include "client/battle/Battle.h"
#include "client/battle/EnterBattleInfo.h"
#include "client/battle/Units.h"
#include "client/battle/blows/AI_Minion.h"
#include "client/battle/blows/BlowStopping.h"
#include "client/battle/signs/UnitEffects.h"
#include "client/battle/signs/UnitWords.h"
#include "client/battle/units/MoveManager.h"
#include "client/battle/units/PassiveScript.h"
#include "client/data/Constants.h"
#include "client/data/GameDataTable.h"
#include "client/data/Heroes.h"
#include "client/data/UtilRandom.h"
#include "engine/base/Log.h"
#include "engine/base/Number.h"
#include "engine/draw/Material.h"
#include "engine/draw/SkinRenderer.h"
#include "engine/widgets/Localization.h"

namespace game {

// ---- The template ----

void Skill_Summon::onStarted() {
    Skill::onStarted();
    const EnterBattleInfo* info = UtilFunctions::GetBattleInfo();
    if (!info || !owner || !owner->characterInfo) return;
    auto statsOf = [&](int number) {
        const CharacterStatInfo& own = *owner->characterInfo;
        return GameDataTable::Instance().GetCharacterInfo(own.STAR_RATE, number, own.LEVEL, false);
    };
    summonHeroInfo = statsOf(SummonId);
    if (summonHeroInfo) {
        summonTemplate = info->LoadedMobPrefabs.valueOr(summonHeroInfo->prefab_path, nullptr);
        if (!summonTemplate) start(Load(summonHeroInfo->prefab_path));
    }
    for (const int number : otherSummonId)
        if (const auto stats = statsOf(number); stats && !info->LoadedMobPrefabs.contains(stats->prefab_path))
            start(Load(stats->prefab_path));
}

Task<> Skill_Summon::Load(std::string name) {
    const Ref<Object> loaded = co_await AssetBundleManager::Instance().LoadHero(name);
    if (summonHeroInfo && name == summonHeroInfo->prefab_path) summonTemplate = loaded;
}

// ---- Summoning ----

Object* Skill_Summon::SummonBone() const {
    return SummonProjectileBone ? SummonProjectileBone.get() : owner->projectileBone.get();
}

int Skill_Summon::CalcSummonObjectCount() {
    std::erase_if(summonObjects, [](auto& unit) { return !unit || unit->IsDead(); });
    return static_cast<int>(summonObjects.size());
}

Vector3 Skill_Summon::CalcSummonPosition(const PlayerController* centre) const {
    const Quaternion turn = Quaternion::euler(0, UtilFunctions::GetRand() * 90, 0);
    const float x = gameRandom().range(-Radius, Radius), z = gameRandom().range(-Radius, Radius);
    const Vector3 place = (centre ? centre->LandPosition() : Vector3()) + turn * Vector3{x, 0, z};
    return owner->moveManager ? owner->moveManager->LimitPosition(place, false) : place;
}

// If fewer than SummonMaxCount units are alive, summons all SummonCount units, even if they then exceed the maximum.
void Skill_Summon::OnSkillAttack(int impact) {
    Skill::OnSkillAttack(impact);
    if (!inSkillAction) return;
    AddSkillEffects(*owner);
    AddStatusEffects(*owner);
    if (target) reachWithoutHit(*this, *target);
    if (CalcSummonObjectCount() >= SummonMaxCount) return;
    if (Object* effect = HitEffect(impact)) impactEffect = effect;
    for (int i = 0; i < SummonCount; i++) {
        const Vector3 place = CalcSummonPosition(target ? target.get() : owner.get());
        if (SummonProjectile) Throw(place);
        else SummonOne(place);
    }
}

// The shot's name ends with this skill's id, by which NotifyImpactProjectile recognises it.
void Skill_Summon::Throw(Vector3 position) {
    const Object* bone = SummonBone();
    Object& shot = clone(*SummonProjectile, bone ? bone->transform().position() : centreOf(object()),
                         bone ? bone->transform().rotation() : Quaternion::euler(-90, 0, 0));
    shot.setName(format("{0}_{1}", shot.name(), id()));
    shot.send("SetNotify", &object());
    shot.send("SetTarget", position);
}
void Skill_Summon::NotifyImpactProjectile(Object* projectile) {
    if (!projectile || !projectile->name().ends_with(format("_{0}", id()))) return;
    const Vector3 place = projectile->transform().position();
    SummonOne({place.x, 0, place.z});
}

void Skill_Summon::SummonOne(Vector3 position) {
    if (impactEffect) clone(*impactEffect, position, transform().rotation() * impactEffect->transform().rotation());
    summonInfos.push_back({battleTime() + SummonDelay, position});
}

// ---- The summoned units ----

void Skill_Summon::onFrame() {
    auto isDue = [](const SummonInfo& info) { return info.summonTime <= battleTime(); };
    for (auto due = summonInfos.begin(); (due = std::ranges::find_if(summonInfos, isDue)) != summonInfos.end();) {
        const Vector3 place = due->position;
        summonInfos.erase(due);
        if (summonTemplate && owner) Spawn(place);
    }
}

void Skill_Summon::onPhysicsStep() {
    if (!SummonLeave || !owner || !owner->IsDead()) return;
    summonInfos.clear();
    bool hasSpoken = false;
    for (auto& unit : std::exchange(summonObjects, {})) {
        auto* minion = unit && !unit->IsDead() ? unit->object().component<AI_Minion>() : nullptr;
        if (!minion) continue;
        minion->LifeTIme = 0;
        if (!std::exchange(hasSpoken, true)) UnitWords::say(*unit, localized("Text_Battle_ShiftOver"));
    }
}

// Summoned units always have skills of level 1.
static void fillSkills(const Object& unit, int number) {
    auto fill = [&](auto& skill, int slot) {
        CHeroSkillLevelData row;
        if (GameDataTable::Instance().GetSkillLevelData(row, number, slot, 1)) skill.ApplySkillData(row);
    };
    for (auto* skill : unit.all<Skill>()) fill(*skill, skill->Slot);
    if (auto* passive = unit.component<PassiveScript>()) fill(*passive, CHeroSkillLevelData::Passive);
}

static bool isSeeThrough(const Object& unit) {
    for (auto* skin : unit.allBelow<SkinRenderer>())
        for (auto& material : skin->materials)
            if (material && material->shader() &&
                std::ranges::find(Constants::HeroChoiceNotShaderList, material->shader()->name()) !=
                    Constants::HeroChoiceNotShaderList.end())
                return true;
    return false;
}

void Skill_Summon::Spawn(Vector3 position) {
    Object& object = clone(*summonTemplate, position, transform().rotation());
    PlayerController* unit = unitOf(&object);
    if (!unit) {
        log::error("\"{0}\" is no unit", summonTemplate->name());
        return object.destroy();
    }
    unit->ignoreStartPosition = true;
    unit->bStartWalking = false;
    object.setTag(owner->MemberTag());
    object.setLayerBelow(owner->object().layer());
    SetupStatus(*unit);
    for (auto* ai : object.all<AI_Base>()) ai->remove();
    fillSkills(object, SummonId);

    auto& minion = object.add<AI_Minion>();
    minion.UseAI = true;
    minion.LifeTIme = SummonTime;
    minion.DisableHPBar = !SummonHPShow;
    unit->stat_NonTarget = SummonHide;
    unit->bSkillPlayer = SummonAutoSkill;
    UnitEffects::SetupEnvironmentMaterial(object);
    unit->heroChoiceNotApply = isSeeThrough(object);
    unit->summon_Hero = owner->MemberTag() == names::Player || Battle::ArenaMode();
    unit->charm_summon_Hero = owner->Has(EffectType::Charmed);
    summonObjects.emplace_back(unit);
}

Shared<CharacterStatInfo> Skill_Summon::CopyStats(int HPMaximum) const {
    auto stats = make<CharacterStatInfo>(*summonHeroInfo);
    stats->HP = stats->HPMaximum = std::max(1, share(HPMaximum, SummonHPRate));
    stats->OwenrReportID = owner->MyReportID;
    stats->friendHero = owner->characterInfo->friendHero;
    stats->scenarioHero = owner->characterInfo->scenarioHero;
    return stats;
}
void Skill_Summon::SetupStatus(PlayerController& unit) { unit.characterInfo = CopyStats(summonHeroInfo->HPMaximum); }

REGISTER(Skill_Summon, Skill) {
    FIELDS(SummonProjectileBone, SummonProjectile, SummonId, SummonMaxCount, SummonCount, SummonHPRate, SummonATKRate,
           SummonDEFRate, SummonResistRate, SummonAccuracyRate, SummonDelay, SummonTime, SummonHPShow, SummonHide,
           SummonAutoSkill, SummonLeave, otherSummonId);
    OPERATIONS(NotifyImpactProjectile);
}

} // namespace game
