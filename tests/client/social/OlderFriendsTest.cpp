// The older panel of friends, which only the developers' console opens.
#include "client/model/requests/SocialRequests.h"
#include "client/records/FriendInformation.h"
#include "client/social/FriendScript.h"
#include "client/social/FriendSlot.h"
#include "engine/widgets/Toggle.h"
#include "tests/client/emulation/RealScreen.h"

using namespace game;

namespace {

struct OlderFriends : RealScreen {
    FriendScript& screen = *OpenScreen<FriendScript>("OlderFriends");

    OlderFriends() { wait(0.5); }
    ~OlderFriends() override { UserDataManagerStandalone::latency = nullptr; }
    Object& part(const char* name) { return *screen.object().find(name); }
    std::vector<FriendSlot*> lines(const char* list) { return part(list).allBelow<FriendSlot>(); }
};

Task<> answerLate() { co_await seconds(2); }

TEST_F(OlderFriends, StayOnTheirOwnTab) {
    EXPECT_EQ(lines("MyFriends").size(), 50);
    UserDataManagerStandalone::latency = answerLate;
    screen.RefreshGameFriendList();
    UserDataManagerStandalone::latency = nullptr;
    part("Others").component<Toggle>()->set(true); // the answer with the friends arrives after the lists of this tab
    wait(3);
    EXPECT_EQ(lines("RecommendListPanel").size(), 10);
    EXPECT_EQ(lines("Asking").size(), 6);
}

int refusals = 0;
Task<> answerOrRefuse() {
    if (refusals-- > 0) throw Error("refused");
    co_return;
}

TEST_F(OlderFriends, AreToldOfRequestsThatWereReallyWithdrawn) {
    const auto strangers = device.ask(player.social().GetRecommendFriendList());
    for (auto& one : *strangers) device.ask(player.social().RequestAddFriend(one->pzguid)); // some accept at once
    part("Others").component<Toggle>()->set(true);
    wait(1);
    tap(part("Sent"));
    wait(1);
    const size_t waiting = lines("Asked").size();
    ASSERT_GT(waiting, 0);
    UserDataManagerStandalone::latency = answerOrRefuse;
    for (const bool isRefused : {true, false}) {
        refusals = isRefused;
        tap(*lines("Asked")[0]->object().find("Withdraw"));
        wait(1);
        EXPECT_EQ(lines("Asked").size(), waiting - !isRefused);
        EXPECT_EQ(boxes.shown.size(), !isRefused);
    }
}

} // namespace
