// Tests the pages for equipment and runes by touching their buttons. The server is emulated.
#include <algorithm>
#include <utility>

#include "client/data/GameDataTable.h"
#include "client/data/UtilTexts.h"
#include "client/heroes/HeroInventoryDoc.h"
#include "client/heroes/HeroSlot.h"
#include "client/heroes/WorldInventoryScript.h"
#include "client/items/GrinderSlot.h"
#include "client/items/InventoryRuneSplitContainer.h"
#include "client/items/ItemSlot.h"
#include "client/items/RuneSlot.h"
#include "client/items/equipment/HeroEquipmentScript.h"
#include "client/items/runes/HeroRunePromoteScript.h"
#include "client/items/runes/HeroRuneScript.h"
#include "client/model/requests/ItemRequests.h"
#include "client/records/CharacterInformation.h"
#include "client/records/CharacterStatInfo.h"
#include "client/records/GrinderInformation.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/settings/ServerInfo.h"
#include "client/ui/WarningPopupScript.h"
#include "engine/base/Text.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/PriceButton.h"
#include "engine/widgets/RowList.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/Toggle.h"
#include "tests/client/emulation/RealScreen.h"
#include "tests/client/net/GameServer.h"

using namespace game;

namespace {

struct Gear : RealScreen {
    WorldInventoryScript& hub = open<WorldInventoryScript>("NewInventory", InventoryMenu::Opening());
    // Returns the selected hero of the current player. In tests with a GameServer, `player` is not the current player.
    CharacterInformation& hero() { return *UserDataManager::Instance->charInfo->at(hub.SelectedCharacterID); }

    Gear() { player.userinfo->gold = player.userinfo->cash = player.userinfo->soulcoin = 1000000; }
    ~Gear() override { PlayerPrefsScript::DeleteAll(); }

    // Returns the visible descendant of this name that is nearest to `below`, or null.
    static Object* seen(Object& below, std::string_view name) {
        std::vector<Object*> parts = {&below};
        for (size_t i = 0; i < parts.size(); i++) {
            if (i > 0 && parts[i]->name() == name) return parts[i];
            for (Object& child : parts[i]->children())
                if (child.isShown()) parts.push_back(&child);
        }
        return nullptr;
    }
    static void press(Object& below, std::string_view button) {
        Object* found = seen(below, button);
        ASSERT_TRUE(found) << button;
        tap(*found);
        wait(2.5);
    }
    // Locks the chosen item or rune, lets the hero wear it, and unlocks it in his slot `wornSlot`.
    static void lockWearAndUnlock(Object& page, Object& wornSlot) {
        const auto caption = [&] { return seen(page, "Keep")->below<Label>()->text; };
        EXPECT_EQ(caption(), "Text_Rune_LockMenu");
        press(page, "Keep");
        EXPECT_EQ(caption(), "Text_Rune_UnlockMenu");
        press(page, "Wear");
        tap(wornSlot);
        EXPECT_EQ(caption(), "Text_Rune_UnlockMenu");
        press(page, "Keep");
        EXPECT_EQ(caption(), "Text_Rune_LockMenu");
    }
};

struct EquipmentTab : Gear {
    HeroEquipmentScript* tab = nullptr;
    Object* page = nullptr;

    EquipmentTab() {
        tap(part("Gear"));
        wait(0.5);
        page = hub.heroEquipmentScript.get();
        tab = page->component<HeroEquipmentScript>();
    }
    Shared<NewItemInformation> add(ITEM_TYPE type, int level, ITEM_GRADE grade = ITEM_GRADE::LEGEND) {
        auto item = player.CreateItemNew(ITEM_SET::SetATK, type, grade, 6, level);
        player.newItemInfo->set(item->id, item);
        tab->AccessRefreshItem();
        return item;
    }
    void choose(const Shared<NewItemInformation>& item) {
        auto& listed = tab->itemInventory->itemInfos;
        const auto position = std::ranges::find(listed, item->id, [](auto& each) { return each->id; });
        ASSERT_TRUE(position != listed.end());
        tab->itemInventory->rows->scrollTo(static_cast<int>(position - listed.begin()));
        World::run(2);
        tap(tab->itemInventory->GetSelectedItemSlot(item->id)->object());
    }
    void agreeToSell() { // some sales ask two questions
        for (int questions = 0; questions < 2 && tab->SaleWarningPopupScript->object().isActive(); questions++)
            press(tab->SaleWarningPopupScript->object(), "Sell");
        wait(2);
    }
    Shared<NewItemInformation> now(const Shared<NewItemInformation>& item) {
        return player.newItemInfo->valueOr(item->id, nullptr);
    }
};

struct RuneTab : Gear {
    HeroRuneScript* tab = nullptr;
    Object* page = nullptr;

