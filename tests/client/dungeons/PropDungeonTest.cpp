#include "client/dungeons/PropDungeonScript.h"

#include "client/battle/units/BattleConstants.h"
#include "client/data/Heroes.h"
#include "client/data/Monsters.h"
#include "client/records/LobbyRecords.h"
#include "client/records/ShopRecords.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/Toggle.h"
#include "tests/client/dungeons/Dungeons.h"

using namespace game;
using enum WORLD_TYPE;

namespace {

struct PropDungeon : Dungeons {
    PropDungeon() { PropDungeonScript::LastTabIndexForProp = -1; }

    PropDungeonScript& openElements() { return open<PropDungeonScript>("PropDungeon", PROP); }
    static int chosen(const std::vector<Ref<Toggle>>& tabs) { // act of the chosen tab; 0: none
        for (size_t i = 0; i < tabs.size(); i++)
            if (tabs[i]->isOn()) return static_cast<int>(i) + 1;
        return 0;
    }
    static size_t rows(PropDungeonScript& panel) { return panel.dungeonListInfos.slots.size(); }
};

} // namespace

TEST_F(PropDungeon, OpensTheActThatWasEnteredLastIfItIsStillOpen) {
    reach(PROP, 2, 1);
    reach(PROP, 3, 1, true);
    reach(PROP, 4, 1, true, UserDataManager::Now().addDays(-1));
    PropDungeonScript& panel = openElements();
    EXPECT_EQ(chosen(panel.propButtons), 2);
    EXPECT_FALSE(panel.propLocks[1]->isShown());
    EXPECT_TRUE(panel.propLocks[3]->isShown()); // act 4 has been closed since yesterday
    EXPECT_EQ(rows(panel), 10);
    // The name of the act stands once above the rows, so the rows have no titles.
    EXPECT_EQ(panel.dungeonName->text, localized("Text_StageName_Prop_2"));
    EXPECT_EQ(panel.foundGems->text, localized("Text_GuerillaCondition_PROP_Water"));
    for (auto& row : panel.dungeonListInfos.slots) {
        EXPECT_FALSE(row->dungeonTitle->object().isShown());
        EXPECT_FALSE(row->difficultyTitle);
    }

    tap(panel.propButtons[2]->object());
    tap(panel.dungeonListInfos.slots[1]->object()); // this stage is not reached yet
    EXPECT_EQ(entered(), "");
    tap(panel.dungeonListInfos.slots[0]->object());
    EXPECT_EQ(entered(), "PROP-3-1");
    CloseScreen("EnterGamePanel");
    World::run(60);
    panel.Initialize(PROP);
    World::run(30);
    EXPECT_EQ(chosen(panel.propButtons), 3);
    player.propDungeonInfos.remove(UserDataManager::GetActKey(PROP, 3, DUNGEON_DIFFICULTY::EASY));
    panel.Initialize(PROP);
    World::run(30);
    EXPECT_EQ(chosen(panel.propButtons), 2);
    player.propDungeonInfos.clear();
    panel.Initialize(PROP);
    World::run(30);
    EXPECT_EQ(chosen(panel.propButtons), 0);
}

TEST_F(PropDungeon, OpensOtherElementsAtMidnight) {
    reach(PROP, 2, 1);
    PropDungeonScript& panel = openElements();
    EXPECT_TRUE(panel.propLocks[3]->isShown());
    player.propDungeonInfos.clear();
    reach(PROP, 4, 1, false, tomorrow().addDays(1));
    DateTime::setClock(tomorrow());
    World::run(30);
    EXPECT_EQ(chosen(panel.propButtons), 4);
    EXPECT_FALSE(panel.propLocks[3]->isShown());
    EXPECT_TRUE(panel.propLocks[1]->isShown());
}

