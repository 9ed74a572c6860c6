#include "client/battle_view/UnitMood.h"

#include <gtest/gtest.h>

#include "client/presentation/Actor.h"
#include "engine/core/Time.h"
#include "engine/draw/Graphics.h"
#include "tests/client/battle/BattleGround.h"

namespace game {
namespace {

TEST(Moods, TellHowAFighterFeels) {
    Graphics::start({.mode = Graphics::Mode::Offscreen, .width = 32, .height = 18});
    BattleGround ground;
    auto& hero = ground.hero<UnitMood>(1100, 10, 0);
    ground.monster(900100, 10, 0).bTutorialControl = true;
    hero.bTutorialControl = true;
    Battle& battle = ground.begin(true);
    ground.run(battle, 1);
    const auto* actor = hero.object().component<Actor>();
    ASSERT_TRUE(actor);
    auto moodAt = [&](float health) {
        hero.characterInfo->HP = static_cast<int>(health * static_cast<float>(hero.characterInfo->HPMaximum));
        ground.run(battle, 0.1f);
        const FACE_MOOD mood = actor->Mood();
        ground.run(battle, 2);
        return mood;
    };
    EXPECT_EQ(moodAt(0.97f), FACE_MOOD::Plain) << "a scratch";
    EXPECT_EQ(moodAt(0.5f), FACE_MOOD::Startled);
    EXPECT_EQ(moodAt(0.8f), FACE_MOOD::Content);
    moodAt(0.08f);
    EXPECT_EQ(actor->Mood(), FACE_MOOD::Worried) << "as long as so little is left";
    hero.object().component<UnitMood>()->BeProud();
    EXPECT_EQ(actor->Mood(), FACE_MOOD::Laughing);
    battle.bSetEndRealTime = true;
    ground.run(battle, 2);
    EXPECT_EQ(actor->Mood(), FACE_MOOD::Plain) << "winners don't suffer";
    World::reset();
    Graphics::stop();
}

} // namespace
} // namespace game
