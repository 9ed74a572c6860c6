/*
 * Checks a list of heroes from its data to its cards: the order of the entries, their marks, free
 * places and places for sale, and the cards while scrolling. The tests share a fixture that builds
 * the list from its template over test tables and a test player. They set up the player first,
 * fill the list through Initialize, read heroInfos directly, and run a frame before they look at
 * cards. Some build another list with restrictions or a filter of its own, or a grid of plain
 * entries, in the same surroundings.
 */
#include "client/heroes/CharacterGridScript.h"
#include "client/heroes/CharacterSlot.h"
#include "client/heroes/HeroCell.h"
#include "client/heroes/HeroInventoryDoc.h"
#include "client/heroes/HeroInventoryView.h"
#include "client/heroes/HeroSlot.h"
#include "client/heroes/InventoryHeroSplitContainer.h"
#include "client/heroes/InventoryHeroSplitContanier_Fix.h"
#include "client/model/Tutorial.h"
#include "client/records/FriendInformation.h"
#include "client/records/Party.h"
#include "client/settings/PlayerPrefsScript.h"
#include "engine/base/Log.h"
#include "engine/store/Content.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/RowList.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Sprite.h"
#include "tests/client/data/TestHeroes.h"
#include "tests/client/model/TestUserData.h"
#include "tests/client/ui/FromTemplate.h"

using namespace game;

namespace {

// Adds the content folder and loads the tables before the list is built. list and rows are plain
// pointers into the built object, so they are valid only as long as it exists.
struct HeroList : FromTemplate {
    void SetUp() override {
        FromTemplate::SetUp();
        content::add(folder);
        tables.load();
        Object& object = build("[HeroList]  use=cards/HeroList\n");
        list = object.component<HeroInventoryDoc>();
        rows = list->view->rows.get();
        player.partyInfo.emplace();
    }
    void TearDown() override {
        content::remove(folder);
        // An order chosen in one test must not become the starting order of the next.
        PlayerPrefsScript::DeleteAll();
        FromTemplate::TearDown();
    }
    // Makes a hero that is in no list yet. The type parameter allows guests and heroes of friends,
    // which are told apart from the player's own by their class.
    template <class Hero = CharacterInformation>
    Shared<Hero> hero(int64_t id, int vnum = 1200, int star = 2, int level = 1) {
        auto hero = make<Hero>();
        hero->id = id;
        hero->vnum = vnum;
        hero->star_rate = star;
        hero->level = level;
        return hero;
    }
    // Joins the keys in their current order, each followed by a space. A guest's key is its
    // negated ID, so the guest with ID 1 appears as -1 beside the player's hero 1.
    std::string order() const {
        std::string ids;
        for (auto& entry : list->heroInfos) ids += std::to_string(entry->key()) + " ";
        return ids;
    }

    Shared<ContentFolder> folder = make<ContentFolder>("content");
    TestHeroes tables;
    LogCapture log;
    TestUserData& player = TestUserData::make();
    HeroInventoryDoc* list = nullptr;
    RowList* rows = nullptr;
};

} // namespace

