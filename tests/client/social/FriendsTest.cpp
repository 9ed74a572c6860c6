#include <algorithm>

#include "client/heroes/HeroSlot.h"
#include "client/model/Friends.h"
#include "client/model/requests/SocialRequests.h"
#include "client/records/CharacterInformation.h"
#include "client/records/FriendInformation.h"
#include "client/social/FriendInfoScript.h"
#include "client/social/UserInfoPopup.h"
#include "client/social/UserInfoSlot.h"
#include "client/ui/Screens.h"
#include "engine/base/Format.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/RowList.h"
#include "engine/widgets/TextInput.h"
#include "engine/widgets/Toggle.h"
#include "tests/client/emulation/RealScreen.h"

using namespace game;

namespace {

using Screen = FriendInfoScript;

struct FriendsScreen : RealScreen {
    Screen& screen = open<Screen>("Friends");

    std::string ids() const {
        std::vector<std::string> ids;
        for (auto& player : screen.slotData) ids.push_back(std::to_string(player->pzguid));
        return joined(ids, " ");
    }
    Object& button(const std::string& name, int row = 0) { return *screen.rows->rowAt(row)->find(name); }
    std::string text(const std::string& label) { return part(label).component<Label>()->text; }
};

TEST(FriendRecord, TellsWhenAPlayerWasSeenLast) {
    DateTime::setClock(DateTime(2024, 5, 10, 12));
    const struct {
        TimeSpan ago;
        const char* text;
    } cases[] = {{TimeSpan(), ""},
                 {TimeSpan::days(-1), ""}, // later than now
                 {TimeSpan::days(1) + TimeSpan::hours(1.0 / 120), "1 days"},
                 {TimeSpan::hours(2) + TimeSpan::hours(5.0 / 3600), "2 hours"},
                 {TimeSpan::hours(45.0 / 3600), "45 seconds"},
                 {TimeSpan::hours(51.5), "2 days 3 hours 30 minutes"}};
    Localization::merge(
        "KEY,English\nText_Days,{0} {1}\nText_Hours,{0} {1}\nText_Minutes,{0} {1}\nText_Seconds,{0} {1}\n"
        "Text_LastPlayTime,{0}\nText_TimeParts,{0} {1}\n");
    for (auto& [ago, text] : cases) {
        FriendInformation player;
        player.lastPlayTime = UserDataManager::Now() - ago;
        EXPECT_EQ(player.LastPlayTimeSpan(), text);
    }
    DateTime::setClock({});
}

TEST_F(FriendsScreen, SortsRowsAsThePlayerHasChosen) {
    const DateTime now = UserDataManager::Now();
    Screen::Friends players;
    for (auto& [id, level, hours, canBeSent] : {std::tuple(1, 30, 1, false), std::tuple(2, 30, 24, true),
                                                std::tuple(3, 12, 0, false), std::tuple(4, 30, 24, true)}) {
        auto player = make<FriendInformation>();
        player->pzguid = id;
        player->level = level;
        player->lastPlayTime = now.addHours(-hours);
        player->nextFriendshipSendableDate = canBeSent ? now : now.addHours(1);
        players.push_back(player);
    }
    const struct {
        const char *type, *down, *up;
    } cases[] = {{"DEFAULT", "1 4 2 3", "3 2 4 1"}, {"TIME", "3 1 4 2", "2 4 1 3"}, {"HONOR", "4 2 3 1", "1 3 2 4"}};
    for (auto& [type, down, up] : cases) {
        screen.RefreshFriends(players, Screen::FRIEND_MODE::MY_FRIEND);
        tap(part("Sort"));
        tap(part(std::string("Sort_") + type));
        EXPECT_EQ(ids(), down) << type;
        tap(part("Direction"));
        EXPECT_EQ(ids(), up) << type;
        tap(part("Direction"));
    }
}

TEST_F(FriendsScreen, ShowsTheListOfTheTabThatIsOn) {
    part("Found").component<Toggle>()->set(true);
    part("Asking").component<Toggle>()->set(true); // before the list of "Found" has arrived
    wait(1);
    EXPECT_EQ(ids(), "4444 3333 2222 5555 1111 6666");
    EXPECT_EQ(text("Amount"), "6/100");
    EXPECT_TRUE(button("Accept").isActive());
    EXPECT_FALSE(button("Duel").isActive());
}

static Task<> refuse() {
    co_await nextFrame();
    throw Error("refused");
}

TEST_F(FriendsScreen, SaysWhenAListCouldNotBeLoaded) {
    const Guard answersAgain([] { UserDataManagerStandalone::latency = {}; });
    const std::string why = localized("Text_Friend_NotLoaded");
    UserDataManagerStandalone::latency = refuse;
    tap(part("Asking"));
    wait(0.5);
    EXPECT_TRUE(screen.slotData.empty());
    EXPECT_EQ(text("Nobody"), why);
    EXPECT_TRUE(part("Nobody").isActive());

    UserDataManagerStandalone::latency = {};
    tap(part("Found"));
    wait(0.5);
    const std::string found = ids();
    UserDataManagerStandalone::latency = refuse;
    tap(part("Others"));
    wait(0.5);
    EXPECT_EQ(ids(), found);
    EXPECT_EQ(boxes.shown.back().text, "Text_Friend_NotLoaded");
}

TEST_F(FriendsScreen, SendsHeartsUntilThePlayerCanCarryNoMore) {
    player.userinfo->friendshipScore = 985;
    const auto first = screen.slotData[0];
    tap(button("Send"));
    wait(0.5);
    EXPECT_GT(first->nextFriendshipSendableDate, UserDataManager::Now());
    EXPECT_TRUE(button("Sent").isActive());
    EXPECT_EQ(text("Points"), "990/1000");
    tap(part("AllHearts"));
    wait(0.5);
    EXPECT_EQ(text("Points"), "1000/1000");
    tap(part("AllHearts"));
    EXPECT_EQ(boxes.shown.back().text, "Text_SendFail_Friendship");

    player.userinfo->friendshipScore = 0;
    DateTime::setClock(UserDataManager::Today().addDays(1)); // a new day begins while the screen is open
    wait(0.1);
    tap(button("Send"));
    wait(0.5);
    EXPECT_EQ(text("Points"), "5/1000");
    DateTime::setClock({});
}

TEST_F(FriendsScreen, AcceptsAllWhoAsk) {
    tap(part("Asking"));
    wait(0.5);
    gameRandom().seed(3); // with this seed, one of the players has no room for another friend
    tap(part("AcceptAll"));
    wait(2);
    ASSERT_EQ(screen.slotData.size(), 1) << "one of them has too many friends";
    tap(button("Refuse"));
    wait(2);
    EXPECT_TRUE(screen.slotData.empty());
    EXPECT_FALSE(player.hasNewFriendEvent);
    EXPECT_FALSE(screen.NewObject->isActive());
    EXPECT_EQ(player.friendInfos->size(), 55);
    EXPECT_GT(player.friendInfos->at(1111)->leaderInfo->star_rate, 0) << "his hero cannot be borrowed";
}

TEST_F(FriendsScreen, ADoubleClickRefusesOnePlayer) {
    tap(part("Asking"));
    wait(0.5);
    const size_t before = screen.slotData.size();
    const Vector2 refuse = Touches::screenRect(*button("Refuse").below<Area>()).centre();
    Input::tap(refuse);
    for (int frame = 0; frame < 120 && screen.slotData.size() == before; frame++) World::frame(1.0 / 60);
    Input::tap(refuse); // the next player has moved up to this place
    wait(2);
    EXPECT_EQ(screen.slotData.size(), before - 1);
}

TEST_F(FriendsScreen, ForgetsARequestAsSoonAsItIsAnswered) {
    for (int64_t stranger = 301; stranger <= 306; stranger++) // half of them accept at once
        device.run(player.social().RequestAddFriend(stranger));
    tap(part("Asked"));
    wait(0.5);
    ASSERT_FALSE(screen.slotData.empty());
    World::setPaused(true); // the window is minimised
    DateTime::advanceClock(TimeSpan::minutes(5));
    wait(0.5);
    EXPECT_NE(ids(), "");
    World::setPaused(false);
    wait(0.5);
    EXPECT_EQ(ids(), "");
    EXPECT_EQ(text("Amount"), "0/100");
    EXPECT_EQ(text("Nobody"), localized("Text_Friend_NotRequestSent"));
}

TEST_F(FriendsScreen, ForgetsARequestThatIsAnsweredOnThePlayersCard) {
    tap(part("Asking"));
    wait(0.5);
    const Shared<FriendInformation> first = screen.slotData.at(0);
    const size_t before = screen.slotData.size();
    auto& card = *OpenPopup("UserInfoPopup", first)->component<UserInfoPopup>();
    wait(0.5);
    card.OnAddFriend();
    wait(1);
    card.OnClose();
    wait(1);
    EXPECT_TRUE(isFriend(player, first->pzguid));
    EXPECT_EQ(screen.slotData.size(), before - 1);
    EXPECT_EQ(std::ranges::count(screen.slotData, first), 0);
}

TEST_F(FriendsScreen, LeavesStrangersAloneWhenTheyAreDropped) {
    screen.RefreshFriends({make<FriendInformation>()}, Screen::FRIEND_MODE::RECOMMEND);
    wait(0.1);
    tap(button("Drop"));
    wait(0.5);
    EXPECT_TRUE(screen.slotData.empty());
    EXPECT_TRUE(boxes.shown.empty());
    EXPECT_EQ(player.friendInfos->size(), 50);
}

TEST_F(FriendsScreen, AsksBeforeAFriendIsDeleted) {
    const int64_t id = screen.slotData[0]->pzguid;
    boxes.confirms = [](auto&) { return false; };
    tap(button("Leave"));
    wait(0.5);
    EXPECT_TRUE(player.friendInfos->contains(id));
    boxes.confirms = [](auto&) { return true; };
    tap(button("Leave"));
    wait(0.5);
    EXPECT_FALSE(player.friendInfos->contains(id));
    EXPECT_EQ(text("Amount"), "49/100");
}

TEST_F(FriendsScreen, FindsPlayersByName) {
    tap(part("Found"));
    wait(0.5);
    auto& field = *part("Field").component<TextInput>();
    const struct {
        std::string name;
        const char* answer;
    } cases[] = {{"", "Text_Friend_IsNullOrEmpty"}, {player.userinfo->username, "Text_Friend_MyNameErr"}};
    for (auto& [name, answer] : cases) {
        field.set(name);
        tap(part("Find"));
        EXPECT_EQ(boxes.shown.back().text, answer);
    }
    field.set("Ann");
    tap(part("Find"));
    wait(0.5);
    ASSERT_EQ(screen.slotData.size(), 1);
    tap(button("Befriend"));
    wait(0.5);
    EXPECT_TRUE(screen.slotData.empty());
}

// ---- Cards of players ----

TEST_F(RealScreen, ShowsPlayersToWhoeverHasNoFriends) {
    device.run(player.social().GetGameFriendList());
    player.friendInfos->clear();
    for (const bool isAsked : {true, false}) {
        player.hasNewFriendEvent = isAsked;
        Screen& screen = open<Screen>("Friends");
        wait(1);
        EXPECT_TRUE((isAsked ? screen.requestsReceivedBtn : screen.recommendFriendBtn)->isOn());
        EXPECT_FALSE(screen.slotData.empty());
    }
}

TEST_F(RealScreen, RefusesToBefriendThePlayerHimself) {
    UserInfoPopup& card =
        open<UserInfoPopup>("UserInfoPopup", "Name", "H001100_Knight_Red", 30, player.userinfo->pzguid, "");
    tap(part("Befriend"));
    wait(0.5);
    tap(part("Visit"));
    wait(0.5);
    ASSERT_EQ(boxes.shown.size(), 2);
    EXPECT_EQ(boxes.shown[0].text + " " + boxes.shown[1].text,
              "Text_Chat_Cant_RequestedAddFriend_Me Text_CantVisit_Own");
    card.Initialize("Other", "", 30, 77);
    tap(part("Befriend"));
    wait(0.5);
    EXPECT_EQ(boxes.shown.back().text, "Text_Chat_RequestedAddFriend");
    EXPECT_FALSE(card.bRequestAddFriend);
}

TEST_F(RealScreen, ShowsAStrangerWhoseCostumeIsUnknown) {
    const UserInfoSlot& card = open<UserInfoSlot>("UserInfoSlot", "Other", 80100, 99999, 30, 77, "");
    EXPECT_EQ(card.portrait->currentInfo->vnum, 80100);
    EXPECT_TRUE(part("Block").isActive());
    EXPECT_FALSE(part("Unblock").isActive());
    EXPECT_EQ(device.complaints(), "");
}

} // namespace
