#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "client/lobby/WorldMapScript.h"
#include "client/ui/LoadingProgressScript.h"
#include "engine/core/World.h"
#include "engine/store/Content.h"

using namespace game;

TEST(Catalogue, CanBeTriedAgainWhenItsDoorIsMissing) {
    const std::filesystem::path folder = std::filesystem::temp_directory_path() / "without-door";
    std::filesystem::create_directories(folder / "templates");
    std::ofstream(folder / "templates/LoadingProgress.txt") << "[Sign] : LoadingProgressScript\n";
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
    std::filesystem::remove_all(folder);
}
