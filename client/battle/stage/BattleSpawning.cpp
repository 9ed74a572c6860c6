// Monsters: their templates, their places and their way into the battle.
#include <algorithm>

#include "client/assets/AssetBundleManager.h"
#include "client/battle/Battle.h"
#include "client/battle/Skill.h"
#include "client/battle/Units.h"
#include "client/battle/blows/AI_Base.h"
#include "client/battle/blows/Debut.h"
#include "client/battle/dangers/FixedSign.h"
#include "client/battle/dangers/PlayerController_Tower.h"
#include "client/battle/dangers/Sleeper.h"
#include "client/battle/entry/EnterStageScript.h"
#include "client/battle/minds/Regrouping.h"
#include "client/battle/minds/WaveClock.h"
#include "client/battle/signs/UnitEffects.h"
#include "client/battle/stage/CharacterPlace.h"
#include "client/battle/units/LeaderScript.h"
#include "client/battle/units/PassiveScript.h"
#include "client/battle/units/StoryFight.h"
#include "client/data/Constants.h"
#include "client/data/GameDataTable.h"
#include "client/data/GuildRaidBosses.h"
#include "client/data/Heroes.h"
#include "client/data/Monsters.h"
#include "client/data/Skills.h"
#include "client/data/SpecialUnits.h"
#include "client/data/UtilRandom.h"
#include "client/data/WaveConditionChecker.h"
#include "client/data/Waves.h"
#include "client/model/BattleKind.h"
#include "client/presentation/UtilScene.h"
#include "client/records/GuildRaidInfo.h"
#include "engine/base/Log.h"
#include "engine/draw/Camera.h"

