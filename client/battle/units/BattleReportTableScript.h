#pragma once

#include <string>
#include <vector>

#include "client/battle/statuses/ReportInfo.h"
#include "engine/base/OrderedMap.h"
#include "engine/core/Component.h"

namespace game {

struct CharacterStatInfo;
class EnterBattleInfo;

// What one unit has done and suffered in a battle. ToJson writes the fields in this order.
struct BattleInfo {
    int64_t id = 0;
    bool bPlayer = false; // on the player's side
    bool bFriend = false;
    bool bScenario = false;
    int Vnum = 0; // hero or monster number
    int Cnum = 0; // costume
    int Level = 1;
    int Transce = 0;
    int Star = 1; // 12 is added for elite monsters and bosses, so that they are shown as awakened
    // Sums, each followed by its value per second: damage dealt by hits, damage received, healing received, healing
    // given, and damage dealt over time.
    int Damage = 0, Dps = 0;
    int RecDamage = 0, Eps = 0;
    int RecRecovery = 0, Rps = 0;
    int Heal = 0, Hps = 0;
    int DamageDot = 0, DpsDot = 0;

    bool isMonster = false; // a monster of a stage. Not stored, since only fights between players are stored
};

// The statistics of the last battle, with a row for each unit. Units add what they do and suffer. The damage meters and
// the report after the battle show these rows. For fights in the arena and the guild war, the rows are also stored as a
// text.
class BattleReportTableScript : public Component {
public:
    MEMBER_ENUM(DAMAGETYPE, DAMAGE, HEAL, DAMAGE_DOT);
    MEMBER_ENUM(ReportType, DAMAGE, RECDAMAGE, RECRECOVERY, HEAL, DAMAGE_DOT);
    using Row = Shared<BattleInfo>;
    using Table = OrderedMap<int64_t, Row>;

    static BattleReportTableScript* Instance(); // survives changes of the scene; null once the game has ended

    Table ReportDataTable; // the player's own heroes and all enemies
    Table ReportDataTable_FS; // heroes lent by friends, and guests of the story; never stored
    float playTime = 0; // seconds

    void AddData(const ReportIDInfo& info, const CharacterStatInfo* characterInfo, bool bPlayer);
    void Input(DAMAGETYPE type, int value, const ReportIDInfo& HitterInfo, const HITReportInfo& AttInfo);
    void InputDataCalc(ReportType type, int value, const ReportIDInfo& info);

    // These return null for an unknown unit. The first two also refresh the damage per second.
    Row GetBattleInfo(int64_t id, bool bFriendOrScenario, bool calcDPS, float playTime);
    Row GetBattleInfo_DOT(int64_t id, bool bFriendOrScenario, bool calcDPS, float playTime);
    Row GetBattleInfo(int64_t id, bool bFriendOrScenario) const;

    void BattleReportDataDPSCacle(int playTime); // computes the averages per second, such as Dps
    void BattleDataProcess(std::vector<Row>& myTeam, std::vector<Row>& enemyTeam);
    // Computes the values per second, and fills both lists with the rows.
    void DataReporting(std::vector<Row>& myTeam, std::vector<Row>& enemyTeam);

    int64_t PlayerDamage() const; // damage by the player's side, including friends' heroes and guests of the story
    std::string ToJson();
    void ToObject(const std::string& replay); // throws FormatError for an invalid text, and leaves the table empty

    void BattleReportClear();
    void Clear() { battle = nullptr; } // drops the reference to the last battle's EnterBattleInfo

private:
    Table& TableOf(bool bFriendOrScenario) { return bFriendOrScenario ? ReportDataTable_FS : ReportDataTable; }
    const EnterBattleInfo* EnterBattleInfoScript();
    void EnemyDataSetting(const std::vector<Row>& enemies);
    void ArenaDataSetting();

    Ref<EnterBattleInfo> battle;
};

} // namespace game