    RuneTab() {
        tap(part("Gear"));
        tap(part("ToRunes"));
        wait(0.5);
        page = hub.heroRuneScript.get();
        tab = page->component<HeroRuneScript>();
    }
    Shared<RuneInformation> add(RUNE_TYPE type, RUNE_GRADE grade, int level) {
        auto rune = player.CreateNewRune(type, grade, level);
        player.runeInfo->set(rune->id, rune);
        return rune;
    }
    void choose(const Shared<RuneInformation>& rune) {
        if (Object* type = seen(*page, enumText(rune->itemType))) tap(*type);
        tab->RefreshInventory(true);
        auto* rows = tab->Inventory()->rows.get();
        for (int i = 0; i < rows->count(); i++) {
            rows->scrollTo(i);
            World::run(2);
            Object* row = rows->rowAt(i);
            if (row && row->component<RuneSlot>()->UID == rune->id) return tap(*row);
        }
        FAIL() << "the rune is not listed";
    }
};

} // namespace

TEST_F(Gear, TellsHowOftenAHeroStuns) {
    for (const ITEM_TYPE type : {ITEM_TYPE::SWORD, ITEM_TYPE::PLATE, ITEM_TYPE::ROBE, ITEM_TYPE::RING}) {
        const auto item = player.CreateItemNew(ITEM_SET::SetSTUN, type, ITEM_GRADE::LEGEND, 6, 1);
        player.newItemInfo->set(item->id, item);
        device.run(player.items().EquipItemTo(hero().id, item->id, item->SLOT_IDX()));
    }
    press(*seen(hub.object(), "Information"), "More");
    EXPECT_EQ(seen(*seen(hub.object(), "STUN_RATE"), "value")->component<Label>()->text, "+10%");
}

TEST_F(EquipmentTab, ShowsWhatAnItemChangesBeforeTheHeroWearsIt) {
    const auto sword = add(ITEM_TYPE::SWORD, 10);
    choose(sword);
    auto attack = [&] { return seen(*seen(*page, "ATK"), "After")->component<Label>()->text; };
    const std::string promised = attack();
    press(*page, "Wear");
    EXPECT_EQ(hero().itemSlot0, sword->id);
    EXPECT_EQ(attack(), promised);
    EXPECT_EQ(promised, UtilFunctions::GetMoneyUnit(hero().STAT()->ATK)); // the value that battles use

    // Wearing another sword would destroy the worn one. The worn sword is locked, so the hero keeps it.
    tap(tab->equippedSlots[0]->object());
    press(*page, "Keep");
    EXPECT_TRUE(sword->is_lock);
    choose(add(ITEM_TYPE::SWORD, 1));
    boxes.shown.clear();
    press(*page, "Wear");
    EXPECT_EQ(boxes.shown.at(0).text, "Text_LockItem_NotEquip");
    EXPECT_EQ(hero().itemSlot0, sword->id);
}

TEST_F(EquipmentTab, TellsFewValuesToTheOwnerOfFewItems) {
    player.newItemInfo->clear();
    player.GrinderInfos->clear();
    player.runeInfo->clear();
    hub.object().hide();
    hub.object().show();
    wait(0.1);
    for (const char* later : {"ToRunes", "ACCURACY"}) EXPECT_FALSE(seen(*page, later)) << later;
    EXPECT_TRUE(seen(*page, "ATK"));
    const auto necklace = add(ITEM_TYPE::NECKLACE, 1);
    necklace->main_stat = ITEM_STAT::CriRate;
    choose(necklace);
    EXPECT_TRUE(seen(*page, "CRITICAL")); // shown, since the chosen necklace improves it
    for (int i = 0; i < 12; i++) add(ITEM_TYPE::SWORD, 1);
    wait(0.1);
    EXPECT_TRUE(seen(*page, "ACCURACY"));
}

