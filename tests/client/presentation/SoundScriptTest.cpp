/*
 * Lets a looping sound run while its object is shown and hidden, and while effects are muted and
 * audible again. What is heard is judged by the SoundSource components found on the object.
 */
#include <gtest/gtest.h>

#include "client/presentation/SoundManager.h"
#include "client/presentation/SoundScript.h"
#include "engine/core/World.h"
#include "engine/sound/SoundSource.h"
#include "engine/store/Content.h"

namespace game {
namespace {

TEST(SoundScript, RepeatsItsLoopOnlyWhileItIsShown) {
    content::add(std::make_shared<ContentFolder>("content"));
    Object& object = World::make("Air");
    auto& air = object.add<SoundScript>();
    air.Clip = loadAsset<SoundClip>("places/Wind");
    air.Looping = air.Everywhere = true;
    // Several visits are needed to show that each one uses the same source again: `all` would grow
    // if every show() added another.
    for (int visit = 0; visit < 3; visit++) {
        object.show();
        World::run(3);
        int playing = 0, all = 0;
        for (Component& component : object.components())
            if (auto* source = dynamic_cast<SoundSource*>(&component)) all++, playing += source->isPlaying();
        EXPECT_EQ(playing, 1);
        EXPECT_EQ(all, 1);
        object.hide();
        World::run(3);
    }
    World::reset();
}

TEST(SoundScript, BeginsItsLoopWhenEffectsAreNoLongerMuted) {
    content::add(std::make_shared<ContentFolder>("content"));
    SoundManager::Instance().SetSFXMute(true);
    auto& air = World::make("Air").add<SoundScript>();
    air.Clip = loadAsset<SoundClip>("places/Wind");
    air.Looping = true;
    World::run(3);
    // Counts a missing source, a stopped one and a silent one alike as not heard, so the test does
    // not depend on how muting is done.
    const auto isHeard = [&] {
        const auto* source = air.object().component<SoundSource>();
        return source && source->isPlaying() && source->volume > 0;
    };
    EXPECT_FALSE(isHeard());
    SoundManager::Instance().SetSFXMute(false);
    World::run(3);
    EXPECT_TRUE(isHeard());
    World::reset();
}

} // namespace
} // namespace game
