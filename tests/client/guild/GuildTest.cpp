#include <algorithm>

#include "client/data/Guild.h"
#include "client/data/Shop.h"
#include "client/guild/GuildForumScript.h"
#include "client/guild/GuildForumSlot.h"
#include "client/guild/GuildHistorySlot.h"
#include "client/guild/GuildInfoSlot.h"
#include "client/guild/GuildMemberSlot.h"
#include "client/guild/GuildPopupInfoScript.h"
#include "client/guild/GuildPopupInfoSlot.h"
#include "client/guild/GuildScript.h"
#include "client/guild/GuildShopBuyPopupScript.h"
#include "client/guild/GuildShopScript.h"
#include "client/guild/GuildShopSlotScript.h"
#include "client/guild/war/GuildWarLobbyScript.h"
#include "client/items/CommonRewardPopup.h"
#include "client/model/requests/GuildRequests.h"
#include "client/records/CharacterInformation.h"
#include "client/records/GuildInfo.h"
#include "client/records/ShopRecords.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/ProgressBar.h"
#include "engine/widgets/RowList.h"
#include "engine/widgets/TextInput.h"
#include "engine/widgets/Toggle.h"
#include "tests/client/emulation/RealScreen.h"

using namespace game;

namespace {

struct Guild : RealScreen {
    GuildScript& hub = open<GuildScript>("Guild");

    Object& inHub(std::string_view name) { return found(hub.object(), name); }
    static Object& found(Object& where, std::string_view name) {
        Object* object = where.find(name);
        if (!object) throw Error("There is no visible " + std::string(name));
        return *object;
    }
    void press(Object& object) {
        tap(object);
        wait(1);
    }
    void press(std::string_view name) { press(inHub(name)); }
    void write(std::string_view field, const std::string& text) { inHub(field).component<TextInput>()->set(text); }
    // Scrolls to the first row for which the test holds, and returns it.
    template <class Slot, class Test>
    static Slot& row(const Ref<RowList>& rows, Test test) {
        for (int i = 0; i < rows->count(); i++) {
            rows->scrollTo(i);
            wait(0.1);
            Object* object = rows->rowAt(i);
            if (Slot* slot = object ? object->component<Slot>() : nullptr; slot && test(*slot)) return *slot;
        }
        throw Error("No row fits");
    }
    std::string lastBox() const { return boxes.shown.empty() ? "" : boxes.shown.back().text; }
    int64_t guildId() const { return player.userinfo->guildId; }

    void join() {
        GuildInfoSlot& open =
            row<GuildInfoSlot>(hub.recommendViewGrid, [](auto& slot) { return slot.Data->join_free; });
        press(found(open.object(), "Join"));
    }
    void foundGuild(const std::string& name) {
        press("Found");
        write("NewName", name);
        press(found(inHub("Founding"), "Found"));
    }
};

} // namespace

TEST_F(Guild, IsFoundAndAskedAndLeft) {
    ASSERT_TRUE(hub.NonGuildObj->isShown());
    const GuildInfoSlot& careful =
        row<GuildInfoSlot>(hub.recommendViewGrid, [](auto& slot) { return !slot.Data->join_free; });
    const auto wanted = careful.Data;
    write("Wanted", wanted->name);
    press("Find");
    ASSERT_EQ(hub.recommendViewGrid->count(), 1);
    press(found(*hub.recommendViewGrid->rowAt(0), "Join"));
    EXPECT_EQ(lastBox(), "Text_SuccessRequestGuild");
    EXPECT_EQ(guildId(), 0);
    press("Asked");
    ASSERT_EQ(hub.recommendViewGrid->count(), 1);
    press(found(*hub.recommendViewGrid->rowAt(0), "TakeBack"));
    EXPECT_EQ(hub.recommendViewGrid->count(), 0);

    press("Finding");
    join();
    EXPECT_NE(guildId(), 0);
    EXPECT_TRUE(hub.GuildObj->isShown());
    EXPECT_FALSE(hub.managerMenu[0]->isShown());
    press("MembersTab");
    press("Leave");
    EXPECT_EQ(guildId(), 0);
    EXPECT_TRUE(hub.NonGuildObj->isShown());
}

TEST_F(Guild, ClosesItsHallToWhomItSendsAway) {
    join();
    const Ref<Object> hall(hub.object());
    player.userinfo->guildId = 0; // answers of the server can change this at any time
    wait(1);
    EXPECT_EQ(lastBox(), "Text_Guild_SentAway");
    EXPECT_FALSE(hall && hall->isShown());
}