// The player can get new items from his mailbox while this screen stays open.
TEST_F(EquipmentTab, TellsAllValuesWhenALetterHasBroughtItems) {
    player.newItemInfo->clear();
    player.GrinderInfos->clear();
    press(hub.object(), "Information");
    press(hub.object(), "Gear");
    EXPECT_FALSE(seen(*page, "ACCURACY"));
    press(hub.object(), "Growth");
    for (int i = 0; i < 12; i++) add(ITEM_TYPE::SWORD, 1);
    press(hub.object(), "Gear");
    EXPECT_TRUE(seen(*page, "ACCURACY"));
}

TEST_F(EquipmentTab, LetsTheOwnerOfFewItemsUnlockThem) {
    player.newItemInfo->clear();
    player.GrinderInfos->clear();
    const auto sword = add(ITEM_TYPE::SWORD, 1);
    sword->is_lock = true;
    hub.object().hide();
    hub.object().show();
    choose(sword);
    wait(0.1);
    press(*page, "Keep");
    EXPECT_FALSE(sword->is_lock);
}

TEST_F(EquipmentTab, SaysWhatATouchOnALockDoes) {
    choose(add(ITEM_TYPE::SWORD, 1));
    lockWearAndUnlock(*page, tab->equippedSlots[0]->object());
}
TEST_F(RuneTab, SaysWhatATouchOnALockDoes) {
    choose(add(RUNE_TYPE::Rune1, RUNE_GRADE::LEGEND, 1));
    lockWearAndUnlock(*page, tab->EquippedRuneSlot0->object());
}

TEST_F(EquipmentTab, PromisesNoDefenceAboveTheLimitOfBattles) {
    const auto shown = [&](const char* part) { return seen(*seen(*page, "DEF"), part)->component<Label>()->text; };
    const auto armour = add(ITEM_TYPE::PLATE, 10), better = add(ITEM_TYPE::PLATE, 10);
    armour->main_value = 20'000;
    better->main_value = 30'000;
    choose(armour);
    EXPECT_EQ(shown("After"), "10,000");
    press(*page, "Wear");
    choose(better);
    EXPECT_EQ(shown("After"), "10,000");
    EXPECT_EQ(shown("Before"), "MAX");
}

TEST_F(EquipmentTab, CountsWhatIsLeftOfEachType) {
    const auto amount = [&] {
        return toInt(tab->equipmentMenuContainer->find("RING")->find("Amount")->component<Label>()->text);
    };
    const auto worn = add(ITEM_TYPE::RING, 10), sold = add(ITEM_TYPE::RING, 1, ITEM_GRADE::NORMAL),
               target = add(ITEM_TYPE::RING, 1), material = add(ITEM_TYPE::RING, 1);
    const int before = amount();
    choose(worn);
    press(*page, "Wear");
    EXPECT_EQ(amount(), before - 1);
    choose(sold);
    press(*page, "Sell");
    agreeToSell();
    EXPECT_EQ(amount(), before - 2);
    choose(target);
    press(*page, "Improve");
    choose(material);
    press(*seen(*page, "Improving"), "Improve");
    EXPECT_EQ(amount(), before - 3);
}

TEST_F(EquipmentTab, FiltersMaterialsByTouch) {
    const auto listsOnlyRings = [&] {
        return std::ranges::all_of(tab->itemInventory->itemInfos,
                                   [](auto& item) { return item->itemType == ITEM_TYPE::RING; });
    };
    const auto ring = add(ITEM_TYPE::RING, 1);
    tap(*tab->equipmentMenuContainer->find("RING"));
    choose(ring);
    press(*page, "Improve");
    EXPECT_FALSE(listsOnlyRings());
    tap(*tab->equipmentMenuContainer->find("RING"));
    EXPECT_TRUE(listsOnlyRings());
    tap(*tab->equipmentMenuContainer->find("RING"));
    EXPECT_FALSE(listsOnlyRings());
}

