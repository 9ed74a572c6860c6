// Automated players press everything while the server refuses requests, answers late, or sends numbers that this
// version of the game does not know.
#include <regex>

#include "client/emulation/UserDataManagerStandalone.h"
#include "client/records/CharacterInformation.h"
#include "client/records/GemInformation.h"
#include "client/records/NewItemInformation.h"
#include "client/records/RuneInformation.h"
#include "client/records/ShopRecords.h"
#include "client/records/UserInfo.h"
#include "client/ui/PageDoorScript.h"
#include "client/ui/UtilPanels.h"
#include "engine/store/Json.h"
#include "tests/client/journey/Explorer.h"
#include "tests/client/journey/GoodAnswers.h"
#include "tests/client/net/GameServer.h"

namespace game {
namespace {

constexpr const char* Refusal = "the server refuses";

struct BadServer : testing::Test {
    Journey player;
    Random chance;
    unsigned seed = std::getenv("SEED") ? static_cast<unsigned>(std::atoi(std::getenv("SEED"))) : 1;

    BadServer() { chance.seed(seed); }
    int below(int end) { return chance.range(0, end); }
    ~BadServer() override { UserDataManagerStandalone::latency = {}; }

    // Returns the player's belongings as JSON, a line for each kind. Leaves out the marks of new things and the times
    // from which keys refill, since these may change.
    static std::string belongings() {
        const UserDataManager& user = *UserDataManager::Instance;
        const std::string all = toJson(*user.userinfo) + "\n" + toJson(*user.userGemInfo) + "\n" +
                                toJson(*user.userSummonResourceInformation) + "\n" + toJson(user.charInfo) + "\n" +
                                toJson(user.newItemInfo) + "\n" + toJson(user.runeInfo);
        return std::regex_replace(all, std::regex("\"bNewItem\":(true|false)|UpdateTS\":\"[^\"]*"), "");
    }
    static Task<> wait(float time) { co_await realSeconds(time); }
    static Task<> refuse() {
        co_await realSeconds(0.1);
        throw std::runtime_error(Refusal);
    }
};

TEST_F(BadServer, TakesNothingForWhatItRefuses) {
    Explorer explorer;
    explorer.skipped = {"PartySetupPanel/Main/Party/Enter/SetOut", "Quit \"Text_AskLogout"};
    explorer.silent = {""};
    const std::string before = belongings();
    UserDataManagerStandalone::latency = refuse;
    explorer.explore();
    // Ignores what refused requests explain: error messages, empty lists, and texts that appear only later.
    for (auto& fault : explorer.faults)
        if (fault.find(Refusal) == std::string::npos && fault.find("empty list") == std::string::npos &&
            fault.find("has come after") == std::string::npos)
            ADD_FAILURE() << fault;
    const auto old = split(before, '\n'), now = split(belongings(), '\n');
    for (size_t i = 0; i < old.size(); i++) {
        const size_t at = std::ranges::mismatch(old[i], now[i]).in1 - old[i].begin();
        if (old[i] != now[i])
            ADD_FAILURE() << i << " differs: " << old[i].substr(at > 60 ? at - 60 : 0, 200) << "\n    "
                          << now[i].substr(at > 60 ? at - 60 : 0, 200);
    }
}

TEST_F(BadServer, KeepsTheLoadingDoorClosedUntilTheTownIsThere) {
    UserDataManagerStandalone::latency = [] { return wait(4); };
    auto* door = UtilFunctions::GetPageDoor()->below<PageDoorScript>();
    door->MoveToWorldMap();
    door->Initialize(WORLD_TYPE::DUNGEON, 1, 1, DUNGEON_DIFFICULTY::EASY);
    ASSERT_TRUE(Journey::until([] { return !Journey::shown("Loading_PageDoor"); }));
    const WorldMapScript* lobby = UtilFunctions::GetWorldMapScript();
    ASSERT_TRUE(lobby);
    EXPECT_TRUE(lobby->bStarted);
    EXPECT_TRUE(lobby->loadedTheme);
}

TEST_F(BadServer, IsTooSlowForImpatientPlayers) {
    Explorer explorer;
    const auto late = [this] { return wait(below(4) ? 0.1f : chance.range(0.0f, 5.0f)); };
    const bool tells = std::getenv("SHOW_STEPS");
    const int moves = std::getenv("MOVES") ? std::atoi(std::getenv("MOVES")) : 300;
    std::vector<std::string> steps;
    const auto isLeftOut = [](const Object* button) {
        const std::string path = button ? button->path() : "";
        return path.ends_with("Enter/SetOut") || path.ends_with("Practise") || path.ends_with("WebViewCamera/Open") ||
               path.find("OptionPanel") != std::string::npos || path.find("MyInfo") != std::string::npos;
    };
    Hands hands;
    hands.avoids = [&](Vector2 place) { return isLeftOut(Touches::at(place)); };
    for (int move = 0; move < moves && explorer.faults.empty(); move++) {
        UserDataManagerStandalone::latency = late;
        World::run(1 + below(below(3) ? 30 : 200));
        std::vector<Object*> buttons = Explorer::buttons();
        std::erase_if(buttons, isLeftOut);
        if (buttons.empty() || below(12) == 0) {
            steps.push_back("the back key");
            for (bool down : {true, false}) {
                Input::feedKey(Key::Back, down);
                World::run(2);
            }
        } else {
            Object* button = buttons[below(static_cast<int>(buttons.size()))];
            const Vector2 place = Touches::screenRect(*button->below<Area>()).centre();
            if (below(2) == 0) {
                steps.push_back(hands.move(place, chance));
            } else {
                steps.push_back(button->path());
                hands.made["presses"]++;
                Input::tap(place);
                World::run(2);
            }
        }
        if (tells) std::printf("%d %s\n", move, steps.back().c_str());
        if (move % 30 != 29) continue;
        UserDataManagerStandalone::latency = {};
        explorer.leave();
    }
    UserDataManagerStandalone::latency = {};
    explorer.leave();
    for (auto& fault : explorer.faults) ADD_FAILURE() << fault;
    if (!HasFailure()) return;
    std::string last = "seed " + std::to_string(seed) + ", the last steps:";
    for (size_t i = steps.size() - std::min<size_t>(steps.size(), 15); i < steps.size(); i++) last += "\n  " + steps[i];
    ADD_FAILURE() << last;
}

// ---- A server that refuses some requests, and is newer than the game ----

struct NewerServer : Noon, BadServer {
    Explorer explorer;
    std::optional<GameServer> server; // starts after the player has founded a guild

