/*
 * Fills the battle report from two lists of units and animates its totals. Opening it and choosing
 * another tab both go through RefreshReport, which calls ShowTeam for each side; that builds the
 * summary with ShowSummary and then the sorted rows. The two sides share totalValue, overwritten
 * for each side and used by its rows, and SliderTotalValue, which grows over both sides and gives
 * the shares for the team bars. CountUp reads the finished totals, so it has to start after a
 * refresh.
 */
#include "client/battle_ui/statistics/BattleReportScript.h"

#include <algorithm>

#include "client/battle_ui/statistics/BattleReportSlot.h"
#include "client/data/UtilTexts.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/core/Time.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/ProgressBar.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Toggle.h"

namespace game {

void BattleReportScript::initialize(const Rows& myTeamInfos, const Rows& enemyTeamInfos) {
    const auto* table = BattleReportTableScript::Instance();
    // Without a table, the playTime already stored here is used.
    initialize(myTeamInfos, enemyTeamInfos, table ? table->playTime : playTime);
}

void BattleReportScript::initialize(const Rows& myTeamInfos, const Rows& enemyTeamInfos, float seconds) {
    // Later calls change nothing while isInit is set, not even the stored rows or playTime.
    if (isInit) return;
    MyTeamInfos = myTeamInfos;
    EnemyTeamInfos = enemyTeamInfos;
    playTime = seconds;
    ReOpenInit();
}

void BattleReportScript::ReOpenInit() {
    RefreshReport();
    isInit = true;
}

void BattleReportScript::RefreshReport() {
    // A count that is still running would go on writing old values to the labels filled below.
    for (Running<>& count : counting) count.stop();
    SliderTotalValue = 0;
    ShowTeam(MyTeamInfos, myTeamSlot, myTeamGrid, myTeamScroll, myTeamInfo, slotList_myTeam);
    ShowTeam(EnemyTeamInfos, enemyTeamSlot, enemyTeamGrid, enemyTeamScroll, enemyTeamInfo, slotList_Enemy);
    // The shares need the sum of both sides, so they wait until both ShowTeam calls are done.
    // Totals of 300 and 100 give bars of 0.75 and 0.25. A side with a total of 0 gets 0, which
    // also avoids dividing 0 by 0 when neither side has a value.
    for (TeamTotalInfo* team : {&myTeamInfo, &enemyTeamInfo}) {
        team->SliderValue =
            team->totalValue
                ? static_cast<float>(static_cast<double>(team->totalValue) / static_cast<double>(SliderTotalValue))
                : 0;
        with(team->slider, [&](ProgressBar& bar) { bar.set(team->SliderValue); });
    }
}

void BattleReportScript::ShowTeam(const Rows& infos, const Ref<BattleReportSlot>& source, const Ref<Grid>& grid,
                                  const Ref<ScrollView>& scroll, TeamTotalInfo& summary,
                                  std::vector<Ref<BattleReportSlot>>& slots) {
    for (const auto& slot : slots) with(slot, [](BattleReportSlot& old) { old.object().destroy(); });
    slots.clear();
    // This has to precede the rows, since it sets the totalValue that each of them divides by. The
    // summary is filled even if the rows have no source or grid.
    ShowSummary(infos, summary);
    if (!source || !grid) return;

    Rows sorted = infos;
    // Empty entries must go before the sort, because its key dereferences each one.
    std::erase(sorted, nullptr);
    // Highest value first; units with equal values keep their order from infos.
    std::ranges::stable_sort(sorted, std::ranges::greater(),
                             [&](const auto& info) { return BattleReportSlot::ValueOf(*info, reportType); });
    source->object().hide();
    for (const auto& info : sorted) {
        auto* slot = grid->addChild(source->object()).component<BattleReportSlot>();
        slot->Initialize(info, reportType, totalValue);
        slots.push_back(slot);
    }
    with(scroll, [](ScrollView& view) { view.ResetPosition(); });
}

void BattleReportScript::ShowSummary(const Rows& infos, TeamTotalInfo& summary) {
    totalValue = 0;
    for (const auto& info : infos)
        if (info) totalValue += BattleReportSlot::ValueOf(*info, reportType);
    summary.totalValue = totalValue;
    SliderTotalValue += totalValue;

    const std::string type = enumText(reportType);
    setText(summary.totlaLabel, localized("Text_Report_Total_" + type));
    setText(summary.value, UtilFunctions::GetMoneyUnit(totalValue));
    // Whole seconds, at least 1, so a battle shorter than a second doesn't divide by zero. A total
    // of 1000 in 12.9 seconds gives 1000 / 12 = 83.
    const int wholeSeconds = std::max(cutToInt(playTime), 1);
    setText(summary.perSecondValue, localized("Text_Report_PerSecond_" + type, totalValue / wholeSeconds));
}

void BattleReportScript::OnReportMenu(Toggle* toggle) {
    // The toggle that is switched off is ignored, so that only the chosen one changes the report.
    if (!toggle->isOn()) return;
    // "Tab_HEAL" splits into "Tab" and "HEAL", and the second part names the ReportType. A name
    // without an underscore is ignored.
    const auto parts = split(toggle->object().name(), '_');
    if (parts.size() < 2) return;
    const auto type = toEnum<ReportType>(parts[1]);
    if (type == reportType) return; // a toggle also calls this when it gets its first state
    reportType = type;
    RefreshReport();
    ActionShow();
}

void BattleReportScript::ActionShow() {
    for (const bool mine : {false, true}) {
        // The old count has to end first, or two counts would write to the same labels.
        counting[mine].stop();
        counting[mine] = start(CountUp(mine));
    }
}

Task<> BattleReportScript::CountUp(bool mine) {
    TeamTotalInfo& team = mine ? myTeamInfo : enemyTeamInfo;
    // Nothing to count: the label and bar keep the zero values from the refresh.
    if (team.totalValue == 0) co_return;
    const auto show = [&](float share) {
        setText(team.value,
                UtilFunctions::GetMoneyUnit(static_cast<int64_t>(static_cast<double>(team.totalValue) * share)));
        with(team.slider, [&](ProgressBar& bar) { bar.set(team.SliderValue * share); });
    };
    Guard whole([&] { show(1); }); // shows the full values even if the panel closes early
    constexpr float length = BattleReportSlot::ActionLengthT;
    // The loop ends before the share reaches 1, and the guard then writes the exact totals. With a
    // total of 4000, the label stands for 1000 after a quarter of a second.
    for (float clock = frameTime(); clock < length; clock += frameTime()) {
        show(clock / length);
        co_await nextFrame();
    }
}

void BattleReportScript::OnClose() { object().hide(); }

// The totals and shares are left out, since each refresh computes them.
RECORD(BattleReportScript::TeamTotalInfo) { FIELDS(totlaLabel, value, perSecondValue, slider); }
REGISTER(BattleReportScript, Component) {
    FIELDS(myTeamSlot, enemyTeamSlot, myTeamGrid, enemyTeamGrid, myTeamScroll, enemyTeamScroll, myTeamInfo,
           enemyTeamInfo);
    OPERATIONS(OnReportMenu, ReOpenInit, OnClose);
}

} // namespace game
