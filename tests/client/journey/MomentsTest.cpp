// Opens the town and all of its screens at special times, such as the last minute of the year.
#include "tests/client/journey/Drawn.h"
#include "tests/client/journey/Explorer.h"

namespace game {
namespace {

struct Moment {
    const char* name;
    DateTime at;
    friend void PrintTo(const Moment& moment, std::ostream* to) { *to << moment.name; }
};

struct Moments : testing::TestWithParam<Moment> {};

TEST_P(Moments, ShowTheTownAndItsScreens) {
    DateTime::startClock(GetParam().at);
    const Journey player;
    Explorer explorer;
    for (const std::string& way : Explorer::ways()) {
        TellLobby(Name(way));
        World::run(60);
        explorer.leave();
    }
    DateTime::advanceClock(TimeSpan::minutes(2));
    World::run(120);
    explorer.leave();
    for (auto& fault : explorer.faults) ADD_FAILURE() << fault;

    ASSERT_EQ(Graphics::start({.mode = Graphics::Mode::Offscreen, .width = 1024, .height = 768, .samples = 0}),
              Graphics::Mode::Offscreen);
    // Checks the town alone, and then beside the open chat.
    for (const bool isChatting : {false, true}) {
        if (isChatting) TellLobby("OpenChatMenu");
        Drawn::pass(60);
        if (!Drawn::faults().empty()) Drawn::pass(60); // a screen may still have been opening
        for (auto& [path, what] : Drawn::faults()) ADD_FAILURE() << path << " " << what;
    }
    World::reset();
    Graphics::stop();
}

INSTANTIATE_TEST_SUITE_P(All, Moments,
                         testing::Values(Moment{"FirstHourOfMonday", {2026, 12, 28, 0, 0, 30}},
                                         Moment{"HappyHourOnTuesday", {2026, 12, 29, 13}},
                                         Moment{"EveningOfWednesday", {2026, 12, 30, 19, 30}},
                                         Moment{"LastMinuteOfTheYear", {2026, 12, 31, 23, 59}},
                                         Moment{"Saturday", {2027, 1, 2, 5}},
                                         Moment{"LastMinuteOfSunday", {2027, 2, 28, 23, 59}},
                                         Moment{"LeapDay", {2028, 2, 29, 21}}),
                         [](auto& test) { return testing::PrintToString(test.param); });

} // namespace
} // namespace game
