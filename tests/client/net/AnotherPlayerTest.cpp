#include <gtest/gtest.h>

#include "client/lobby/WorldMapScript.h"
#include "client/model/InventoryMenu.h"
#include "client/model/LobbyMenu.h"
#include "client/model/requests/AccountRequests.h"
#include "client/model/requests/ItemRequests.h"
#include "client/records/CharacterInformation.h"
#include "client/records/FriendInformation.h"
#include "client/settings/PlayerPrefsScript.h"
#include "tests/client/net/GameServer.h"

namespace game {
namespace {

// Changes a value so that it differs from that of a new object. Records are changed member by member, `depth` levels
// deep.
void fill(const Type& type, void* at, int depth = 2) {
    using Kind = Type::Kind;
    switch (type.kind) {
        case Kind::Flag: *static_cast<bool*>(at) ^= true; break;
        case Kind::Int:
        case Kind::Enum: ++*static_cast<int*>(at); break;
        case Kind::Int64: ++*static_cast<int64_t*>(at); break;
        case Kind::Float: ++*static_cast<float*>(at); break;
        case Kind::Double: ++*static_cast<double*>(at); break;
        case Kind::Text: *static_cast<std::string*>(at) = "former"; break;
        case Kind::Date: *static_cast<DateTime*>(at) = DateTime(2024, 4, 1); break;
        case Kind::Optional: fill(type.element(), type.fill(at), depth); break;
        case Kind::List:
            if (type.count(at) == 0) type.resize(at, 1);
            fill(type.element(), type.item(at, 0), depth);
            break;
        case Kind::Map: {
            const Type& keys = type.key();
            std::string text = "1";
            int64_t number = 1;
            fill(type.element(), type.insert(at, keys.kind == Kind::Text ? static_cast<void*>(&text) : &number), depth);
            break;
        }
        case Kind::Record:
            for (auto& field : type.record()->fields())
                if (depth > 0) fill(*field.type, field.in(at), depth - 1);
            break;
        default: ADD_FAILURE() << "The player's data has a field of a new kind";
    }
}

using Values = std::map<std::string, std::string>;
Values valuesOf(const PlayerData& data) {
    Values values;
    for (auto& field : registered<PlayerData>->fields())
        values[std::string(field.name.text())] = engine::detail::writeJson(*field.type, field.in(&data));
    return values;
}

void fillAll(PlayerData& data) {
    const Values before = valuesOf(data);
    fill(typeOf<PlayerData>(), &data, 3);
    for (auto& [name, value] : valuesOf(data)) EXPECT_NE(value, before.at(name)) << name << " is not filled";
}

template <class T>
void addName(std::string& name, T value) {
    if constexpr (std::is_same_v<T, const char*>) name = value;
}
// Called by __builtin_dump_struct for each line of its output, with the format and its arguments. For a member, these
// are the indentation, the type, the name and the value. Collects the names of the members.
template <class... Arguments>
int noteMember(std::vector<std::string>& names, const char*, Arguments... arguments) {
    std::vector<std::string> texts;
    (addName(texts.emplace_back(), arguments), ...);
    if (texts.size() >= 3 && texts[0] == "  ") names.push_back(texts[2]);
    return 0;
}

std::string loginOf(int player) {
    return R"("cash":5,"guildId":0,"userInfo":{"username":"Berta","cash":5,"pzguid":)" + std::to_string(player) + "}";
}

} // namespace

// Tests compare only the registered members of the player's data, so they would overlook a member without registration.
TEST(AnotherPlayer, AllMembersOfTheRecordAreRegistered) {
    const PlayerData data;
    std::vector<std::string> members, fields;
    __builtin_dump_struct(&data, noteMember, members);
    for (auto& field : registered<PlayerData>->fields()) fields.emplace_back(field.name.text());
    std::ranges::sort(members);
    std::ranges::sort(fields);
    EXPECT_EQ(members, fields);
}

TEST(AnotherPlayer, FindsNothingOfTheFormerOne) {
    const auto logIn = [](bool isSecond, bool hasLoggedOut) {
        GameServer server;
        server.player.userinfo = nullptr;
        if (isSecond) fillAll(server.player);
        if (hasLoggedOut) server.player.ClearWorldInfo_Logout();
        server.answers["login"] = loginOf(2000);
        server.answers["party/getFavorite"] = R"("favoritePartyInfo":[])";
        EXPECT_TRUE(server.run(server.player.account().Login("", true, "", server.callback())));
        EXPECT_EQ(server.events(), "callback true");
        EXPECT_EQ(server.sent[0].pzguid, isSecond && !hasLoggedOut ? "1" : "");
        return valuesOf(server.player);
    };
    const Values first = logIn(false, false);
    EXPECT_EQ(logIn(true, false), first);
    EXPECT_EQ(logIn(true, true), first);
}

TEST(AnotherPlayer, ScreensFindEmptyListsAfterTheLogout) {
    GameServer server;
    fillAll(server.player);
    server.player.ClearWorldInfo_Logout();
    EXPECT_EQ(valuesOf(server.player), valuesOf(PlayerData::LoggedOut()));
    EXPECT_EQ(server.player.userinfo->pzguid, 0);
    EXPECT_TRUE(server.player.charInfo->empty());
    EXPECT_FALSE(server.player.HasHeroFull());
}

TEST(AnotherPlayer, GetsNoAnswersOfTheFormerOne) {
    // If the request fails, it must not be sent again in the name of the new player.
    for (bool fails : {false, true}) {
        SCOPED_TRACE(fails);
        GameServer server;
        server.answers["rune/sell"] = R"("gold":500)";
        server.changeReply = [&](const GameServer::Request& request, HttpScript::Answer& answer) {
            if (request.act != "rune/sell") return;
            answer.delay = 1;
            if (fails) answer.end = HttpState::Error;
        };
        const Running<> sale = server.player.start(server.player.items().SellRune({7}));
        World::run(10);
        server.player.ClearWorldInfo_Logout();
        server.answers["login"] = loginOf(2000);
        server.answers["party/getFavorite"] = R"("favoritePartyInfo":[])";
        EXPECT_TRUE(server.run(server.player.account().Login("", true, "", server.callback())));
        World::run(600);
        EXPECT_FALSE(sale.isRunning());
        EXPECT_EQ(server.player.userinfo->gold, 0);
        EXPECT_EQ(server.sentText().find("rune/sell", 1), std::string::npos);
        EXPECT_EQ(server.events(), "callback true");
    }
}

TEST(AnotherPlayer, FindsScreensAndMarksAsNew) {
    GameServer server;
    server.answers["party/getFavorite"] = R"("favoritePartyInfo":[])";
    const auto logIn = [&](int player) {
        server.answers["login"] = loginOf(player);
        EXPECT_TRUE(server.run(server.player.account().Login("", true, "", server.callback())));
    };
    logIn(2000);
    InventoryMenu::currentMenu = InventoryMenu::CurrentMenu::RUNE;
    LobbyMenu::questCategory = QUEST_CATEGORY::WEEKLY;
    WorldMapScript::AlreadyShowNotice = {7};
    LobbyMenu::bVisitOtherUserMode = true;
    WorldMapScript::visitOtherUserFI = make<FriendInformation>();
    PlayerPrefsScript::SetInt("LastAct", 3);
    PlayerPrefsScript::SetFloat("BGM", 0.25f);
    logIn(2000);
    EXPECT_EQ(PlayerPrefsScript::GetInt("LastAct"), 3);
    logIn(3000);
    EXPECT_EQ(InventoryMenu::currentMenu, InventoryMenu::CurrentMenu::INFO);
    EXPECT_EQ(LobbyMenu::questCategory, QUEST_CATEGORY::NONE);
    EXPECT_TRUE(WorldMapScript::AlreadyShowNotice.empty());
    EXPECT_FALSE(LobbyMenu::bVisitOtherUserMode);
    EXPECT_FALSE(WorldMapScript::visitOtherUserFI);
    EXPECT_EQ(PlayerPrefsScript::GetInt("LastAct"), 0);
    EXPECT_EQ(PlayerPrefsScript::GetFloat("BGM"), 0.25f);
}

} // namespace game
