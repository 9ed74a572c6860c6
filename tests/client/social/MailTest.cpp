#include <algorithm>

#include "client/data/Constants.h"
#include "client/items/RewardSlot.h"
#include "client/model/LobbyMenu.h"
#include "client/model/Mails.h"
#include "client/records/CharacterInformation.h"
#include "client/records/RewardInfo.h"
#include "client/social/MailReaderScript.h"
#include "client/social/MailScript.h"
#include "client/social/MailSlot.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/RowList.h"
#include "tests/client/emulation/RealScreen.h"

using namespace game;

namespace {

struct Mailbox : RealScreen {
    Mailbox() { player.mailInfos->clear(); }

    Shared<MailInformation> send(std::vector<RewardInfo> lines, double hours = 5) {
        std::vector<Shared<RewardInfo>> rewards;
        for (auto& line : lines) rewards.push_back(make<RewardInfo>(line));
        auto mail = player.CreateMail("Title", "", rewards);
        mail->ExpiredTS = UserDataManager::Now().addHours(hours);
        return player.mailInfos->set(mail->id, mail);
    }
    MailScript& openMails() { return open<MailScript>("MailPanel"); }
    Object& button(MailScript& screen, const char* name, int row = 0) { return *screen.rows->rowAt(row)->find(name); }
    // Closes the pop-ups that show what has arrived.
    void closeNotices() {
        for (int frame = 0; frame < 600; frame++) {
            for (const char* name : {"RewardPopup", "ItemPopup", "RunePopup", "EtcPopup", "LevelUpPanel"})
                if (Object* popup = findObject(name); popup && popup->isActive())
                    if (Object* close = popup->find(name == std::string_view("RewardPopup") ? "Ok" : "Close"))
                        tap(*close);
            World::frame(1.0 / 60);
        }
    }
};

TEST_F(Mailbox, ShowsWhoHasSigned) {
    Localization::merge(
        "KEY,English\nText_Mail_FromTheGame,The lantern post\nText_OK,Yes\nnickname,The lantern post\n");
    const struct {
        const char *sender, *shown;
    } cases[] = {{"Text_Mail_FromTheGame", "The lantern post"}, // the game signs with the key of a text
                 {"Text_OK", "Text_OK"}, // a player whose name is the key of a text
                 {"nickname", "nickname"},
                 {"[FF0000]Mira", "Mira"}};
    for (auto& [sender, shown] : cases) {
        const auto mail = send({});
        mail->sender_nickname = sender;
        EXPECT_EQ(MailSlot::SenderName(*mail), shown);
    }
}

TEST_F(Mailbox, KnowsWhichMailsAreNewAndOnWhichTab) {
    const RewardInfo heart{REWARD_TYPE::FRIENDSHIP, "10"}, gold{REWARD_TYPE::GOLD, "1"};
    const struct {
        std::vector<RewardInfo> rewards;
        int sender;
        bool isRead, isCommunity, isNew;
    } cases[] = {{{heart}, 1100, false, true, true},
                 {{heart}, 0, true, false, true}, // from the system
                 {{heart, gold}, 1100, true, false, true},
                 {{}, 1100, false, false, true},
                 {{}, 1100, true, false, false}};
    for (auto& [rewards, sender, isRead, isCommunity, isNew] : cases) {
        player.mailInfos->clear();
        auto mail = send(rewards);
        mail->leader_vnum = sender;
        mail->isRead = isRead;
        EXPECT_EQ(isCommunityMail(*mail), isCommunity);
        EXPECT_EQ(newMails(player, isCommunity), isNew);
        mail->ExpiredTS = UserDataManager::Now();
        EXPECT_FALSE(hasNewMail(player));
    }
}

TEST_F(Mailbox, TellsHowLongAMailStays) {
    Localization::merge(
        "KEY,English\nText_Mail_Days,{0}d\nText_Mail_Hours,{0}h\nText_Mail_Minutes,{0}m\nText_Mail_RemainTime,{0}{1}{2}"
        "\n");
    DateTime::setClock(DateTime(2024, 5, 10, 12));
    for (auto& [hours, text] : {std::pair(48 + 40 / 60.0, "2d"), std::pair(5.0, "5h1m"), std::pair(30 / 3600.0, "1m"),
                                std::pair(26.5, "1d2h")}) {
        MailInformation mail;
        mail.ExpiredTS = UserDataManager::Now().addHours(hours);
        EXPECT_EQ(MailSlot::RemainTimeText(mail), text);
    }
    DateTime::setClock({});
}

TEST_F(Mailbox, ReadsReceivesAndDeletesMails) {
    player.userinfo->gold = 0;
    const auto letter = send({}), gift = send({{REWARD_TYPE::GOLD, "500"}, {REWARD_TYPE::USER_EXP, "1"}});
    MailScript& screen = openMails();
    ASSERT_EQ(screen.slotList.size(), 2);
    EXPECT_TRUE(button(screen, "Delete").isActive() && !button(screen, "Take").isActive());
    tap(*screen.rows->rowAt(0));
    wait(0.5);
    EXPECT_TRUE(letter->isRead);
    tap(part("Letter").find("Plain") ? *screen.mailReaderScript->object().find("Delete") : part("Letter"));
    wait(0.5);
    ASSERT_EQ(screen.slotList.size(), 1);

    tap(*screen.rows->rowAt(0));
    wait(0.5);
    EXPECT_EQ(screen.mailReaderScript->RewardGrid->object().below<RewardSlot>()->rewardType, REWARD_TYPE::USER_EXP);
    EXPECT_EQ(gift->rewards->front()->reward, REWARD_TYPE::GOLD);
    tap(*screen.mailReaderScript->object().find("Take"));
    closeNotices();
    EXPECT_EQ(player.userinfo->gold, 500);
    EXPECT_TRUE(screen.slotList.empty());
    EXPECT_FALSE(screen.isRecieving);
    EXPECT_FALSE(player.bHasNewMailEvent);
}

TEST_F(Mailbox, TakesWhatFits) {
    player.userinfo->gold = Constants::USER_GOLD_MAX - 10;
    const RewardInfo hero{REWARD_TYPE::HERO, "1100", "2"};
    while (player.HeroSlotEmptyCount() > 2) player.CreateHero(1100, 1);
    const auto rich = send({{REWARD_TYPE::GOLD, "20"}});
    send({{REWARD_TYPE::GOLD, "30"}});
    send({{REWARD_TYPE::GOLD, "5"}, {REWARD_TYPE::GOLD, "5"}});
    for (int i = 0; i < 3; i++) send({hero});
    const auto scroll = send({{REWARD_TYPE::EVENT_SCROLL, "4"}});
    MailScript& screen = openMails();
    tap(part("TakeAll"));
    closeNotices();
    ASSERT_EQ(boxes.shown.size(), 1u);
    EXPECT_EQ(boxes.shown[0].text, localized("Text_Exceed_UserGold") + "\n" + localized("Text_HeroFull_Message"));
    EXPECT_EQ(screen.slotList.size(), 4); // two mails with too much gold, one with a hero too many, and the invitation
    EXPECT_TRUE(player.mailInfos->contains(rich->id) && player.mailInfos->contains(scroll->id));
    EXPECT_EQ(player.HeroSlotEmptyCount(), 0);

    tap(button(screen, "Take", 3)); // no room for another hero
    wait(0.5);
    EXPECT_EQ(boxes.shown.back().text, "Text_HeroFull_Message");
    EXPECT_FALSE(screen.isRecieving);
}

TEST_F(Mailbox, OffersOnlyGiftsThatAreStillThere) {
    send({{REWARD_TYPE::GOLD, "5"}})->gotReward = true;
    EXPECT_FALSE(openMails().takeAllButton->isEnabled());
    send({{REWARD_TYPE::EVENT_SCROLL, "4"}});
    MailScript& screen = openMails();
    ASSERT_TRUE(screen.takeAllButton->isEnabled());
    tap(part("TakeAll"));
    wait(0.5);
    ASSERT_EQ(boxes.shown.size(), 1u);
    EXPECT_EQ(boxes.shown[0].text, localized("Text_Mail_OneByOne"));
}

TEST_F(Mailbox, KeepsWhatOnlyANewerGameCanShow) {
    send({{REWARD_TYPE::HERO, "999900", "5"}})->leader_vnum = 999900;
    send({{REWARD_TYPE::GOLD, "5"}, {REWARD_TYPE::COSTUME, "999900"}});
    const auto gold = send({{REWARD_TYPE::GOLD, "5"}});
    MailScript& screen = openMails();
    ASSERT_EQ(screen.slotList.size(), 3);
    EXPECT_TRUE(button(screen, "Take", 2).isActive());
    tap(part("TakeAll"));
    closeNotices();
    ASSERT_EQ(boxes.shown.size(), 1u);
    EXPECT_EQ(boxes.shown[0].text, localized("Text_UpdateAPK"));
    EXPECT_EQ(screen.slotList.size(), 2);
    EXPECT_FALSE(player.mailInfos->contains(gold->id));
}

// If the player cannot carry more hearts, the message must give this reason.
TEST_F(Mailbox, SaysWhyHeartsStayInTheirLetters) {
    const struct {
        int owned;
        std::vector<const char*> letters;
        std::string said;
        size_t left;
    } cases[] = {{998, {"5", "5"}, "Text_GetFail_Friendship", 2},
                 {1000, {"5"}, "Text_GetFail_Friendship", 1},
                 {990,
                  {"20", "5"},
                  localized("Text_FriendShipScore_AllGet", 5) + "\n" + localized("Text_FriendShipScore_Rest"),
                  1},
                 {0, {"5", "5"}, localized("Text_FriendShipScore_AllGet", 10), 0}};
    for (auto& [owned, letters, said, left] : cases) {
        SCOPED_TRACE(owned);
        player.mailInfos->clear();
        for (const char* hearts : letters) send({{REWARD_TYPE::FRIENDSHIP, hearts}})->leader_vnum = 1100;
        player.userinfo->friendshipScore = owned;
        MailScript& screen = openMails();
        tap(part("EMAIL_COMMUNITY"));
        boxes.shown.clear();
        screen.OnMailReceiveAll();
        wait(1);
        ASSERT_EQ(boxes.shown.size(), 1u);
        EXPECT_EQ(boxes.shown[0].text, said);
        EXPECT_EQ(screen.slotList.size(), left);
    }
}

TEST_F(Mailbox, KeepsGiftsUntilTheVisitIsOver) {
    send({{REWARD_TYPE::GOLD, "5"}});
    MailScript& screen = openMails();
    LobbyMenu::bVisitOtherUserMode = true;
    tap(button(screen, "Take"));
    tap(part("TakeAll"));
    wait(0.5);
    LobbyMenu::bVisitOtherUserMode = false;
    EXPECT_EQ(screen.slotList.size(), 1);
    EXPECT_EQ(boxes.shown.size(), 2);
}

TEST_F(Mailbox, ALetterThatHasBeenEmptiedCannotBeTakenAgain) {
    player.userinfo->gold = 0;
    send({{REWARD_TYPE::GOLD, "500"}});
    MailScript& screen = openMails();
    tap(*screen.rows->rowAt(0));
    wait(0.5);
    const auto mail = screen.mailReaderScript->currentMailInfo;
    ASSERT_TRUE(mail);
    tap(part("TakeAll"));
    wait(3);
    ASSERT_TRUE(findObject("RewardPopup"));
    closeNotices();
    EXPECT_FALSE(screen.mailReaderScript->object().isActive());

    screen.OnMailReceive(mail); // takes the mail again, as another device could
    wait(3);
    EXPECT_FALSE(findObject("RewardPopup")) << "it tells about gold that never arrives";
    EXPECT_EQ(player.userinfo->gold, 500);
}

// There can be dozens of heroes, so everything else is shown before them.
TEST_F(Mailbox, TellsAboutHeroesBehindAllElse) {
    send({{REWARD_TYPE::HERO, "80100", "3"}, {REWARD_TYPE::GOLD, "500"}});
    openMails();
    tap(part("TakeAll"));
    wait(3);
    const Object* popup = findObject("RewardPopup");
    ASSERT_TRUE(popup);
    const auto cards = popup->allBelow<RewardSlot>();
    ASSERT_EQ(cards.size(), 2u);
    EXPECT_EQ(cards[0]->rewardType, REWARD_TYPE::GOLD);
    closeNotices();
}

TEST_F(Mailbox, AnotherTabClosesTheLetter) {
    send({});
    MailScript& screen = openMails();
    tap(*screen.rows->rowAt(0));
    wait(0.5);
    EXPECT_TRUE(screen.mailReaderScript->object().isActive());
    tap(part("EMAIL_COMMUNITY"));
    wait(0.5);
    EXPECT_FALSE(screen.mailReaderScript->object().isActive());
}

TEST_F(Mailbox, ForgetsMailsThatExpireMeanwhile) {
    send({}, 2.0 / 3600);
    send({});
    MailScript& screen = openMails();
    tap(*screen.rows->rowAt(0));
    DateTime::setClock(DateTime::localNow().addSeconds(5));
    wait(1);
    EXPECT_EQ(screen.slotList.size(), 1);
    EXPECT_FALSE(screen.mailReaderScript->object().isActive());
    DateTime::setClock({});
}

} // namespace
