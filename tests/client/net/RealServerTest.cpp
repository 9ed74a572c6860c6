// Sends requests over a real connection, to test the encoding of forms and answers.
#include <gtest/gtest.h>

#include <mutex>

#include "client/data/Enumerations.h"
#include "client/model/requests/AccountRequests.h"
#include "client/model/requests/ShopRequests.h"
#include "client/net/NetworkUtilFunctions.h"
#include "client/records/UserInfo.h"
#include "engine/base/Text.h"
#include "engine/core/World.h"
#include "tests/Soon.h"
#include "tests/client/net/GameServer.h"
#include "tests/engine/web/LocalServer.h"

namespace game {

static void useTheRealNetwork() {
    // This script is destroyed at once, and its destructor switches the real network on again.
    HttpScript([](auto&) { return HttpScript::Answer(); });
}

TEST(RealServer, FormsAndAnswersKeepTheirText) {
    GameServer client;
    const std::string key = NetworkUtilFunctions::CryptKey();
    useTheRealNetwork();
    LocalServer server([&](const Caller& caller) {
        std::string name = NetworkUtilFunctions::DecodeString(caller.fields()["nickname"], key);
        caller.reply(NetworkUtilFunctions::EncodeString(R"({"r":true,"nickname":")" + name + R"("})", key));
    });
    client.player.baseUrl = server.address("/index.php");
    for (std::string name : {"김민준 & Söhne = 100 %", "?>?>?>~~~", "a"}) {
        auto request = client.player.start(client.player.account().SetNickname(name, {}));
        EXPECT_TRUE(soonInGame([&] { return !request.isRunning(); }));
        EXPECT_EQ(client.player.userinfo->username, name);
    }
}

// The server carries out a purchase, but the connection breaks before its answer. The next attempt must have the same
// request number, so that the server can recognise it.
TEST(RealServer, ABrokenConnectionSellsNothingTwice) {
    GameServer client;
    const std::string key = NetworkUtilFunctions::CryptKey();
    useTheRealNetwork();
    std::mutex lock;
    std::vector<std::string> purchases; // request number and attempt: "3 0"
    // Returns false for the first purchase, so that the connection breaks without an answer.
    const auto carryOut = [&](const Caller& caller) {
        auto fields = caller.fields();
        const std::string& fixed = NetworkUtilFunctions::DefaultCryptKey();
        if (NetworkUtilFunctions::DecodeString(fields["act"], fixed) != "buyResource") return true;
        const std::lock_guard guard(lock);
        purchases.push_back(NetworkUtilFunctions::DecodeString(fields["reqKey"], fixed) + " " +
                            NetworkUtilFunctions::DecodeString(fields["_reqKey"], key));
        return purchases.size() > 1;
    };
    LocalServer server([&](Caller caller) {
        while (carryOut(caller)) {
            caller.reply(NetworkUtilFunctions::EncodeString(R"({"r":true,"cash":300})", key));
            if (!caller.next()) return;
        }
    });
    client.player.baseUrl = server.address("/index.php");
    const auto ask = [&](Task<> task) {
        const auto request = client.player.start(std::move(task));
        EXPECT_TRUE(soonInGame([&] { return !request.isRunning(); }));
    };
    ask(client.player.account().SetNickname("Ann")); // opens the connection
    ask(client.player.shop().BuyResource(PRODUCT_TYPE::KEY_100, client.callback()));
    ASSERT_EQ(purchases.size(), 2u);
    const std::string number = purchases[0].substr(0, purchases[0].find(' '));
    EXPECT_EQ(purchases[0], number + " 0");
    EXPECT_EQ(purchases[1], number + " 1");
    EXPECT_TRUE(client.events().ends_with("callback true"));
}

} // namespace game
