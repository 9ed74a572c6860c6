// The old inventory, which only the console for developers opens.
#include "client/heroes/HeroInventoryDoc.h"
#include "client/heroes/HeroSlot.h"
#include "client/items/ItemSlot.h"
#include "client/items/inventory/FusionScript.h"
#include "client/items/inventory/InventoryScript.h"
#include "client/items/inventory/InventorySplitContainer.h"
#include "client/records/Party.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/PriceButton.h"
#include "engine/widgets/RowList.h"
#include "tests/client/emulation/RealScreen.h"

using namespace game;

namespace {

struct OldInventory : RealScreen {
    InventoryScript& inventory = open<InventoryScript>("Inventory");

    void touch(int64_t id) {
        Object& object = World::make("Card");
        auto& card = object.add<HeroSlot>();
        card.Initialize(Shared<BaseInformation>(player.charInfo->at(id)));
        inventory.SelectHero(&card);
        object.destroy();
        wait(3);
    }
};

} // namespace

TEST_F(OldInventory, KeepsAMemberInEachParty) {
    std::vector<int64_t> heroes;
    for (auto& [id, hero] : *player.charInfo)
        if (id != player.userinfo->leaderHeroID) heroes.push_back(id);
    const int64_t member = heroes[0], other = heroes[1];
    auto& parties = *player.partyInfo;
    parties.clear();
    parties[PARTY_TYPE::DUNGEON].set(0, make<Party>(0, std::vector<int64_t>{member, 0, other, 0, 0, heroes[2]}));
    parties[PARTY_TYPE::EXAM].set(0, make<Party>(0, std::vector<int64_t>{member}));
    tap(part("Fusion"));
    wait(0.5);
    inventory.heroFusionScript->InitializeHero(heroes[3]);

    boxes.shown.clear();
    touch(member);
    ASSERT_EQ(boxes.shown.size(), 2u);
    EXPECT_EQ(boxes.shown[1].text, localized("Text_PartyMemberAtLeastOne", localized("Text_PartyType_EXAM")));
    EXPECT_EQ(parties[PARTY_TYPE::DUNGEON].at(0)->slot0, member); // one party's refusal counts for all parties

    parties.remove(PARTY_TYPE::EXAM);
    touch(member);
    EXPECT_EQ(parties[PARTY_TYPE::DUNGEON].at(0)->slot0, 0);
    EXPECT_EQ(parties[PARTY_TYPE::DUNGEON].at(0)->leader, 5);
    EXPECT_FALSE(inventory.heroFusionScript->IsMaterial(member));
    touch(member);
    EXPECT_TRUE(inventory.heroFusionScript->IsMaterial(member));
}

TEST_F(OldInventory, EnhancesItemsForTheirPrice) {
    auto make = [&](int level) {
        auto item = player.CreateItemNew(ITEM_SET::SetATK, ITEM_TYPE::RING, ITEM_GRADE::LEGEND, 6, level);
        player.newItemInfo->set(item->id, item);
        return item;
    };
    const auto target = make(1), material = make(10);
    inventory.selectedItemUID = target->id;
    inventory.OnItemEnhancement();
    FusionScript& panel = *inventory.itemFusionScript;
    const auto shown = [&](const char* name) { return panel.object().find(name)->component<Label>()->text; };
    EXPECT_EQ(shown("TraitValue"), target->MAIN_VALUE_STR());
    EXPECT_EQ(shown("Value4"), target->options()[3].VALUE_STR());
    panel.AddFusionMaterial(material->id);
    EXPECT_TRUE(inventory.IsSelected(material->id, true));
    const int gold = player.userinfo->gold, price = target->BUILD_PRICE();
    tap(panel.fusionBtn->object());
    wait(6);
    EXPECT_TRUE(panel.fusionEffectMainSlot->isShown()); // a light that appears when the flying stars arrive
    EXPECT_FALSE(player.newItemInfo->contains(material->id));
    EXPECT_EQ(player.userinfo->gold, gold - price);
    EXPECT_GT(player.newItemInfo->at(target->id)->level, 1);
    EXPECT_TRUE(panel.MaterialIds().empty());
}

TEST_F(OldInventory, RefusesTheLeaderBeforeHeLeavesHisParties) {
    const int64_t leader = player.userinfo->leaderHeroID;
    int64_t other = 0;
    for (auto& [id, hero] : *player.charInfo)
        if (id != leader) other = id;
    player.partyInfo->clear();
    (*player.partyInfo)[PARTY_TYPE::DUNGEON].set(0, make<Party>(0, std::vector<int64_t>{leader, other}));
    tap(part("Fusion"));
    wait(0.5);
    inventory.heroFusionScript->InitializeHero(other);
    boxes.shown.clear();
    touch(leader);
    ASSERT_EQ(boxes.shown.size(), 1u);
    EXPECT_EQ(boxes.shown[0].text, "Text_LeaderCantBeMtl");
    EXPECT_TRUE(player.partyInfo->at(PARTY_TYPE::DUNGEON).at(0)->GetPartySlot(leader));
}

TEST_F(OldInventory, ListsOnlyWhatCanBeMaterial) {
    EXPECT_EQ(inventory.selectedCharacterUID, inventory.heroInventory->GetFirstHeroId());
    const int64_t target = player.newItemInfo->begin()->first;
    inventory.selectedItemUID = target;
    inventory.OnItemEnhancement();
    const auto isListed = [&] {
        return std::ranges::count(inventory.itemInventory->itemInfos, target, [](auto& item) { return item->id; }) > 0;
    };
    EXPECT_FALSE(isListed());
    inventory.itemFusionScript->CancelTargetBase();
    EXPECT_TRUE(isListed());
}

TEST_F(OldInventory, DescribesASkillAfterATapOrWhileItIsHeld) {
    Object& skill = part("Skill1");
    const Vector2 place = Touches::screenRect(*skill.component<Widget>()).centre();
    const auto isOpen = [&] { return inventory.object().find("SkillPanel")->isShown(); };
    tap(skill);
    wait(0.5);
    ASSERT_TRUE(isOpen());
    EXPECT_NE(part("SkillPanel").find("Text")->component<Label>()->text, "");
    tap(*part("SkillPanel").find("Close"));
    EXPECT_FALSE(isOpen());

    Input::feedPointer(place);
    Input::feedButton(true);
    wait(0.5);
    EXPECT_TRUE(isOpen());
    Input::feedButton(false);
    wait(0.1);
    EXPECT_FALSE(isOpen());
}
