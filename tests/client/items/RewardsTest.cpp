#include "client/data/GameDataTable.h"
#include "client/items/CommonRewardPopup.h"
#include "client/items/RewardETCSlot.h"
#include "client/items/RewardIcon.h"
#include "client/items/RewardSlot.h"
#include "client/records/NewItemInformation.h"
#include "client/records/RewardInfo.h"
#include "client/records/RewardInformation.h"
#include "client/records/RuneInformation.h"
#include "client/records/UserInfo.h"
#include "client/ui/UtilPanels.h"
#include "engine/store/Content.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Stars.h"
#include "engine/widgets/TextureWidget.h"
#include "tests/client/data/TestHeroes.h"
#include "tests/client/model/TestUserData.h"
#include "tests/client/ui/FromTemplate.h"

using namespace game;

namespace {

struct Rewards : FromTemplate {
    void SetUp() override {
        FromTemplate::SetUp();
        content::add(folder);
        root->setTag("UIRoot");
        tables.load();
        tables.texts["itemperdata"] = "id,1StarPerValue,3StarPerValue,NORMALPerValue\n7,0,10,10\n";
        tables.texts["runeperdata"] = "id,NORMALPerValue,Rune1PerValue\n7,1,1\n";
        GameDataTable::Instance().Initialize_ItemPerData();
        GameDataTable::Instance().Initialize_RunePerData();
        Localization::merge("key,English\nText_EXP2X_1440,1 day\n");
    }
    void TearDown() override {
        content::remove(folder);
        FromTemplate::TearDown();
    }
    static std::string amount(const RewardSlot& slot) {
        return slot.amountLabel->object().isShown() ? slot.amountLabel->text : "";
    }
    static std::string stars(const RewardSlot& slot) {
        return slot.StarSprite->object().isShown() ? format("{0} {1}", slot.StarSprite->name, slot.StarSprite->count)
                                                   : "";
    }

    Shared<ContentFolder> folder = make<ContentFolder>("content");
    TestHeroes tables;
    TestUserData& player = TestUserData::make();
};

} // namespace

TEST_F(Rewards, ShowWhatAndHowMuch) {
    auto& slot = *build("[RewardSlot]  use=cards/RewardSlot\n").component<RewardSlot>();
    using enum REWARD_TYPE;
    struct {
        REWARD_TYPE kind;
        const char *value0, *value1, *amount, *stars, *icon;
    } cases[] = {
        {GOLD, "1500", "", "X 1,500", "", "etc/gold_icon"},
        {GOLD, "1", "", "", "", "etc/gold_icon"},
        {CASH, "50", "", "50", "", "etc/crystal"},
        {EXP2X, "1440", "", "1 day", "", "etc/exp2x"},
        {GEM_RED, "3", "10", "X 10", "", "etc/Gem_R03"},
        {HERO, "1200", "", "", "star 3", "H001200_Mira"},
        {HERO, "1201", "5", "", "star.awakened 5", "H001201_Mira"},
        {HERO, "1202", "2", "", "star.radiant 2", "H001202_Mira"},
        {ITEM, "SWORD", "7", "", "star 3", "ItemNew/SWORD03_01"},
        {ITEM, "SWORD", "", "", "", "ItemNew/SWORD01_01"},
        {ITEM, "RING", "99", "", "", "ItemNew/RING01_01"},
        {RUNE, "Rune2", "", "", "", "Rune/Rune2_NORMAL"},
        {HERO, "999900", "", "", "", "Skill/riddle"}, // a hero whom only newer versions know
        {SELECT_ITEM_RING, "6", "SHINY", "", "star 6", "Skill/riddle"},
        {GOLD, "", "", "", "", "etc/gold_icon"},
    };
    for (auto& given : cases) {
        slot.Initialize(given.kind, given.value0, given.value1);
        EXPECT_EQ(amount(slot), given.amount) << given.value0;
        EXPECT_EQ(stars(slot), given.stars) << given.value0;
        EXPECT_EQ(RewardIcon(given.kind, given.value0, given.value1), given.icon);
    }

    CWorldDropData drop{.RewardType01 = CASH, .RewardType02 = "50", .RewardMaxValue = 9};
    slot.Initialize(drop, WORLD_TYPE::ADVENT);
    EXPECT_EQ(amount(slot), "X 50");
    slot.Initialize(drop, WORLD_TYPE::EXAM);
    EXPECT_EQ(amount(slot), "9");

    slot.Initialize(NONE, "", "");
    EXPECT_EQ(slot.object().component<Widget>()->touchable, false);
    slot.Initialize(KEY, "30", "");
    tap(slot.object());
    Object* popup = findObject("EtcPopup(Clone)");
    ASSERT_TRUE(popup);
    EXPECT_EQ(popup->find("Title")->component<Label>()->text, "TextCommonEtc_KEY");
    tap(*popup->find("Close"));
    EXPECT_FALSE(findObject("EtcPopup(Clone)"));
}

