// An automated player makes random moves, with a new and with a rich account, and in each language. "tools/walk 20000"
// runs 20000 moves.
#include <optional>

#include "client/model/requests/WorldRequests.h"
#include "client/platform/Console.h"
#include "client/records/UserInfo.h"
#include "engine/widgets/Localized.h"
#include "tests/client/emulation/NewAccount.h"
#include "tests/client/journey/Explorer.h"

namespace game {
namespace {

struct Way {
    const char* language;
    bool isNew;
    friend void PrintTo(const Way& way, std::ostream* to) { *to << way.language << (way.isNew ? "New" : "Rich"); }
};

struct Walk : testing::TestWithParam<Way> {
    std::optional<NewAccount> isNew;
    std::optional<Journey> player;
    int moves = std::getenv("MOVES") ? std::atoi(std::getenv("MOVES")) : 150;
    uint64_t seed = std::getenv("SEED") ? std::strtoull(std::getenv("SEED"), nullptr, 10) : 1;

    int won = 0; // stages of the story

    Walk() {
        if (GetParam().isNew) isNew.emplace();
        player.emplace();
        changeLanguage(GetParam().language);
        Greetings::areOn = Lessons::areOn = true;
    }
    ~Walk() override {
        changeLanguage("English");
        Graphics::resize(1280, 720);
    }

    // Wins the next stage for the new player, without a fight.
    void winNextStage() {
        const UserDataManager& user = *UserDataManager::Instance;
        const auto first = user.GetStageInfo(WORLD_TYPE::DUNGEON, 1, 1, DUNGEON_DIFFICULTY::EASY);
        // Begins with stage 1-1 again after the last stage, and if a random move has deleted the account.
        if (won == 24 || (won > 0 && !(first && first->clear))) won = 0;
        const auto fight = UserDataManager::Instance->start(win(won / 8 + 1, won % 8 + 1));
        player->until([&] { return !fight.isRunning(); });
        won++;
    }
    static Task<> win(int act, int stage) {
        UserDataManager& user = *UserDataManager::Instance;
        user.userinfo->dungeonCost = 99;
        if (act * 8 + stage > 12) user.bTutorialEnd = true; // the tutorial ends after stage 1-4
        co_await user.world().GetWorldInfo(WORLD_TYPE::DUNGEON);
        co_await user.world().DungeonEnter(WORLD_TYPE::DUNGEON, act, stage, make<Party>(), DUNGEON_DIFFICULTY::EASY,
                                           false);
        co_await user.world().DungeonLeave(DungeonLeaveReason::CLEAR, nullptr);
    }
};

TEST_P(Walk, LeadsHomeFromEverywhere) {
    constexpr int Outing = 50;
    constexpr std::pair<int, int> screens[] = {{1280, 720}, {1600, 720}, {1024, 768}};
    Explorer explorer;
    explorer.skipped = {"Quit \"Text_AskLogout"};
    // Buttons that may do nothing, for example because a slot is empty.
    explorer.silent = {"Touch",         "Places/Slot",    "Runes/Worn",      "Chatting/Window",    "Finder",
                       "Raid/Again",    "HeroMix/Heroes", "ChatInst/Window", "WebViewCamera/Open", "Enter/GuildLeader",
                       "Dressing/Stage"};
    Random whims(seed);
    gameRandom().seed(seed);
    const int stageEvery = std::max(1, moves / Outing / 24);
    for (int outing = 0; outing * Outing < moves; outing++) {
        changeLanguage(GetParam().language); // the player may have chosen another language
        const auto [width, height] = screens[outing % std::size(screens)];
        Graphics::resize(width, height);
        World::run(300); // open screens adapt to the window, and hints close
        explorer.wander(std::min(Outing, moves - outing * Outing), whims);
        explorer.leave();
        if (isNew && outing % stageEvery == 0) winNextStage();
    }
    for (auto& name : explorer.unanswered()) ADD_FAILURE() << "nothing answers " << name;
    for (auto& fault : explorer.faults) ADD_FAILURE() << fault;
    std::printf("%d moves, and %d buttons pressed\n", moves, explorer.known());
}

// Some screens open only by a command of the developers' console.
TEST(DevelopersWalk, LeadsBackFromWhatTheConsoleOpens) {
    Journey player;
    Explorer explorer;
    Random whims(std::getenv("SEED") ? std::strtoull(std::getenv("SEED"), nullptr, 10) : 1);
    for (const ConsoleCommand* command : ConsoleCommand::all()) {
        const std::string name = command->name;
        if (name == "Frames" || name == "Test fight" || name == "Opening") continue; // these open no screens
        command->run();
        explorer.wander(30, whims);
        explorer.leave();
    }
    for (auto& fault : explorer.faults) ADD_FAILURE() << fault;
}

INSTANTIATE_TEST_SUITE_P(All, Walk,
                         testing::Values(Way{"English", false}, Way{"Korean", false}, Way{"Chinese", false},
                                         Way{"English", true}, Way{"Korean", true}, Way{"Chinese", true}),
                         [](auto& test) { return testing::PrintToString(test.param); });

} // namespace
} // namespace game
