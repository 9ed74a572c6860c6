// The cards of items and runes, and the pop-ups about what can drop.
#include "client/data/Drops.h"
#include "client/items/ItemDropInfoScript.h"
#include "client/items/ItemSetInfoSlot.h"
#include "client/items/ItemSlot.h"
#include "client/items/RuneDropInfoScript.h"
#include "client/items/RuneSlot.h"
#include "client/items/RuneTypeInfoSlot.h"
#include "client/records/CharacterInformation.h"
#include "engine/base/Log.h"
#include "engine/store/Content.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Stars.h"
#include "tests/client/items/TestEquipment.h"
#include "tests/client/model/TestUserData.h"
#include "tests/client/ui/FromTemplate.h"

using namespace game;

namespace {

// Each test starts with empty maps of heroes and items, and adds those that a card must be able to
// find by ID.
struct EquipmentCards : FromTemplate {
    void SetUp() override {
        FromTemplate::SetUp();
        content::add(folder);
        root->setTag("UIRoot");
        player.charInfo = make<OrderedMap<int64_t, Shared<CharacterInformation>>>();
        player.newItemInfo = make<OrderedMap<int64_t, Shared<NewItemInformation>>>();
    }
    void TearDown() override {
        content::remove(folder);
        FromTemplate::TearDown();
    }
    // Makes a heroic item with five stars. It is not entered in newItemInfo; a test that needs it
    // there adds it itself.
    Shared<NewItemInformation> item(ITEM_TYPE type, ITEM_SET set, int64_t id = 0) {
        auto item = make<NewItemInformation>();
        item->id = id;
        item->itemType = type;
        item->grade = ITEM_GRADE::HEROIC;
        item->star_rate = 5;
        item->set_type = set;
        return item;
    }
    // A part that the card does not have counts as not shown, like a hidden one. Hidden::Include
    // makes find return hidden parts, too, so that their own state decides.
    static bool isShown(Object& card, std::string_view part) {
        Object* there = card.find(part, Hidden::Include);
        return there && there->isActive();
    }
    // Gives an empty string for a part that is not shown, so that joined texts tell which of
    // several labels is visible.
    static std::string text(Object& card, std::string_view part) {
        return isShown(card, part) ? card.find(part)->component<Label>()->text : "";
    }

    Shared<ContentFolder> folder = make<ContentFolder>("content");
    LogCapture log;
    TestEquipment tables;
    TestUserData& player = TestUserData::make();
};

} // namespace

TEST_F(EquipmentCards, ShowAnItemAndNothingOfTheOneBefore) {
    auto& card = *build("[Item]  use=cards/ItemSheet\n").component<ItemSlot>();
    auto sword = item(ITEM_TYPE::SWORD, ITEM_SET::SetHP, 7);
    sword->level = 10;
    sword->GrinderCount = 2;
    sword->is_lock = true;
    // The first option has an added value and reads 5(+3). The second has none, so its name
    // appears without an addition.
    sword->main_stat = sword->opt1_stat = sword->opt2_stat = ITEM_STAT::HpPercent;
    sword->opt1_value = 5;
    sword->opt1_value_01 = 3;
    card.Initialize(sword);
    Object& sheet = card.object();
    // At level 10, MAX takes the place of the number, and a GrinderCount of 2 gives +2. Level is
    // not shown and adds nothing to the text.
    EXPECT_EQ(text(sheet, "Most") + text(sheet, "Ground") + text(sheet, "Level"), "MAX+2");
    EXPECT_EQ(text(sheet, "Value1") + text(sheet, "Added1"), "5(+3)");
    EXPECT_TRUE(isShown(sheet, "Name2"));
    EXPECT_FALSE(isShown(sheet, "Added2"));
    EXPECT_TRUE(isShown(sheet, "Locked"));
    EXPECT_EQ(sheet.find("Stars")->component<Stars>()->count, 5);
    // The position while Added1 is shown. It is compared at the end, when the same card has no
    // addition and Value1 must lie further to the right.
    const float beside = sheet.find("Value1")->transform().localPosition().x;

    // Null empties the card and hides it, so the next Initialize has to show it again.
    card.Initialize(nullptr);
    EXPECT_TRUE(card.isEmpty());
    EXPECT_FALSE(sheet.isShown());

    // The ring has no stats and no lock, so whatever is left of the sword would be noticed here.
    auto ring = item(ITEM_TYPE::RING, ITEM_SET::NONE);
    card.Initialize(ring);
    EXPECT_TRUE(sheet.isShown());
    EXPECT_EQ(text(sheet, "Most") + text(sheet, "Ground") + text(sheet, "Level"), "1");
    for (const char* part : {"Main", "Name1", "Value1", "Added1", "Locked", "Element", "Note"})
        EXPECT_FALSE(isShown(sheet, part)) << part;
    EXPECT_GT(sheet.find("Value1", Hidden::Include)->transform().localPosition().x, beside);
}

