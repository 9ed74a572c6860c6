// Lists that only developers open.
#include "client/check/PlainLists.h"

#include <set>

#include "client/heroes/CharacterSlot.h"
#include "client/heroes/older/HeroInventory.h"
#include "client/records/SocialRecords.h"
#include "client/records/UserInfo.h"
#include "client/social/MailSlot.h"
#include "engine/widgets/Label.h"
#include "tests/client/emulation/RealScreen.h"

using namespace game;

TEST_F(RealScreen, ListsEachMailOnce) {
    auto& lists = open<PlainLists>("MailTitles");
    for (int fill = 0; fill < 2; fill++) {
        std::multiset<std::string> shown, sent;
        for (MailSlot* line : lists.object().allBelow<MailSlot>()) shown.insert(line->title->text);
        for (auto& [id, mail] : *player.mailInfos) sent.insert(MailSlot::ConvertTitleToString(*mail));
        EXPECT_EQ(shown, sent);
        player.mailInfos->remove(player.mailInfos->begin()->first);
        lists.Initialize();
        wait(0.1);
    }
}

TEST_F(RealScreen, ChoosesTheLeaderInThePlainList) {
    Object& list = OpenScreen<HeroInventory>()->object();
    wait(0.5);
    tap(*list.find("Leader"));
    Object& second = *list.find("Hero01");
    const int64_t id = second.component<CharacterSlot>()->ID;
    ASSERT_NE(player.userinfo->leaderHeroID, id);
    tap(*second.find("Arrow"));
    wait(1);
    EXPECT_EQ(player.userinfo->leaderHeroID, id);
    EXPECT_TRUE(list.find("Hero01")->find("Champion")->isShown());
    EXPECT_FALSE(list.find("Hero00")->find("Champion")->isShown());
}