TEST_F(EquipmentTab, EnhancesUpToTheHighestLevel) {
    const auto ring = add(ITEM_TYPE::RING, 9);
    ring->exp = ring->MAX_EXP() - 1;
    const auto one = add(ITEM_TYPE::RING, 10), other = add(ITEM_TYPE::RING, 10);
    choose(ring);
    press(*page, "Improve");
    choose(one);
    choose(other); // not accepted: one material is enough for the highest level
    const int gold = player.userinfo->gold, price = ring->BUILD_PRICE();
    Object* panel = seen(*page, "Improving");
    ASSERT_TRUE(panel);
    Object* levels = panel->find("Levels");
    EXPECT_EQ(levels->find("Before")->component<Label>()->text, "9");
    EXPECT_EQ(levels->find("After")->component<Label>()->text, "MAX");
    ASSERT_TRUE(seen(*panel, "Used"));
    EXPECT_EQ(seen(*panel, "Used")->component<ItemSlot>()->UID, one->id);
    press(*panel, "Improve");
    EXPECT_FALSE(seen(*panel, "Used"));
    EXPECT_FALSE(now(one));
    EXPECT_TRUE(now(other));
    EXPECT_EQ(player.userinfo->gold, gold - price);
    EXPECT_EQ(now(ring)->level, 10);
    boxes.shown.clear();
    press(*panel, "Improve");
    EXPECT_EQ(boxes.shown.at(0).text, "Text_FusionItem_NoMoreFusion");
}

TEST_F(EquipmentTab, NamesWhatImprovesAWorseItem) {
    const auto ring = add(ITEM_TYPE::RING, 2, ITEM_GRADE::NORMAL);
    const auto finer = add(ITEM_TYPE::RING, 1), higher = add(ITEM_TYPE::RING, 3, ITEM_GRADE::NORMAL),
               worse = add(ITEM_TYPE::RING, 1, ITEM_GRADE::NORMAL);
    boxes.confirms = [](auto&) { return false; };
    choose(ring);
    press(*page, "Improve");
    for (auto& [material, isNamed] : {std::pair(finer, true), {higher, true}, {worse, false}}) {
        boxes.shown.clear();
        choose(material);
        press(*seen(*page, "Improving"), "Improve");
        ASSERT_EQ(boxes.shown.size(), 1u);
        EXPECT_EQ(boxes.shown[0].text.find("Text_Improve_Precious") != std::string::npos, isNamed);
        EXPECT_TRUE(now(material));
        choose(material); // the second touch removes the material
    }
}

TEST_F(EquipmentTab, ChangesOpenOptionsOnly) {
    const auto ring = add(ITEM_TYPE::RING, 10, ITEM_GRADE::NORMAL); // has three options
    choose(ring);
    press(*page, "Change");
    Object* panel = seen(*page, "Changing");
    ASSERT_TRUE(panel);
    EXPECT_FALSE(seen(*panel, "Lock4"));
    for (auto* lock : {"Lock1", "Lock2"}) tap(*panel->find(lock));
    boxes.shown.clear();
    tap(*seen(*panel, "Lock3")); // refused, since one option has to change
    wait(0.1);
    EXPECT_EQ(boxes.shown.size(), 1u);
    const auto& tables = GameDataTable::Instance();
    const int price = tables.GetItemExchangePay(6) + 2 * tables.GetItemExchangeLockPay(6);
    const int cash = player.userinfo->cash;
    press(*seen(*panel, "Window"), "Change");
    EXPECT_EQ(player.userinfo->cash, cash - price);
    const auto changed = now(ring);
    EXPECT_EQ(std::tuple(changed->opt1_stat, changed->opt1_value, changed->opt2_stat, changed->opt2_value),
              std::tuple(ring->opt1_stat, ring->opt1_value, ring->opt2_stat, ring->opt2_value));
    EXPECT_NE(std::pair(changed->opt3_stat, changed->opt3_value), std::pair(ring->opt3_stat, ring->opt3_value));
    EXPECT_TRUE(seen(*panel, "Result")); // stays until the player closes it
    press(*seen(*panel, "Result"), "Ok");
    EXPECT_FALSE(seen(*page, "Changing"));
}

TEST_F(EquipmentTab, GrindsAndTakesItBack) {
    const auto ring = add(ITEM_TYPE::RING, 10);
    choose(ring);
    press(*page, "Grind");
    ASSERT_FALSE(tab->itemInventory->GrinderInfos.empty());
    const auto stone = tab->itemInventory->GrinderInfos.front();
    tap(tab->itemInventory->GetSelectedGrinderSlot(stone->id)->object());
    Object* panel = seen(*page, "Grinding");
    ASSERT_TRUE(panel);
    EXPECT_FALSE(seen(*panel, "Hint")) << "a stone is chosen";
    const int gold = player.userinfo->gold;
    press(*panel, "Grind");
    EXPECT_EQ(now(ring)->GrinderCount, 1);
    EXPECT_EQ(player.userinfo->gold, gold - stone->GrinderGold());
    EXPECT_FALSE(player.GrinderInfos->contains(stone->id));
    press(*panel, "TakeOff");
    EXPECT_TRUE(seen(*seen(*panel, "Reset"), "Lost"));
    press(*seen(*panel, "Reset"), "Ok");
    EXPECT_EQ(now(ring)->GrinderCount, 0);
    EXPECT_EQ(player.userinfo->soulcoin, 1000000 - 200);

    press(*panel, "Back"); // leads to the list of grinding stones
    EXPECT_TRUE(seen(*page, "Sets"));
    press(*page, "ByType");
    EXPECT_FALSE(tab->itemInventory->itemInfos.empty());
}

