#include "client/battle_ui/statistics/BattleReportScript.h"

#include "client/battle_ui/statistics/BattleReportSlot.h"
#include "engine/base/Format.h"
#include "engine/base/Text.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/ProgressBar.h"
#include "engine/widgets/Toggle.h"
#include "tests/client/ui/FromTemplate.h"

using namespace game;

namespace {

struct BattleReport : FromTemplate {
    void SetUp() override {
        FromTemplate::SetUp();
        Localization::merge("KEY,English\nText_Report_PerSecond_DAMAGE,{0}/s\nText_Report_PerSecond_HEAL,{0}/s\n");
        std::string text =
            "[Report] : Panel\n"
            "  BattleReportScript  myTeamSlot=Mine/Row myTeamGrid=Mine enemyTeamSlot=Enemies/Row "
            "enemyTeamGrid=Enemies\n"
            "      myTeamInfo={value=MySum perSecondValue=MyRate slider=MyShare}\n"
            "      enemyTeamInfo={value=Sum perSecondValue=Rate slider=Share}\n"
            "  [Tab_HEAL] : Widget width=50 height=50 : Toggle onChange=OnReportMenu\n";
        for (const char* label : {"MySum", "MyRate", "Sum", "Rate"}) text += format("  [{0}] : Label\n", label);
        for (const char* bar : {"MyShare", "Share"})
            text += format("  [{0}] : Widget width=9 height=9 : ProgressBar\n", bar);
        for (const char* team : {"Mine", "Enemies"})
            text += format(
                "  [{0}] : Grid\n    [Row]  hidden : Widget width=90 height=20\n"
                "      BattleReportSlot  value=Value perSecondLabel=PerSecond\n"
                "      [Value] : Label\n      [PerSecond] : Label\n",
                team);
        report = build(text).component<BattleReportScript>();
    }
    void TearDown() override {
        FromTemplate::TearDown();
        Localization::clear();
    }
    static BattleReportTableScript::Row unit(int damage, int lasting, int heal) {
        auto row = make<game::BattleInfo>();
        row->Damage = damage;
        row->DamageDot = lasting;
        row->Heal = heal;
        return row;
    }
    void show(float seconds) {
        BattleReportTableScript::Instance()->playTime = seconds;
        report->initialize({unit(100, 0, 30), unit(0, 400, 0), unit(250, 50, 0)}, {unit(200, 0, 0)});
    }
    std::string values() const {
        std::string all;
        for (auto& slot : report->slotList_myTeam) all += slot->value->text + " ";
        return all;
    }
    std::string text(const char* label) const { return report->object().find(label)->component<Label>()->text; }

    BattleReportScript* report = nullptr;
};

TEST_F(BattleReport, ListsTheStrongestFirstWithLastingDamage) {
    show(59.9f);
    EXPECT_EQ(values(), "400 300 100 ");
    EXPECT_EQ(text("MySum") + " " + text("MyRate"), "800 13/s");
    EXPECT_FLOAT_EQ(report->object().find("MyShare")->component<ProgressBar>()->value(), 0.8f);
    EXPECT_FLOAT_EQ(report->slotList_myTeam[0]->SliderValue, 0.5f);
}

TEST_F(BattleReport, AShortFightCountsAsASecond) {
    show(0.5f);
    EXPECT_EQ(text("MyRate"), "800/s");
}

// The time of a fight can have any value, since it comes from another player's game.
TEST_F(BattleReport, AFightWithoutEndDealsNothingPerSecond) {
    show(1e30f);
    EXPECT_EQ(text("MyRate"), "0/s");
}

TEST_F(BattleReport, AnotherViewCountsUpFromZero) {
    show(10);
    tap(*report->object().find("Tab_HEAL"));
    EXPECT_LT(toInt(text("MySum")), 10);
    run(1.2);
    EXPECT_EQ(text("MySum"), "30");
    EXPECT_EQ(values(), "30 0 0 ");
    EXPECT_EQ(text("Sum") + " " + text("Rate"), "0 0/s");
    EXPECT_EQ(report->object().find("Share")->component<ProgressBar>()->value(), 0);
}

TEST_F(BattleReport, IsCompleteWhenItIsOpenedAgain) {
    show(10);
    tap(*report->object().find("Tab_HEAL"));
    run(0.3);
    report->OnClose();
    report->object().show();
    run(0.1);
    EXPECT_EQ(text("MySum"), "30");
    EXPECT_EQ(values(), "30 0 0 ");
}

} // namespace