TEST_F(HeroList, FollowsThePlayersOrder) {
    // The hero in the seventh slot counts as a member, too.
    *player.GetParty(PARTY_TYPE::DUNGEON, 1) = Party(0, {0, 0, 0, 0, 0, 0, 2});
    std::vector<Shared<CharacterInformation>> heroes{
        hero(1, 1200, 3), hero(2, 1200, 2),    hero(3, 1500, 2, 5),
        hero(4, 1203, 2), hero(5, 1200, 2, 5), hero<CharacterInformationScenario>(1, 1200, 1)};
    // Hero 2 comes before hero 1 despite having fewer stars, as it is in a party. Heroes 5 and 3
    // both have 2 stars and level 5, so attack decides between them, and hero 4 is last with level
    // 1.
    list->Initialize(heroes);
    EXPECT_EQ(order(), "-1 2 1 5 3 4 "); // guests first, then members of parties, then by stars, level and attack

    // The cases run on one list in turn. Once an order is tapped, a party no longer puts its
    // member ahead: by attack, hero 2 comes after 4, 5 and 1. The guest stays in front throughout.
    struct {
        const char *button, *ids;
    } cases[] = {{"Sort_ATK", "-1 4 5 1 2 3 "},  {"Sort_LATEST", "-1 5 4 3 2 1 "}, {"Sort_GRADE", "-1 1 5 3 4 2 "},
                 {"Sort_PROP", "-1 1 5 4 2 3 "}, {"Sort_JOB", "-1 3 1 5 4 2 "},    {"Sort_KIND", "-1 4 1 5 2 3 "}};
    for (auto& given : cases) {
        tap(*list->object().find("Sort"));
        tap(*list->object().find(given.button));
        EXPECT_EQ(order(), given.ids) << given.button;
    }
    // Reverses the whole order of the last case, -1 4 1 5 2 3, so the guest goes to the end as
    // well.
    tap(*list->object().find("Direction"));
    EXPECT_EQ(order(), "3 2 5 1 4 -1 ");

    // If the list is filled again, it keeps this order. During the tutorial, heroes are sorted in another order.
    list->Initialize(heroes);
    EXPECT_EQ(order(), "3 2 5 1 4 -1 ");
    // The reversed direction is still chosen here, yet the player's heroes come by ascending ID,
    // with the guest last.
    Tutorial::isPlaying = [] { return true; };
    list->ApplySort();
    EXPECT_EQ(order(), "1 2 3 4 5 -1 ");
}

TEST_F(HeroList, MarksHeroes) {
    list->Initialize({hero(1, 1200, 3), hero(2, 1500), hero<CharacterInformationScenario>(1)});
    // Hero 1 and the guest share ID 1. Both calls select this ID and differ only in their further
    // arguments; the second must not undo the first, as both selections are checked.
    list->SetSelectHeroStatus(1, true);
    list->SetSelectHeroStatus(1, true, true, true);
    EXPECT_TRUE(list->IsSelectedHero(1, false));
    EXPECT_TRUE(list->IsSelectedHero(1, true, true));
    list->SetDisableHeroes({2});
    EXPECT_EQ(list->GetDisableHeroUIDs(), std::vector<int64_t>{2});
    // Character 12 covers heroes of kind 1200, so hero 1 is disabled, as its sprite shows below.
    list->SetDisableHeroesByCharacter({12});
    EXPECT_EQ(list->GetDisableHeroUIDs().size(), 2);
    // The argument is the element that stays allowed: hero 1 of kind 1200, a kind that passes the
    // FIRE filter in a later test, is not banned, while hero 2 of kind 1500 is.
    list->SetBannedHeroesByProp(PROPERTY_TYPE::Fire);
    list->SetLockHeroSlot(2, true);
    list->SetLockHeroSlot(99, true); // there is no hero 99
    frame();

    HeroSlot& first = *list->GetViewSlot(1);
    EXPECT_TRUE(first.selectMarkers[0]->object().isShown());
    EXPECT_TRUE(first.disableSprite->isShown());
    EXPECT_FALSE(first.bannedSprite->isShown());
    HeroSlot& second = *list->GetViewSlot(2);
    EXPECT_TRUE(second.bannedSprite->isShown());
    EXPECT_TRUE(second.IS_LOCK());
    list->ClearDisableHeroes();
    frame();
    EXPECT_FALSE(first.disableSprite->isShown());
}

// A friend's ID can be the same as a hero's, and a lent hero can have the same ID as one of the player's own.
TEST_F(HeroList, GivesLentHeroesNoMarksOfThePlayersOwn) {
    *player.GetParty(PARTY_TYPE::ARENA_DEFENCE) = Party(0, {5});
    player.userinfo->leaderHeroID = 5;
    const auto lender = make<FriendInformation>();
    lender->pzguid = 5;
    lender->leaderInfo = hero<CharacterInformationFriend>(5);
    lender->leaderInfo->is_lock = true;
    const auto marks = [&] {
        const HeroInventoryDoc::HeroSlotInfo& entry = *list->heroInfos[0];
        return std::vector<bool>{entry.bJoined, entry.bDefenceJoin, entry.bRepresentative, entry.bLocked};
    };
    list->Initialize(std::vector<Shared<FriendInformation>>{lender});
    EXPECT_EQ(marks(), std::vector<bool>(4, false));
    list->Initialize({hero<CharacterInformationScenario>(5)});
    EXPECT_EQ(marks(), std::vector<bool>(4, false));
    // The counter-check: with the same party and leader, an own hero with ID 5 gets all four
    // marks, so the results above do not come from missing data.
    const auto own = hero(5);
    own->is_lock = true;
    list->Initialize({own});
    EXPECT_EQ(marks(), std::vector<bool>(4, true));
}

