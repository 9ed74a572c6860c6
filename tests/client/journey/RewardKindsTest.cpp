// Checks each kind of reward wherever the game shows or gives rewards. The test also adds two kinds of its own, as new
// features can do.
#include "client/data/Currency.h"
#include "client/data/GameDataTable.h"
#include "client/data/Guild.h"
#include "client/data/Levels.h"
#include "client/data/Quests.h"
#include "client/emulation/UserDataManagerStandalone.h"
#include "client/events/AttendanceSlotScript.h"
#include "client/events/LevelUpRewardListSlotScript.h"
#include "client/events/QuestDetailSlot.h"
#include "client/guild/GuildPopupInfoSlot.h"
#include "client/guild/raid/RaidRewardListSlotScript.h"
#include "client/items/CommonEtcPopup.h"
#include "client/items/CommonRewardPopup.h"
#include "client/items/RewardETCSlot.h"
#include "client/items/RewardSlot.h"
#include "client/model/Money.h"
#include "client/model/ReceivedRewards.h"
#include "client/presentation/UtilScene.h"
#include "client/records/QuestInformation.h"
#include "client/records/RewardInformation.h"
#include "client/shop/MileageRewardSlotScript.h"
#include "client/ui/UtilPanels.h"
#include "engine/core/Template.h"
#include "engine/store/Content.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Localized.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/TextureWidget.h"
#include "tests/client/journey/Journey.h"
#include "tests/client/journey/Readable.h"

namespace game {
namespace {

std::string framesOfPlayer;

using enum REWARD_TYPE;

RewardInfo sampleOf(const RewardKind& kind) {
    switch (kind.type) {
        case HERO: return {HERO, "1100", "3"};
        case ITEM: return {ITEM, "SWORD", "1"};
        case RUNE: return {RUNE, "Rune1", "1"};
        case GRINDER: return {GRINDER, "14"};
        case COSTUME: return {COSTUME, "1101"};
        case EXP2X: return {EXP2X, "4320"};
        case SELECT_GRINDER: return {SELECT_GRINDER, "HEROIC"};
        default: break;
    }
    if (kind.amount == RewardAmount::Value1) return {kind.type, "2", "7"};
    return {kind.type, kind.room == SLOT_TYPE::NONE ? "7" : "5", kind.room == SLOT_TYPE::ITEM ? "LEGEND" : ""};
}

struct RewardKinds : testing::Test {
    // These two kinds exist only during the test.
    const Currency shards{{.name = "TEST_SHARD", .icon = "etc/soul_coin", .most = 500}};
    const RewardKind frames{
        {.name = "TEST_FRAME",
         .icon = "etc/event_item_00",
         .amount = RewardAmount::One,
         .give = [](UserDataManager&, const RewardInfo& frame) { framesOfPlayer += frame.value0; }}};

    Journey journey;
    std::shared_ptr<ContentSource> folder = make<ContentFolder>("content"); // has the templates of all parts of screens
    UserDataManagerStandalone& player = dynamic_cast<UserDataManagerStandalone&>(*UserDataManager::Instance);
    Object* const root = UtilFunctions::GetUIRoot();

    RewardKinds() {
        content::add(folder);
        Localization::merge(
            "key,English\nTextCommonEtc_TEST_SHARD,Shard\nTextCommonEtc_TEST_SHARD_Content,It glitters.\n"
            "TextCommonEtc_TEST_FRAME,Frame\nTextCommonEtc_TEST_FRAME_Content,For your portrait.\n");
        framesOfPlayer.clear();
    }
    ~RewardKinds() override { content::remove(folder); }