TEST_F(Guild, SendsNobodyAwayWhoLogsOut) {
    join();
    const size_t boxesBefore = boxes.shown.size();
    player.ClearWorldInfo_Logout(); // the player logs out in the settings, while the hall is open
    wait(0.5);
    EXPECT_EQ(boxes.shown.size(), boxesBefore) << lastBox();
}

TEST_F(Guild, OpensItsHallAsSoonAsItLetsThePlayerIn) {
    for (int tries = 0; tries < 10 && guildId() == 0; tries++) {
        press(
            found(row<GuildInfoSlot>(hub.recommendViewGrid, [](auto& slot) { return !slot.Data->join_free; }).object(),
                  "Join"));
        EXPECT_EQ(lastBox(), "Text_SuccessRequestGuild");
        EXPECT_TRUE(hub.NonGuildObj->isShown());
        DateTime::advanceClock(TimeSpan::minutes(5));
        wait(1);
    }
    EXPECT_EQ(lastBox(), "Text_Guild_Welcome");
    EXPECT_FALSE(hub.NonGuildObj->isShown());
    EXPECT_EQ(hub.MY_GUILD_INFO()->id, guildId());
}

TEST_F(Guild, GreetsNobodyWhomItCannotBeAskedFor) {
    player.userinfo->guildId = 999; // the server knows no guild 999
    wait(2);
    const size_t told = boxes.shown.size();
    wait(2);
    EXPECT_EQ(boxes.shown.size(), told) << lastBox();
    EXPECT_TRUE(hub.NonGuildObj->isShown());
}

TEST_F(Guild, ShowsTheNextSeasonOfItsWarsFromMidnightOn) {
    Localization::merge("key,English\nText_GuildWar_SeasonDateInfo,{0}/{1} {2}/{3}\n");
    join();
    const auto& war = open<GuildWarLobbyScript>("GuildWarLobby");
    DateTime::setClock(DateTime(2027, 1, 10, 23, 59));
    wait(0.5);
    EXPECT_EQ(war.SeasonDateLabel->text, "12/14 1/10");
    DateTime::advanceClock(TimeSpan::minutes(1));
    wait(0.5);
    EXPECT_EQ(war.SeasonDateLabel->text, "1/11 2/7");
}

TEST_F(Guild, PaysWhatItsMembersEarn) {
    join();
    const int came = hub.MY_GUILD_INFO()->checkCount;
    press("Sign");
    EXPECT_EQ(hub.MY_GUILD_INFO()->checkCount, came + 1);
    EXPECT_FALSE(hub.myEntry->AttendanceButton->isShown()) << "once a day";

    press("WorkTab");
    const int gold = player.userinfo->gold;
    press("WeekReward");
    const int paid = player.userinfo->gold;
    EXPECT_GT(paid, gold);
    for (auto* popup : root->allBelow<CommonRewardPopup>()) popup->OnConfirm();
    hub.OnGuildContritubion();
    wait(1);
    press("WeekReward");
    EXPECT_EQ(player.userinfo->gold, paid) << "paid once";
    EXPECT_EQ(lastBox(), "Text_GuildContributionReward_NotYet");

    player.userinfo->world_buff.reset();
    press("Blessing");
    const auto& buffs = *player.userinfo->world_buff;
    EXPECT_EQ(buffs.at(WORLD_BUFF_TYPE::GUILD_GOLD)->buff_val, 100 * hub.MY_GUILD_INFO()->level);
    EXPECT_FALSE(hub.getBuffOn->isShown());
}

