#include <gtest/gtest.h>

#include "client/Game.h"
#include "engine/core/Object.h"
#include "engine/core/Template.h"
#include "engine/core/World.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/store/Packer.h"

namespace game {

// In long fights in the arena, all attacks become stronger step by step. Each step plays the effect `ArenaEffect`, so
// its object must still exist after the first time.
TEST(Arena, ShowsEachTimeThatTheAttacksGrow) {
    auto content = std::make_shared<ContentFolder>("content");
    content::add(content);
    Object* ring = loadTemplate("places/ArenaRing");
    ASSERT_TRUE(ring);
    clone(*ring).show();
    for (int time = 0; time < 2; time++) {
        World::run(300);
        Object* effect = findObject("ArenaEffect");
        ASSERT_TRUE(effect);
        auto& flames = *effect->find("Ring")->component<ParticleSystem>();
        EXPECT_FALSE(flames.isPlaying());
        effect->send("Play");
        World::run(10);
        EXPECT_GT(flames.count(), 0);
    }
    World::reset();
    content::remove(content);
}

} // namespace game
