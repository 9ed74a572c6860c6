// With Auto on, the tutorial explains a stage's new danger before Auto casts the first skill.
#include "client/battle/Skill.h"
#include "client/data/GameDataTable.h"
#include "client/settings/StoredKeys.h"
#include "client/story/scenario/ScenarioPlayer.h"
#include "client/story/tutorial/TutorialScript.h"
#include "tests/client/emulation/NewAccount.h"
#include "tests/client/midway/Midway.h"

namespace game {
namespace {

struct NewDanger {
    int before; // last stage that the player has won: 10104 is 1-4
    const char* name;
};
class AutoInANewStage : protected NewAccount, public testing::TestWithParam<NewDanger> {
protected:
    static bool hasCast() {
        bool has = false;
        eachUnit(names::Player, [&](const PlayerController& hero) {
            for (auto& skill : hero.skills) has |= skill && skill->castAt > 0;
        });
        return has;
    }
    static bool isTold() {
        const auto* words = findAny<TutorialScript>();
        return words && words->ShownStep() && words->ShownStep()->Condition.starts_with(GetParam().name);
    }
    // Runs the battle until `reached` returns true or the battle time is `seconds`. Returns whether `reached` is true
    // at the end. Touches the screen once a second while there is a text to read.
    template <class F>
    static bool looksOnUntil(F reached, float seconds) {
        for (int frame = 0; battleTime() < seconds && !reached(); frame++) {
            if (frame % 60 == 0 && (ScenarioPlayer::IsPlaying() || findAny<TutorialScript>())) Input::tap({640, 300});
            World::frame(1.0 / 60);
        }
        return reached();
    }
};

TEST_P(AutoInANewStage, CastsNothingBeforeTheGuideHasSpoken) {
    // After an opening of 2.3 seconds, the fight begins. The guide must speak within the next 8 seconds.
    constexpr float begins = 2.3f, longest = 8;
    Journey player{wonUntil(GetParam().before)};
    const int next = GetParam().before % 10000 + 1;
    // The player has seen the explanations of all other dangers already.
    for (auto& [key, rows] : GameDataTable::Instance().GetTutorialData())
        if (TutorialScript::IsDanger(*rows.front()))
            PlayerPrefsScript::SetInt(StoredKeys::Saw(key), key != GetParam().name);
    PlayerPrefsScript::SetInt(StoredKeys::AutoSkill(WORLD_TYPE::DUNGEON), 1);
    Journey::choose(WORLD_TYPE::DUNGEON, next / 100, next % 100);
    Journey::setOut();
    Lessons::areOn = true;
    EXPECT_TRUE(looksOnUntil(isTold, begins + longest));
    EXPECT_FALSE(hasCast());
    if (Battle::IsAutoMode()) EXPECT_TRUE(looksOnUntil(hasCast, battleTime() + 3));
}
INSTANTIATE_TEST_SUITE_P(Dangers, AutoInANewStage,
                         testing::Values(NewDanger{10104, "Danger_Spoons"}, NewDanger{10106, "Danger_Sleeper"},
                                         NewDanger{10202, "Danger_Statue"}, NewDanger{10203, "Danger_Pepper"},
                                         NewDanger{10204, "Danger_Echo"}, NewDanger{10205, "Danger_Bubble"},
                                         NewDanger{10303, "Danger_Sneeze"}, NewDanger{10305, "Danger_Barrel"}),
                         [](auto& test) { return std::string(test.param.name); });

} // namespace
} // namespace game
