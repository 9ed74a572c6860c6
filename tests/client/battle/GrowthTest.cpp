// Training, awakening, promotion and transcendence must each make a hero stronger in fights.
#include <gtest/gtest.h>

#include "client/battle/Skill.h"
#include "client/data/Constants.h"
#include "client/data/Heroes.h"
#include "client/model/requests/HeroRequests.h"
#include "client/model/requests/ItemRequests.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/settings/StoredKeys.h"
#include "tests/client/battle/BattleGround.h"
#include "tests/client/net/HeroGrowth.h"

namespace game {
namespace {

struct Stage {
    std::string name;
    CharacterInformation hero;
};

// Returns the hero as he is at first, and after each improvement.
std::vector<Stage> lifeOf(int vnum) {
    Emulation device;
    UserDataManagerStandalone& player = device.player;
    device.run(player.items().GetUserGemInformation());
    const auto add = [&](int kind, int star) {
        const auto hero = player.CreateCharacter(kind, star, 1);
        hero->level = hero->MAX_LEVEL();
        player.charInfo->set(hero->id, hero);
        return hero->id;
    };
    const int64_t id = add(vnum, Constants::MAX_STARS - 1);
    std::vector<Stage> stages;
    const auto note = [&](const std::string& name) { stages.push_back({name, *player.charInfo->at(id)}); };
    note("as he comes");
    makeRich(player);
    device.run(player.heroes().FusionHero(id, std::vector{add(vnum, 5), add(vnum, 5), add(vnum, 5), add(vnum, 5),
                                                          add(vnum, 5), add(vnum, 5), add(vnum, 5), add(vnum, 5)}));
    note("eight lessons");
    for (const char* form : {"awake", "fully awake"}) {
        makeRich(player);
        device.run(player.heroes().AwakeHero(id));
        note(form);
    }
    makeRich(player);
    device.run(player.heroes().PromoteHero(id, {add(vnum, 5)}));
    auto& hero = *player.charInfo->at(id);
    hero.level = hero.MAX_LEVEL();
    note("six stars");
    for (const char* step : {"first transcendence", "second transcendence"}) {
        makeRich(player);
        device.run(player.heroes().TranscendenceHero(id, add(vnum + 2, 6)));
        note(step);
    }
    return stages;
}

// Returns the damage that the hero deals in a minute to a monster that hardly strikes back.
int64_t dealtBy(const CharacterInformation& record, uint64_t seed) {
    BattleGround ground(seed);
    PlayerPrefsScript::SetInt(StoredKeys::AutoSkill(WORLD_TYPE::DUNGEON), 1);
    const auto info = make<CharacterInformation>(record);
    info->itemSlot0 = info->runeSlot0 = 0;
    const PlayerController& hero = ground.realHero(info, 0);
    PlayerController& victim = ground.monster(900100, 60, 0);
    victim.characterInfo->HP = victim.characterInfo->HPMaximum = 1'000'000'000;
    victim.characterInfo->ATK = 1;
    ground.run(ground.begin(true), 60);
    return int64_t{hero.characterInfo->xdata} + hero.characterInfo->xdata_2;
}

} // namespace

// Random numbers change the damage by some per cent, so an improved hero may deal up to 5 % less than before.
TEST(Growth, MakesHeroesStrongerInFights) {
    for (const int vnum : {1100, 11100, 32500}) {
        int64_t before = 0;
        for (auto& [name, hero] : lifeOf(vnum)) {
            const int64_t dealt = dealtBy(hero, 1) + dealtBy(hero, 2) + dealtBy(hero, 3);
            EXPECT_GT(dealt * 20, before * 19) << vnum << ", " << name;
            before = dealt;
        }
    }
}

// A server may send a higher skill level than the table has. Level 0 is a skill that is not open yet, and has no row.
TEST(Growth, NeverEmptiesASkill) {
    BattleGround ground;
    const auto skillsAt = [&](int level, int place) {
        const auto record = BattleGround::recordOf(1100, 6, 1);
        record->skill_level_0 = record->skill_level_1 = level;
        return ground.realHero(record, place).object().all<Skill>();
    };
    const auto last = skillsAt(5, 0), beyond = skillsAt(9, 1), closed = skillsAt(0, 2);
    ASSERT_EQ(beyond.size(), 2u);
    for (size_t i = 0; i < beyond.size(); i++) {
        EXPECT_TRUE(beyond[i]->isEnabled());
        EXPECT_EQ(beyond[i]->Amount, last[i]->Amount);
        EXPECT_EQ(beyond[i]->Cost, last[i]->Cost);
        EXPECT_FALSE(closed[i]->isEnabled());
    }
}

} // namespace game