TEST_F(PropDungeon, ListsHardStagesWithTheirRule) {
    reach(PROP, 3, 1);
    PropDungeonScript& panel = openElements();
    tap(*panel.object().find("Switch"));
    EXPECT_EQ(rows(panel), 5);
    for (auto& row : panel.dungeonListInfos.slots) EXPECT_EQ(row->dungeonData.difficulty, DUNGEON_DIFFICULTY::HARD);
    EXPECT_TRUE(panel.GemDifficultyEnterInfo->isActive());
    EXPECT_EQ(panel.GemDifficultyEnterInfoLabel->text, localized("Text_EnterProp_3"));
    const auto hint = [&](size_t row) {
        Input::tap(Touches::screenRect(*panel.dungeonListInfos.slots[row]->lockBtn->below<Area>()).centre());
        World::run(3);
        const Object* box = findObject("TooltipBoxPanel");
        return box ? box->below<Label>()->text : "";
    };
    EXPECT_EQ(hint(0), "Text_Dungeon_OpensAfter");
    EXPECT_EQ(hint(1), "Text_Dungeon_NotReached");
    tap(*panel.object().find("Switch"));
    EXPECT_EQ(rows(panel), 10);
    EXPECT_FALSE(panel.GemDifficultyEnterInfo->isActive());
}

TEST_F(PropDungeon, OpensAnElementForCrystalsUntilItsTimeIsOver) {
    reach(PROP, 3, 1);
    PropDungeonScript& panel = openElements();
    player.userinfo->cash = 299;
    tap(*panel.propLocks[0]);
    EXPECT_EQ(lastBox(), "Text_NotEnoughCash");

    player.userinfo->cash = 300;
    boxes.confirms = [](const BoxText&) { return false; };
    player.asked.clear();
    tap(*panel.propLocks[0]);
    EXPECT_TRUE(player.asked.empty());
    boxes.confirms = [](const BoxText&) { return true; };
    auto unlocked = make<OrderedMap<int, DateTime>>();
    unlocked->set(1, UserDataManager::Now().addMinutes(2));
    player.answers("GetUnlockedPropDungeonInfo", unlocked);
    tap(*panel.propLocks[0]);
    World::run(30);
    EXPECT_FALSE(panel.propLocks[0]->isShown());
    EXPECT_TRUE(panel.propUnlockRemainTimeLabels[0]->object().isShown());
    EXPECT_EQ(chosen(panel.propButtons), 1);
    EXPECT_EQ(panel.dungeonName->text, localized("Text_StageName_Prop_1"));
    panel.Initialize(SOUL);
    World::run(30);
    EXPECT_FALSE(panel.propUnlockRemainTimeLabels[0]->object().isShown());
    panel.Initialize(PROP);
    World::run(30);
    EXPECT_TRUE(panel.propUnlockRemainTimeLabels[0]->object().isShown());

    DateTime::advanceClock(TimeSpan::minutes(3));
    World::run(2);
    EXPECT_FALSE(panel.propUnlockRemainTimeLabels[0]->object().isShown());
    EXPECT_TRUE(panel.propLocks[0]->isShown());
    EXPECT_EQ(chosen(panel.propButtons), 3);
}

TEST_F(PropDungeon, SellsNoElementThatANewDayHasOpenedMeanwhile) {
    reach(PROP, 2, 1);
    PropDungeonScript& panel = openElements();
    player.userinfo->cash = 300;
    boxes.keepsOpen = true;
    tap(*panel.propLocks[3]);
    World::run(60);
    reach(PROP, 4, 1, false, tomorrow().addDays(1));
    DateTime::setClock(tomorrow());
    World::run(30);
    tap(*findObject("MessagePopup")->find("Quit"));
    World::run(10);
    EXPECT_EQ(std::ranges::count(player.asked, "UnlockPropDungeon"), 0);
}

// While the server refuses to send the list of open elements, all elements look closed.
TEST_F(PropDungeon, SellsNoElementThatIsOpenAfterTheListWasRefused) {
    reach(PROP, 2, 1, false, UserDataManager::Now().addDays(-1)); // the player still has yesterday's list
    PropDungeonScript& panel = openElements();
    player.userinfo->cash = 300;
    EXPECT_TRUE(panel.propLocks[2]->isShown());
    tap(*panel.propLocks[2]);
    World::run(30);
    EXPECT_EQ(lastBox(), "Error_Refused") << "again";
    player.changes["GetWorldInfo"] = [&] { reach(PROP, 3, 1); };
    tap(*panel.propLocks[2]);
    World::run(30);
    EXPECT_EQ(std::ranges::count(player.asked, "UnlockPropDungeon"), 0);
    EXPECT_EQ(chosen(panel.propButtons), 3);
    tap(*panel.propLocks[0]); // act 1 is still closed, so the player can buy it
    World::run(30);
    EXPECT_EQ(std::ranges::count(player.asked, "UnlockPropDungeon"), 1);
}

