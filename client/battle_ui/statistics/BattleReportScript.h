#pragma once

#include <string>
#include <vector>

#include "client/battle/units/BattleReportTableScript.h"
#include "engine/core/Task.h"

namespace engine {
class Grid;
class Label;
class ProgressBar;
class ScrollView;
class Toggle;
} // namespace engine

namespace game {

class BattleReportSlot;

// The statistics of a battle. Each side has a row for each unit, sorted by damage or healing, done or received.
//
//     std::vector<BattleReportTableScript::Row> mine, enemies;
//     BattleReportTableScript::Instance()->DataReporting(mine, enemies);
//     report->object().show();
//     report->initialize(mine, enemies);
//
// A report is filled only once. To show another battle, set isInit to false before initialize.
class BattleReportScript : public Component {
public:
    using ReportType = BattleReportTableScript::ReportType;
    using BattleInfo = game::BattleInfo;
    using Rows = std::vector<BattleReportTableScript::Row>;

    struct TeamTotalInfo {
        Ref<Label> totlaLabel; // for example "All damage dealt"
        Ref<Label> value, perSecondValue;
        Ref<ProgressBar> slider;

        int64_t totalValue = 0;
        float SliderValue = 0; // 0..1: this side's share of both totals
    };
    Ref<BattleReportSlot> myTeamSlot, enemyTeamSlot; // hidden; rows are copies of them
    Ref<Grid> myTeamGrid, enemyTeamGrid;
    Ref<ScrollView> myTeamScroll, enemyTeamScroll;
    TeamTotalInfo myTeamInfo, enemyTeamInfo;

    void initialize(const Rows& myTeamInfos, const Rows& enemyTeamInfos); // uses the duration of the last battle
    void initialize(const Rows& myTeamInfos, const Rows& enemyTeamInfos, float seconds);
    void RefreshReport();
    void ReOpenInit();
    void OnReportMenu(Toggle* toggle); // chooses the ReportType by the toggle's name, for example "Tab_HEAL"
    void ActionShow();
    void OnClose();

    bool isInit = false;
    ReportType reportType = ReportType::DAMAGE;
    Rows MyTeamInfos, EnemyTeamInfos;
    float playTime = 0;
    int64_t totalValue = 0; // total of the side that was computed last
    int64_t SliderTotalValue = 0; // total of both sides
    std::vector<Ref<BattleReportSlot>> slotList_myTeam, slotList_Enemy;

private:
    void ShowTeam(const Rows& infos, const Ref<BattleReportSlot>& source, const Ref<Grid>& grid,
                  const Ref<ScrollView>& scroll, TeamTotalInfo& summary, std::vector<Ref<BattleReportSlot>>& slots);
    void ShowSummary(const Rows& infos, TeamTotalInfo& summary);
    Task<> CountUp(bool mine);
    Running<> counting[2];
};

} // namespace game