TEST_F(EquipmentTab, LeadsBackToTheItemsAfterTheLastStone) {
    player.newItemInfo->clear();
    choose(add(ITEM_TYPE::RING, 10));
    press(*page, "Grind");
    const auto stone = tab->itemInventory->GrinderInfos.front();
    player.GrinderInfos->clear();
    player.GrinderInfos->set(stone->id, stone);
    tap(tab->itemInventory->GetSelectedGrinderSlot(stone->id)->object());
    press(*seen(*page, "Grinding"), "Grind");
    ASSERT_TRUE(player.GrinderInfos->empty());
    press(*seen(*page, "Grinding"), "Back");
    press(*page, "ByType");
    EXPECT_FALSE(tab->itemInventory->itemInfos.empty());
}

// While the list shows stones, the card of a worn item stays open. "Improve" needs items as materials, so the list then
// shows items; after "TakeOff" it still shows stones.
TEST_F(EquipmentTab, ShowsTheListThatAButtonNeeds) {
    const auto sword = add(ITEM_TYPE::SWORD, 1);
    device.run(player.items().EquipItemTo(hero().id, sword->id, sword->SLOT_IDX()));
    tab->OnHero(hero().id);
    const auto isStoneTab = [&] { return tab->mainMenuToggles.back()->isOn(); };
    for (const char* button : {"Improve", "TakeOff"}) {
        tap(tab->FindEquipSlot(sword->id)->object());
        press(*page, "Stones");
        press(*seen(*page, "ChosenWorn"), button);
        EXPECT_EQ(isStoneTab(), tab->itemInventory->itemInfos.empty()) << button;
        if (button == std::string_view("Improve")) tab->OnCloseFusionInfo();
    }
    EXPECT_TRUE(isStoneTab());
    EXPECT_EQ(now(sword)->equip_char_id, 0);
}

TEST_F(EquipmentTab, SellsWhatIsChosen) {
    const auto one = add(ITEM_TYPE::RING, 1, ITEM_GRADE::NORMAL), other = add(ITEM_TYPE::RING, 1, ITEM_GRADE::NORMAL);
    const int gold = player.userinfo->gold;
    press(*page, "Selling");
    choose(one);
    choose(other);
    Object* panel = seen(*page, "Sale");
    ASSERT_TRUE(panel);
    tap(*seen(*panel, "Sell"));
    agreeToSell();
    EXPECT_FALSE(now(one) || now(other));
    EXPECT_EQ(player.userinfo->gold, gold + one->SELL_PRICE() + other->SELL_PRICE());
}

TEST_F(EquipmentTab, TheBackKeyClosesWhatLiesOnTop) {
    for (const auto& [button, opened] : {std::pair("Selling", "Sale"), std::pair("Order", "Orders")}) {
        press(*page, button);
        ASSERT_TRUE(seen(*page, opened));
        pressBackKey();
        EXPECT_FALSE(seen(*page, opened)) << opened;
        wait(1.5); // after a press, the back key is ignored for a second
    }
    EXPECT_TRUE(page->isActive());
}

TEST_F(EquipmentTab, ClosesWhatCoversTheHeroFromTheHeadOfTheList) {
    struct Case {
        int level;
        const char *button, *panel;
    };
    for (const Case& given : {Case{1, "Improve", "Improving"}, Case{10, "Grind", "Grinding"}}) {
        for (const char* head : {"BySet", "Selling"}) {
            SCOPED_TRACE(std::string(given.panel) + " " + head);
            press(*page, "ByType");
            choose(add(ITEM_TYPE::RING, given.level));
            press(*page, given.button);
            ASSERT_TRUE(seen(*page, given.panel));
            press(*page, head);
            EXPECT_FALSE(seen(*page, given.panel));
        }
        EXPECT_TRUE(seen(*page, "Sale"));
        press(*page, "Selling");
        EXPECT_FALSE(seen(*page, "Sale"));
    }
}