namespace game {

// LoadMobPrefabs stores the template under this name and AppearanceGoldenCat looks it up again, so
// both must use the same key.
static constexpr const char* goldenCat = "H902301_ThiefCatOn";

// ---- Places ----

void Battle::BuildEnemyTransforms() {
    // Fills the place maps from the markers in the scene. Hidden markers are included, because the
    // loop hides each one after reading it.
    Object* places = UtilFunctions::FindRootObject("Places");
    if (!places) return log::error("[BuildEnemyTransforms] Places object is not found!");
    const auto markers = places->allBelow<CharacterPlace>(Hidden::Include);
    if (markers.empty()) log::error("[BuildEnemyTransforms] Places object has not childs!");
    // The order must match the values of EPLACE_TYPE, since the marker's type is used as the
    // index. A new type needs a new entry here.
    OrderedMap<int, Ref<Object>>* maps[] = {&player_placemap, &placemap, &arena_placemap}; // indexed by EPLACE_TYPE
    for (auto* marker : markers) {
        auto& map = *maps[static_cast<int>(marker->PlaceType)];
        // If two markers share an index, the first one found keeps it and the other is only
        // logged.
        if (map.contains(marker->PlaceIndex)) log::error("Duplicate enemy place index: {0}", marker->PlaceIndex);
        else map.set(marker->PlaceIndex, marker->object());
        marker->object().hide();
    }
}

// Loads the templates that a hero needs and that aren't in LoadedPrefabs yet, one after another.
// The hero is taken by value so that he outlives the waits, and info is tested again after each
// wait. A template that fails to load is left out.
Task<> Battle::LoadHeroTemplates(Shared<CharacterInformation> hero) {
    const Ref<EnterBattleInfo> info = BATTLE_INFO();
    for (auto& name : EnterStageScript::TemplatesOf(*hero)) {
        if (!info || info->LoadedPrefabs.contains(name)) continue;
        const Ref<Object> loaded = co_await AssetBundleManager::Instance().LoadHero(name);
        if (info && loaded) info->LoadedPrefabs.set(name, loaded);
    }
}

// Adds a hero to a running fight. In his first seconds there, nothing hurts him.
void Battle::JoinFight(PlayerController& hero) {
    AddPlayer(&hero.object());
    hero.reviveTime = Constants::REVIVETIME;
    hero.reviveNoDamage = true;
    const int place = hero.characterInfo->PLACE_INDEX;
    // PLACE_INDEX counts from 0 and the markers from 1, so a hero with index 0 stands on marker 1.
    // Without a marker he still joins, but stays where he is and keeps ignoreStartPosition as it
    // was.
    const Ref<Object> there = player_placemap.valueOr(place + 1, nullptr);
    if (!there) return log::warning("PLACE IS NOT FOUND : {0}", place);
    hero.transform().setPosition(there->transform().position());
    hero.ignoreStartPosition = true;
}

// Gives the point at the distance GroundSize from the origin in the direction of the clock. Both
// outputs are set even when the result is false; the result only tells whether the place exists,
// and the place doesn't affect the point.
bool Battle::GetEnemyPositionLook(float clock, int place, Vector3& position, Quaternion& look) const {
    look = WaveClock::facingOf(clock);
    position = look * Vector3::forward() * GroundSize;
    return placemap.contains(place);
}

// Where a monster appears. Monsters of later waves, and those with a direction of their own, begin outside the ground
// and walk in, or come through a portal at its edge.
struct Pose {
    Vector3 position;
    Quaternion look;
};
// Takes the marker's position but not its rotation; units placed this way all face the same fixed
// direction.
static Pose poseAt(const Object& place) { return {place.transform().position(), Quaternion::euler(0, -90, 0)}; }
static Pose poseOf(const Battle& battle, const SMonsterInfo& monster, float waveClock, const Object& place) {
    if (battle.bFirstWave && monster.Direction == 0) return poseAt(place);
    const Vector3 stand = place.transform().position();
    // A positive direction of the monster's own wins over that of its wave. With Direction 0 in a
    // later wave and a wave clock of 9, the monster comes from 9.
    const float clock = monster.Direction > 0 ? monster.Direction : waveClock;
    Vector3 position = WaveClock::startOf(clock, stand, battle.GroundSize);
    // Moves the start onto the edge where the portal stands, keeping its direction. With a
    // GroundSize of 5, the point (6, 0, 8) becomes (3, 0, 4).
    if (battle.PortalEffect) position = position.normalized() * battle.GroundSize;
    return {position, WaveClock::facingOf(clock)};
}

// ---- Templates ----

// Loads the golden cat, and those monsters of the stage that the loading screen has not loaded.
Task<bool> Battle::LoadMobPrefabs() {
    const Ref<EnterBattleInfo> info = BATTLE_INFO();
    if (!info) co_return true;
    // Started as a task of its own and polled, so that a failure can be read from it and returned
    // as false. A golden cat that can't be loaded doesn't count as a failure; AppearanceGoldenCat
    // then finds no template and returns null.
    auto loading = start(EnterStageScript::LoadMobPrefabs(info));
    co_await until([&] { return !loading.isRunning(); });
    if (loading.hasFailed()) co_return false;
    if (!info || !GoldenCatMode() || GoldenCatZone != Zone || info->LoadedMobPrefabs.contains(goldenCat))
        co_return true;
    const Ref<Object> cat = co_await AssetBundleManager::Instance().LoadHero(goldenCat);
    if (info && cat) info->LoadedMobPrefabs.set(goldenCat, cat);
    co_return true;
}

// ---- A wave ----

static bool openPortals(const Battle& battle, const SWaveInfo& wave, float clock) {
    // Opens a portal at the spot where each monster will appear, facing the middle of the ground.
    // It uses poseOf with the same clock as InstantiateMob, so portal and monster meet. The result
    // tells BuildWave whether there is a portal to wait for.
    bool any = false;
    if (battle.PortalEffect && !battle.bFirstWave)
        for (auto& monster : wave.mobs) {
            const auto* place = monster ? battle.placemap.find(monster->PLACE) : nullptr;
            if (!place || !*place) continue;
            const Vector3 at = poseOf(battle, *monster, clock, **place).position;
            clone(*battle.PortalEffect, at, Quaternion::looking(-at.normalized()));
            any = true;
        }
    return any;
}

// Subtracts the damage that the guild has done to the boss and his guards before, and removes those who are dead.
static void takeOverRaid(Battle& battle, std::vector<Ref<Object>>& units) {
    const EnterBattleInfo* info = Battle::BATTLE_INFO();
    if (!battle.RaidBoss || !info || !info->raidInfo) return;
    const GuildRaidInfo& raid = *info->raidInfo;
    auto take = [&](const Shared<CharacterStatInfo>& stats, int dealt, int& start) {
        if (!stats) return;
        // With 1000 full health and 300 dealt before, both the health and the start value become
        // 700, so addRaid later reports just the damage of this battle.
        start = stats->HP = stats->HPMaximum - dealt;
        if (start >= 1) return;
        stats->HP = 0; // so that wave conditions count the monster as dead
        for (auto& object : units) {
            const PlayerController* unit = unitOf(object.get());
            if (!unit || unit->characterInfo != stats) continue;
            // Like a key monster that couldn't be created, one that died in an earlier attack must
            // not be waited for.
            if (unit->KeyMob) battle.keyMobLength--;
            battle.RemovePlayer(object.get());
            object->hide();
            object->destroy();
            std::erase(units, object);
            return;
        }
    };
    // Despite their names, the current_ values are damage dealt so far, not health left.
    const int elites[] = {raid.current_elite_1, raid.current_elite_2, raid.current_elite_3, raid.current_elite_4};
    take(battle.RaidBoss, raid.current_boss_hp, battle.start_raid_boss_hp);
    for (size_t i = 0; i < 4; i++) take(battle.RaidElite[i], elites[i], battle.start_raid_hp[i]);
}

// Creates the monsters of one wave and returns their objects. The wave is held by value because
// the coroutine may wait for portals. In a test game, or without wave data, the list is empty.
Task<std::vector<Ref<Object>>> Battle::BuildWave(Shared<SWaveInfo> wave) {
    std::vector<Ref<Object>> units;
    if (TestGame) co_return units;
    if (waveInfos.empty() || !wave) {
        log::warning("WaveInfo not found.");
        co_return units;
    }
    const float clock = clockOf(*this, *wave);
    // Must be set before openPortals and InstantiateMob, since poseOf reads it to decide whether
    // monsters stand at their places or come from outside.
    bFirstWave = std::ranges::any_of(wave->checkers, [](auto& checker) {
        return checker->checkType() == WaveConditionChecker::CHECKER_TYPE::FIRST;
    });
    if (openPortals(*this, *wave, clock)) co_await battleSeconds(0.5f);

    const BattleKind& kind = kindOf(World());
    const bool rages = kind.isRaid() && RaidRageCount >= 1;
    size_t elites = 0;
    for (auto& entry : wave->mobs) {
        if (!entry) continue;
        Shared<SMonsterInfo> monster = entry;
        bool isModified = false;
        if (rages && monster->monsterType == MonsterType::Boss) {
            // The raging boss gets his changes here, before the rage is applied. isModified then
            // keeps InstantiateMob from applying ModifyStat a second time.
            monster->ModifyStat();
            monster = GetModifyBossInfo(monster, RaidRageCount);
            isModified = true;
        }
        Object* object = InstantiateMob(*monster, clock, isModified);
        if (!object) { // a key monster that doesn't exist can't be killed, so it must not be counted
            // This is the same condition by which InstantiateMob sets KeyMob. If one changes, the
            // other must too, or the count of key monsters goes wrong.
            if (monster->bKeyMob || (bAllKeyMob && !monster->isAsleep)) keyMobLength--;
            continue;
        }
        const PlayerController& unit = *unitOf(object);
        if (bFirstWave && kind.continuesRaid) {
            // Shares the stats object with the unit instead of copying it, so Reconfirm_GuildRaid
            // and addRaid see the health as it is during the fight. At most four elites are kept,
            // in the order of the wave's list.
            if (monster->monsterType == MonsterType::Boss) RaidBoss = unit.characterInfo;
            else if (monster->monsterType == MonsterType::Elite && elites < 4) RaidElite[elites++] = unit.characterInfo;
        }
        if (PortalEffect && !bFirstWave) object->send("OnImpactTime", 0.5f);
        units.emplace_back(object);
        // The checkers of all waves are told, not just those of this one. They get the unit's own
        // stats, the same object in which takeOverRaid later sets the health of a dead monster to
        // 0.
        for (auto& other : waveInfos)
            for (auto& checker : other->checkers) checker->InMonster(wave->waveRound, unit.characterInfo);
    }
    for (auto& other : waveInfos)
        for (auto& checker : other->checkers) checker->InNobody(wave->waveRound);
    // Has to follow the loop, because it needs RaidBoss, RaidElite and the full list of units,
    // from which it removes the dead.
    if (bFirstWave && kind.continuesRaid) takeOverRaid(*this, units);
    co_return units;
}

// ---- One monster ----

struct UsedSkill {
    int level = 1;
    float coolTime = 0;
    SMonsterInfo::Properties properties;
    bool isListed = false;
};
// Looks up a skill number in usedSkills; the other lists run parallel to it and may be shorter.
// With skills {1, 3} and levels {5}, skill 3 is listed but keeps level 1. An unlisted number gives
// the defaults.
static UsedSkill usedSkill(const SMonsterInfo& monster, int number) {
    UsedSkill used;
    const auto found = std::ranges::find(monster.usedSkills, number);
    if (found == monster.usedSkills.end()) return used;
    const auto i = static_cast<size_t>(found - monster.usedSkills.begin());
    used.isListed = true;
    if (i < monster.usedSkillLevel.size()) used.level = monster.usedSkillLevel[i];
    if (i < monster.usedSkillCooltime.size()) used.coolTime = monster.usedSkillCooltime[i];
    if (i < monster.usedSkillPropValues.size()) used.properties = monster.usedSkillPropValues[i];
    return used;
}

template <class T>
static void removeAll(Object& object) {
    for (auto* component : object.all<T>()) component->remove();
}

// Monsters with an attack pattern keep all their skills. Without one, elites and bosses keep those in mob_table, and
// normal monsters none.
static void chooseSkills(PlayerController& unit, const SMonsterInfo& monster, int pattern) {
    Object& object = unit.object();
    if (pattern != 0) {
        auto& ai = object.need<AI_Base>();
        if (auto data = GameDataTable::Instance().GetAI(pattern)) ai.ApplyData(*data);
        else log::error("Failed to load ai pattern {0}", pattern);
        return;
    }
    if (monster.monsterType == MonsterType::Normal || monster.usedSkills.empty()) {
        removeAll<Skill>(object);
        removeAll<PassiveScript>(object);
        removeAll<LeaderScript>(object);
        return;
    }
    for (auto* skill : object.all<Skill>()) {
        // Slots count from 0 and the numbers in usedSkills from 1, so slot 0 is looked up as skill
        // 1.
        const UsedSkill used = usedSkill(monster, skill->Slot + 1);
        if (used.isListed) skill->Cost = used.coolTime;
        else skill->remove();
    }
    if (!monster.HasPassive()) removeAll<PassiveScript>(object);
    // createUnit has cleared Leader, so of the monsters made by InstantiateMob only those that get
    // this far can lead.
    unit.Leader = monster.HasLeader();
    object.need<AI_Base>();
}

static void fillSkills(PlayerController& unit, const SMonsterInfo& monster, bool hasPattern) {
    const GameDataTable& tables = GameDataTable::Instance();
    CHeroSkillLevelData row;
    for (auto* skill : unit.object().all<Skill>()) {
        if (!skill->isEnabled()) continue;
        const UsedSkill used = usedSkill(monster, skill->Slot + 1);
        // Emptied for each skill, so that a failed lookup can't pass on the values of the skill
        // before. With an attack pattern, even an empty row is applied, together with the
        // properties from the wave.
        row = {};
        if (findSkillLevel(row, monster.No, skill->Slot, used.level) || hasPattern)
            skill->ApplySkillData(row, used.properties);
        // Comes after ApplySkillData so that a cooldown given by the wave has the last word. A
        // cooldown of 0 leaves the cost alone.
        if (used.coolTime > 0) skill->Cost = used.coolTime;
    }
    for (auto* passive : unit.object().all<PassiveScript>()) {
        if (!passive->isEnabled()) continue;
        const UsedSkill used = usedSkill(monster, CHeroSkillLevelData::Passive);
        row = {};
        // Passive skills are looked up at level 1, whatever level the wave lists. Without a table
        // row, properties from the wave are enough to apply them.
        if (tables.GetSkillLevelData(row, monster.No, CHeroSkillLevelData::Passive, 1) || !used.properties.empty())
            passive->ApplySkillData(row, used.properties);
    }
    for (auto* leader : unit.object().all<LeaderScript>()) {
        row = {};
        if (leader->isEnabled() && tables.GetSkillLevelData(row, monster.No, CHeroSkillLevelData::Leader, 1))
            leader->ApplySkillData(row);
    }
}

// Creates a unit on the side of the monsters. Its components start in the next frame. Null: the template has no unit.
static PlayerController* createUnit(Battle& battle, const Object& source, Pose pose, const CharacterStatInfo& stats) {
    Object& object = clone(source, pose.position, pose.look);
    auto* unit = unitOf(&object);
    if (!unit) {
        log::error("\"{0}\" is no unit", source.name());
        object.destroy();
        return nullptr;
    }
    object.setTag(names::Monster);
    object.setLayerBelow(layerNumber("Monster"));
    UnitEffects::SetupEnvironmentMaterial(object);
    // Each unit gets stats of its own, so damage to one doesn't change the table's entry or
    // another monster made from it. It starts with full health.
    unit->characterInfo = make<CharacterStatInfo>(stats);
    unit->characterInfo->HP = stats.HPMaximum;
    unit->Leader = false;
    battle.AddPlayer(&object);
    return unit;
}

// Creates one monster and sets it up in a fixed order: stats and rank, then chooseSkills, then
// fillSkills for the skills that remain, then the changes to its stats. Null means that there was
// no place or no usable template, and BuildWave then corrects the count of key monsters.
Object* Battle::InstantiateMob(SMonsterInfo& monster, float direction, bool isModified) {
    if (!placemap.contains(monster.PLACE)) {
        log::error("[InstantiateMob] Not found place: {0} vnum:{1}", monster.PLACE, monster.No);
        if (placemap.empty()) return nullptr;
        // An unknown place is replaced by the first one in the map, and the change is kept in the
        // monster's data.
        monster.PLACE = placemap.begin()->first;
    }
    const Ref<Object> place = *placemap.find(monster.PLACE);
    const EnterBattleInfo* info = BATTLE_INFO();
    const Ref<Object> source =
        info && monster.statInfo ? info->LoadedMobPrefabs.valueOr(monster.statInfo->prefab_path, nullptr) : nullptr;
    if (!source || !place) {
        log::error("[BattleInfo]Not found mob prefab : {0}", monster.statInfo ? monster.statInfo->prefab_path : "");
        return nullptr;
    }
    // Towers can't walk in from outside, so they stand at their place even in later waves.
    const bool walksIn = !source->component<PlayerController_Tower>();
    const Pose pose = walksIn ? poseOf(*this, monster, direction, *place) : poseAt(*place);
    PlayerController* unit = createUnit(*this, *source, pose, *monster.statInfo);
    if (!unit) return nullptr;
    CharacterStatInfo& stats = *unit->characterInfo;
    stats.PLACE_INDEX = monster.PLACE;
    // Counting down gives each monster made here a different id.
    stats.Id = mobCreateID--;
    if (!monster.name.empty()) stats.NAME = monster.name;
    unit->Boss = monster.monsterType == MonsterType::Boss;
    unit->KeyMob = monster.bKeyMob || (bAllKeyMob && !monster.isAsleep);
    Object& object = unit->object();
    if (monster.isAsleep) object.add<Sleeper>();
    // The extra scale is added to 1: a value of 0.5 makes the monster half as large again, and 0
    // leaves its size alone.
    object.transform().setLocalScale(object.transform().localScale() * (1 + monster.additional_scale));
    // A pattern given for this monster wins over the one in its stats. If both are 0, it has no
    // pattern, and chooseSkills goes by its rank instead.
    const int pattern = monster.ai_index != 0 ? monster.ai_index : stats.AIPattern;
    chooseSkills(*unit, monster, pattern);
    fillSkills(*unit, monster, pattern != 0);
    if (!isModified) monster.ModifyStat(stats);
    if (!monster.sign.empty()) object.add<FixedSign>().Read(monster.sign);
    if (monster.isDebut && !isKnownStage()) object.add<Debut>();
    return &object;
}

Object* Battle::AppearanceGoldenCat() {
    const EnterBattleInfo* info = BATTLE_INFO();
    const Ref<Object> source = info ? info->LoadedMobPrefabs.valueOr(goldenCat, nullptr) : nullptr;
    const auto stats = GameDataTable::Instance().GetCharacterInfo(1, goldenCatNumber, 1, false);
    Pose pose;
    // The result can be ignored, because position and look are set whether or not place 1 exists.
    GetEnemyPositionLook(3, 1, pose.position, pose.look);
    PlayerController* cat = source && stats ? createUnit(*this, *source, pose, *stats) : nullptr;
    if (!cat) {
        log::error("[Wave]Error goldencat loading!");
        return nullptr;
    }
    cat->characterInfo->PLACE_INDEX = 1;
    cat->characterInfo->Id = -1000000;
    cat->Boss = cat->KeyMob = false;
    cat->Goldencat = true;
    return &cat->object();
}

} // namespace game