// In battle, monsters of the act's element take double damage from one of the other elements. So the player has to know
// the act's element.
TEST_F(PropDungeon, ShowsTheElementThatTheSoulsHave) {
    for (int act = 1; act <= 5; act++) reach(SOUL, act, 1);
    PropDungeonScript& panel = open<PropDungeonScript>("PropDungeon", SOUL);
    const char* const pictures[] = {
        "", "element.water", "element.fire", "element.wood", "element.light", "element.dark"};
    for (int act = 1; act <= 5; act++) {
        const auto element = static_cast<size_t>(BattleConstants::SoulActToProperty[act]);
        Object& tab = panel.soulButtons[static_cast<size_t>(act) - 1]->object();
        tap(tab);
        for (size_t i = 0; i < panel.soulPropIcons.size(); i++)
            EXPECT_EQ(panel.soulPropIcons[i]->alpha(), i + 1 == element ? 1 : 0.3f) << "act " << act;
        EXPECT_TRUE(std::ranges::any_of(tab.allBelow<Sprite>(),
                                        [&](auto* sprite) { return sprite->name == pictures[element]; }))
            << "act " << act;
        for (auto& monster : GameDataTable::Instance().GetMonsterInfosForStage(SOUL, DUNGEON_DIFFICULTY::EASY, act, 1))
            EXPECT_EQ(static_cast<size_t>(GameDataTable::Instance().GetHeroInfo(monster->No)->Prop), element)
                << monster->No << " in act " << act;
    }
}

TEST_F(PropDungeon, SellsMoreAmbushesOnlyToThoseWhoHaveNoneLeft) {
    player.dungeonCloseTimes.set(GUERILLA, tomorrow());
    reach(GUERILLA, 1, 1);
    auto offer = make<BuyGoodsInfo>();
    offer->buy_enable = true;
    player.limitedGoodsInformation.set(PRODUCT_TYPE::GUERRILLACOST_1, offer);
    player.userinfo->guerillaCost = 3;
    player.userinfo->cash = 9999;
    PropDungeonScript& panel = open<PropDungeonScript>("PropDungeon", GUERILLA);
    EXPECT_EQ(panel.myGuerillaCountLabel->text, "3 / 10");
    auto& button = *panel.myGuerillaResetBtn;
    tap(button);
    EXPECT_EQ(lastBox(), "Text_GuerillaReset_02");

    player.userinfo->guerillaCost = 0;
    player.answers("BuyResource", false);
    tap(button);
    World::run(10);
    EXPECT_EQ(lastBox(), "Text_NotResetGuerilla");
    player.answers("BuyResource", true);
    player.changes["BuyResource"] = [&] { player.userinfo->guerillaCost = 10; };
    tap(button);
    World::run(10);
    EXPECT_EQ(lastBox(), "Text_GuerillaReset_03");
    EXPECT_EQ(panel.myGuerillaCountLabel->text, "10 / 10");
}

TEST_F(PropDungeon, SellsNoAmbushesIfANewDayHasBroughtThemMeanwhile) {
    player.dungeonCloseTimes.set(GUERILLA, tomorrow().addDays(1));
    reach(GUERILLA, 1, 1);
    auto offer = make<BuyGoodsInfo>();
    offer->buy_enable = true;
    player.limitedGoodsInformation.set(PRODUCT_TYPE::GUERRILLACOST_1, offer);
    player.userinfo->guerillaCost = 0;
    player.userinfo->cash = 300;
    PropDungeonScript& panel = open<PropDungeonScript>("PropDungeon", GUERILLA);
    boxes.keepsOpen = true;
    tap(*panel.myGuerillaResetBtn);
    World::run(60);
    player.changes["UpdateInfo"] = [&] { player.userinfo->guerillaCost = 10; };
    DateTime::setClock(tomorrow());
    World::run(30);
    tap(*findObject("MessagePopup")->find("Quit"));
    World::run(10);
    EXPECT_EQ(std::ranges::count(player.asked, "BuyResource"), 0);
    EXPECT_EQ(lastBox(), "Text_GuerillaReset_02");
}

TEST_F(PropDungeon, TellsThatTheAmbushIsOver) {
    reach(GUERILLA, 1, 1);
    open<PropDungeonScript>("PropDungeon", GUERILLA);
    EXPECT_EQ(lastBox(), "Text_Guerilla_Closed");
}
