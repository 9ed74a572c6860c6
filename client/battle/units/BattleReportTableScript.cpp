/*
 * Keeps a row of sums for each unit of a battle and turns them into rates, team lists and a stored
 * text. A unit must first be entered with AddData; after that, Input books each amount on the
 * receiver and on the unit that caused it. Guests have a table of their own, so the same two flags
 * must come with an id at each call. The rows are shared: the lists, the meters and the text all
 * see the same objects, and refreshing a rate or a level changes it for all of them.
 */
#include "client/battle/units/BattleReportTableScript.h"

#include <algorithm>

#include "client/battle/EnterBattleInfo.h"
#include "client/data/GameDataTable.h"
#include "client/data/Limits.h"
#include "client/data/Monsters.h"
#include "client/data/Waves.h"
#include "client/model/BattleKind.h"
#include "client/model/Belongings.h"
#include "client/model/UserDataManager.h"
#include "client/records/CharacterInformation.h"
#include "client/records/CharacterStatInfo.h"
#include "client/ui/PageDoorScript.h"
#include "engine/base/Log.h"
#include "engine/base/Number.h"
#include "engine/core/World.h"
#include "engine/store/Json.h"

namespace game {

struct BattleReportsJson {
    double playTime = 0;
    std::vector<Shared<BattleInfo>> reportDataTable;
};

// Finds the object by its name and makes it at the first call. While the world isn't running
// nothing new is made, so callers must be ready for null then.
BattleReportTableScript* BattleReportTableScript::Instance() {
    static constexpr const char* name = "BattleReportTableObject";
    Object* object = findObject(name);
    if (!object && !World::isRunning()) return nullptr;
    if (!object) object = &World::make(name);
    object->keep();
    return &object->need<BattleReportTableScript>();
}

// ---- Counting ----

void BattleReportTableScript::AddData(const ReportIDInfo& info, const CharacterStatInfo* characterInfo, bool bPlayer) {
    Table& table = TableOf(info.Friend || info.Scenario);
    // The first entry for an id stays. Adding a unit again neither resets its sums nor updates its
    // level.
    if (!characterInfo || table.contains(info.id)) return;
    Row row = table.add(info.id, make<BattleInfo>());
    row->id = info.id;
    row->bPlayer = bPlayer;
    row->bFriend = info.Friend;
    row->bScenario = info.Scenario;
    row->Vnum = info.vnum;
    row->Cnum = characterInfo->Cnum;
    row->Level = characterInfo->LEVEL;
    row->Transce = characterInfo->TRANSCE;
    row->Star = characterInfo->STAR_RATE;
}

// HitterInfo is the unit that receives the damage or the healing, and AttInfo names the one that
// caused it. A hit of 50 adds 50 to RecDamage of the first and 50 to Damage of the second.
void BattleReportTableScript::Input(DAMAGETYPE type, int value, const ReportIDInfo& HitterInfo,
                                    const HITReportInfo& AttInfo) {
    auto book = [&](ReportType received, ReportType caused) {
        InputDataCalc(received, value, HitterInfo);
        // An id of 0 means that no unit caused it, so the amount is booked only as received.
        if (AttInfo.AttakerInfo.id != 0) InputDataCalc(caused, value, AttInfo.AttakerInfo);
    };
    switch (type) {
        case DAMAGETYPE::DAMAGE: return book(ReportType::RECDAMAGE, ReportType::DAMAGE);
        case DAMAGETYPE::HEAL: return book(ReportType::RECRECOVERY, ReportType::HEAL);
        // Damage over time has its own sum for the one who deals it, but shares RecDamage with
        // hits for the one who takes it.
        case DAMAGETYPE::DAMAGE_DOT: return book(ReportType::RECDAMAGE, ReportType::DAMAGE_DOT);
    }
}

// Never makes a row. The amount for a unit that AddData hasn't entered is dropped with a warning.
void BattleReportTableScript::InputDataCalc(ReportType type, int value, const ReportIDInfo& info) {
    const bool isGuest = info.Friend || info.Scenario;
    Row row = GetBattleInfo(info.id, isGuest);
    if (!row) {
        log::warning(isGuest ? "ReportDataTable_FS Key Not Find" : "ReportDataTable Key Not Find");
        return;
    }
    auto add = [&](int& sum) { sum = added(sum, value); };
    switch (type) {
        case ReportType::DAMAGE: return add(row->Damage);
        case ReportType::RECDAMAGE: return add(row->RecDamage);
        case ReportType::RECRECOVERY: return add(row->RecRecovery);
        case ReportType::HEAL: return add(row->Heal);
        case ReportType::DAMAGE_DOT: return add(row->DamageDot);
    }
}

// ---- Reading ----

// Returns the amount per second for the damage meters of a battle, or 0 within the first second of the battle.
static int liveRate(int amount, bool isWanted, float playTime) {
    // The time loses its fraction before the division: 1000 damage after 3.9 seconds gives 1000 /
    // 3 = 333. The check for a full second also keeps the divisor from being 0.
    return isWanted && playTime >= 1 ? amount / cutToInt(playTime) : 0;
}

BattleReportTableScript::Row BattleReportTableScript::GetBattleInfo(int64_t id, bool bFriendOrScenario) const {
    return (bFriendOrScenario ? ReportDataTable_FS : ReportDataTable).valueOr(id, nullptr);
}
BattleReportTableScript::Row BattleReportTableScript::GetBattleInfo(int64_t id, bool bFriendOrScenario, bool calcDPS,
                                                                    float playTime) {
    Row row = GetBattleInfo(id, bFriendOrScenario);
    // Writes into the shared row. Without calcDPS this sets the rate to 0 instead of leaving the
    // old one.
    if (row) row->Dps = liveRate(row->Damage, calcDPS, playTime);
    return row;
}
BattleReportTableScript::Row BattleReportTableScript::GetBattleInfo_DOT(int64_t id, bool bFriendOrScenario,
                                                                        bool calcDPS, float playTime) {
    Row row = GetBattleInfo(id, bFriendOrScenario);
    if (row) row->DpsDot = liveRate(row->DamageDot, calcDPS, playTime);
    return row;
}

void BattleReportTableScript::BattleReportDataDPSCacle(int playTime) {
    // Avoids a division by 0 and counts a shorter battle as one second, whereas liveRate returns 0
    // then.
    const int seconds = std::max(playTime, 1);
    auto rate = [&](int amount, int& perSecond) {
        // A sum of 0 leaves the rate as it is, so a rate that came with a stored row isn't wiped.
        if (amount != 0) perSecond = amount / seconds;
    };
    for (Table* table : {&ReportDataTable, &ReportDataTable_FS})
        for (auto& [id, row] : *table) {
            rate(row->Damage, row->Dps);
            rate(row->DamageDot, row->DpsDot);
            rate(row->RecDamage, row->Eps);
            rate(row->Heal, row->Hps);
            rate(row->RecRecovery, row->Rps);
        }
}

int64_t BattleReportTableScript::PlayerDamage() const {
    int64_t sum = 0;
    for (const Table* table : {&ReportDataTable, &ReportDataTable_FS})
        for (auto& [id, row] : *table)
            if (row->bPlayer) sum += int64_t{row->Damage} + row->DamageDot;
    return sum;
}

// Uses the playTime member, so this must be set before the call. The rates are written into the
// rows first, and the lists then share those rows.
void BattleReportTableScript::DataReporting(std::vector<Row>& myTeam, std::vector<Row>& enemyTeam) {
    BattleReportDataDPSCacle(cutToInt(playTime));
    BattleDataProcess(myTeam, enemyTeam);
}

void BattleReportTableScript::BattleDataProcess(std::vector<Row>& myTeam, std::vector<Row>& enemyTeam) {
    myTeam.clear();
    enemyTeam.clear();
    for (auto& [id, row] : ReportDataTable) {
        // Own heroes show their present stars and level instead of those from the start of the
        // battle. Rows without such a hero keep what AddData wrote.
        auto hero = row->bPlayer ? ownHero(id) : nullptr;
        if (hero) {
            row->Star = hero->star_rate;
            row->Level = hero->LEVEL();
        }
        (row->bPlayer ? myTeam : enemyTeam).push_back(row);
    }
    for (auto& [id, row] : ReportDataTable_FS) (row->bPlayer ? myTeam : enemyTeam).push_back(row);
    // Needs the finished list, because it searches it for the monsters of the stage.
    EnemyDataSetting(enemyTeam);
}

const EnterBattleInfo* BattleReportTableScript::EnterBattleInfoScript() {
    // Looks the battle up once and keeps it until Clear. If there was none, the next call tries
    // again.
    if (!battle) battle = UtilFunctions::GetBattleInfo();
    return battle.get();
}

// Replaces the level and the stars of monsters by the values in the stage's tables. If several rows have the same
// monster number, only the first row changes. If the tables have several monsters with this number, the last one
// counts.
void BattleReportTableScript::EnemyDataSetting(const std::vector<Row>& enemies) {
    const EnterBattleInfo* stage = EnterBattleInfoScript();
    if (!stage || kindOf(stage->world).isAgainstPlayers) return;
    // Marks the whole enemy list, including rows that match no monster in the tables below.
    for (auto& enemy : enemies) enemy->isMonster = true;
    auto& tables = GameDataTable::Instance();
    for (auto& wave : tables.GetStageData(stage->world, stage->Act, stage->Stage, stage->difficult))
        for (auto& monster : tables.GetMonsterInfos(wave->waveNo)) {
            auto stats = monster ? tables.GetCharacterInfo(0, monster->No, monster->Level, false) : nullptr;
            if (!stats) continue;
            auto row = std::ranges::find(enemies, stats->No, [](const Row& enemy) { return enemy->Vnum; });
            if (row == enemies.end()) continue;
            // A boss with 5 stars in the tables thus gets 5 + 12 = 17.
            const bool isStrong =
                monster->monsterType == MonsterType::Elite || monster->monsterType == MonsterType::Boss;
            (*row)->Level = stats->LEVEL;
            (*row)->Star = stats->STAR_RATE + (isStrong ? 12 : 0);
        }
}

// Brings level, stars and Transce up to date before the rows are stored. Own heroes are found by
// id and opponents by their hero number; if several opponents share a number, the last one counts.
// Without a battle the rows stay as they are.
void BattleReportTableScript::ArenaDataSetting() {
    const EnterBattleInfo* arena = EnterBattleInfoScript();
    if (!arena) return;
    auto take = [](BattleInfo& row, const CharacterInformation& hero) {
        row.Star = hero.star_rate;
        row.Level = hero.LEVEL();
        row.Transce = hero.trans_level;
    };
    for (auto& [id, row] : ReportDataTable) {
        if (auto own = row->bPlayer ? ownHero(id) : nullptr) {
            take(*row, *own);
            continue;
        }
        for (auto& hero : arena->arenaOpponentHeroes)
            if (hero && hero->vnum == row->Vnum) take(*row, *hero);
    }
}

// ---- The stored text ----

std::string BattleReportTableScript::ToJson() {
    // Must come before the rows are written, since it changes them in place.
    ArenaDataSetting();
    BattleReportsJson stored{playTime};
    for (auto& [id, row] : ReportDataTable) stored.reportDataTable.push_back(row);
    return toJson(stored);
}

// Fills the table from a text. Another player's game may have written the text, so it can be invalid: this then throws
// FormatError, and leaves the table empty.
void BattleReportTableScript::ToObject(const std::string& replay) {
    // Emptying comes first and the text is read into a local object, so a failure can't leave half
    // of the rows behind; playTime then keeps its old value.
    BattleReportClear();
    BattleReportsJson stored;
    fromJson(replay, stored);
    // Skips empty entries, which later loops would dereference, and keeps the first of several
    // rows with the same id.
    for (auto& row : stored.reportDataTable)
        if (row && !ReportDataTable.contains(row->id)) ReportDataTable.add(row->id, row);
    playTime = static_cast<float>(stored.playTime);
}

// Only the rows go; playTime and the reference to the battle stay.
void BattleReportTableScript::BattleReportClear() {
    ReportDataTable.clear();
    ReportDataTable_FS.clear();
}

// Drops only the reference to the battle, so the rows can still be read afterwards.
static const bool clearsOnWayToLobby = PageDoorScript::clearBattleReport.always([] {
    if (auto* table = BattleReportTableScript::Instance()) table->Clear();
});

// ToJson and ToObject share this list, so a change here affects both what is written and what can
// be read back.
RECORD(BattleInfo) {
    FIELDS(id, bPlayer, bFriend, bScenario, Vnum, Cnum, Level, Transce, Star, Damage, Dps, RecDamage, Eps, RecRecovery,
           Rps, Heal, Hps, DamageDot, DpsDot);
}
RECORD(BattleReportsJson) { FIELDS(playTime, reportDataTable); }
REGISTER(BattleReportTableScript, Component) {}

} // namespace game
