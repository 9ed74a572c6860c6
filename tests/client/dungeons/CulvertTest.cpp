#include "client/dungeons/CulvertFloor.h"
#include "client/dungeons/TowerOfExamCulvertScript.h"
#include "client/items/RewardSlot.h"
#include "client/records/LobbyRecords.h"
#include "engine/widgets/Localization.h"
#include "tests/client/dungeons/Dungeons.h"

using namespace game;
using enum WORLD_TYPE;

namespace {

// The second week is open (`openWeek` counts from 0), and its first three floors are won. Each floor requires a higher
// level of the player: 12, 14, 16, 18 and so on.
struct Culvert : Dungeons {
    Shared<CulvertInfo> week = make<CulvertInfo>();

    Culvert() {
        week->openWeek = 1;
        week->IsReset = true;
        week->resetDate = tomorrow();
        player.answers("GetCulvertInfo", week);
        player.userinfo->level = 18;
        for (int floor : {1, 2, 3}) reach(CULVERT, 2, floor, true);
    }
    TowerOfExamCulvertScript& openCulvert() { return open<TowerOfExamCulvertScript>("Culvert"); }
    static std::string openFloors(TowerOfExamCulvertScript& panel) {
        std::string floors;
        for (auto& floor : panel.StageObjects) floors += floor->IsOpen() ? 'o' : '-';
        return floors;
    }
    static std::string hint() {
        Object* box = findObject("TooltipBoxPanel");
        Label* label = box && box->isActive() ? box->below<Label>() : nullptr;
        return label ? label->text : "";
    }
};

} // namespace

TEST_F(Culvert, OpensTheNextFloorToPlayersOfItsLevel) {
    TowerOfExamCulvertScript& panel = openCulvert();
    EXPECT_EQ(openFloors(panel), "oooo------");
    EXPECT_EQ(panel.CurrentMarkerObj->parent(), &panel.StageObjects[3]->object());
    EXPECT_EQ(panel.BuffIntroLabel->text, localized("Text_EnterProp_2"));
    tap(panel.StageObjects[3]->object());
    EXPECT_EQ(entered(), "CULVERT-2-4");
    CloseScreen("EnterGamePanel");
    World::run(60);

    player.userinfo->level = 17;
    panel.Initialize();
    World::run(30);
    EXPECT_EQ(openFloors(panel), "ooo-------");
    tap(panel.StageObjects[3]->object());
    EXPECT_EQ(hint(), localized("Text_Tower_LevelLock", 18));
}

TEST_F(Culvert, PromisesAsMuchAsThePopupOfTheFloor) {
    const auto promised = [](const Object& place) {
        std::string amounts;
        for (auto* slot : place.allBelow<RewardSlot>())
            if (slot->amountLabel->object().isActive()) amounts += slot->amountLabel->text + " ";
        return amounts;
    };
    Object& floor = openCulvert().StageObjects[3]->object();
    const std::string amounts = promised(floor);
    tap(floor);
    World::run(10);
    EXPECT_EQ(promised(*findObject("EnterGamePanel")), amounts);
    EXPECT_NE(amounts, "");
}

TEST_F(Culvert, BeginsAtTheFirstFloorInANewWeek) {
    TowerOfExamCulvertScript& panel = openCulvert();
    EXPECT_TRUE(panel.ResetTowerBtn->isShown());
    auto next = make<CulvertInfo>(*week);
    next->IsReset = false;
    next->resetDate = tomorrow().addDays(7);
    player.answers("GetCulvertInfo", next);
    player.culvertInfos.clear();
    DateTime::setClock(tomorrow());
    World::run(30);
    EXPECT_EQ(openFloors(panel), "o---------");
    EXPECT_FALSE(panel.ResetTowerBtn->isShown()) << "it would sell what is free";
}

TEST_F(Culvert, SellsNoNewBeginningIfANewWeekHasBegunMeanwhile) {
    TowerOfExamCulvertScript& panel = openCulvert();
    player.userinfo->cash = 300;
    boxes.keepsOpen = true;
    tap(*panel.ResetTowerBtn);
    World::run(60);
    auto next = make<CulvertInfo>(*week);
    next->resetDate = tomorrow().addDays(7);
    player.answers("GetCulvertInfo", next);
    DateTime::setClock(tomorrow());
    World::run(30);
    tap(*findObject("MessagePopup")->find("Quit"));
    World::run(10);
    EXPECT_EQ(std::ranges::count(player.asked, "CulvertReset"), 0);
}

TEST_F(Culvert, ClosesAllFloorsForCrystals) {
    TowerOfExamCulvertScript& panel = openCulvert();
    player.userinfo->cash = 299;
    boxes.confirms = [](const BoxText& box) { return box.text != "Text_Culvert_ResetTry_ToShop"; };
    tap(*panel.ResetTowerBtn);
    World::run(10);
    ASSERT_EQ(boxes.shown.size(), 2);
    EXPECT_EQ(boxes.shown[0].text, localized("Text_Culvert_ResetTry", 4, 300));
    EXPECT_EQ(boxes.shown[1].text, "Text_NotEnoughCash") << "it leads to a page that is still closed";

    reach(DUNGEON, 1, 4, true); // unlocks the shop's page for crystals
    tap(*panel.ResetTowerBtn);
    World::run(10);
    EXPECT_EQ(lastBox(), "Text_Culvert_ResetTry_ToShop");

    player.userinfo->cash = 300;
    player.answers("CulvertReset", false);
    tap(*panel.ResetTowerBtn);
    World::run(10);
    EXPECT_EQ(lastBox(), "Text_Culvert_ResetFail");
    EXPECT_EQ(openFloors(panel), "oooo------");

    player.answers("CulvertReset", true);
    player.changes["CulvertReset"] = [&] { player.culvertInfos.clear(); };
    tap(*panel.ResetTowerBtn);
    World::run(30);
    EXPECT_EQ(lastBox(), "Text_Culvert_ResetSuccess");
    EXPECT_EQ(openFloors(panel), "o---------");
}