TEST_F(RuneTab, EnhancesWearsAndPromotes) {
    const auto rune = add(RUNE_TYPE::Rune1, RUNE_GRADE::LEGEND, 2),
               material = add(RUNE_TYPE::Rune2, RUNE_GRADE::LEGEND, 3);
    rune->exp = rune->MAX_EXP() - 1;
    choose(rune);
    press(*page, "Improve");
    choose(material);
    Object* panel = seen(*page, "Improving");
    ASSERT_TRUE(panel && seen(*panel, "Used"));
    EXPECT_EQ(seen(*panel, "Used")->component<RuneSlot>()->UID, material->id);
    press(*panel, "Improve");
    EXPECT_EQ(player.runeInfo->at(rune->id)->level, 3);
    EXPECT_FALSE(player.runeInfo->contains(material->id));
    press(*panel, "Back");

    choose(rune);
    press(*page, "Wear");
    EXPECT_EQ(hero().runeSlot0, rune->id);

    // LEGEND is the last grade, so a promotion changes only the traits.
    add(RUNE_TYPE::Rune1, RUNE_GRADE::LEGEND, 3);
    tap(tab->EquippedRuneSlot0->object());
    press(*page, "Promote");
    Object* promotion = seen(*page, "Promoting");
    ASSERT_TRUE(promotion);
    press(*seen(*promotion, "Candidates"), "Rune(Clone)");
    press(*promotion, "Same");
    EXPECT_NE(hero().runeSlot0, rune->id);
    EXPECT_EQ(player.runeInfo->at(hero().runeSlot0)->level, 3);
}

TEST_F(RuneTab, SaysBeforeAPromotionWhatComesOfTheMainTrait) {
    const Guard forgets(Localization::clear);
    Localization::merge(*content::read("texts/Rune.csv"));
    for (auto grade : {RUNE_GRADE::HEROIC, RUNE_GRADE::LEGEND}) {
        const auto rune = add(RUNE_TYPE::Rune1, grade, 3), material = add(RUNE_TYPE::Rune1, grade, 3);
        choose(rune);
        press(*page, "Promote");
        Object* promotion = seen(*page, "Promoting");
        ASSERT_TRUE(promotion);
        promotion->component<HeroRunePromoteScript>()->MaterialRuneSlot->Initialize(Shared<BaseInformation>(material));
        press(*promotion, "Same");
        const std::string question = boxes.shown.back().text;
        const int64_t result = promotion->component<HeroRunePromoteScript>()->ResultRuneSlot->UID;
        ASSERT_TRUE(player.runeInfo->contains(result));
        const RuneInformation& promoted = *player.runeInfo->at(result);
        EXPECT_EQ(promoted.main_stat, rune->main_stat);
        for (auto& value : {rune->MAIN_VALUE_STR(), promoted.MAIN_VALUE_STR()})
            EXPECT_NE(question.find(value), std::string::npos) << value << " is missing: " << question;
        press(*promotion, "Ok");
        press(*promotion, "Close");
    }
}

TEST_F(RuneTab, ShowsNoPriceAndEmptyPlacesWithoutARuneToPromote) {
    const auto rune = add(RUNE_TYPE::Rune1, RUNE_GRADE::RARE, 3); // cannot become a better rune of the same type
    HeroRunePromoteScript& panel = *tab->RunePromoteScript;
    panel.object().show();
    for (const auto& target : {rune, Shared<RuneInformation>()}) {
        panel.Initialize(target);
        EXPECT_EQ(panel.FixedPromoteResultRuneSlot->object().isShown(), !target);
        panel.object().broadcast("OnTopAgain"); // the player comes back from the shop
        EXPECT_EQ(panel.RandomPromoteCost->price->text.empty(), !target);
    }
}

