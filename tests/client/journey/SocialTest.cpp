#include "client/emulation/UserDataManagerStandalone.h"
#include "client/model/Mails.h"
#include "client/model/UtilTime.h"
#include "client/presentation/UtilScene.h"
#include "client/records/FriendInformation.h"
#include "client/records/Party.h"
#include "client/records/RewardInfo.h"
#include "client/records/SocialRecords.h"
#include "client/records/UserInfo.h"
#include "client/social/FriendInfoScript.h"
#include "client/social/MailScript.h"
#include "client/social/chat/ChatScript.h"
#include "engine/core/Template.h"
#include "engine/store/Content.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Localized.h"
#include "engine/widgets/RowList.h"
#include "engine/widgets/TextInput.h"
#include "tests/client/journey/Journey.h"
#include "tests/client/journey/Readable.h"

namespace game {
namespace {

struct SocialJourney : testing::Test {
    Journey player;
    UserDataManager& user = *UserDataManager::Instance;

    static FriendInfoScript& friends() { return *WorldMapScript::Panel<FriendInfoScript>("Friends"); }
    void openFriends() {
        player.touch("Bottom/Friends");
        ASSERT_TRUE(player.until([] { return WorldMapScript::IsShown("Friends") && !friends().slotData.empty(); }));
    }
};

TEST_F(SocialJourney, SendsHeartsVisitsAFriendAndFightsHim) {
    openFriends();
    const int points = user.userinfo->friendshipScore;
    player.touch("Friends/Send");
    EXPECT_TRUE(player.until([&] { return user.userinfo->friendshipScore > points; }));

    player.touch("Friends/Row");
    player.touch("UserInfoPopup/Visit");
    ASSERT_TRUE(player.until([] { return WorldMapScript::bVisitOtherUserMode && Journey::isInLobby(); }));
    EXPECT_TRUE(user.friendInfos->contains(WorldMapScript::visitOtherUserNID));
    player.touch("Return");
    ASSERT_TRUE(player.until([] { return !WorldMapScript::bVisitOtherUserMode && Journey::isInLobby(); }));

    openFriends();
    player.touch("Friends/Duel");
    player.chooseHeroes();
    player.touch("PartySetupPanel/SetOut");
    player.arrive();
    player.fight();
    player.goHome();
}

TEST_F(SocialJourney, CanSetOutAgainAfterADuelThatCannotBegin) {
    auto& device = dynamic_cast<UserDataManagerStandalone&>(user);
    openFriends();
    for (auto& [id, one] : *user.friendInfos) *device.ArenaPartyOf(id) = Party();
    player.touch("Friends/Duel");
    player.chooseHeroes();
    for (int tries = 0; tries < 2; tries++) {
        player.touch("PartySetupPanel/SetOut");
        EXPECT_TRUE(player.until([] { return Journey::shown("MessagePopup"); })) << "nothing happens";
        EXPECT_TRUE(player.until([] { return !Journey::closeNotice() && !Journey::shown("MessagePopup"); }));
        World::run(60);
    }
}

// The test shows one of the longest times: 364 days, 23 hours and 59 minutes.
TEST_F(SocialJourney, HasRoomForTheTimeSinceSomethingHappened) {
    const auto folder = make<ContentFolder>("content"); // has the templates of all parts of screens
    content::add(folder);
    for (const char* spoken : {"English", "Korean", "Chinese"}) {
        changeLanguage(spoken);
        const std::string age =
            UtilFunctions::MakeExactTimeSpanString(UserDataManager::Now().addMinutes(-365 * 1440 + 1));
        for (auto& [source, name] : {std::pair("screens/guild/parts/ManagedMember", "Seen"),
                                     {"screens/guild/parts/VisitedMember", "Seen"},
                                     {"screens/guild/parts/WorkingMember", "Seen"},
                                     {"screens/guild/parts/HistoryRow", "Age"},
                                     {"screens/social/parts/KaKaoFriend", "Seen"},
                                     {"screens/social/parts/PlainFriend", "Seen"},
                                     {"screens/social/Friends", "Seen"}}) {
            Object& part = *loadTemplate(source);
            const auto* list = part.below<RowList>(Hidden::Include);
            Object& row = clone(list ? *part.find("Row") : part, *UtilFunctions::GetUIRoot());
            row.show();
            row.find(name)->component<Label>()->text = age;
            World::run(2);
            for (auto& fault : Readable::faults())
                if (fault.where->isBelow(row))
                    ADD_FAILURE() << source << ", " << spoken << ": \"" << fault.text << "\" " << fault.what;
            row.destroy();
        }
    }
    changeLanguage("English");
    content::remove(folder);
}

TEST_F(SocialJourney, LeavesNoChatOverTheStorysMap) {
    player.touch("Bar/Chat");
    ASSERT_TRUE(player.pressable("Chatting/Close"));
    player.touch("Bottom/SetOut");
    // Touches the chat while the map is still opening.
    Input::tap(Touches::screenRect(*player.pressable("Bar/Chat")->below<Area>()).centre());
    ASSERT_TRUE(player.until([] { return Journey::shown("WorldUI") && Journey::pressable("WorldUI/Back"); }));
    World::run(60);
    if (player.pressable("Chatting/Close")) pressBackKey();
    EXPECT_TRUE(player.shown("WorldUI") && !player.pressable("Chatting/Close"));
    pressBackKey();
    EXPECT_TRUE(player.until([] { return Journey::shown("Town") && !Journey::shown("WorldUI"); }));
}

TEST_F(SocialJourney, KeepsWhatNobodyHears) {
    player.touch("Bar/Chat");
    TextInput& line = *findObject("Chatting")->component<ChatScript>()->inputObject;
    for (int tries = 0; tries < 2; tries++) {
        line.set("Is anybody there?");
        player.touch("Chatting/Send");
        EXPECT_EQ(line.text(), "Is anybody there?");
    }
}

TEST_F(SocialJourney, EmptiesTheMailbox) {
    player.touch("Bar/Mail");
    const auto& box = *WorldMapScript::Panel<MailScript>("MailPanel");
    ASSERT_TRUE(player.until([&] { return !box.slotList.empty(); }));
    EXPECT_GE(user.mailInfos->size(), 98);
    int64_t gold = user.userinfo->gold;
    for (auto& [id, mail] : *user.mailInfos)
        for (auto& reward : mail->rewards.value_or(std::vector<Shared<RewardInfo>>()))
            if (reward->reward == REWARD_TYPE::GOLD) gold += std::stoi(reward->value0);

    const auto takeAll = [&] {
        player.touch("MailPanel/TakeAll");
        ASSERT_TRUE(player.until([&] { return !Journey::closeNotice() && !box.isReceiveAll; }));
    };
    takeAll();
    EXPECT_EQ(user.userinfo->gold, gold);
    constexpr size_t choices = 7; // letters that "TakeAll" leaves: five invitations, an item and a whetstone
    for (size_t letters = box.slotList.size(); letters > choices; letters--) {
        box.rows->scrollTo(5); // below the invitations, which come first
        player.touch("MailPanel/Delete");
    }
    EXPECT_TRUE(player.until([&] { return box.slotList.size() == choices; }));

    // The first two invitations bring a hero at once. For the third, the player chooses the hero's class, for the last
    // two the hero.
    const size_t heroes = user.charInfo->size();
    const std::vector<const char*> job = {"SummonJobScript/1_Melee", "SummonJobScript/Summon"},
                                   hero = {"SummonSelectScript/Candidate", "SummonSelectScript/Summon",
                                           "SummonSelectScript/Ok"};
    for (auto& choices : {std::vector<const char*>(), std::vector<const char*>(), job, hero, hero}) {
        const size_t left = box.slotList.size();
        box.rows->scrollToStart();
        World::run(30);
        tap(*box.rows->rowAt(0)->find("Take"));
        for (const char* choice : choices) player.touch(choice);
        player.touch("CriticalSummon/Close");
        ASSERT_TRUE(player.until([&] { return !box.isRecieving && box.slotList.size() == left - 1; }));
        World::run(30);
    }
    EXPECT_EQ(user.charInfo->size(), heroes + 5);
    player.touch("MailPanel/EMAIL_COMMUNITY");
    takeAll();
    EXPECT_EQ(user.userinfo->friendshipScore, 1000);
    player.touch("MailPanel/Close");
    EXPECT_TRUE(player.until([] { return !Journey::shown("MailPanel"); }));
}

} // namespace
} // namespace game
