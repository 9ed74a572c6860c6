// Sends requests over a real connection, to test the encoding of forms and answers.
#include <gtest/gtest.h>

#include "client/model/requests/AccountRequests.h"
#include "client/net/NetworkUtilFunctions.h"
#include "client/records/UserInfo.h"
#include "engine/base/Text.h"
#include "engine/core/World.h"
#include "tests/Soon.h"
#include "tests/client/net/GameServer.h"
#include "tests/engine/web/LocalServer.h"

namespace game {

TEST(RealServer, FormsAndAnswersKeepTheirText) {
    GameServer bed;
    const std::string key = NetworkUtilFunctions::CryptKey();
    {
        HttpScript script([](auto&) { return HttpScript::Answer(); });
    } // its destructor switches to the real network
    LocalServer server([&](const Caller& caller) {
        std::string name = NetworkUtilFunctions::DecodeString(caller.fields()["nickname"], key);
        caller.reply(NetworkUtilFunctions::EncodeString(R"({"r":true,"nickname":")" + name + R"("})", key));
    });
    bed.player.baseUrl = server.address("/index.php");
    for (std::string name : {"김민준 & Söhne = 100 %", "?>?>?>~~~", "a"}) {
        auto request = bed.player.start(bed.player.account().SetNickname(name, {}));
        EXPECT_TRUE(soonInGame([&] { return !request.isRunning(); }));
        EXPECT_EQ(bed.player.userinfo->username, name);
    }
}

} // namespace game