// Items glow if the hero wears enough items of the same set: two of SetHP, or four of SetATK. Of three SetHP items,
// only the first two glow.
TEST_F(EquipmentCards, GlowInACompleteSet) {
    // glows[i] belongs to worn[i]. Three SetATK items are one too few for a set, so none of them
    // glows.
    const struct {
        ITEM_SET set;
        std::vector<ITEM_TYPE> worn;
        std::vector<bool> glows;
    } cases[] = {
        {ITEM_SET::SetHP, {ITEM_TYPE::SWORD, ITEM_TYPE::ROBE, ITEM_TYPE::RING}, {true, true, false}},
        {ITEM_SET::SetATK, {ITEM_TYPE::SWORD, ITEM_TYPE::ROBE, ITEM_TYPE::RING}, {false, false, false}},
    };
    auto& card = *build("[Item]  use=cards/ItemSlot\n").component<ItemSlot>();
    for (auto& given : cases) {
        auto hero = make<CharacterInformation>();
        hero->id = 3;
        hero->vnum = 1;
        // Items of the case before must not be found any more, as they name the same hero, 3.
        player.charInfo->clear();
        player.newItemInfo->clear();
        player.charInfo->add(3, hero);
        for (ITEM_TYPE type : given.worn) {
            // The number of the type serves as the ID. It is unique here, since no case has the
            // same type twice.
            auto piece = item(type, given.set, static_cast<int64_t>(type));
            // Wearing is recorded on both sides: the item names its hero, and the hero's slot at
            // SLOT_IDX holds the ID of the item.
            piece->equip_char_id = 3;
            *hero->itemSlots()[static_cast<size_t>(piece->SLOT_IDX())] = piece->id;
            player.newItemInfo->add(piece->id, piece);
        }
        for (size_t i = 0; i < given.worn.size(); i++) {
            card.Initialize(player.newItemInfo->at(static_cast<int64_t>(given.worn[i])));
            EXPECT_EQ(isShown(card.object(), "On"), given.glows[i]) << enumText(given.set) << i;
        }
    }
    // The set is the one that glowed in the first case, but nobody wears this item.
    card.Initialize(item(ITEM_TYPE::SWORD, ITEM_SET::SetHP));
    EXPECT_FALSE(isShown(card.object(), "On"));
}