TEST_F(HeroList, MarksDoNotMoveIt) {
    // Fills the list anew and returns the height of the rows. Two frames pass first, so that a
    // shift that only appears in the second one is noticed, too.
    auto place = [&](int64_t leader, bool isNew) {
        player.userinfo->leaderHeroID = leader;
        const auto first = hero(1);
        first->bNewItem = isNew;
        list->Initialize({first, hero(2)});
        frame();
        frame();
        return rows->transform().position().y;
    };
    const float usual = place(0, false);
    EXPECT_EQ(place(1, false), usual) << "a crown";
    EXPECT_EQ(place(0, true), usual) << "a new hero";
}

TEST_F(HeroList, ShowsFreePlacesAndSellsMore) {
    std::vector<Shared<CharacterInformation>> heroes;
    for (int64_t id = 1; id <= 37; id++) heroes.push_back(hero(id));
    // The only offer: the first purchase costs 50 CASH and raises the number of slots to 44. The
    // text has to be replaced before the table is initialized from it.
    tables.texts["SlotsData"] = "id,Slot_type,OpenCounter,Sell_type,SellPrice,OpenSlot\n1,HERO,1,CASH,50,44\n";
    GameDataTable::Instance().Initialize_SlotsDataTable();
    list->view->sellsPlaces = true;
    list->Initialize(heroes, true);
    frame();
    const int columns = rows->columns(), places = player.userinfo->HERO_SLOTS(); // 40 places
    // Rounds the places up to whole rows, so that the places for sale begin in a row of their own.
    // With six columns, for example, 40 places become (40 + 5) / 6 * 6 = 42.
    const int lock = (places + columns - 1) / columns * columns;
    EXPECT_EQ(rows->count(), lock + 4); // the next purchase brings four slots
    rows->scrollTo(lock);
    frame();
    // Each cell holds its alternatives as children. This returns the name of the first one shown,
    // or an empty string if there is none.
    auto part = [&](int index) {
        for (Object& child : rows->rowAt(index)->children())
            if (child.isShown()) return child.name();
        return std::string();
    };
    // Indices start at 0, so 36 is the last of the 37 heroes, and 37 to 39 are the free places up
    // to 40.
    EXPECT_EQ(part(36), "HeroSlot");
    EXPECT_EQ(part(37), "Empty");
    EXPECT_EQ(part(39), "Empty");
    EXPECT_EQ(part(lock), "Lock");
}

TEST_F(HeroList, KeepsHeroesToSellInTheOrderOfTheirChoice) {
    list->view->SelectSellMode = true;
    list->Initialize({hero(2), hero(9), hero(5)});
    frame();
    // In this mode the order of the argument is kept; sorting by ID would give 2 5 9 or 9 5 2.
    EXPECT_EQ(order(), "2 9 5 ");
    EXPECT_TRUE(rows->rowAt(3)->find("Empty")->isShown());
    EXPECT_GT(rows->count(), rows->columns());
}

TEST_F(HeroList, HasFewCardsForManyHeroes) {
    std::vector<Shared<CharacterInformation>> heroes;
    for (int64_t id = 1; id <= 1000; id++) heroes.push_back(hero(id, id % 2 ? 1200 : 1500));
    list->Initialize(heroes);
    for (int index = 0; index < 1000; index += 30) {
        rows->scrollTo(index);
        frame();
        // The limit below is far under 1,000, so cards are reused, and after each jump a card must
        // hold the hero of its new position.
        EXPECT_EQ(list->view->GetHeroSlot(index)->UID, list->GetHeroInfo(index)->id);
    }
    EXPECT_LE(rows->builtRows(), 6 * rows->columns());
}

