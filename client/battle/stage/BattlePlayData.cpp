/*
 * Collects the figures of the running battle into one UserPlayData record. BuildPlayData fills in
 * the stage, time and zones, then lets addHeroes and addOpponents append one line per unit; both
 * build their lines with lineOf, which also describes the equipment. Guild raids and world boss
 * fights add their damage at the end. The code only reads the battle, so the record is a snapshot:
 * whoever calls it must do so before the health values it compares are replaced.
 */
#include "client/battle/stage/BattlePlayData.h"

#include "client/battle/Battle.h"
#include "client/battle/Units.h"
#include "client/data/GameDataTable.h"
#include "client/data/Stages.h"
#include "client/model/Belongings.h"
#include "client/model/UserDataManager.h"
#include "client/records/CharacterInformation.h"
#include "client/records/NewItemInformation.h"
#include "client/records/RuneInformation.h"
#include "client/records/UserInfo.h"
#include "client/records/UserPlayData.h"
#include "engine/base/Log.h"
#include "engine/base/Number.h"

namespace game {

using Line = UserPlayData::UserPlayCharacter;

// ---- Equipment ----

template <class Equipment>
static std::string describe(const ById<Equipment>& owned, int64_t id) {
    // An id of 0 or less stands for an empty slot. That, a missing collection and an unknown id
    // all give an empty text.
    const auto thing = owned && id > 0 ? owned->valueOr(id, nullptr) : nullptr;
    return thing ? thing->STR() : "";
}

// Adds the items and runes of one of the player's own heroes. The equipment of others is unknown here.
static void addEquipment(Line& line, int64_t id) {
    const UserDataManager* player = UserDataManager::Instance.get();
    const auto hero = ownHero(id);
    // The slot is passed as a pointer to a member, so one lambda serves all six item slots.
    // Without a hero of the player's own, player isn't touched and the text is empty.
    auto item = [&](int64_t CharacterInformation::* slot) {
        return hero ? describe(player->newItemInfo, (*hero).*slot) : "";
    };
    auto rune = [&](int64_t CharacterInformation::* slot) {
        return hero ? describe(player->runeInfo, (*hero).*slot) : "";
    };
    line.itemInfo0 = item(&CharacterInformation::itemSlot0);
    line.itemInfo1 = item(&CharacterInformation::itemSlot1);
    line.itemInfo2 = item(&CharacterInformation::itemSlot2);
    line.itemInfo3 = item(&CharacterInformation::itemSlot3);
    line.itemInfo4 = item(&CharacterInformation::itemSlot4);
    line.itemInfo5 = item(&CharacterInformation::itemSlot5);
    line.runeInfo0 = rune(&CharacterInformation::runeSlot0);
    line.runeInfo1 = rune(&CharacterInformation::runeSlot1);
}

// ---- Units ----

static Shared<Line> lineOf(const CharacterStatInfo& stats, float recoveryRate, bool isFriend) {
    auto line = make<Line>();
    line->id = std::to_string(stats.Id);
    line->vnum = stats.No;
    line->star = stats.STAR_RATE;
    line->level = stats.LEVEL;
    line->atk = stats.ATK;
    line->def = stats.DEF;
    line->hp = stats.HP;
    line->hp_maximum = stats.HPMaximum;
    line->cri_rate = stats.CriRate;
    line->cri_dmgrate = stats.CriDmgRate;
    line->accuracy_rate = stats.AccuracyRate;
    line->resist_rate = stats.ResistRate;
    line->atk_speed = stats.AtkSpeed;
    line->move_speed = stats.MoveSpeed;
    line->recovery_rate = recoveryRate;
    // The numbering is crossed: xdata_2 and xdata_4 go to the plain fields, while xdata and
    // xdata_3 go to those ending in _normal. Keep the pairs together when changing one.
    line->damage_deals = stats.xdata_2;
    line->damage_count = stats.xdata2_count;
    line->damage_deals_normal = stats.xdata;
    line->damage_count_normal = stats.xdata_count;
    line->damage_hp = stats.xdata_4;
    line->damage_count_hp = stats.xdata4_count;
    line->damage_hp_normal = stats.xdata_3;
    line->damage_count_hp_normal = stats.xdata3_count;
    std::string samples;
    // Each sample is followed by a semicolon, also the last: 120 and 85 become "120;85;". Without
    // samples, damage_info is left as it was made.
    for (int damage : stats.xdata_sample) samples += format("{0};", damage);
    if (!samples.empty()) line->damage_info = samples;
    line->bScenarioHero = stats.scenarioHero;
    line->bFriend = isFriend;
    // A lent hero can have the same id as one of the player's heroes, but has other equipment. So the id isn't used for
    // lent heroes.
    const bool isLent = isFriend || stats.scenarioHero;
    addEquipment(*line, isLent ? 0 : stats.Id);
    return line;
}

// Adds to lineOf what only the heroes' side reports: the player as owner, and whether the hero was
// revived. Opponents go through lineOf directly and so lack both.
static Shared<Line> heroLine(const CharacterStatInfo& stats, float recoveryRate, bool isFriend) {
    auto line = lineOf(stats, recoveryRate, isFriend);
    const UserDataManager* player = UserDataManager::Instance.get();
    if (player && player->userinfo) line->owner = player->userinfo->pzguid;
    line->bRevive = stats.bRevive;
    return line;
}

template <class F>
static void eachValid(const std::vector<Ref<Object>>& units, F f) {
    // Counts by index because the warning names the position of the unit that is skipped.
    for (size_t i = 0; i < units.size(); i++) {
        PlayerController* unit = unitOf(units[i].get());
        if (unit && unit->characterInfo) f(*unit);
        else log::warning("[BuildPlayData] Invalid player {0}", i);
    }
}

static void addHeroes(UserPlayData& data, const Battle& battle, WORLD_TYPE world) {
    if (world == WORLD_TYPE::WORLDBOSS) { // the heroes of all parties, also the dead ones
        for (size_t i = 0; i < battle.playerInfo_worldbossMode.size(); i++) {
            auto& hero = battle.playerInfo_worldbossMode[i];
            if (!hero.statInfo) log::warning("[BuildPlayData] Invalid player {0}", i);
            else
                data.characters.push_back(
                    heroLine(*hero.statInfo, static_cast<float>(hero.recovery_rate), hero.bFriend));
        }
        return;
    }
    eachValid(battle.Players(), [&](PlayerController& unit) {
        data.characters.push_back(heroLine(*unit.characterInfo, unit.RecoveryRate(), unit.Friend));
        // Dead heroes still get a line; they are just not counted as remaining.
        if (world == WORLD_TYPE::GUILDARENA && !unit.IsDead()) data.remainMyHeroCount++;
    });
}

static void addOpponents(UserPlayData& data, const Battle& battle, WORLD_TYPE world) {
    const bool areHeroes = world == WORLD_TYPE::ARENA_OFFENSE || world == WORLD_TYPE::GUILDARENA;
    eachValid(battle.Monsters(), [&](PlayerController& unit) {
        // Ordinary monsters are left out of the report, so it lists just bosses and key monsters
        // unless the opponents are heroes.
        if (!areHeroes && !unit.Boss && !unit.KeyMob) return;
        data.opponents.push_back(lineOf(*unit.characterInfo, unit.RecoveryRate(), unit.Friend));
        if (world == WORLD_TYPE::GUILDARENA && !unit.IsDead()) data.remainOpponentHeroCount++;
    });
}

static void addRaid(UserPlayData& data, const Battle& battle) {
    // The damage of this battle is the health at its start minus the health now: 5000 at the start
    // and 3200 now give 1800. Start value and stats must belong to the same monster, which is why
    // takeOverRaid and ShowNextRaidZone set them together.
    if (battle.RaidBoss) data.BOSS = battle.start_raid_boss_hp - battle.RaidBoss->HP;
    int* const dealt[] = {&data.ELITE_1, &data.ELITE_2, &data.ELITE_3, &data.ELITE_4};
    for (size_t i = 0; i < 4; i++)
        if (battle.RaidElite[i]) *dealt[i] = battle.start_raid_hp[i] - battle.RaidElite[i]->HP;
}

Shared<UserPlayData> BuildPlayData() {
    const Battle* battle = Battle::Current();
    const EnterBattleInfo* info = Battle::BATTLE_INFO();
    if (!battle || !info) return nullptr;
    const GameDataTable& tables = GameDataTable::Instance();
    auto data = make<UserPlayData>();
    data->dungeon_id = tables.GetWorldDungeonInfo(info->world, info->Act, info->Stage, info->difficult).id;
    data->play_time = cutToInt(battle->PlayTime());
    // The current zone doesn't count as cleared yet: in zone 3, this gives 2. ReportRaidZone adds
    // one, because it runs when the zone has just been won.
    data->clear_zone = Battle::Zone - 1;
    data->zone_count = tables.GetZoneCount(info->world, info->Act, info->Stage, info->difficult);
    data->cat_died = battle->KillTheCat;
    addHeroes(*data, *battle, info->world);
    addOpponents(*data, *battle, info->world);
    data->Kills = battle->KillMobs;
    if (info->world == WORLD_TYPE::GUILDRAID) addRaid(*data, *battle);
    if (info->world == WORLD_TYPE::WORLDBOSS) data->WorldBossScore = battle->accumulationDamage;
    return data;
}

} // namespace game
