#include "client/heroes/HeroCell.h"
#include "client/heroes/HeroInventoryDoc.h"
#include "client/heroes/HeroInventoryView.h"
#include "client/heroes/HeroSlot.h"
#include "client/model/Tutorial.h"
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
        PlayerPrefsScript::DeleteAll();
        FromTemplate::TearDown();
    }
    template <class Hero = CharacterInformation>
    Shared<Hero> hero(int64_t id, int vnum = 1200, int star = 2, int level = 1) {
        auto hero = make<Hero>();
        hero->id = id;
        hero->vnum = vnum;
        hero->star_rate = star;
        hero->level = level;
        return hero;
    }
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
    *player.GetParty(PARTY_TYPE::DUNGEON, 1) = Party(0, {0, 0, 0, 0, 0, 0, 2}); // a place that other rules leave out
    std::vector<Shared<CharacterInformation>> heroes{
        hero(1, 1200, 3), hero(2, 1200, 2), hero(3, 1500, 2, 5), hero(4, 1203, 2), hero(5, 1200, 2, 5),
        hero<CharacterInformationScenario>(1, 1200, 1)};
    list->Initialize(heroes);
    EXPECT_EQ(order(), "-1 2 1 5 3 4 "); // guest, in a party, stars, level, attack

    struct {
        const char *button, *ids;
    } cases[] = {{"Sort_ATK", "-1 4 5 1 2 3 "},    {"Sort_LATEST", "-1 5 4 3 2 1 "}, {"Sort_GRADE", "-1 1 5 3 4 2 "},
                 {"Sort_PROP", "-1 1 5 4 2 3 "},   {"Sort_JOB", "-1 3 1 5 4 2 "},    {"Sort_KIND", "-1 4 1 5 2 3 "}};
    for (auto& given : cases) {
        tap(*list->object().find("Sort"));
        tap(*list->object().find(given.button));
        EXPECT_EQ(order(), given.ids) << given.button;
    }
    tap(*list->object().find("Direction"));
    EXPECT_EQ(order(), "3 2 5 1 4 -1 ");

    // Another list has the same order. The tutorial has its own.
    list->Initialize(heroes);
    EXPECT_EQ(order(), "3 2 5 1 4 -1 ");
    Tutorial::isPlaying = [] { return true; };
    list->ApplySort();
    EXPECT_EQ(order(), "1 2 3 4 5 -1 ");
}

TEST_F(HeroList, MarksHeroes) {
    list->Initialize({hero(1, 1200, 3), hero(2, 1500), hero<CharacterInformationScenario>(1)});
    list->SetSelectHeroStatus(1, true);
    list->SetSelectHeroStatus(1, true, true, true);
    EXPECT_TRUE(list->IsSelectedHero(1, false));
    EXPECT_TRUE(list->IsSelectedHero(1, true, true));
    list->SetDisableHeroes({2});
    EXPECT_EQ(list->GetDisableHeroUIDs(), std::vector<int64_t>{2});
    list->SetDisableHeroesByCharacter({12});
    EXPECT_EQ(list->GetDisableHeroUIDs().size(), 2);
    list->SetBannedHeroesByProp(PROPERTY_TYPE::Fire);
    list->SetLockHeroSlot(2, true);
    list->SetLockHeroSlot(99, true); // not there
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

TEST_F(HeroList, ShowsFreePlacesAndSellsMore) {
    std::vector<Shared<CharacterInformation>> heroes;
    for (int64_t id = 1; id <= 37; id++) heroes.push_back(hero(id));
    list->view->slotLocks = 1;
    list->Initialize(heroes, true);
    frame();
    const int columns = rows->columns(), places = player.userinfo->HERO_SLOTS(); // 40
    const int lock = (places + columns - 1) / columns * columns;
    EXPECT_EQ(rows->count(), lock + 1);
    rows->scrollTo(lock);
    frame();
    auto part = [&](int index) {
        for (Object& child : rows->rowAt(index)->children())
            if (child.isShown()) return child.name();
        return std::string();
    };
    EXPECT_EQ(part(36), "HeroSlot");
    EXPECT_EQ(part(37), "Empty");
    EXPECT_EQ(part(39), "Empty");
    EXPECT_EQ(part(lock), "Lock");
}

TEST_F(HeroList, HasFewCardsForManyHeroes) {
    std::vector<Shared<CharacterInformation>> heroes;
    for (int64_t id = 1; id <= 1000; id++) heroes.push_back(hero(id, id % 2 ? 1200 : 1500));
    list->Initialize(heroes);
    for (int index = 0; index < 1000; index += 30) {
        rows->scrollTo(index);
        frame();
        EXPECT_EQ(list->view->GetHeroSlot(index)->UID, list->GetHeroInfo(index)->id);
    }
    EXPECT_LE(rows->builtRows(), 6 * rows->columns());
}