    template <class T>
    T& add(const char* source) { // shows a copy of the template's first object that has a T
        Object& made = clone(loadTemplate(source)->below<T>(Hidden::Include)->object(), *root);
        made.show();
        return *made.component<T>();
    }
};

// Returns which picture or text of the reward is missing. Empty: none.
std::string faultOf(const Object& shown, bool needsText) {
    bool hasPicture = false, hasText = false;
    for (auto* widget : shown.allBelow<TextureWidget>()) hasPicture |= widget->texture.get() != nullptr;
    for (auto* sprite : shown.allBelow<Sprite>()) hasPicture |= sprite->atlas && sprite->picture();
    for (auto* label : shown.allBelow<Label>()) {
        if (label->text.starts_with("Text")) return "has no text " + label->text;
        hasText |= !label->text.empty() && label->object().name() != "Number" && label->object().name() != "Level";
    }
    return !hasPicture ? "has no picture" : needsText && !hasText ? "has no text" : "";
}

using Test = RewardKinds;

template <class Gift>
Row<Gift> rowWith(const RewardInfo& reward) {
    auto row = make<Gift>();
    row->reward_0_type = reward.reward;
    row->reward_0_value_0 = reward.value0;
    row->reward_0_value_1 = reward.value1;
    return row;
}

Object& questDetails(Test& test, const RewardInfo& reward) {
    const auto quest = test.player.questInfos->begin()->second;
    auto& row = const_cast<CQuestData&>(*quest->proto());
    std::tie(row.reward_0_type, row.reward_0_value_0, row.reward_0_value_1) =
        std::tie(reward.reward, reward.value0, reward.value1);
    row.reward_1_type = row.reward_2_type = NONE;
    auto& slot = test.add<QuestDetailSlot>("screens/events/parts/QuestDetail");
    slot.Initialize(quest);
    return *slot.rewardCards[0];
}

const struct {
    const char* name;
    bool needsText, isOfText;
    Object& (*show)(Test& test, const RewardInfo& reward);
} places[] = {
    {"a card", false, false,
     [](Test& test, const RewardInfo& reward) -> Object& {
         auto& slot = test.add<RewardSlot>("cards/RewardSlot");
         slot.Initialize(reward.reward, reward.value0, reward.value1);
         return slot.object();
     }},
    {"a card in a mail", false, false,
     [](Test& test, const RewardInfo& reward) -> Object& {
         auto& slot = test.add<RewardSlot>("cards/RewardSlot");
         slot.Initialize(reward.reward, reward.value0, reward.value1, true);
         return slot.object();
     }},
    {"the pop-up about it", true, true,
     [](Test& test, const RewardInfo& reward) -> Object& {
         auto& slot = test.add<RewardSlot>("cards/RewardSlot");
         slot.Initialize(reward.reward, reward.value0, reward.value1);
         slot.RewardInfoPopup();
         slot.object().destroy();
         return test.root->allBelow<CommonEtcPopup>().back()->object();
     }},
    {"the result of a battle", false, false,
     [](Test& test, const RewardInfo& reward) -> Object& {
         auto& slot = test.add<RewardETCSlot>("screens/battle/BattleResult");
         slot.Initialize(reward.reward, reward.value0, reward.value1);
         return slot.object();
     }},
    {"the details of a quest", false, false, questDetails},
    {"the attendance book", true, false,
     [](Test& test, const RewardInfo& reward) -> Object& {
         auto& slot = test.add<AttendanceSlotScript>("screens/events/parts/GiftDay");
         slot.Initialize(reward.reward, reward.value0, reward.value1, 1, false, false);
         return slot.object();
     }},
    {"the gifts of levels", true, false,
     [](Test& test, const RewardInfo& reward) -> Object& {
         auto& slot = test.add<LevelUpRewardListSlotScript>("LevelUpRewardPanel");
         slot.Initialize(rowWith<CUserExpData>(reward), false);
         return slot.object();
     }},
    {"the gifts for regulars", true, false,
     [](Test& test, const RewardInfo& reward) -> Object& {
         auto& slot = test.add<MileageRewardSlotScript>("screens/shop/parts/Regulars");
         slot.Initialize(rowWith<MileageData>(reward));
         return slot.object();
     }},
    {"the rewards of the raid", true, false,
     [](Test& test, const RewardInfo& reward) -> Object& {
         auto& slot = test.add<RaidRewardListSlotScript>("screens/guild/parts/RaidReward");
         slot.Initialize(rowWith<CGuildRaidReward>(reward));
         return slot.object();
     }},
};

} // namespace

TEST_F(RewardKinds, AreShownInEveryPlace) {
    for (const RewardKind* kind : RewardKind::all()) {
        if (kind->type == NONE) continue;
        for (auto& place : places) {
            if (place.isOfText && kind->popup != RewardPopup::Text) continue;
            Object& shown = place.show(*this, sampleOf(*kind));
            EXPECT_EQ(faultOf(shown, place.needsText), "") << kind->name << " in " << place.name;
            shown.destroy();
        }
    }
}

TEST_F(RewardKinds, OfAttendanceBooksAreReadable) {
    for (const char* spoken : {"English", "Korean", "Chinese"}) {
        changeLanguage(spoken);
        for (int book : {1, 2, 3})
            for (auto& day : GameDataTable::Instance().GetAttendanceProtos(book)) {
                auto& slot = add<AttendanceSlotScript>("screens/events/parts/GiftDay");
                slot.Initialize(day->reward_type, day->reward_value0, day->reward_value1, 1, false, false);
                World::run(2);
                for (auto& fault : Readable::faults())
                    if (fault.where->isBelow(slot.object()))
                        ADD_FAILURE() << spoken << " \"" << fault.text << "\" " << fault.what;
                slot.object().destroy();
            }
    }
    changeLanguage("English");
}

TEST_F(RewardKinds, OfAFeatureAreDescribed) {
    EXPECT_EQ(shards.kind.Line({shards.type, "1500"}), "Shard x1,500");
    EXPECT_EQ(shards.kind.Line({shards.type, "1500", "", "2500"}), "Shard x2,500"); // the last value is the amount
    EXPECT_EQ(frames.Line({frames.type, "3"}), "Frame");
    auto& slot = add<RewardSlot>("cards/RewardSlot");
    slot.Initialize(frames.type, "3", "");
    slot.RewardInfoPopup();
    EXPECT_EQ(root->below<CommonEtcPopup>()->content->text, "For your portrait.");
}

// Each reward arrives in the player's belongings, and in the list of the reward box.
TEST_F(RewardKinds, AreGivenAndListed) {
    for (const RewardKind* kind : RewardKind::all()) {
        if (kind->type == NONE || kind->type == EXP || kind->chooser) continue;
        const auto answer = player.GiveRewards({sampleOf(*kind)});
        const auto listed = rewardsIn(*answer);
        ASSERT_EQ(listed.size(), 1u) << kind->name;
        EXPECT_EQ(listed[0].reward, kind->type == EVENT_SCROLL ? HERO : kind->type);
        if (kind->isCounted()) EXPECT_EQ(kind->Amount(listed[0]), 7) << kind->name;

        auto& popup = *UtilFunctions::CreateCommonRewardPopup(*root)->component<CommonRewardPopup>();
        popup.Initialize(*answer, "");
        EXPECT_EQ(faultOf(popup.rewardGrid->object(), false), "") << kind->name;
        popup.object().destroy();
    }
    EXPECT_EQ(owned(player, shards.type), 7);
    EXPECT_EQ(framesOfPlayer, "7");
}

// Reward boxes list the built-in kinds in a fixed order, and added kinds, such as TEST_SHARD, at the end.
TEST_F(RewardKinds, HaveAnOrderInReceivedRewards) {
    const auto answer = player.GiveRewards({{EXP2X, "1440"},
                                            {USER_EXP, "4"},
                                            {frames.type, "1"},
                                            {COSTUME, "1101"},
                                            {GRINDER, "14"},
                                            {GUILD_POINT, "30"},
                                            {shards.type, "2"},
                                            {GOLD, "150"},
                                            {GEM_RED, "3", "5"},
                                            {HERO, "1100"},
                                            {KEY, "5"}});
    std::string order;
    for (auto& reward : rewardsIn(*answer)) order += enumText(reward.reward) + " " + reward.value0 + ", ";
    EXPECT_EQ(order,
              "HERO 1100, KEY 5, GEM_RED 3, GOLD 150, GRINDER 14, COSTUME 1101, EXP2X 1440, GUILD_POINT 30, "
              "USER_EXP 4, TEST_SHARD 2, TEST_FRAME 1, ");
}

} // namespace game
