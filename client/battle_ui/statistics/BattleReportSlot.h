#pragma once

#include "client/battle/units/BattleReportTableScript.h"
#include "engine/core/Task.h"

namespace engine {
class Label;
class ProgressBar;
} // namespace engine

namespace game {

class HeroSlot;

// A row of the battle report, for one unit. Its value and bar count up when it appears.
class BattleReportSlot : public Component {
public:
    using ReportType = BattleReportTableScript::ReportType;

    Ref<HeroSlot> heroSlot;
    Ref<Label> value, perSecondLabel;
    Ref<ProgressBar> slider;

    void Initialize(const BattleReportTableScript::Row& battleInfo, ReportType reportType, int64_t totalValue);
    static int64_t ValueOf(const BattleInfo& info, ReportType type);
    static int PerSecondOf(const BattleInfo& info, ReportType type);
    static constexpr float ActionLengthT = 1; // seconds to count up

    void onStarted() override;

    int64_t ReportValue = 0;
    int perSecondValue = 0;
    ReportType myReportType{};
    float SliderValue = 0; // 0..1: the unit's share of its side's total

private:
    Task<> CountUp();
};

} // namespace game
