// Mails that let the player choose what he gets.
#include "client/items/scrolls/SelectEquipmentScrollScript.h"
#include "client/items/scrolls/SelectGrinderScrollScript.h"
#include "client/records/GrinderInformation.h"
#include "client/records/NewItemInformation.h"
#include "client/records/RewardInfo.h"
#include "client/records/SocialRecords.h"
#include "client/social/MailScript.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/RowList.h"
#include "tests/client/emulation/RealScreen.h"

using namespace game;

namespace {

struct Scroll : RealScreen {
    Shared<MailInformation> mail(std::initializer_list<RewardInfo> lines) {
        std::vector<Shared<RewardInfo>> rewards;
        for (auto& line : lines) rewards.push_back(make<RewardInfo>(line));
        const auto sent = UserDataManagerStandalone::CreateMail("", "", rewards);
        player.mailInfos->set(sent->id, sent);
        return sent;
    }
    std::string take() { // returns the text of the last message box, or nothing
        boxes.shown.clear();
        tap(part("Take"));
        wait(3);
        return boxes.shown.empty() ? "" : boxes.shown.back().text;
    }
};

} // namespace

// A new account has two mails with a choice: one offers items, the other grinding stones.
TEST_F(Scroll, OpensFromTheMailbox) {
    auto isScroll = [](const MailInformation& sent) {
        if (!sent.rewards || sent.rewards->empty()) return false;
        const REWARD_TYPE kind = sent.rewards->front()->reward;
        return REWARD_TYPE::SELECT_ITEM_SWORD <= kind && kind <= REWARD_TYPE::SELECT_GRINDER;
    };
    std::vector<int64_t> others;
    for (auto& [id, sent] : *player.mailInfos)
        if (!isScroll(*sent)) others.push_back(id);
    for (int64_t id : others) player.mailInfos->remove(id);
    ASSERT_EQ(player.mailInfos->size(), 2u);
    const auto items = player.newItemInfo->size(), stones = player.GrinderInfos->size();

    MailScript& mails = open<MailScript>("MailPanel");
    for (size_t left : {1, 0}) {
        tap(*mails.rows->rowAt(0)->find("Take"));
        wait(1);
        Object* panel = findObject("SelectEquipmentScrollScript");
        const bool isItem = panel && panel->isActive();
        if (!isItem) panel = findObject("SelectGrinderScrollScript");
        ASSERT_TRUE(panel && panel->isActive()) << device.complaints();
        tap(*panel->find("SetATK"));
        if (isItem) tap(*panel->find("AtkPercent"));
        tap(*panel->find("Take"));
        wait(3);
        EXPECT_EQ(player.mailInfos->size(), left);
        EXPECT_EQ(mails.slotList.size(), left);
    }
    EXPECT_EQ(player.newItemInfo->size(), items + 1);
    EXPECT_EQ(player.GrinderInfos->size(), stones + 1);
}

TEST_F(Scroll, GivesTheChosenItem) {
    const auto sent = mail({{REWARD_TYPE::SELECT_ITEM_RING, "5", "Legend"}, {REWARD_TYPE::GOLD, "100"}});
    const int gold = player.userinfo->gold;
    const auto owned = player.newItemInfo->size();
    open<SelectEquipmentScrollScript>("SelectEquipmentScrollScript", sent);
    EXPECT_EQ(take(), "Text_SelectEquipmentScroll_SelectSetMessage");
    tap(part("SetHP"));
    EXPECT_EQ(take(), "Text_SelectEquipmentScroll_SelectStatMessage");
    tap(part("SetATK"));
    tap(part("AtkPercent"));
    EXPECT_EQ(take(), localized("Text_SelectEquipmentScroll_ConfirmMessage_Main", localized("Text_Inv_ItemSet_SetATK"),
                                localized("Text_Item_ITEMSTAT_AtkPercent"), 4));
    ASSERT_EQ(player.newItemInfo->size(), owned + 1);
    const NewItemInformation& item = *std::prev(player.newItemInfo->end())->second;
    EXPECT_EQ(std::tuple(item.itemType, item.set_type, item.main_stat, item.grade, item.star_rate),
              std::tuple(ITEM_TYPE::RING, ITEM_SET::SetATK, ITEM_STAT::AtkPercent, ITEM_GRADE::LEGEND, 5));
    EXPECT_EQ(player.userinfo->gold, gold + 100);
    EXPECT_FALSE(player.mailInfos->contains(sent->id));
}

TEST_F(Scroll, GivesTheChosenGrinder) {
    const auto owned = player.GrinderInfos->size();
    open<SelectGrinderScrollScript>("SelectGrinderScrollScript", mail({{REWARD_TYPE::SELECT_GRINDER, "heroic"}}));
    EXPECT_EQ(take(), "Text_SelectGrinderScroll_SelectSetMessage");
    tap(part("SetDEF"));
    take();
    ASSERT_EQ(player.GrinderInfos->size(), owned + 1);
    const GrinderInformation& stone = *std::prev(player.GrinderInfos->end())->second;
    EXPECT_EQ(std::pair(stone.SetType(), stone.Grade()), std::pair(ITEM_SET::SetDEF, ITEM_GRADE::HEROIC));
}