TEST_F(Rewards, AreListedInAPopup) {
    auto& popup = *UtilFunctions::CreateCommonRewardPopup(*root)->component<CommonRewardPopup>();
    const auto listed = [&] {
        std::string text;
        for (Object* each : shownChildren(popup.rewardGrid->object(), GridOrder::AsGiven)) {
            auto& slot = *each->component<RewardSlot>();
            text += enumText(slot.rewardType) + " " + slot.rewardValue0 + " " + amount(slot) + stars(slot) + ", ";
        }
        return text;
    };
    auto sword = make<NewItemInformation>();
    sword->itemType = ITEM_TYPE::SWORD;
    sword->star_rate = 4;
    sword->grade = ITEM_GRADE::RARE;
    RewardInformation rewards;
    rewards.GOLD = 150;
    rewards.ARENA_COST = 2;
    rewards.ITEM = {sword};
    rewards.GEM = {{"red_3", 5}};
    rewards.SOULSTONE = {{"SOULSTONE_BLUE", 7}};
    popup.Initialize(rewards, "Done");
    EXPECT_EQ(listed(), "ITEM SWORD star 4, ARENA_KEY 2 X 2, SOULSTONE_BLUE 7 X 7, GEM_RED 3 X 5, GOLD 150 X 150, ");

    popup.Initialize({RewardInfo{REWARD_TYPE::CASH, "5"}}, "Done"); // replaces the earlier rewards
    EXPECT_EQ(listed(), "CASH 5 5, ");

    player.userinfo->guildPoint = 4998;
    popup.Initialize(10, 5);
    EXPECT_EQ(listed(), "GUILD_POINT 10 X 10, ");
    EXPECT_FALSE(popup.topLabel_warning->object().isShown());
    player.userinfo->guildPoint = 4999;
    popup.Initialize(10, 5);
    EXPECT_TRUE(popup.topLabel_warning->object().isShown());

    Ref<Object> kept = popup.object(); // a pop-up about guild points is only hidden when it closes
    tap(*kept->find("Ok"));
    ASSERT_TRUE(kept);
    EXPECT_FALSE(kept->isShown());
    popup.bNoDestory = false;
    popup.OnConfirm();
    EXPECT_FALSE(kept);
}

TEST_F(Rewards, OfABattleNameTheirAmount) {
    auto& slot = *build("[Slot] : RewardETCSlot amount=Amount\n  [Amount] : Label\n").component<RewardETCSlot>();
    using enum REWARD_TYPE;
    struct {
        REWARD_TYPE kind;
        const char *value0, *value1, *amount;
    } cases[] = {{GEM_RED, "3", "10", "10"}, {SOUL_COIN, "25", "", "25"}, {GRINDER, "1", "", ""}};
    for (auto& given : cases) {
        slot.Initialize(given.kind, given.value0, given.value1);
        EXPECT_EQ(slot.amount->object().isShown() ? slot.amount->text : "", given.amount);
    }
}
