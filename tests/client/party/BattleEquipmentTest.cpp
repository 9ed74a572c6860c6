#include "client/heroes/HeroInventoryDoc.h"
#include "client/heroes/HeroInventoryView.h"
#include "client/heroes/LockSlotScript.h"
#include "client/party/BattleEquipmentScript.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/RowList.h"
#include "tests/client/emulation/RealScreen.h"

using namespace game;

TEST_F(RealScreen, EquipmentSellsPlacesForHeroes) {
    player.userinfo->heroSlotBuyCount = 0;
    open<BattleEquipmentScript>("BattleEquipment");
    const int places = player.userinfo->HERO_SLOTS();
    tap(part("Swap"));
    wait(0.5);
    auto& list = *part("HeroList").component<HeroInventoryView>();
    list.rows->scrollTo(list.rows->count() - 1);
    wait(0.5);
    const auto locks = part("HeroList").allBelow<LockSlotScript>();
    ASSERT_FALSE(locks.empty());
    tap(locks.front()->object());
    wait(0.5);
    tap(*part("Places").find("Ok"));
    wait(1);
    EXPECT_GT(player.userinfo->HERO_SLOTS(), places);
    EXPECT_EQ(part("Amount").component<Label>()->text,
              format("{0}/{1}", player.charInfo->size(), player.userinfo->HERO_SLOTS()));
}
