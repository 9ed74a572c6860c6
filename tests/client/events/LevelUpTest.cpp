#include "client/data/GameDataTable.h"
#include "client/events/LevelUpRewardListScript.h"
#include "client/events/LevelUpRewardListSlotScript.h"
#include "client/events/LevelUpScript.h"
#include "client/records/ShopRecords.h"
#include "client/ui/MessageBox.h"
#include "engine/store/Content.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/TweenScale.h"
#include "tests/client/data/TestTables.h"
#include "tests/client/model/TestUserData.h"
#include "tests/client/ui/FromTemplate.h"

using namespace game;

namespace {

// The player has just risen from level 39 to 42.
struct LevelUps : FromTemplate {
    void SetUp() override {
        FromTemplate::SetUp();
        content::add(folder);
        root->setTag("UIRoot");
        std::string levels = "Level,NeedExp,MaxKeyValue,reward_0_type,reward_0_value_0,reward_0_value_1\n";
        for (int level = 1; level <= 52; level++)
            levels += format("{0},100,{1},{2},{3}\n", level, 30 + level, level == 10 ? "KEY" : "CASH",
                             level == 42 ? 300 : 100);
        tables.texts["userExpDataProto"] = levels;
        GameDataTable::Instance().Initialize_UserExpData();
        Localization::merge(
            "key,English\nText_GrowthPackage_ReachLevel,{0}:{1}\nText_LevelUpReward_Cash,{0} crystals\n");
        player.userinfo->level = 42;
        player.prev_Level = 39;
        player.hasUserLevelUpEvent = true;
    }
    void TearDown() override {
        content::remove(folder);
        FromTemplate::TearDown();
    }
    static LevelUpScript* panel() {
        Object* object = findObject("LevelUpPanel");
        return object && object->isActive() ? object->component<LevelUpScript>() : nullptr;
    }
    // Returns the levels of the list, such as "41x 42! 43": "x" and "!" mark reached levels, and rows with "!" pulse.
    static std::string rows(const LevelUpRewardListScript& list) {
        std::string text;
        for (auto& row : list.RewardSlots) {
            auto& slot = *row->component<LevelUpRewardListSlotScript>();
            text += (text.empty() ? "" : " ") + row->name();
            if (slot.ClearObject->isShown()) text += slot.tweenScale->isEnabled() ? "!" : "x";
        }
        return text;
    }

    Shared<ContentFolder> folder = make<ContentFolder>("content");
    TestTables tables;
    TestUserData& player = TestUserData::make();
};

} // namespace

TEST_F(LevelUps, AreToldTogether) {
    BoxScript boxes;
    auto bought = make<BuyGoodsInfo>();
    bought->buy_count = 1;
    player.limitedGoodsInformation.set(PRODUCT_TYPE::PACKAGE_GROWTH2, bought); // brings a reward at level 40
    auto told = player.start(player.LevelUpResult());

    run(0.5);
    ASSERT_TRUE(panel());
    EXPECT_EQ(panel()->prevLevel->text, "Lv.39");
    EXPECT_EQ(panel()->newLevel->text, "Lv.42");
    EXPECT_EQ(panel()->prevKey->text, "69");
    EXPECT_EQ(panel()->newKey->text, "72");
    EXPECT_EQ(panel()->rewardAmount->text, "+9");
    tap(*panel()->object().find("Ok"));
    run(1);
    Object* gifts = findObject("LevelUpRewardPanel"); // the gifts of the levels above 40
    ASSERT_TRUE(gifts);
    gifts->component<LevelUpRewardListScript>()->OnClose();
    run(0.5);
    EXPECT_FALSE(panel());
    EXPECT_FALSE(told.isRunning());
    EXPECT_TRUE(player.bLevelUpState);
    EXPECT_FALSE(player.hasUserLevelUpEvent);
    ASSERT_EQ(boxes.shown.size(), 1u);
    EXPECT_EQ(boxes.shown[0].text, "40:500");

    player.start(player.LevelUpResult()); // there is no new level to show
    run(0.5);
    EXPECT_FALSE(panel());
    EXPECT_FALSE(player.bLevelUpState);
}

TEST_F(LevelUps, ListTheirGifts) {
    auto& list = *build("[LevelUpRewardPanel]  use=LevelUpRewardPanel\n").component<LevelUpRewardListScript>();
    list.Initialize(false);
    EXPECT_EQ(rows(list), "10x 41x 42x 43 44 45 46 47 48 49 50");
    list.Initialize(true);
    EXPECT_EQ(rows(list), "10x 41x 42! 43 44 45 46 47 48 49 50");

    auto& first = *list.RewardSlots[1]->component<LevelUpRewardListSlotScript>();
    EXPECT_EQ(first.Title->text, "100 crystals");
    EXPECT_EQ(first.IconSprite->name, "CRYSTAL01");
    EXPECT_EQ(list.RewardSlots[2]->component<LevelUpRewardListSlotScript>()->IconSprite->name, "CRYSTAL02");

    EXPECT_FALSE(list.PrevButton->isShown());
    tap(*list.NextButton);
    EXPECT_EQ(rows(list), "51 52");
    EXPECT_FALSE(list.NextButton->isShown());
    tap(*list.PrevButton);
    EXPECT_EQ(list.RewardSlots.size(), 11u);
    player.userinfo->level = 50; // the next gift is on the other page
    list.Initialize(false);
    EXPECT_EQ(rows(list), "51 52");
}
