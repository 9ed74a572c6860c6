#include "tests/client/net/GameServer.h"

#include <gtest/gtest.h>

#include <fstream>
#include <nlohmann/json.hpp>
#include <regex>

#include "client/model/GuildChat.h"
#include "client/net/NetworkUtilFunctions.h"
#include "client/records/ArenaRecords.h"
#include "client/records/CharacterInformation.h"
#include "client/records/EventRecords.h"
#include "client/records/FriendInformation.h"
#include "client/records/GemInformation.h"
#include "client/records/GrinderInformation.h"
#include "client/records/LobbyRecords.h"
#include "client/records/NewItemInformation.h"
#include "client/records/Party.h"
#include "client/records/RewardInfo.h"
#include "client/records/RuneInformation.h"
#include "client/records/ShopRecords.h"
#include "client/records/SocialRecords.h"
#include "client/records/UserInfo.h"
#include "client/settings/KVGlobalSettings.h"
#include "client/settings/Keys.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "engine/core/Scene.h"
#include "engine/core/World.h"
#include "engine/store/Content.h"
#include "engine/store/Files.h"

namespace game {

using Net = NetworkUtilFunctions;
using Json = nlohmann::ordered_json;

// ---- The session ----

// Replaces the content that is packaged with the game.
struct ClientContent : ContentSource {
    std::optional<std::string> read(const std::string& path) const override {
        if (path == "settings/keys.json") return R"({"crypt":"TheFixedKeyOfClientAndServer0000"})";
        if (path == "settings/server.json") return R"({"GameServer":"http://first/index.php"})";
        if (path == "scenes/Title.txt") return "[Title]";
        if (path == "templates/LoadingProgress.txt") return "[LoadingProgress] : Spinner";
        return std::nullopt;
    }
    std::vector<std::string> paths() const override { return {}; }
};
static const auto package = make<ClientContent>();
static UserDataManagerNetwork& newPlayer() {
    log::setConsole(false);
    content::add(package);
    return UserDataManagerNetwork::AddTo(World::make("UserDataManager"));
}

GameServer::GameServer()
    : player(newPlayer()),
      script([this](const HttpRequest& request) { return reply(request); }),
      key("TheFirstSessionKeyOfThisTestRun0") {
    logReceiver = log::addReceiver([this](const LogEntry& entry) {
        if (entry.kind == LogKind::Log && entry.message != "ERR") return;
        if (entry.kind == LogKind::Warning) return;
        addEvent((entry.kind == LogKind::Log ? "log " : "error ") + entry.message);
    });
    DateTime::setClock(DateTime(2024, 5, 1, 12));
    setSceneList({"Splash", "Title"});
    Net::SetCryptKey(key);
    player.userinfo = make<UserInfo>();
    player.userinfo->pzguid = 1000;
    player.userinfo->dungeonUpdateTS = player.userinfo->arenaUpdateTS = player.userinfo->adventUpdateTS =
        DateTime::localNow();
    player.userGemInfo = make<UserGemInformation>();
    player.userSummonResourceInformation = make<SummonResourceInformation>();
    GuildChat::send = [this](int64_t guild, std::string text) {
        addEvent(format("guild {0} hears \"{1}\"", guild, text));
    };
    answers["checkVersion"] = R"("versionInfo":{"status":"ONLINE"})";
    forgetChanges();
}

GameServer::~GameServer() {
    log::removeReceiver(logReceiver);
    KVGlobalSettings::ARENA_AUTOMODE = true;
    World::reset();
    content::remove(package);
    DateTime::setClock({});
    log::setConsole(true);
}

void GameServer::forgetSession() { key = "NobodyKnowsThisKeyOfAnotherTime0"; }

void GameServer::loseSessionAt(std::string act) {
    changeReply = [this, act](const Request& request, HttpScript::Answer& answer) {
        if (request.act != act) return;
        forgetChanges();
        answer.body = Net::EncodeString(R"({"r":false,"e":"ERR_WRONG_CRYPT"})", Keys::Get().crypt);
    };
}

// ---- Requests and answers ----

std::string GameServer::Request::text() const {
    std::string text = act;
    for (auto& field : fields) text += " " + field.name + "=" + field.value;
    return text;
}

std::string GameServer::sentText() const {
    std::vector<std::string> texts;
    for (auto& request : sent)
        if (request.act != "checkVersion") texts.push_back(request.text());
    return joined(texts, "; ");
}

HttpScript::Answer GameServer::reply(const HttpRequest& http) {
    const std::string& fixed = Keys::Get().crypt;
    auto valueOf = [&](std::string_view name) {
        for (auto& field : http.fields)
            if (field.name == name) return field.value;
        return std::string();
    };
    Request request{.act = Net::DecodeString(valueOf("act"), fixed), .address = http.address};
    bool opens = request.act == "login" || request.act == "checkVersion";
    if (request.act == "login") key = fixed;
    bool known =
        valueOf("v_fk") == Net::EncodeString("valid", fixed) && valueOf("v_vk") == Net::EncodeString("valid", key);
    if (!known && !opens) return {.body = Net::EncodeString(R"({"r":false,"e":"ERR_WRONG_CRYPT"})", fixed)};

    for (auto& [name, value] : http.fields) {
        bool underFixed = request.act == "checkVersion" || name == "act" || name == "pzguid" || name == "reqKey";
        if (name == "act" || name == "v_fk" || name == "v_vk") continue;
        std::string plain = name.ends_with("]") ? value : Net::DecodeString(value, underFixed ? fixed : key);
        if (name == "reqKey") request.reqKey = plain;
        else if (name == "pzguid") request.pzguid = plain;
        else if (name == "_reqKey") request.resend = plain;
        else request.fields.push_back({name, plain});
    }
    sent.push_back(request);

    std::string text = R"({"r":true)";
    // By default, answers to requests with a player id repeat values that the player already has.
    if (auto& user = player.userinfo; user && !request.pzguid.empty())
        text += request.act == "updateInfo" ? "," + toJson(*user).substr(1, toJson(*user).size() - 2)
                                            : format(R"(,"cash":{0},"soulDungeonCost":{1},"guildId":{2})", user->cash,
                                                     user->soulDungeonCost, user->guildId);
    if (!answers[request.act].empty()) text += "," + answers[request.act];
    text += "}";
    if (changeAnswer) changeAnswer(request, text);
    HttpScript::Answer answer{.body = Net::EncodeString(text, known ? key : fixed)};
    auto members = Json::parse(text, nullptr, false);
    if (members.is_object() && members.contains("new_key") && members["new_key"].is_string()) key = members["new_key"];
    if (changeReply) changeReply(request, answer);
    return answer;
}

// ---- Events ----

bool GameServer::run(Task<> task) {
    auto running = player.start(std::move(task));
    for (int frame = 0; frame < 3600 && running.isRunning() && !World::wantsToQuit(); frame++) World::frame(1.0 / 60);
    noticeBoxes();
    if (World::wantsToQuit()) addEvent("quits");
    if (MessageBox::waitCount > 0 && !running.isRunning()) eventList.back() += " left";
    return !running.isRunning();
}

void GameServer::noticeBoxes() {
    while (boxesNoticed < boxes.shown.size()) {
        const BoxText& box = boxes.shown[boxesNoticed++];
        std::string buttons = box.refuse.empty() ? box.confirm : box.confirm + "|" + box.refuse;
        eventList.push_back(format("box {0} [{1}] {2}", box.text, buttons, box.depth));
    }
}

void GameServer::addEvent(std::string what) {
    noticeBoxes();
    eventList.push_back(std::move(what));
}

std::string GameServer::events() {
    noticeBoxes();
    return joined(std::exchange(eventList, {}), ", ");
}

// ---- The player's data ----

// Returns whether a member has the value that it has in a new record. Such members are left out of short texts.
static bool isUntouched(const std::string& name, const Json& value) {
    if (value == 1) return name == "star_rate" || name.ends_with("level");
    if (name == "leader") return value == -1; // the leader of an empty party
    return value.empty() || value == 0 || value == -1 || value == false || value == "" ||
           value == "01/01/0001 00:00:00";
}

static std::string shortText(const Json& value) {
    if (value.is_string()) return value.get<std::string>();
    if (!value.is_structured()) return value.is_null() ? "null" : value.dump();
    std::string text;
    for (auto& [name, member] : value.items()) {
        if (value.is_object() && isUntouched(name, member)) continue;
        text += (text.empty() ? "" : " ") + (value.is_object() ? name + "=" : "") + shortText(member);
    }
    return value.is_object() ? "{" + text + "}" : "[" + text + "]";
}

std::string GameServer::brief(const std::string& json) { return shortText(Json::parse(json)); }

static void compare(const std::string& path, const Json& old, const Json& now, std::vector<std::string>& into) {
    if (old == now) return;
    if (!old.is_object() || !now.is_object()) {
        into.push_back(path + "=" + shortText(now));
        return;
    }
    for (auto& [name, value] : now.items()) compare(path + "." + name, old.value(name, Json()), value, into);
    for (auto& [name, value] : old.items())
        if (!now.contains(name)) into.push_back(path + "." + name + " gone");
}

std::vector<std::pair<std::string, std::string>> GameServer::look() const {
    std::vector<std::pair<std::string, std::string>> now;
    now.emplace_back("serverAdjustTime", toJson(player.serverAdjustTime));
    now.emplace_back("serverLockInfo", toJson(player.serverLockInfo));
    const PlayerData& data = player;
    for (auto& field : registered<PlayerData>->fields())
        now.emplace_back(std::string(field.name.text()), engine::detail::writeJson(*field.type, field.in(&data)));
    now.emplace_back("ARENA_AUTOMODE", toJson(KVGlobalSettings::ARENA_AUTOMODE));
    return now;
}

void GameServer::takeOver(const UserDataManager& device) {
    content::remove(package); // `package` would hide files of the running game
    DateTime::setClock({}); // the wall clock runs again
    player.userinfo = make<UserInfo>(*device.userinfo);
    player.charInfo = device.charInfo;
    player.partyInfo = device.partyInfo;
    player.worldInfos = device.worldInfos;
    player.questInfos = device.questInfos;
    player.serverLockInfo = device.serverLockInfo;
}

void GameServer::forgetChanges() { before = look(); }

std::string GameServer::changes() {
    auto now = look();
    std::vector<std::string> changed;
    for (size_t i = 0; i < before.size(); i++)
        if (before[i] != now[i])
            compare(now[i].first, Json::parse(before[i].second), Json::parse(now[i].second), changed);
    before = std::move(now);
    return joined(changed, ", ");
}

// ---- Tables of requests ----

static Json* anyMember(Json& of, Random& random) {
    Json* at = &of;
    do {
        at = &*std::next(at->begin(), random.range(0, static_cast<int>(at->size())));
    } while (at->is_structured() && !at->empty() && random.range(0, 3) > 0);
    return at;
}

static std::string mangled(const std::string& text, Random& random) {
    static const std::vector<std::string> values{"null",
                                                 "true",
                                                 "-1",
                                                 "0.5",
                                                 "7e300",
                                                 "2147483648",
                                                 "-9223372036854775808",
                                                 R"("")",
                                                 R"("x_9")",
                                                 "[]",
                                                 "{}",
                                                 "[null]",
                                                 R"({"x":null})",
                                                 R"({"-1":{"id":7}})",
                                                 std::string(300, '[') + std::string(300, ']')};
    if (random.range(0, 8) == 0)
        return text.substr(0, static_cast<size_t>(random.range(0, static_cast<int>(text.size()))));
    Json answer = Json::parse(text);
    *anyMember(answer, random) = Json::parse(*random.pick(values));
    return answer.dump();
}

static std::string firstAct(const RequestRow& row) { return row.sends.substr(0, row.sends.find_first_of(" ;")); }

static void checkMangled(const RequestRow& row, const std::function<void(GameServer&)>& given, Random& random) {
    const std::string act = firstAct(row);
    GameServer server;
    if (given) given(server);
    server.answers[act] = row.answer + (row.answer.empty() ? "" : ",") + R"("new_key":"ASecretThatNoLogMayShow")";
    std::string answer;
    server.changeAnswer = [&](const GameServer::Request& request, std::string& text) {
        if (request.act != act || !answer.empty()) return;
        answer = text = mangled(text, random);
        server.forgetChanges();
    };
    server.run(row.ask(server));
    std::string events = server.events();
    SCOPED_TRACE("answered " + answer);
    EXPECT_EQ(events.find("UserDataManagerNetwork:"), std::string::npos) << events;
    EXPECT_EQ(events.find("ASecret"), std::string::npos) << events;
    if (events.find("Unreadable answer") != std::string::npos) EXPECT_EQ(server.changes(), "");
}

void checkMangled(const RequestRow& row, const std::function<void(GameServer&)>& given, int times) {
    if (const char* more = std::getenv("MANGLED")) times = std::atoi(more);
    Random random(1);
    for (int i = 0; i < times; i++) checkMangled(row, given, random);
}

const std::set<std::string> indispensable = {
    "checkVersion versionInfo", "login userInfo", "summon newHero",    "summonItem item",       "heroAwaken resultHero",
    "heroTrans new_trans_hero", "heroMix hero",   "rune/promote rune", "getMailReward rewards", "getArenaInfo info"};

// Checks that a member of the answer can be missing, null or empty without leading to an error or a box.
static void checkOmissions(const RequestRow& row, const std::function<void(GameServer&)>& given) {
    const std::string act = firstAct(row);
    const auto count = [](const std::string& text, const std::string& part) {
        size_t found = 0;
        for (size_t at = text.find(part); at != text.npos; at = text.find(part, at + 1)) found++;
        return found;
    };
    const auto run = [&](const Json& answer) {
        GameServer server;
        if (given) given(server);
        const std::string members = answer.dump();
        server.answers[act] = members.substr(1, members.size() - 2);
        server.run(row.ask(server));
        return server.events();
    };
    const Json answer = Json::parse("{" + row.answer + "}");
    for (auto& [name, value] : answer.items()) {
        if (indispensable.contains(act + " " + name)) continue;
        Json without = answer, withNull = answer, withEmpty = answer;
        without.erase(name);
        withNull[name] = nullptr;
        // PHP writes empty maps as lists, too.
        if (value.is_structured()) withEmpty[name] = Json::array();
        for (const Json& changed : {without, withNull, withEmpty}) {
            const std::string events = run(changed);
            SCOPED_TRACE(changed.dump() + " leads to " + events);
            EXPECT_LE(count(events, "error "), count(row.effects, "error "));
            EXPECT_LE(count(events, "box "), count(row.effects, "box "));
            const auto missing = [&](const std::string& text) { // counts null values outside of lists
                return count(std::regex_replace(text, std::regex(R"(\[[^\]]*\])"), ""), "null");
            };
            if (value.is_array()) EXPECT_LE(missing(events), missing(row.effects));
        }
    }
}

// Returns whether docs/server.md says that leaving out this member means something else than 0 or false. A table there
// then has a row such as "| `soulcoin` of `grinder/reset` |", or "| `leader` of a party |" for members of nested
// records.
static bool isException(const std::string& act, const Json::json_pointer& member) {
    static const std::string page = Files::read("docs/server.md");
    static const std::regex row("\\n\\| (`[^|]*) of ([^|]*) \\|");
    const auto names = [](const std::string& cell, const std::string& name) {
        return cell.find("`" + name + "`") != cell.npos;
    };
    for (std::sregex_iterator at(page.begin(), page.end(), row), end; at != end; ++at) {
        const std::string members = at->str(1), where = at->str(2);
        const bool isHere = where.find('`') == where.npos ? !member.parent_pointer().empty() : names(where, act);
        if (isHere && names(members, member.back())) return true;
    }
    return false;
}

// Leaves out each number and truth value of the answer in turn, also inside of records. This must have the same effect
// as sending 0 or false, except where docs/server.md says otherwise.
static void checkZeros(const RequestRow& row, const std::function<void(GameServer&)>& given) {
    const std::string act = firstAct(row);
    const auto run = [&](const Json& answer) {
        GameServer server;
        if (given) given(server);
        server.forgetChanges();
        server.changeAnswer = [&](const GameServer::Request& request, std::string& text) {
            if (request.act == act) text = answer.dump();
        };
        server.run(row.ask(server));
        return server.changes() + ", " + server.events();
    };
    const Json answer = Json::parse(R"({"r":true)" + (row.answer.empty() ? "" : "," + row.answer) + "}");
    const Json values = answer.flatten();
    for (auto& [path, value] : values.items()) {
        const Json::json_pointer member(path);
        const std::string name = member.back();
        // Entries of lists and maps are never left out.
        const bool isEntry = name.empty() || toIntOr(name, -1) >= 0 || path.find("/CURRENCY/") != path.npos;
        if (isEntry || !(value.is_number() || value.is_boolean()) || isException(act, member)) continue;
        Json zero = answer, sparse = answer;
        zero[member] = value.is_number() ? Json(0) : Json(false);
        sparse[member.parent_pointer()].erase(name);
        EXPECT_EQ(run(sparse), run(zero)) << "docs/server.md does not say what it means to leave out " << path;
    }
}

static void checkLostSession(const RequestRow& row, const std::function<void(GameServer&)>& given) {
    GameServer server;
    if (given) given(server);
    server.forgetChanges();
    server.loseSessionAt(firstAct(row));
    server.run(row.ask(server));
    EXPECT_EQ(server.changes(), "");
    EXPECT_EQ(server.events().find("callback"), std::string::npos);
}

void check(const std::vector<RequestRow>& rows, const std::function<void(GameServer&)>& given) {
    if (const char* list = std::getenv("REQUESTS")) {
        std::ofstream file(list, std::ios::app);
        const auto has = [](const std::string& events, const char* part) { return events.find(part) != events.npos; };
        for (auto& row : rows)
            if (!row.sends.empty() && !has(row.effects, "The answer to"))
                file << row.sends << "\n    {\"r\":true" << (row.answer.empty() ? "" : ",") << row.answer << "}\n    "
                     << (has(row.refused, "box ERR")     ? "shows e\n"
                         : has(row.refused, "error ERR") ? "only logs e\n"
                                                         : "ignores e\n");
        return;
    }
    for (auto& row : rows) {
        SCOPED_TRACE(row.name);
        for (bool refuses : {false, true}) {
            GameServer server;
            if (given) given(server);
            server.forgetChanges();
            server.answers[firstAct(row)] = refuses ? R"("r":false,"e":"ERR")" : row.answer;
            server.run(row.ask(server));
            std::string changes = server.changes(), events = server.events();
            if (refuses) {
                EXPECT_EQ(events + (changes.empty() ? "" : " CHANGES " + changes), row.refused);
            } else {
                EXPECT_EQ(server.sentText(), row.sends);
                EXPECT_EQ(changes + (changes.empty() || events.empty() ? "" : ", ") + events, row.effects);
            }
        }
        checkOmissions(row, given);
        checkZeros(row, given);
        checkLostSession(row, given);
        checkMangled(row, given);
    }
}

} // namespace game
