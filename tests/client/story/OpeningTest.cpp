// The opening: two fights and four scenes, from the inn to the map.
#include "client/battle/Battle.h"
#include "client/settings/PlayerPrefsScript.h"
#include "engine/core/Scene.h"
#include "engine/input/Input.h"
#include "tests/client/story/StoryStage.h"

namespace game {

struct Opening : StoryStage {};

TEST_F(Opening, LeadsOverTwoFightsToTheMap) {
    clone(*loadTemplate("story/Opening"));
    World::run(2);
    EXPECT_EQ(PlayerPrefsScript::GetInt("Played_Intro"), 1);
    std::vector<std::string> seen;
    std::vector<double> lengths;
    constexpr int longest = 600 * 60; // frames
    // The world is stepped by hand so that no change between two frames is missed. If the map
    // never comes, the loop ends after 36000 frames and the checks below fail.
    for (int at = 0; at < longest; at++) {
        const bool isTold = ScenarioPlayer::IsPlaying(),
                   isFight = !isTold && Battle::Current() && Battle::Current()->runs();
        const std::string now = isTold    ? format("scene {0}", story().stage)
                                : isFight ? format("fight {0}", Battle::BATTLE_INFO()->Stage)
                                          : "";
        // A name is added only when it differs from the last one, so a gap within a scene doesn't
        // split it: "scene 1", "", "scene 1" gives one entry. Both lists grow together, which
        // keeps their indices matched.
        if (!now.empty() && (seen.empty() || seen.back() != now)) seen.push_back(now), lengths.push_back(0);
        if (!now.empty()) lengths.back() += frame;
        if (!isTold && seen.size() > 1 && currentScene() == "WorldMap") break;
        if (at % 50 == 49 && isTold) press();
        World::frame(frame);
    }
    EXPECT_EQ(currentScene(), "WorldMap");
    EXPECT_EQ(seen, (std::vector<std::string>{"scene 1", "fight 1", "scene 2", "fight 2", "scene 3", "scene 4"}));
    // Gaps between scenes and fights aren't counted in these lengths.
    for (size_t i = 0; i < seen.size(); i++) EXPECT_LT(lengths[i], 60) << seen[i];
}

} // namespace game