TEST_F(Guild, ListensToItsMaster) {
    TextInput& field = World::make("Name").add<TextInput>();
    for (const char* name :
         {"abc", "abcdefghi", "ab cd", "   ", "\u200B\u200B\u200B\u200B", "\u3164\u3164\u3164\u3164"}) {
        hub.createFormObj->show();
        field.set(name);
        hub.OnCreateGuild(&field);
        wait(0.5);
        EXPECT_EQ(lastBox(), "Text_NotAllowGuildName") << name;
    }
    hub.createFormObj->hide();
    const int gold = player.userinfo->gold;
    foundGuild("\xEA\xB1\xB0\xEC\x9C\x84\xEA\xB8\xB0\xEC\x82\xAC"); // four Korean letters
    ASSERT_NE(guildId(), 0);
    EXPECT_EQ(player.userinfo->gold, gold - 100000);

    press("RequestsTab");
    EXPECT_TRUE(hub.guildJoinTypeToggle->isOn());
    press(hub.guildJoinTypeToggle->object());
    EXPECT_FALSE(hub.MY_GUILD_INFO()->join_free);
    EXPECT_EQ(hub.manageViewGrid->count(), 0);
    DateTime::advanceClock(TimeSpan::minutes(31)); // time for other players to ask for admission
    wait(2);
    const int applicants = hub.manageViewGrid->count();
    ASSERT_GT(applicants, 2);
    press(found(*hub.manageViewGrid->rowAt(0), "LetIn"));
    press(found(*hub.manageViewGrid->rowAt(0), "TurnAway"));
    EXPECT_EQ(hub.manageViewGrid->count(), applicants - 2);

    press("ManageTab");
    EXPECT_EQ(hub.manageViewGrid->count(), 2);
    auto other = [&]() -> GuildMemberSlot& {
        return row<GuildMemberSlot>(hub.manageViewGrid,
                                    [&](auto& slot) { return slot.GuildMember()->pzguid != player.userinfo->pzguid; });
    };
    hub.OnDeleteGuild();
    wait(0.5);
    EXPECT_EQ(lastBox(), "Text_CantDeleteGuild");
    press(found(other().object(), "Entrust"));
    EXPECT_FALSE(hub.managerMenu[0]->isShown());
    EXPECT_TRUE(hub.group_info->isShown());
    hub.OnGuildNoticePopup();
    EXPECT_EQ(lastBox(), "Text_NotGuildManager");
}

TEST_F(Guild, ShowsOnlyTheTabThatIsOn) {
    join();
    auto choose = [&](std::string_view tab) { inHub(tab).component<Toggle>()->set(true); };
    choose("ChronicleTab");
    choose("WorkTab");
    choose("HallTab"); // all three answers arrive later
    wait(1);
    EXPECT_TRUE(hub.group_info->isShown());
    EXPECT_FALSE(hub.group_histroy->isShown() || hub.group_contribution->isShown());
}

TEST_F(Guild, SendsNothingWhileItsBooksAreClosed) {
    DateTime::setClock(DateTime(2026, 12, 23, 4));
    join();
    player.guildContribInspectionStartDate = DateTime(2026, 12, 23, 4, 5);
    player.guildContribInspectionEndDate = DateTime(2026, 12, 23, 4, 30);
    const int came = hub.MY_GUILD_INFO()->checkCount;
    const Ref<Object> hall = hub.object();
    DateTime::setClock(DateTime(2026, 12, 23, 4, 30));
    press("Sign");
    EXPECT_EQ(lastBox(), localized("Text_Guild_Contribution_InspectionTime", 4, 5, 4, 30));
    EXPECT_FALSE(hall && hall->isShown());
    EXPECT_EQ(device.ask(player.guild().GetGuildInfo(guildId()))->checkCount, came);
    DateTime::setClock({});
}

TEST_F(Guild, ListsAnyNumberOfMembersOnce) {
    foundGuild("Bakers");
    press("ManageTab");
    for (int count : {0, 1, 500}) {
        GuildScript::Members members(static_cast<size_t>(count), hub.MY_GUILD_INFO()->guild_members->front());
        hub.start(hub.RefreshGuildManage(members, false));
        hub.start(hub.RefreshGuildManage(members, false)); // a second press of the tab
        wait(0.5);
        EXPECT_EQ(hub.manageViewGrid->count(), count);
        EXPECT_LE(hub.manageViewGrid->builtRows(), 12);
        EXPECT_EQ(hub.noRequestLabel->isShown(), count == 0);
    }
    hub.start(hub.RefreshGuildManage(std::nullopt, false));
    wait(0.5);
    EXPECT_TRUE(hub.noRequestLabel->isShown());
}

// ---- The board ----

