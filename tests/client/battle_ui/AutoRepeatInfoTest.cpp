#include "client/battle_ui/result/AutoRepeatInfo.h"

#include "client/battle/EnterBattleInfo.h"
#include "client/records/CharacterInformation.h"
#include "client/records/NewItemInformation.h"
#include "client/records/UserInfo.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Localization.h"
#include "tests/client/model/TestUserData.h"
#include "tests/client/ui/FromTemplate.h"

using namespace game;

namespace {

struct RepeatTotals : FromTemplate {
    void SetUp() override {
        FromTemplate::SetUp();
        AutoRepeatInfo::Clear();
        Localization::merge(
            "KEY,English\nText_AutoRepeatInfo_First,{0}\nText_AutoRepeatInfo_Play,{0} "
            "{1}\nText_AutoRepeatInfo_KeyInfo,{1}\n"
            "Text_AutoRepeatInfo_RewardInfo,{0} {1}\nText_AutoRepeatInfo_RewardHero,{1} {2}\n"
            "Text_AutoRepeatInfo_RewardItem,{1} {2} {3}\n");
    }
    void TearDown() override {
        FromTemplate::TearDown();
        AutoRepeatInfo::Clear();
        Localization::clear();
    }
    Object& panel() {
        Object& made = build(
            "[Panel] : AutoRepeatInfo PlayInfo=Run KeyInfo=Keys GridObj=Lines InfoObj=Line\n"
            "  [Run] : Label\n  [Keys] : Label\n  [Lines] : Grid\n    [Line] : Label\n");
        frame();
        return made;
    }
    static std::string lines(Object& panel) {
        std::string all;
        for (Object* line : shownChildren(*panel.find("Lines"), GridOrder::AsGiven))
            all += line->name() + ": " + line->component<Label>()->text + "; ";
        return all;
    }
    static NewItemInformation item(ITEM_GRADE grade, int stars) {
        NewItemInformation item;
        item.itemType = ITEM_TYPE::SWORD;
        item.grade = grade;
        item.star_rate = stars;
        return item;
    }
};

TEST_F(RepeatTotals, AreListedByKind) {
    CharacterInformation hero;
    hero.vnum = 1100;
    hero.star_rate = 3;
    AutoRepeatInfo::AddReward(REWARD_TYPE::GOLD, 500);
    AutoRepeatInfo::AddReward(REWARD_TYPE::CASH, 0); // 0 gets no line
    AutoRepeatInfo::AddHeroReward(hero);
    AutoRepeatInfo::AddReward(REWARD_TYPE::GOLD, 20);
    AutoRepeatInfo::AddHeroReward(hero);
    hero.star_rate = 4;
    AutoRepeatInfo::AddHeroReward(hero);
    AutoRepeatInfo::AddItemReward(item(ITEM_GRADE::RARE, 3));
    AutoRepeatInfo::AddItemReward(item(ITEM_GRADE::LEGEND, 3));
    AutoRepeatInfo::AddItemReward(item(ITEM_GRADE::NORMAL, 5));
    EXPECT_EQ(lines(panel()),
              "9998_Reward: TextCommonEtc_GOLD 520; 9996_RewardHero: 2 3; 9995_RewardHero: 1 4; "
              "9992_RewardItem: 1 5 Text_Item_ITEMGRADE_NORMAL; "
              "9993_RewardItem: 1 3 Text_Item_ITEMGRADE_LEGEND; "
              "9994_RewardItem: 1 3 Text_Item_ITEMGRADE_RARE; ");
}

TEST_F(RepeatTotals, TellRunAndKeys) {
    TestUserData::make().userinfo->guerillaCost = 0;
    auto& battle = World::make(EnterBattleInfo::objectName).add<EnterBattleInfo>();
    EXPECT_EQ(panel().find("Run")->component<Label>()->text, "1"); // without a victory rate: no battle has ended yet
    AutoRepeatInfo::PlayRepeatCount = 2;
    AutoRepeatInfo::PlayRepeatWin = 1;
    battle.world = WORLD_TYPE::GUERILLA;
    Object& shown = panel();
    EXPECT_EQ(shown.find("Run")->component<Label>()->text, "3 0.5");
    EXPECT_EQ(shown.find("Keys")->component<Label>()->text, "0"); // this battle has cost the last key
    battle.world = WORLD_TYPE::SOUL;
    EXPECT_FALSE(panel().find("Keys")->isShown());
}

} // namespace
