#include <gtest/gtest.h>

#include "client/battle_view/EffectController.h"
#include "client/presentation/SoundManager.h"
#include "engine/sound/Sound.h"
#include "tests/client/battle/BattleGround.h"

namespace game {
namespace {

TEST(FightSounds, AreThoseOfTheFighters) {
    const int level = BattleGround::levelOf(3, 1, DUNGEON_DIFFICULTY::EASY) + 40;
    {
        BattleGround ground(1, WORLD_TYPE::DUNGEON, 3, 1);
        SoundManager::Instance(); // in the game, the manager exists since the title screen
        SoundCapture sounds;
        int place = 0;
        for (int hero : {1100, 3100, 11100, 32500}) ground.heroOfLevel(hero, level, place++);
        ground.runStage(300);
        World::run(60); // the victory's music begins when the music of the fight has faded out
        std::map<std::string, int> count;
        for (auto& sound : sounds.played) {
            const auto name = sound.clip.substr(sound.clip.rfind('/') + 1);
            count[name.substr(0, name.find_first_of("1234"))]++;
        }
        for (const char* heard : {"Castle", "Leaves", "Steps", "WaveCall", "Swing", "Sword", "ManShout", "Victory"})
            EXPECT_GT(count[heard], 0) << heard;
        EXPECT_EQ(count["Defeat"], 0);
        if (HasFailure())
            for (auto& [name, times] : count) std::printf("%s %d\n", name.c_str(), times);
    }
    World::reset();
}

} // namespace
} // namespace game