TEST_F(EquipmentCards, ShowARune) {
    // The attributes name the child for each role, so they must agree with the names of the
    // children below them.
    auto& card = *build(
                      "[Rune] : RuneSlot level=Level EnhanceBtn=Enhance PromoteBtn=Promote EmptyLabel=Empty "
                      "BgForNormalRune=Plain BgForSpecialRune=Special mainStat=Main mainStatValue=Value\n"
                      "  [Level] : Label\n  [Enhance]\n  [Promote]\n  [Empty] : Label\n  [Plain]\n  [Special]\n"
                      "  [Main] : Label\n  [Value] : Label\n")
                      .component<RuneSlot>();
    // At level 3 the label says MAX instead of a number, and Promote takes the place of Enhance.
    // Rune3 gets the plain background and Rune4 the special one.
    const struct {
        RUNE_TYPE type;
        int level;
        const char* text;
        std::vector<const char*> shown;
    } cases[] = {{RUNE_TYPE::Rune3, 2, "2", {"Enhance", "Plain"}},
                 {RUNE_TYPE::Rune4, 3, "MAX", {"Promote", "Special"}}};
    for (auto& given : cases) {
        card.Initialize(RUNE_GRADE::RARE, given.type, given.level);
        EXPECT_EQ(text(card.object(), "Level"), given.text);
        std::vector<std::string> shown;
        // The parts are collected in this order, so the lists above must follow it. Comparing
        // whole lists also catches a part that should be hidden, such as Main, for which this
        // Initialize gets no stat.
        for (const char* part : {"Enhance", "Promote", "Empty", "Plain", "Special", "Main"})
            if (isShown(card.object(), part)) shown.emplace_back(part);
        EXPECT_EQ(shown, std::vector<std::string>(given.shown.begin(), given.shown.end()));
    }
    // The card still shows Rune4 at level 3. Null must bring back the plain background and hide
    // the level and Promote.
    card.Initialize(nullptr);
    EXPECT_TRUE(isShown(card.object(), "Empty") && isShown(card.object(), "Plain"));
    EXPECT_FALSE(isShown(card.object(), "Level") || isShown(card.object(), "Promote"));
}

TEST_F(EquipmentCards, TellWhatCanDrop) {
    auto& items = build("[Info]  use=boxes/ItemDropInfo\n");
    items.show();
    items.send("Initialize", CWorldDropData{.id = 5, .RewardType02 = "RING", .RewardType03 = "7"});
    EXPECT_EQ(text(items, "Grades"), "Text_Item_ITEMGRADE_HEROIC ~ Text_Item_ITEMGRADE_LEGEND");
    auto& script = *items.component<ItemDropInfoScript>();
    // The lowest and the highest number of stars appear as widths of sprites, so there is no text
    // to compare.
    EXPECT_EQ(script.minStar->width, 57);
    EXPECT_EQ(script.maxStar->width, 95);
    EXPECT_EQ(script.itemSlot->CurrentInfo()->ICON_PATH(), "ItemNew/Ring05_05");
    std::vector<std::string> names;
    for (auto* line : items.allBelow<ItemSetInfoSlot>()) {
        names.push_back(line->setLabel->text);
        // names already contains the current line, so a size of 1 means the first line, for
        // SetATK, and the second one is for SetHP.
        EXPECT_TRUE(isShown(line->object(), names.size() == 1 ? "icon_SetATK" : "icon_SetHP"));
        EXPECT_FALSE(isShown(line->object(), "icon_SetDEF"));
    }
    EXPECT_EQ(names, (std::vector<std::string>{"Text_Item_ITEMSET_SetATK", "Text_Item_ITEMSET_SetHP"}));

    auto& runes = build("[Info]  use=boxes/RuneDropInfo\n");
    runes.show();
    // This pop-up is sent a string, while the one for items is sent a whole record. The type must
    // match what the receiver expects.
    runes.send("Initialize", std::string("1"));
    EXPECT_EQ(text(runes, "Grades"), "Text_Rune_RUNEGRADE_MAGIC ~ Text_Rune_RUNEGRADE_LEGEND");
    // The vector is used again, so the names of the item sets have to go first.
    names.clear();
    for (auto* line : runes.allBelow<RuneTypeInfoSlot>()) names.push_back(line->TypeIcon->name);
    EXPECT_EQ(names, (std::vector<std::string>{"hero_rune_img5", "hero_rune_img7"}));
}
