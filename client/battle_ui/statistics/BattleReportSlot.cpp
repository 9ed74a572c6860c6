/*
 * Fills one row of the battle report and counts its value and bar up from zero. Initialize picks
 * the numbers for the report type, stores them and shows them in full; CountUp, started by
 * onStarted, then replays them from the stored ReportValue and SliderValue. ValueOf is also what
 * BattleReportScript sorts and totals by, so rows, order and totals agree.
 */
#include "client/battle_ui/statistics/BattleReportSlot.h"

#include "client/data/MemberText.h"
#include "client/data/UtilTexts.h"
#include "client/heroes/HeroSlot.h"
#include "engine/core/Time.h"
#include "engine/widgets/ProgressBar.h"
#include "engine/widgets/Set.h"

namespace game {

// Damage includes damage over time. The cast comes before the addition so that the sum is made in
// 64 bits.
int64_t BattleReportSlot::ValueOf(const BattleInfo& info, ReportType type) {
    switch (type) {
        case ReportType::DAMAGE: return static_cast<int64_t>(info.Damage) + info.DamageDot;
        case ReportType::RECDAMAGE: return info.RecDamage;
        case ReportType::RECRECOVERY: return info.RecRecovery;
        case ReportType::HEAL: return info.Heal;
        default: return 0;
    }
}

// Has to combine the same parts as ValueOf, so DAMAGE adds the damage over time here too.
int BattleReportSlot::PerSecondOf(const BattleInfo& info, ReportType type) {
    switch (type) {
        case ReportType::DAMAGE: return info.Dps + info.DpsDot;
        case ReportType::RECDAMAGE: return info.Eps;
        case ReportType::RECRECOVERY: return info.Rps;
        case ReportType::HEAL: return info.Hps;
        default: return 0;
    }
}

void BattleReportSlot::Initialize(const BattleReportTableScript::Row& battleInfo, ReportType reportType,
                                  int64_t totalValue) {
    // An empty row leaves the card and labels untouched and ReportValue at 0, so CountUp has
    // nothing to do.
    if (!battleInfo) return;
    const BattleInfo& info = *battleInfo;
    with(heroSlot, [&](HeroSlot& card) {
        // Stars above 12 mean awakened and are counted from 1 again: 12 stays 12 and is not
        // awakened, while 13 becomes awakened with 1.
        const bool isAwakened = info.Star > 12;
        card.SetForceAwaken(isAwakened);
        card.isMonster = info.isMonster;
        card.Initialize(info.Vnum, info.Level, isAwakened ? info.Star - 12 : info.Star, false, info.bFriend,
                        info.bScenario, info.Transce != 0, info.Transce, info.Cnum);
    });

    myReportType = reportType;
    ReportValue = ValueOf(info, reportType);
    perSecondValue = PerSecondOf(info, reportType);
    // A unit with 50 of its side's 200 gets 0.25; a side without any value gets 0 instead of a
    // division by zero.
    SliderValue =
        totalValue ? static_cast<float>(static_cast<double>(ReportValue) / static_cast<double>(totalValue)) : 0;
    setText(value, UtilFunctions::GetMoneyUnit(ReportValue));
    setText(perSecondLabel, memberText<"Text_Report_PerSecond_">(reportType, perSecondValue));
    with(slider, [&](ProgressBar& bar) { bar.set(SliderValue); });
}

void BattleReportSlot::onStarted() { start(CountUp()); }

Task<> BattleReportSlot::CountUp() {
    if (ReportValue == 0) co_return;
    const auto show = [this](float share) {
        setText(value, UtilFunctions::GetMoneyUnit(static_cast<int64_t>(static_cast<double>(ReportValue) * share)));
        with(slider, [&](ProgressBar& bar) { bar.set(SliderValue * share); });
    };
    // Also supplies the last step of a normal run, since the loop stops before the share reaches
    // 1.
    Guard whole([&] { show(1); }); // shows the full values even if the panel closes early
    for (float clock = frameTime(); clock < ActionLengthT; clock += frameTime()) {
        show(clock / ActionLengthT);
        co_await nextFrame();
    }
}

REGISTER(BattleReportSlot, Component) { FIELDS(heroSlot, value, perSecondLabel, slider); }

} // namespace game
