// Lets every hero grow to the end, by feeding, promotions, awakenings and transcendences in random order. No step may
// take away what the player has paid for, and the tables must have each level and skill that the hero gets.
#include <gtest/gtest.h>

#include <functional>

#include "client/data/Constants.h"
#include "client/data/Heroes.h"
#include "client/data/Skills.h"
#include "client/heroes/StatLines.h"
#include "client/model/HeroGrowth.h"
#include "client/model/PartyRules.h"
#include "client/model/requests/HeroRequests.h"
#include "client/model/requests/ItemRequests.h"
#include "client/records/CharacterInformation.h"
#include "client/records/CharacterStatInfo.h"
#include "client/records/NewItemInformation.h"
#include "client/records/RuneInformation.h"
#include "tests/client/emulation/Emulation.h"
#include "tests/client/net/HeroGrowth.h"

using namespace game;

namespace {

// Ends without suspending, so that as the latency it adds no wait to the many requests of these
// lives.
Task<> atOnce() { co_return; }

struct HeroLives : testing::Test {
    Emulation device;
    UserDataManagerStandalone& player = device.player;
    // The seed is fixed, so the picks repeat from run to run and a failing life can be lived
    // again.
    Random random{7};
    int64_t id = 0;

    HeroLives() {
        // The latency is static and outlasts the fixture, which is why the destructor empties it
        // again for other tests.
        UserDataManagerStandalone::latency = atOnce;
        device.run(player.items().GetUserGemInformation());
    }
    ~HeroLives() override { UserDataManagerStandalone::latency = {}; }

    // Looks the record up on each call. A request may store a new record under the same ID, as a
    // transcendence does, and a reference kept from before would then show the old hero.
    CharacterInformation& hero() { return *player.charInfo->at(id); }
    int64_t add(int vnum, int star) {
        const auto one = player.CreateCharacter(vnum, star, 1);
        one->level = one->MAX_LEVEL();
        player.charInfo->set(one->id, one);
        return one->id;
    }
    // Makes a second copy of the hero in his last awakened form. The division drops the last two
    // digits, so 80101 gives 80100, and from there the loop follows AwakeDest until it is 0.
    int64_t twin() {
        int vnum = hero().vnum / 100 * 100;
        while (const int awakened = GameDataTable::Instance().GetHeroInfo(vnum)->AwakeDest) vnum = awakened;
        return add(vnum, Constants::MAX_STARS);
    }

    void begin(int vnum, int star) {
        player.charInfo->clear();
        id = add(vnum, star);
        hero().level = 1;
        const auto item = player.CreateItemNew(ITEM_SET::SetATK, ITEM_TYPE::SWORD, ITEM_GRADE::LEGEND, 6, 10);
        const auto rune = player.CreateNewRune(RUNE_TYPE::Rune1, RUNE_GRADE::LEGEND, 1);
        player.newItemInfo->set(item->id, item);
        player.runeInfo->set(rune->id, rune);
        device.run(player.items().EquipItemTo(id, item->id, 0));
        device.run(player.items().EquipRuneTo(id, rune->id, 0));
    }

    bool isMastered() {
        return hero().skill_level_0 == hero().skill_max_level_0 && hero().skill_level_1 == hero().skill_max_level_1;
    }
    // The first transcendence needs the second awakening and full skills; a form that is already
    // transcended needs the highest level instead. Both need all stars.
    bool mayTranscend() {
        if (!hero().CAN_TRANSCENDENCE() || hero().star_rate < Constants::MAX_STARS) return false;
        return isTranscendedForm(hero().vnum) ? hero().level == hero().MAX_LEVEL()
                                              : hero().proto()->Awaken == 2 && isMastered();
    }