    NewerServer() {
        auto& device = *UserDataManager::Instance;
        GoodAnswers good;
        const auto ready = device.start(good.Collect());
        EXPECT_TRUE(player.until([&] { return !ready.isRunning(); }));
        server.emplace();
        server->boxes.keepsOpen = true; // the explorer answers the boxes
        server->takeOver(device);
        static_cast<PlayerData&>(server->player) = device;
        Noon();
        server->answers.merge(good.answers);
        server->answers["getWorldInfo"] = good.worlds["DUNGEON"];
    }

    // Refuses a third of the requests, puts IDs that the game does not know into the answers to another third, and
    // leaves the rest as they are.
    void answer(const GameServer::Request& request, std::string& text) {
        // The game quits if one of these is refused.
        static const std::set<std::string> vital = {"checkVersion", "getCharInfo", "dungeonLeave"};
        const int mood = below(3);
        if (mood == 0 && !vital.contains(request.act)) text = R"({"r":false,"e":"ERR_BUSY"})";
        if (mood != 1) return;
        for (const char* name :
             {"vnum", "cnum", "grade", "itemType", "set_type", "main_stat", "proto_id", "star_rate"}) {
            const std::string member = format("\"{0}\":", name);
            for (size_t at = text.find(member); at != text.npos; at = text.find(member, at + 1))
                if (std::isdigit(text[at + member.size()]) && below(4) == 0) text.insert(at + member.size(), "77");
        }
    }
};

TEST_F(NewerServer, LeadsBackFromEachScreen) {
    explorer.skipped = {"Quit \"Text_AskLogout"};
    for (auto& place : Explorer::ways()) {
        if (std::getenv("SHOW_STEPS")) std::printf("== %s\n", place.c_str());
        server->changeAnswer = [this](auto& request, std::string& text) { answer(request, text); };
        TellLobby(Name(place));
        World::run(60);
        player.wait(3);
        World::run(60 * 12); // 12 seconds, in which screens ask for new data
        explorer.wander(12, chance);
        server->changeAnswer = nullptr;
        explorer.leave();
        // Ignores warnings and strange texts such as "Grade 775", since answer() makes IDs invalid.
        for (auto& fault : explorer.faults)
            if (!fault.starts_with('"') && fault.find(": \"") == fault.npos && fault.find("TEXT ") == fault.npos)
                ADD_FAILURE() << place << ", seed " << seed << ": " << fault;
        explorer.faults.clear();
        if (HasFailure()) return;
    }
}

} // namespace
} // namespace game