TEST_F(Guild, KeepsABoard) {
    join();
    GuildForumScript& board = open<GuildForumScript>("GuildForum");
    EXPECT_EQ(board.forumListTable->count(), 10);
    ASSERT_TRUE(board.moreShowBtn->isShown());
    board.OnMoreShowForum();
    board.OnMoreShowForum();
    wait(1);
    EXPECT_EQ(board.forumListTable->count(), 12) << "the same notes are not loaded twice";
    EXPECT_FALSE(board.moreShowBtn->isShown());

    struct {
        std::string text;
        const char* refusal;
    } const notes[] = {{"", "Text_PleaseInputPost"},
                       {"Hello", "Text_UserForum_InputLimit"},
                       {"\xEC\x95\x88\xEB\x85\x95", "Text_UserForum_InputLimit"},
                       {"Hello!", nullptr}};
    for (auto& note : notes) {
        boxes.shown.clear();
        board.CommentInput->set(note.text);
        tap(part("Pin"));
        wait(1);
        EXPECT_EQ(lastBox(), note.refusal ? note.refusal : "");
        EXPECT_EQ(board.CommentInput->text(), note.refusal ? note.text : "");
    }
    const auto* own = board.forumListTable->rowAt(0)->component<GuildForumSlot>();
    EXPECT_EQ(own->forumData->data.content, "Hello!");
    tap(found(own->object(), "Remove"));
    wait(1);
    EXPECT_NE(board.forumListTable->rowAt(0)->component<GuildForumSlot>()->forumData->data.content, "Hello!");
}

TEST_F(Guild, MarksUnreadNotesAlsoFurtherDownOnTheBoard) {
    join();
    GuildForumScript& board = open<GuildForumScript>("GuildForum");
    board.OnMoreShowForum();
    wait(1);
    board.forumListTable->scrollTo(11);
    wait(0.5);
    EXPECT_TRUE(board.forumListTable->rowAt(11)->component<GuildForumSlot>()->forumData->isNew);
}

// ---- The shop ----

TEST_F(Guild, SellsForItsCoins) {
    join();
    press("ShopSign");
    const int points = player.userinfo->guildPoint;
    const size_t mails = player.mailInfos->size();
    auto product = [&](PRODUCT_TYPE type) -> GuildShopSlotScript& {
        return row<GuildShopSlotScript>(hub.guildShopScript->grid,
                                        [type](auto& slot) { return slot.productData->productType == type; });
    };
    const int price = guildPrice(*product(PRODUCT_TYPE::GUILD_RANDOM_BOX).productData);
    press(found(product(PRODUCT_TYPE::GUILD_RANDOM_BOX).object(), "Buy"));
    hub.guildShopScript->buyPopup->OnBuy();
    hub.guildShopScript->buyPopup->OnBuy(); // a second press, before the answer
    wait(2);
    EXPECT_EQ(player.userinfo->guildPoint, points - price);
    EXPECT_EQ(player.mailInfos->size(), mails + 1);
    EXPECT_EQ(guildPrice(*product(PRODUCT_TYPE::GUILD_RANDOM_BOX).productData), 2 * price);
}

TEST_F(Guild, SaysWhyNothingIsSold) {
    struct {
        int points, period;
        std::optional<BuyGoodsInfo> bought;
        const char* why;
    } const cases[] = {{99, 0, {}, "Text_Guild_Point_Enough"},
                       {100, 0, {}, ""},
                       {100, 30, BuyGoodsInfo{false, 1}, "Text_CantBuyPackageMonthly"},
                       {100, 7, BuyGoodsInfo{false, 1}, "Text_CantBuyPackageWeekly"},
                       {100, 1, BuyGoodsInfo{false, 1}, ""},
                       {100, 7, BuyGoodsInfo{true, 3}, ""}};
    for (auto& given : cases) {
        CProductData product;
        product.productType = PRODUCT_TYPE::GUILD_SILVER_BOX;
        product.priceValue1 = 100;
        product.buyLimitPeriod = given.period;
        player.userinfo->guildPoint = given.points;
        player.limitedGoodsInformation.clear();
        if (given.bought) player.limitedGoodsInformation.set(product.productType, make<BuyGoodsInfo>(*given.bought));
        EXPECT_EQ(whyNotBuyFromGuild(product), given.why) << given.points << " points, " << given.period << " days";
    }
}

// ---- Slots ----

TEST_F(Guild, ShowsHowFarALevelIs) {
    struct {
        int level, exp;
        std::string text;
        float share;
        bool canGrow, cannotGrow;
    } const cases[] = {{1, 350, "350/1000", 0.35f, false, true},
                       {1, 1000, "1000/1000", 1, true, false},
                       {10, 0, "MAX", 1, false, false}}; // the highest level
    GuildInfoSlot& slot = *hub.myGuildContributionInfo;
    for (auto& given : cases) {
        auto guild = make<GuildInfo>();
        guild->level = given.level;
        guild->exp = given.exp;
        slot.Initialize(guild, false);
        EXPECT_EQ(slot.guildEXPLabel->text, given.text);
        EXPECT_FLOAT_EQ(slot.guildEXPSlider->value(), given.share);
        EXPECT_EQ(slot.guildLevelUpButtonOn->isShown(), given.canGrow);
        EXPECT_EQ(slot.guildLevelUpButtonOff->isShown(), given.cannotGrow);
    }
}