TEST_F(RuneTab, FramesTheRuneThatStaysUnlikeTheOneThatIsUsedUp) {
    const auto target = add(RUNE_TYPE::Rune1, RUNE_GRADE::RARE, 3),
               material = add(RUNE_TYPE::Rune1, RUNE_GRADE::RARE, 3);
    HeroRunePromoteScript& panel = *tab->RunePromoteScript;
    panel.object().show();
    panel.Initialize(target);
    const auto cardOf = [&](const Shared<RuneInformation>& rune) {
        const RowList& rows = *panel.MaterialCandidatesContainer->rows;
        for (int i = 0; i < rows.count(); i++)
            if (Object* row = rows.rowAt(i); row && row->component<RuneSlot>()->UID == rune->id)
                return row->component<RuneSlot>();
        throw Error("the rune is not in sight");
    };
    wait(0.6f);
    tap(cardOf(material)->object());
    wait(0.1f);
    const auto stays = [&](const auto& rune) { return cardOf(rune)->selectMarkers[0]->object().isShown(); };
    const auto goes = [&](const auto& rune) { return cardOf(rune)->selectMarkers[1]->object().isShown(); };
    EXPECT_TRUE(stays(target) && !goes(target));
    EXPECT_TRUE(goes(material) && !stays(material));
}

TEST_F(RuneTab, ShowsWhatWasChosenLast) {
    const auto worn = add(RUNE_TYPE::Rune1, RUNE_GRADE::LEGEND, 2),
               other = add(RUNE_TYPE::Rune2, RUNE_GRADE::LEGEND, 2);
    choose(worn);
    press(*page, "Wear");
    tap(tab->EquippedRuneSlot0->object());
    choose(other);
    press(*page, "Wear");
    EXPECT_EQ(hero().runeSlot0, other->id);
    choose(add(RUNE_TYPE::Rune1, RUNE_GRADE::LEGEND, 2));
    tap(tab->EquippedRuneSlot0->object());
    press(*page, "TakeOff");
    EXPECT_EQ(hero().runeSlot0, 0);
}

TEST_F(RuneTab, ClosesTheCardOfARuneWhenAnotherHeroIsChosen) {
    const auto rune = add(RUNE_TYPE::Rune1, RUNE_GRADE::LEGEND, 1);
    const int64_t wearer = hub.SelectedCharacterID;
    choose(rune);
    press(*page, "Wear");
    tap(tab->EquippedRuneSlot0->object());
    ASSERT_TRUE(seen(*page, "TakeOff"));
    press(*page, "Swap"); // lists the heroes in place of the runes
    const HeroInventoryDoc& heroes = *hub.heroInventory;
    const int64_t other = heroes.GetHeroInfo(heroes.GetFirstHeroId() == wearer ? 1 : 0)->id;
    tap(heroes.GetViewSlot(other)->object());
    EXPECT_EQ(hub.SelectedCharacterID, other);
    EXPECT_FALSE(seen(*page, "TakeOff"));
    EXPECT_EQ(tab->selectedEquippedSlotIndex, 0); // the slot for the next rune
    EXPECT_EQ(rune->equip_char_id, wearer);
}

TEST_F(RuneTab, ADoubleClickDoesNotDestroyTheOldRune) {
    const auto worn = add(RUNE_TYPE::Rune1, RUNE_GRADE::LEGEND, 2);
    choose(worn);
    press(*page, "Wear");
    ASSERT_EQ(hero().runeSlot0, worn->id);
    tap(tab->EquippedRuneSlot0->object());
    choose(add(RUNE_TYPE::Rune2, RUNE_GRADE::LEGEND, 2));
    boxes.keepsOpen = true;
    boxes.shown.clear();
    press(*page, "Wear");
    const Vector2 button = Touches::screenRect(*findObject("MessagePopup")->find("Quit")->component<Widget>()).centre();
    for (int click = 0; click < 2; click++) {
        Input::tap(button);
        World::run(8);
    }
    wait(3);
    EXPECT_EQ(boxes.shown.back().text, "Text_OriginalEquippedRuneWillDisappearWarning");
    EXPECT_EQ(hero().runeSlot0, worn->id);
    tap(*findObject("MessagePopup")->find("Retry"));
    wait(2);
    EXPECT_TRUE(player.runeInfo->contains(worn->id));
}

TEST_F(RuneTab, TheBackKeyEndsASaleThatBeganBesideTheTypes) {
    press(*page, "Selling");
    const Ref<Object> sale = seen(*page, "Sale");
    ASSERT_TRUE(sale);
    pressBackKey();
    ASSERT_TRUE(sale) << "the back key has left the heroes";
    EXPECT_FALSE(sale->isActive());
}

