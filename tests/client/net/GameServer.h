#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "client/net/UserDataManagerNetwork.h"
#include "client/records/RuneInformation.h"
#include "client/records/UserInfo.h"
#include "client/ui/MessageBox.h"
#include "tests/client/AllRecords.h"
#include "engine/device/Platform.h"
#include "engine/store/Json.h"
#include "engine/web/Http.h"

namespace game {

// A game server for tests, and a player who is logged in there. It unscrambles what comes in, remembers it,
// and answers each request by its act:
//
//     GameServer server;
//     server.answers["rune/sell"] = R"("gold":500)";      // beside "r":true
//     server.run(server.player.SellRune({7, 8}));
//     EXPECT_EQ(server.sentText(), "rune/sell ids[]=7 ids[]=8");
//     EXPECT_EQ(server.player.userinfo->gold, 500);
//
// The wall clock stands still at noon on Wednesday, 1 May 2024. Boxes are answered with their no-button.
class GameServer {
public:
    struct Request {
        std::string act;
        std::vector<HttpField> fields; // without those that every request carries
        std::string address;
        std::string reqKey, resend, pzguid; // empty: not sent

        std::string text() const; // "setParty type=DUNGEON idx=1"
    };

    GameServer();
    GameServer(const GameServer&) = delete;
    ~GameServer();

    PlatformRecorder device;
    UserDataManagerNetwork& player;

    // Members of the answer by act; with "r":false it is refused. Money and guild are as the player has them
    // already where it does not say otherwise, and so is all that a refresh of the player's record brings.
    std::map<std::string, std::string> answers;
    std::function<void(const Request&, HttpScript::Answer&)> spoil; // silence, delay, nonsense
    std::function<void(const Request&, std::string&)> mangle;       // the answer before it is scrambled
    void forgetSession();                                           // it no longer knows the player's key

    std::vector<Request> sent;
    std::string sentText() const; // all but version checks, with "; " between
    BoxScript boxes;

    // Frames pass until the task has ended, the game quits, or a minute is over. Answers whether it ended.
    bool run(Task<> task);

    // What came to pass, in order: "error ERR_FULL, box ERR_FULL [Text_OK] 10000, told false". A box that
    // nobody waited for is "left", errors in the log are "error ...", and plain log lines count when they are
    // the code of a refusal and no more.
    std::string story();
    void happened(std::string what);
    // For callbacks: the story tells what they heard.
    auto told() {
        return [this](auto... values) { happened(("told" + ... + (" " + brief(toJson(values))))); };
    }

    // What has changed in the player's data since the last call: "userinfo.gold=500, runeInfo.7 gone".
    std::string changes();
    void forgetChanges();

    static std::string brief(const std::string& json); // {id=7 level=3}: without what is as in a new record

private:
    std::vector<std::pair<std::string, std::string>> look() const; // the player's data as JSON
    HttpScript::Answer reply(const HttpRequest& request);
    void noticeBoxes();

    HttpScript script;
    std::string key;                                         // of the session
    std::vector<std::pair<std::string, std::string>> before; // what the last look has shown
    std::vector<std::string> events;
    size_t boxesNoticed = 0;
    int logReceiver;
};

// One request: what it sends, and where the answer goes.
struct RequestRow {
    const char* name;
    std::function<Task<>(GameServer&)> ask;
    std::string sends;   // as sentText() writes it
    std::string answer;  // members, for the first act that is sent
    std::string becomes; // changes(), then story()
    std::string refused; // the story when the server answers "r":false with the code ERR
};
void check(const std::vector<RequestRow>& rows, const std::function<void(GameServer&)>& given = {});

// Mangles the answer in many ways. They may do anything but raise an error, change something though they
// cannot be read, or bring a secret into the log. Part of check(). MANGLED=9000 in the environment mangles
// each of them 9,000 times.
void checkMangled(const RequestRow& row, const std::function<void(GameServer&)>& given = {}, int times = 500);

} // namespace game