TEST_F(Guild, TellsTheAgeOfAnEvent) {
    Localization::merge(
        "Key,English\nText_Days,{0} {1}\nText_Hours,{0} {1}\nText_Minutes,{0} {1}\nText_Seconds,{0} {1}\n"
        "Text_TimeParts,{0} {1}\nText_LastPlayTime,[{0}]\n");
    struct {
        int days, hours, minutes, seconds;
        const char* text;
    } const cases[] = {{2, 3, 0, 9, "[2 days 3 hours]"},
                       {1, 0, 0, 30, "[1 days]"},
                       {0, 1, 0, 0, "[1 hours]"},
                       {0, 0, 5, 7, "[5 minutes 7 seconds]"},
                       {0, 0, 0, 0, ""}};
    GuildHistorySlot& slot = World::make("Row").add<GuildHistorySlot>();
    Label& label = World::make("Age").add<Label>();
    slot.TimeLabel = label;
    DateTime::setClock(DateTime(2026, 12, 23, 12));
    for (auto& given : cases) {
        auto entry = make<GuildHistory>();
        entry->date = UserDataManager::Now() - (TimeSpan::hours(24 * given.days + given.hours) +
                                                TimeSpan::seconds(60 * given.minutes + given.seconds));
        slot.Initialize(entry);
        EXPECT_EQ(label.text, given.text);
    }
    DateTime::setClock({});
}

TEST_F(Guild, OffersTablesAndEmblems) {
    foundGuild("Bakers");
    hub.OpenAttendRewardInfo();
    GuildPopupInfoScript& tables = *hub.guildPopupInfoScript;
    EXPECT_FALSE(tables.prevPageButton->isShown());
    for (int level = 1; level < 10; level++) tables.OnNextPage();
    EXPECT_FALSE(tables.nextPageButton->isShown());
    EXPECT_TRUE(tables.prevPageButton->isShown());
    hub.OpenBuffListInfo();
    tables.buffViewGrid->scrollTo(6);
    wait(0.2);
    EXPECT_EQ(tables.buffViewGrid->rowAt(6)->component<GuildPopupInfoSlot>()->rewardValue01->text, "+ 7%");
    hub.OpenContributionRankRewardInfo();
    wait(0.2);
    const auto first = tables.contributionRankRewardViewGrid->rowAt(0)->component<GuildPopupInfoSlot>();
    EXPECT_TRUE(first->rankIcons[0]->isShown());
    EXPECT_EQ(first->CountLabel->object().isActive() ? first->CountLabel->text : "", "Text_GuildContribution_Ranking");

    hub.OpenChangeGuildMark();
    wait(0.2);
    boxes.shown.clear();
    hub.OnChangeGuildMark();
    wait(0.5);
    EXPECT_EQ(lastBox(), "Text_GuildMark_NotChosen") << "nothing is sold before an emblem is chosen";
    auto choice = [&](int i) { return tables.guildMarkViewGrid->rowAt(i)->component<GuildPopupInfoSlot>(); };
    press(choice(1)->object());
    press(choice(3)->object());
    EXPECT_FALSE(choice(1)->selectedMark->isShown());
    EXPECT_TRUE(choice(3)->selectedMark->isShown());

    tables.OnClose();
    hub.OpenChangeGuildMark();
    wait(0.5);
    EXPECT_FALSE(choice(3)->selectedMark->isShown());
    boxes.shown.clear();
    hub.OnChangeGuildMark();
    wait(0.5);
    EXPECT_EQ(lastBox(), "Text_GuildMark_NotChosen") << "the choice of the last visit is forgotten";
    press(choice(3)->object());
    player.userinfo->gold = 49999;
    hub.OnChangeGuildMark();
    wait(0.5);
    EXPECT_EQ(lastBox(), "Text_NotEnoughGold");
    player.userinfo->gold = 50000;
    hub.OnChangeGuildMark();
    wait(1);
    EXPECT_EQ(player.userinfo->gold, 0);
    EXPECT_EQ(hub.MY_GUILD_INFO()->emblem, choice(3)->MARK_DATA->id);
}
