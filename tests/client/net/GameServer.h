#pragma once

#include <functional>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "client/net/UserDataManagerNetwork.h"
#include "client/records/RuneInformation.h"
#include "client/records/UserInfo.h"
#include "client/ui/MessageBox.h"
#include "engine/device/Platform.h"
#include "engine/store/Json.h"
#include "engine/web/Http.h"

namespace game {

// A game server for tests with a logged-in player. It unscrambles, records and answers the requests:
//
//     GameServer server;
//     server.answers["rune/sell"] = R"("gold":500)";      // added to "r":true
//     server.run(server.player.items().SellRune({7, 8}));
//     EXPECT_EQ(server.sentText(), "rune/sell ids[]=7 ids[]=8");
//     EXPECT_EQ(server.player.userinfo->gold, 500);
//
// The wall clock stands still at noon on Wednesday, 1 May 2024. Message boxes are confirmed automatically.
class GameServer {
public:
    struct Request {
        std::string act;
        std::vector<HttpField> fields; // without the fields that all requests have
        std::string address;
        std::string reqKey, resend, pzguid; // empty: not sent

        std::string text() const; // for example "setParty type=DUNGEON idx=1"
    };

    GameServer();
    GameServer(const GameServer&) = delete;
    ~GameServer();
    // Takes over the data of a player whose game has been running without a server.
    void takeOver(const UserDataManager& device);

    PlatformRecorder device;
    UserDataManagerNetwork& player;

    // JSON members that are added to the answer to a request. The key is the name of the request, its `act`. With
    // "r":false, the server refuses the request.
    std::map<std::string, std::string> answers;
    std::function<void(const Request&, HttpScript::Answer&)> changeReply; // changes the scrambled reply or its delay
    std::function<void(const Request&, std::string&)> changeAnswer; // changes the answer before it is scrambled
    void forgetSession(); // the server no longer knows the session key
    // Answers requests with this act as if the server didn't know the session key, and calls forgetChanges().
    void loseSessionAt(std::string act);

    std::vector<Request> sent;
    std::string sentText() const; // all requests except version checks, separated by "; "
    BoxScript boxes;

    // Runs frames until the task ends, the game quits or a minute has passed. Returns whether the task has ended.
    bool run(Task<> task);

    // Returns the events since the last call: "error ERR_FULL, box ERR_FULL [Text_OK] 10000, callback false". These are
    // errors in the log, boxes with their buttons and depth, and calls of callback(). "left" at the end means that a
    // box is still open.
    std::string events();
    void addEvent(std::string what);
    // A callback that records its arguments as an event.
    auto callback() {
        return [this](auto... values) { addEvent(("callback" + ... + (" " + brief(toJson(values))))); };
    }

    // Returns the changes of the player's data since the last call: "userinfo.gold=500, runeInfo.7 gone".
    std::string changes();
    void forgetChanges();

    // Shortens JSON, for example to "{id=7 level=3}". Leaves out members with default values.
    static std::string brief(const std::string& json);

private:
    std::vector<std::pair<std::string, std::string>> look() const; // the player's data as JSON
    HttpScript::Answer reply(const HttpRequest& request);
    void noticeBoxes();

    HttpScript script;
    std::string key; // session key
    std::vector<std::pair<std::string, std::string>> before; // result of the last look()
    std::vector<std::string> eventList;
    size_t boxesNoticed = 0;
    int logReceiver;
};

// Members that an answer must have. "getMailReward rewards" means `rewards` in the answer to getMailReward.
extern const std::set<std::string> indispensable;

// One request with its expected form and the expected effects of the answer.
struct RequestRow {
    const char* name;
    std::function<Task<>(GameServer&)> ask;
    std::string sends; // the expected requests, in the form of sentText()
    std::string answer; // JSON members of the answer to the first request that `ask` sends
    std::string effects; // the expected texts of changes() and events(), joined by ", "
    std::string refused; // the events after a refusal with the code ERR
};
// Checks each request with complete, incomplete and damaged answers, with a refusal, and after the loss of the session.
// If the environment variable REQUESTS names a file, the function only writes the requests and their answers to this
// file, for people who make a server.
void check(const std::vector<RequestRow>& rows, const std::function<void(GameServer&)>& given = {});

// Sends a request `times` times, each time to a server that answers with randomly damaged JSON. The environment
// variable MANGLED replaces `times`.
void checkMangled(const RequestRow& row, const std::function<void(GameServer&)>& given = {}, int times = 500);

} // namespace game
