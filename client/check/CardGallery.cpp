/*
 * Fills one screen with sample cards of heroes, items, runes and rewards, so that their looks can
 * be compared side by side. The constant tables describe the cards; Initialize turns each row into
 * a clone of the grid's template, fills it and then applies the row's optional mark. The detail
 * sheets and the hero list at the end use made-up items and the player's own heroes. For this,
 * wornItem changes the player's data, so that data has to be loaded before.
 */
#include "client/check/CardGallery.h"

#include "client/heroes/HeroInventoryDoc.h"
#include "client/heroes/HeroSlot.h"
#include "client/items/ItemSlot.h"
#include "client/items/RewardSlot.h"
#include "client/items/RuneSlot.h"
#include "client/model/Belongings.h"
#include "client/model/UserDataManager.h"
#include "client/ui/Screens.h"
#include "engine/core/Object.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Set.h"

namespace game {

namespace {

// One card of the hero grid. The fields after `star` have defaults, so that a plain card needs
// just three values.
struct ShownHero {
    int vnum, level, star;
    // A plain function pointer, so the lambdas in the table cannot capture anything. It is called
    // after the card has been filled.
    void (*mark)(HeroSlot&) = nullptr;
    int costume = 0;
    // 0 stands for a hero who is not transcended; Initialize derives the card's flag from it.
    int transcendence = 0;
};

// The first 12 rows are used a second time for the tall cards. A row inserted among them changes
// that grid as well.
const ShownHero heroes[] = {
    // One to six stars, then awakened heroes.
    {11100, 7, 1},
    {3100, 12, 2},
    {1100, 24, 3},
    {39500, 3, 4},
    {87400, 8, 5},
    {54200, 99, 6},
    {95501, 6, 5},
    {87401, 99, 6},
    {90102, 5, 5},
    {89202, 99, 6},
    // Costumes and transcended heroes.
    {1100, 9, 3, nullptr, 1101},
    {3100, 9, 4, nullptr, 1102},
    {11100, 99, 5, nullptr, 1103},
    {54203, 4, 6, nullptr, 0, 1},
    {87403, 99, 6, nullptr, 0, 2},
    // Cards with marks, such as a lock.
    {90103, 99, 6, [](HeroSlot& card) { card.ShowSelectMarker(0, true); }, 0, 2},
    {95502, 9, 5, [](HeroSlot& card) { card.ShowSelectMarker(1, true); }},
    {92502, 9, 5, [](HeroSlot& card) { card.SetLock(true); }},
    {1102, 9, 5, [](HeroSlot& card) { card.SetJoin(true); }},
    {39502, 9, 5, [](HeroSlot& card) { card.SetNew(true); }},
    {3102, 9, 5, [](HeroSlot& card) { card.SetRepresentativeIcon(true); }},
    {11102, 9, 5, [](HeroSlot& card) { card.SetArenaIcon(true); }},
    {54202, 9, 5, [](HeroSlot& card) { card.SetDisable(true); }},
    {89202, 9, 5, [](HeroSlot& card) { card.SetBanned(true); }},
    {87402, 9, 5, [](HeroSlot& card) { card.SetFriendMarker(true); }},
    {90103, 99, 6,
     [](HeroSlot& card) {
         // Four marks on one card, which shows how they share the space.
         card.SetLock(true);
         card.SetJoin(true);
         card.SetArenaIcon(true);
         card.SetRepresentativeIcon(true);
     },
     0, 2},
};

// One card of the item grid. Initialize copies the values into a new item that is not added to the
// player's belongings.
struct ShownItem {
    ITEM_TYPE type;
    ITEM_GRADE grade;
    int star, level;
    ITEM_SET set = ITEM_SET::NONE;
    // Runs after the card has been filled and can therefore override the row: one necklace is
    // filled with level 5 and then gets SetLevel(8, true).
    void (*mark)(ItemSlot&) = nullptr;
    // Comes after `mark`, so a row with grindings but without a mark has to write nullptr in
    // between, as the first sword with 2 grindings does.
    int grindings = 0;
};

using enum ITEM_SET;

const ShownItem items[] = {
    // Each star rank and each grade at least once, then all sets.
    {ITEM_TYPE::SWORD, ITEM_GRADE::NORMAL, 1, 1},
    {ITEM_TYPE::PLATE, ITEM_GRADE::MAGIC, 2, 3},
    {ITEM_TYPE::ROBE, ITEM_GRADE::RARE, 3, 5},
    {ITEM_TYPE::EARRING, ITEM_GRADE::HEROIC, 4, 7},
    {ITEM_TYPE::NECKLACE, ITEM_GRADE::LEGEND, 5, 9},
    {ITEM_TYPE::RING, ITEM_GRADE::LEGEND, 6, 10, SetATK},
    {ITEM_TYPE::SWORD, ITEM_GRADE::RARE, 3, 2, SetDEF},
    {ITEM_TYPE::PLATE, ITEM_GRADE::HEROIC, 5, 6, SetHP},
    {ITEM_TYPE::ROBE, ITEM_GRADE::LEGEND, 6, 4, SetCriRate},
    {ITEM_TYPE::EARRING, ITEM_GRADE::MAGIC, 3, 8, SetCriDmg},
    {ITEM_TYPE::NECKLACE, ITEM_GRADE::RARE, 4, 5, SetRecovery},
    {ITEM_TYPE::RING, ITEM_GRADE::HEROIC, 4, 1, SetIgnoreDef},
    {ITEM_TYPE::SWORD, ITEM_GRADE::LEGEND, 5, 9, SetSTUN},
    {ITEM_TYPE::PLATE, ITEM_GRADE::RARE, 6, 3, SetAtkSpeed},
    {ITEM_TYPE::ROBE, ITEM_GRADE::HEROIC, 2, 7, SetProperty},
    // Cards with marks, such as a lock.
    {ITEM_TYPE::SWORD, ITEM_GRADE::LEGEND, 6, 10, SetCriDmg, nullptr, 2},
    {ITEM_TYPE::RING, ITEM_GRADE::LEGEND, 6, 10, SetATK, [](ItemSlot& card) { card.ShowSelectMarker(0, true); }},
    {ITEM_TYPE::RING, ITEM_GRADE::RARE, 5, 9, SetATK, [](ItemSlot& card) { card.ShowSelectMarker(1, true); }},
    {ITEM_TYPE::PLATE, ITEM_GRADE::HEROIC, 5, 9, SetHP, [](ItemSlot& card) { card.SetItemLock(true); }},
    {ITEM_TYPE::PLATE, ITEM_GRADE::HEROIC, 5, 9, SetHP, [](ItemSlot& card) { card.SetEquip(true, false); }},
    {ITEM_TYPE::PLATE, ITEM_GRADE::HEROIC, 5, 9, SetHP, [](ItemSlot& card) { card.SetEquip(true, true); }},
    {ITEM_TYPE::ROBE, ITEM_GRADE::MAGIC, 5, 9, SetSTUN, [](ItemSlot& card) { setShown(card.newSprite, true); }},
    {ITEM_TYPE::ROBE, ITEM_GRADE::MAGIC, 5, 9, SetSTUN, [](ItemSlot& card) { card.ShowBadge(true); }},
    {ITEM_TYPE::ROBE, ITEM_GRADE::MAGIC, 5, 9, SetSTUN, [](ItemSlot& card) { card.UpgradedByRune(); }},
    {ITEM_TYPE::ROBE, ITEM_GRADE::MAGIC, 5, 9, SetSTUN, [](ItemSlot& card) { card.SetDisable(true); }},
    {ITEM_TYPE::NECKLACE, ITEM_GRADE::RARE, 3, 5, SetRecovery, [](ItemSlot& card) { card.SetLevel(8, true); }},
    {ITEM_TYPE::SWORD, ITEM_GRADE::LEGEND, 6, 10, SetCriDmg,
     [](ItemSlot& card) {
         card.SetItemLock(true);
         card.SetEquip(true, false);
         card.ShowSelectMarker(0, true);
     },
     3},
};

struct ShownRune {
    // Cast to RUNE_TYPE without a check, so a row must use a number that this enum knows.
    int type;
    RUNE_GRADE grade;
    int level;
    void (*mark)(RuneSlot&) = nullptr;
};

// The first ten rows show the types 1 to 10 once each without a mark. The last row fills its card
// a second time, with an empty pointer as its information, to show a card without a rune.
const ShownRune runes[] = {
    {1, RUNE_GRADE::NORMAL, 1},
    {2, RUNE_GRADE::MAGIC, 2},
    {3, RUNE_GRADE::RARE, 3},
    {4, RUNE_GRADE::HEROIC, 1},
    {5, RUNE_GRADE::LEGEND, 2},
    {6, RUNE_GRADE::LEGEND, 3},
    {7, RUNE_GRADE::NORMAL, 1},
    {8, RUNE_GRADE::MAGIC, 2},
    {9, RUNE_GRADE::RARE, 3},
    {10, RUNE_GRADE::HEROIC, 1},
    {1, RUNE_GRADE::LEGEND, 3, [](RuneSlot& card) { card.ShowSelectMarker(0, true); }},
    {2, RUNE_GRADE::LEGEND, 3, [](RuneSlot& card) { card.ShowSelectMarker(1, true); }},
    {8, RUNE_GRADE::HEROIC, 3, [](RuneSlot& card) { setShown(card.lockSprite, true); }},
    {9, RUNE_GRADE::HEROIC, 3, [](RuneSlot& card) { setShown(card.newSprite, true); }},
    {0, RUNE_GRADE::NONE, 0, [](RuneSlot& card) { card.Initialize(Shared<BaseInformation>()); }},
};

// The values are texts, as their meaning depends on the reward's type. Rows with a single value
// leave the second one at its default.
const RewardInfo rewards[] = {
    {REWARD_TYPE::HERO, "11100", "3"}, {REWARD_TYPE::HERO, "1102", "5"},   {REWARD_TYPE::HERO, "87400", "6"},
    {REWARD_TYPE::ITEM, "SWORD", "1"}, {REWARD_TYPE::RUNE, "Rune1", "1"},  {REWARD_TYPE::GRINDER, "14"},
    {REWARD_TYPE::GOLD, "15000"},      {REWARD_TYPE::CASH, "50"},          {REWARD_TYPE::KEY, "30"},
    {REWARD_TYPE::GEM_RED, "3", "5"},  {REWARD_TYPE::SOULSTONE_BLUE, "7"}, {REWARD_TYPE::RARE_SCROLL, "1"},
};

// Clones the first child of the grid, which serves as the template and is hidden so that it does
// not appear among the cards. The grid must have such a child with a `Card` component, since
// neither is checked. Hiding it again with each call changes nothing.
template <class Card>
Card& addCard(Grid& grid) {
    Object& source = *grid.object().child(0);
    source.hide();
    return *grid.addChild(source).component<Card>();
}

// Gives the player's first hero two items that complete a set, which makes their cards glow. Returns one of the two.
Shared<NewItemInformation> wornItem() {
    auto& player = user();
    // The player must own at least one hero, because the first entry is used without a check.
    auto& hero = *player.charInfo->begin()->second;
    Shared<NewItemInformation> item;
    // Makes a plate with the ID -1, then a ring with the ID -2. After the loop, `item` is the
    // ring.
    for (int piece = 0; piece < 2; piece++) {
        item = make<NewItemInformation>();
        item->id = -1 - piece; // below 0, since the IDs of the player's own items are above 0
        // The link has two sides: the item names its hero here, and the hero's slot names the item
        // below, in place of the ID it held before. Both must agree with the entry in
        // `newItemInfo`, through which the ID leads to the item.
        item->equip_char_id = hero.id;
        item->itemType = piece == 0 ? ITEM_TYPE::PLATE : ITEM_TYPE::RING;
        item->set_type = SetHP;
        *hero.itemSlots()[static_cast<size_t>(item->SLOT_IDX())] = item->id;
        player.newItemInfo->add(item->id, item);
    }
    // From here on only the ring is filled in. The plate is needed just to complete the set.
    item->grade = ITEM_GRADE::LEGEND;
    item->star_rate = 6;
    item->level = 10;
    // Matches the two options below that carry a second value, opt1 and opt3.
    item->GrinderCount = 2;
    item->main_stat = ITEM_STAT::HpPercent;
    item->main_value = 48;
    item->opt1_stat = ITEM_STAT::AtkPercent;
    item->opt1_value = 12;
    item->opt1_value_01 = 4;
    item->opt2_stat = ITEM_STAT::CriRate;
    item->opt2_value = 9;
    item->opt3_stat = ITEM_STAT::AtkSpeed;
    item->opt3_value = 7;
    item->opt3_value_01 = 2;
    item->opt4_stat = ITEM_STAT::DefPoint;
    item->opt4_value = 64;
    return item;
}

// Makes a new rune with each call. Unlike the items of wornItem, it is not added to the player's
// data and is worn by nobody.
Shared<RuneInformation> someRune() {
    auto rune = make<RuneInformation>();
    rune->itemType = RUNE_TYPE::Rune5;
    rune->grade = RUNE_GRADE::HEROIC;
    rune->main_stat = RUNE_STAT::BloodsuckingRate;
    rune->main_value = 8;
    rune->opt1_stat = RUNE_STAT::HpPercent;
    rune->opt1_value = 6;
    rune->opt2_stat = RUNE_STAT::AtkPoint;
    rune->opt2_value = 35;
    return rune;
}

} // namespace

// Meant to run once per screen, since another call would add all cards again below the same grids.
// The grids, sheets and the list must be set by then, as they are used without a check.
void CardGallery::Initialize() {
    for (auto& hero : heroes) {
        auto& card = addCard<HeroSlot>(*heroGrid);
        // The flag and the rank both come from `transcendence`: a row with 2 passes true and 2, a
        // row without it false and 0.
        card.Initialize(hero.vnum, hero.level, hero.star, true, false, false, hero.transcendence != 0,
                        hero.transcendence, hero.costume);
        // Has to follow Initialize, because the marks change a card that is already filled.
        if (hero.mark) hero.mark(card);
    }
    // Must not exceed the number of rows in `heroes`. Only number, level and stars are taken over,
    // so the costumes of the last two of these rows do not appear here.
    constexpr size_t tallCards = 12;
    for (size_t i = 0; i < tallCards; i++) {
        auto& card = addCard<HeroSlot>(*tallGrid);
        card.Initialize(heroes[i].vnum, heroes[i].level, heroes[i].star);
        card.ShowSelectMarker(1, i == 1);
        // The object may be hidden in the template, so the search includes hidden ones. Of the 12
        // cards only the second one shows it.
        card.object().find("Marked", Hidden::Include)->show(i == 1);
    }
    for (auto& shown : items) {
        auto item = make<NewItemInformation>();
        item->itemType = shown.type;
        item->grade = shown.grade;
        item->star_rate = shown.star;
        item->level = shown.level;
        item->set_type = shown.set;
        item->GrinderCount = shown.grindings;
        auto& card = addCard<ItemSlot>(*itemGrid);
        card.Initialize(item);
        if (shown.mark) shown.mark(card);
    }
    for (auto& rune : runes) {
        auto& card = addCard<RuneSlot>(*runeGrid);
        card.Initialize(rune.grade, static_cast<RUNE_TYPE>(rune.type), rune.level);
        if (rune.mark) rune.mark(card);
    }
    for (auto& reward : rewards)
        addCard<RewardSlot>(*rewardGrid).Initialize(reward.reward, reward.value0, reward.value1);
    // Comes before the list is filled at the end, so that the player's first hero already wears
    // the set when ownHeroes() is read. The same ring then appears on a reward card and in the
    // item sheet.
    const auto worn = wornItem();
    addCard<RewardSlot>(*rewardGrid).Initialize(worn);
    addCard<RewardSlot>(*rewardGrid).Initialize(someRune());
    auto& received = addCard<RewardSlot>(*rewardGrid);
    received.Initialize(REWARD_TYPE::GOLD, "2000", "");
    // Shows the sign for a reward that has been collected, which is looked up even while hidden.
    received.object().find("Received", Hidden::Include)->show();
    itemSheet->Initialize(worn);
    runeSheet->Initialize(someRune());
    list->Initialize(ownHeroes(), true);
}

void CardGallery::OnClose() { CloseScreen(object()); }

REGISTER(CardGallery, Component) {
    FIELDS(heroGrid, itemGrid, runeGrid, rewardGrid, tallGrid, itemSheet, runeSheet, list);
    OPERATIONS(Initialize, OnClose);
}

} // namespace game
