#include <gtest/gtest.h>

#include "client/lobby/WorldMapScript.h"
#include "client/ui/LoadingProgressScript.h"
#include "engine/core/World.h"
#include "engine/store/Content.h"
#include "engine/store/Files.h"

using namespace game;

TEST(Catalogue, CanBeTriedAgainWhenItsDoorIsMissing) {
    const std::string folder = Files::dataFolder();
    Files::write(folder + "/templates/LoadingProgress.txt", "[Sign] : LoadingProgressScript\n");
    const auto content = make<ContentFolder>(folder);
    content::add(content);

    WorldMapScript& hub = World::make("UI Root").add<WorldMapScript>();
    hub.Component::setEnabled(false);
    hub.OnGoCatalogue();
    World::run(2);
    EXPECT_FALSE(findObject("Sign"));
    EXPECT_EQ(LoadingProgressScript::LoadingCount, 0);
    EXPECT_FALSE(hub.bEnterCatalogue);

    World::reset();
    content::remove(content);
}