TEST_F(HeroList, RemembersWhoMayNotBeChosen) {
    auto& strict = *build("[Strict] : InventoryHeroSplitContanier_Fix\n").component<InventoryHeroSplitContanier_Fix>();
    // The restrictions are set before there are any heroes, so the list has to keep them and apply
    // them in Initialize.
    strict.SetDisableHeroes({1});
    strict.SetDisableHeroesByCharacter({1503});
    strict.SetBannedHeroesByProp(PROPERTY_TYPE::Fire);
    auto marks = [&] {
        std::string text;
        for (auto& entry : strict.heroInfos) text += entry->bBanned ? 'b' : entry->bDisabled ? 'd' : '-';
        return text;
    };
    strict.Initialize({hero(3, 1500), hero(2), hero(1)}); // hero 3 is disabled, too, but the ban has priority
    // The entries are heroes 2, 1 and 3: one without a mark, one disabled by its ID and one
    // banned.
    EXPECT_EQ(marks(), "-db");
    strict.object().hide(); // a hidden list forgets which elements are banned
    strict.object().show();
    strict.Initialize({hero(3, 1500), hero(2), hero(1)});
    // Hero 3 is now merely disabled, through character 1503, which also covers its kind 1500. The
    // disabled ID of hero 1 has survived the hiding as well.
    EXPECT_EQ(marks(), "-dd");
}

TEST_F(HeroList, CanHaveAFilterAndAnOrderOfItsOwn) {
    auto& some = *build("[Some] : InventoryHeroSplitContainer filterType=FIRE sortType=LEVEL\n")
                      .component<InventoryHeroSplitContainer>();
    some.Initialize({hero(1, 1200, 2, 3), hero(2, 1500, 2, 9), hero(3, 1200, 2, 7)});
    // FIRE leaves heroes 1 and 3 of kind 1200, and the higher level comes first: 7 before 3.
    EXPECT_EQ(some.COUNT(), 2);
    EXPECT_EQ(some.GetFirstHeroId(), 3);
    // With bSortAsc false, the lower level leads, which is hero 1 with level 3.
    some.bSortAsc = false;
    some.ApplySort();
    EXPECT_EQ(some.GetFirstHeroId(), 1);
    // The list is filled again after the filter is changed. Hero 1 passes FIRE but not WATER, so
    // nothing remains.
    some.filterType = InventoryHeroSplitContainer::FilterType::WATER;
    some.Initialize({hero(1)});
    EXPECT_EQ(some.COUNT(), 0);
}

TEST_F(HeroList, FillsAGridWithPlainEntries) {
    // Entry is the pattern named by SlotBase. Its copies are called Hero00, Hero01 and so on,
    // counted by position from 0 and not by the hero's ID.
    Object& object = build(
        "[Heroes] : Grid : CharacterGridScript SlotBase=Entry\n"
        "  [Entry] : CharacterSlot faceTex=Face levelLabel=Level starSprite=Stars playerLeaderMarker=Crown\n"
        "    [Face] : TextureWidget width=50 height=50\n"
        "    [Level] : Label\n"
        "    [Stars] : Sprite\n"
        "    [Crown]\n");
    auto& grid = *object.component<CharacterGridScript>();
    player.userinfo->leaderHeroID = 2;
    grid.UpdateGrid(std::vector{hero(1, 1200, 2, 4), hero(2), hero(3)});
    frame();
    Object* second = object.find("Hero01");
    EXPECT_EQ(object.find("Hero00")->find("Level")->component<Label>()->text, "4");
    EXPECT_TRUE(second->find("Crown")->isShown());
    EXPECT_FALSE(object.find("Hero02")->find("Crown")->isShown());
    EXPECT_EQ(second->find("Stars")->component<Sprite>()->width, 88);
    const Box bounds = grid.GetBounds();
    EXPECT_GT(bounds.size().x, 2 * bounds.size().y);
    // The bounds must follow the grid when it moves, without another UpdateGrid.
    grid.transform().setPosition(grid.transform().position() + Vector3{10, 0, 0});
    EXPECT_NEAR(grid.GetBounds().centre().x, bounds.centre().x + 10, 0.001);
    // An empty list removes the copies but keeps the pattern, which stays hidden.
    grid.UpdateGrid(std::vector<Shared<CharacterInformation>>());
    frame();
    EXPECT_FALSE(object.find("Hero01"));
    EXPECT_FALSE(grid.SlotBase->object().isShown());
}