TEST_F(RuneTab, SellsRunesOfTheTypeThatIsChosenDuringTheSale) {
    const auto rune = add(RUNE_TYPE::Rune2, RUNE_GRADE::NORMAL, 1);
    press(*page, "Selling");
    choose(rune);
    EXPECT_EQ(tab->runeIdListToSell, std::vector{rune->id});
    press(*page, "BatchSelling");
    EXPECT_TRUE(seen(*page, "Batch"));
    EXPECT_FALSE(seen(*page, "Sale"));
}

TEST_F(RuneTab, SellsByGradeWhatItTellsAndComparesNothingThatIsGone) {
    const auto rune = add(RUNE_TYPE::Rune2, RUNE_GRADE::NORMAL, 1),
               other = add(RUNE_TYPE::Rune3, RUNE_GRADE::NORMAL, 1);
    choose(rune);
    ASSERT_EQ(tab->SelectedRuneDetail->UID, rune->id);
    press(*page, "BatchSelling");
    Object& sale = *seen(*page, "Batch");
    press(sale, "Normal");
    const std::string count = seen(sale, "Count")->component<Label>()->text;
    press(sale, "Sell");
    Object& question = tab->SaleWarningPopupScript->object();
    EXPECT_EQ(seen(question, "Text")->component<Label>()->text,
              localized("Text_Rune_Sell_All", toInt(count), toInt(count) * rune->SELL_PRICE()));
    press(question, "Sell");
    wait(2);
    EXPECT_FALSE(player.runeInfo->contains(rune->id) || player.runeInfo->contains(other->id));
    EXPECT_FALSE(tab->SelectedRuneDetail->object().isActive());
}

TEST_F(RuneTab, GrantsRunesToDevelopers) {
    EXPECT_FALSE(tab->RuneCheat); // players have no such panel
    ServerInfo::Current().DevMode = true;
    Guard players([] { ServerInfo::Current().DevMode = false; });
    tab->RefreshAll();
    const size_t before = player.runeInfo->size();
    const std::string amount = std::to_string(
        std::ranges::count_if(*player.runeInfo,
                              [](auto& entry) {
                                  return entry.second->itemType == RUNE_TYPE::Rune5 && entry.second->equip_char_id == 0;
                              }) +
        10);
    press(*tab->RuneCheat, "Open");
    press(*seen(*tab->RuneCheat, "Types"), "Rune5");
    press(*tab->RuneCheat, "Grant");
    wait(2);
    press(*tab->RuneCheat, "Close");
    EXPECT_EQ(player.runeInfo->size(), before + 10);
    EXPECT_EQ(tab->RuneTypePage->find("Rune5")->find("Amount")->component<Label>()->text, amount);
}

// The server first refuses everything, then accepts it. The page must show only what was accepted.
TEST_F(EquipmentTab, ShowsWhatTheServerHasAccepted) {
    const auto ring = add(ITEM_TYPE::RING, 10);
    GameServer server;
    server.player.userinfo = player.userinfo;
    server.player.charInfo = player.charInfo;
    server.player.newItemInfo = player.newItemInfo;
    server.player.GrinderInfos = player.GrinderInfos;
    server.player.serverLockInfo = player.serverLockInfo;
    choose(ring);
    Object& chosen = tab->currentItemSlot->object();
    for (auto* act : {"lockItem", "equipItem", "item/resetOption", "sellItem", "buySlots"})
        server.answers[act] = R"("r":false,"e":"ERR_REFUSED")";
    press(*page, "Keep");
    EXPECT_FALSE(seen(*seen(chosen, "Keep"), "On"));
    press(*page, "Wear");
    EXPECT_EQ(hero().itemSlot5, 0);
    EXPECT_TRUE(chosen.isActive());
    press(*page, "Change");
    press(*seen(*page, "Changing"), "Change");
    EXPECT_FALSE(seen(*page, "Result"));
    tap(*seen(*seen(*page, "Changing"), "Close"));
    press(*page, "More");
    EXPECT_EQ(server.boxes.shown.back().text, "Text_NotBought"); // "More" buys slots, which the server refuses

    server.answers.clear();
    press(*page, "Keep");
    EXPECT_TRUE(seen(*seen(chosen, "Keep"), "On"));
    press(*page, "Wear");
    EXPECT_EQ(hero().itemSlot5, ring->id);
    std::string asked;
    for (auto& request : server.sent) asked += request.act + " ";
    EXPECT_EQ(asked, "lockItem equipItem item/resetOption buySlots lockItem equipItem ");
}
