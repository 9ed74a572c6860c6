// The server may leave out members of its JSON answers that are 0, empty or false. Every button must still work.
#include <nlohmann/json.hpp>

#include "tests/client/journey/Expedition.h"
#include "tests/client/journey/GoodAnswers.h"
#include "tests/client/net/GameServer.h"

namespace game {
namespace {

using Json = nlohmann::ordered_json;

// Removes members that are 0, empty or false, also inside of records. Only the leader of a party has to stay.
void dropZeros(Json& value) {
    const auto isZero = [](const Json& member) {
        return member.is_null() || member == 0 || member == false || member == "" || member == "01/01/0001 00:00:00" ||
               (member.is_structured() && member.empty());
    };
    std::vector<std::string> zeros;
    if (value.is_object())
        for (auto& [name, member] : value.items())
            if (isZero(member) && name != "leader") zeros.push_back(name);
    for (auto& name : zeros) value.erase(name);
    if (value.is_structured())
        for (auto& member : value) dropZeros(member);
}

struct SparseServer : Noon, Expedition {
    GoodAnswers good;
    std::optional<GameServer> server;
    PlayerData known; // the player's data before the server took over

    SparseServer() {
        const UserDataManager& device = *UserDataManager::Instance;
        const auto ready = UserDataManager::Instance->start(good.Collect());
        EXPECT_TRUE(player.until([&] { return !ready.isRunning(); }));
        known = device;
        server.emplace();
        server->boxes.keepsOpen = true; // the explorer answers the boxes
        server->takeOver(device);
        Noon();
        // Most answers may be empty, but no screen opens without heroes, and a summon must bring a hero.
        for (const char* act : {"getCharInfo", "summon"}) server->answers[act] = good.answers[act];
        server->answers["getMailReward"] = R"("rewards":{"GOLD":5})";
        server->answers["getArenaInfo"] = R"("info":{})";
        server->changeAnswer = [this](const GameServer::Request& request, std::string& text) { Change(request, text); };
        explorer.silent.push_back("MailPanel/Letter/WithGifts/Content/Picture"); // opens another program
        explorer.silent.push_back("Search/Others"); // searches again, and again finds nobody
        explorer.silent.push_back("Equipment/Worn"); // the item that is shown already
        explorer.expected.push_back("Failed to load server url."); // the test's server has no address
    }
    void Change(const GameServer::Request& request, std::string& text) {
        if (request.act == "getWorldInfo") text.insert(1, good.worlds[request.fields.front().value] + ",");
    }
    void skip(std::initializer_list<const char*> names) {
        for (const char* name : names) explorer.skipped.push_back(name);
    }
};

// The server answers most requests without any data, and every button must still work.
TEST_F(SparseServer, LeavesNoButtonWithoutAnAnswer) {
    server->player.userinfo->guildId = 0;
    explorer.explore();
}

TEST_F(SparseServer, LeavesNoButtonOfAGuildWithoutAnAnswer) {
    skip({"Guild/Head/Back", "Bar/Top", "/Member/", "RaidSign", "WarSign", "Visit"});
    player.touch("Bottom/Guild");
    explorer.explore();
}

TEST_F(SparseServer, LeavesNoButtonOfTheArenaWithoutAnAnswer) {
    skip({"Arena/Head/Back", "Bar/Top", "Visit"});
    player.touch("Dungeons");
    player.touch("Arena");
    explorer.explore();
}

TEST_F(SparseServer, LeavesNoButtonOfAnotherTownWithoutAnAnswer) {
    player.visit(5);
    explorer.explore();
}

// Each answer lacks one member, a different one each time. Members that are 0, empty or false are left out, too.
TEST_F(SparseServer, MayLeaveOutEachMember) {
    for (auto& [act, members] : good.answers) server->answers[act] = members;
    static_cast<PlayerData&>(server->player) = known; // adds the times at which wars and bosses are open
    std::map<std::string, size_t> turns;
    std::set<std::string> leftOut;
    server->changeAnswer = [&](const GameServer::Request& request, std::string& text) {
        Change(request, text);
        const auto found = good.answers.find(request.act);
        const Json all = found == good.answers.end() ? Json() : Json::parse("{" + found->second + "}");
        Json answer = Json::parse(text);
        dropZeros(answer);
        text = answer.dump();
        if (all.size() < 2) return;
        const auto turn = static_cast<std::ptrdiff_t>(turns[request.act]++ % all.size());
        const std::string name = std::next(all.begin(), turn).key();
        if (indispensable.contains(request.act + " " + name)) return;
        answer.erase(name);
        leftOut.insert(request.act + " " + name);
        text = answer.dump();
    };
    skip({"Bottom/Heroes", "Craft"}); // the answers for these screens have a single member, which has to stay
    explorer.explore();
    for (auto& way : Explorer::ways()) // also opens screens to which no button leads on this date
        for (int visit = 0; visit < 4; visit++) {
            TellLobby(Name(way));
            World::run(60);
            explorer.leave();
        }
    EXPECT_GT(leftOut.size(), 20u);
}

} // namespace
} // namespace game
