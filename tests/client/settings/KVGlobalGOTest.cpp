/*
 * Checks that the registry keeps the last object set under a name, and that it forgets its
 * entries, but stays the same instance, when a scene is loaded.
 */
#include "client/settings/KVGlobalGO.h"

#include <gtest/gtest.h>

#include "engine/core/World.h"

using namespace game;

TEST(KVGlobalGO, IsEmptiedByEverySceneLoad) {
    KVGlobalGO& registry = *KVGlobalGO::Instance();
    Object& first = World::make("First");
    Object& second = World::make("Second");
    EXPECT_EQ(registry.GetGlobalGO("UI Root"), nullptr);
    registry.SetGlobalGO("UI Root", &first);
    registry.SetGlobalGO("UI Root", &second);
    EXPECT_EQ(registry.GetGlobalGO("UI Root"), &second);
    // Lets the object outlive the scene, so the null below comes from an emptied registry.
    second.keep();
    World::clearScene();
    World::announceScene("Next");
    EXPECT_EQ(KVGlobalGO::Instance(), &registry);
    EXPECT_EQ(registry.GetGlobalGO("UI Root"), nullptr);
    World::reset();
}
