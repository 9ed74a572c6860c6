#include "client/heroes/HeroInventoryDoc.h"
#include "client/heroes/HeroSlot.h"
#include "client/lobby/MyInfoPopup.h"
#include "client/records/CharacterInformation.h"
#include "tests/client/emulation/RealScreen.h"

using namespace game;

TEST_F(RealScreen, LetsThePlayerChooseWhoStandsForHim) {
    MyInfoPopup& info = open<MyInfoPopup>("MyInfoPanel");
    tap(part("Change"));
    wait(0.5);
    HeroSlot* other = nullptr;
    for (auto& entry : info.heroInv_doc->heroInfos) {
        HeroSlot* card = info.heroInv_doc->GetViewSlot(entry->key());
        if (card && card->UID != player.userinfo->leaderHeroID) other = card;
        if (other) break;
    }
    ASSERT_TRUE(other);
    const int64_t chosen = other->UID;
    tap(other->object());
    tap(part("Done"));
    wait(1);
    EXPECT_EQ(player.userinfo->leaderHeroID, chosen);
    EXPECT_EQ(info.heroSlot->UID, chosen);
    ASSERT_EQ(boxes.shown.size(), 1u);
    EXPECT_EQ(boxes.shown[0].text, "Text_MyInfo_ChangeLeader_Success");
}