    // Returns the ways to improve the hero that the screens would offer now.
    std::vector<std::pair<std::string, std::function<Task<>()>>> steps() {
        // Materials are created inside the lambdas, when a step is carried out. Offers that are
        // not picked thus add no heroes to the roster.
        std::vector<std::pair<std::string, std::function<Task<>()>>> open;
        const bool isGrown = hero().level == hero().MAX_LEVEL();
        if (!isGrown) open.emplace_back("a meal", [this] { return player.heroes().FusionHero(id, {add(803500, 5)}); });
        if (!hero().MAX_ALL_SKILLLEVEL())
            open.emplace_back("a lesson", [this] { return player.heroes().FusionHero(id, {twin()}); });
        if (isGrown && hero().star_rate < Constants::MAX_STARS)
            open.emplace_back("a promotion",
                              [this] { return player.heroes().PromoteHero(id, {add(1100, hero().star_rate)}); });
        if (hero().proto()->AwakeDest != 0)
            open.emplace_back("an awakening", [this] { return player.heroes().AwakeHero(id); });
        if (mayTranscend())
            open.emplace_back("a transcendence", [this] { return player.heroes().TranscendenceHero(id, twin()); });
        return open;
    }

    // Carries out one step and compares the hero with his state before it. A failed ASSERT leaves
    // just this method; the loop in OnlyGoUp then stops because of HasFailure.
    void step(const std::string& name, const std::function<Task<>()>& request) {
        makeRich(player);
        // A copy by value, since a request that changes the record in place would change a
        // reference along with it.
        CharacterInformation before = hero();
        device.complaints();
        ASSERT_TRUE(device.run(request()));
        SCOPED_TRACE(format("{0} of the hero {1} with {2} stars at level {3}", name, before.vnum, before.star_rate,
                            before.level));
        EXPECT_EQ(device.complaints(), "");
        for (auto& line : StatLine::all(true))
            EXPECT_GE(line.value(*hero().STAT()), line.value(*before.STAT())) << line.name;
        EXPECT_GE(strengthOf(hero()), strengthOf(before));
        EXPECT_GE(sellPrice(hero()), sellPrice(before));
        using Value = int CharacterInformation::*;
        // Pointers to members let one loop check eight fields. The level is not among them:
        // further down it is held against its upper limit, not against its old value.
        for (Value value :
             std::initializer_list<Value>{&CharacterInformation::skill_level_0, &CharacterInformation::skill_level_1,
                                          &CharacterInformation::skill_max_level_0,
                                          &CharacterInformation::skill_max_level_1,
                                          &CharacterInformation::passive_level, &CharacterInformation::leader_level,
                                          &CharacterInformation::star_rate, &CharacterInformation::trans_level})
            EXPECT_GE(hero().*value, before.*value);
        EXPECT_EQ(hero().itemSlot0, before.itemSlot0);
        EXPECT_EQ(hero().runeSlot0, before.runeSlot0);
        EXPECT_LE(hero().level, hero().MAX_LEVEL());
        CHeroSkillLevelData row;
        EXPECT_TRUE(GameDataTable::Instance().GetSkillLevelData(row, hero().vnum, 0, hero().skill_level_0));
        if (hero().skill_max_level_1 > 0) // the hero has a second skill
            EXPECT_TRUE(GameDataTable::Instance().GetSkillLevelData(row, hero().vnum, 1, hero().skill_level_1));
    }
};

} // namespace

TEST_F(HeroLives, OnlyGoUp) {
    for (auto& kind : GameDataTable::Instance().GetHeroInfos()) {
        if (!kind->Appearance || !kind->SkillEnable || kind->vnum % 100 != 0) continue;
        for (int life = 0; life < 3; life++) {
            begin(kind->vnum, kind->StartStarRate);
            // The offers are computed anew after each step, since one step opens or closes others.
            // The life ends when nothing is left to offer, or at a failure, which might otherwise
            // repeat without end.
            for (auto open = steps(); !open.empty() && !HasFailure(); open = steps()) {
                const auto& [name, request] = *random.pick(open);
                step(name, request);
            }
            EXPECT_EQ(hero().star_rate, Constants::MAX_STARS);
            // A kind that cannot awaken is expected to stay at 0, since the first transcendence
            // needs the second awakening.
            EXPECT_EQ(hero().trans_level, kind->AwakeDest ? Constants::TRANSCENDENCE_MAX_LEVEL : 0) << kind->vnum;
            EXPECT_TRUE(hero().MAX_ALL_SKILLLEVEL());
        }
    }
}
