// Sends requests over a real connection, to test the encoding of forms and answers.
#include <gtest/gtest.h>

#include <map>

#include "client/net/NetworkUtilFunctions.h"
#include "client/records/UserInfo.h"
#include "engine/base/Text.h"
#include "engine/core/World.h"
#include "tests/client/net/GameServer.h"
#include "tests/engine/web/LocalServer.cpp" // belongs to another test program

namespace game {

static std::map<std::string, std::string> fieldsOf(const std::string& form) {
    std::map<std::string, std::string> fields;
    for (auto& pair : split(form, '&')) {
        std::string plain;
        for (size_t i = 0; i < pair.size(); i++) {
            if (pair[i] == '%') {
                plain += static_cast<char>(std::stoi(pair.substr(i + 1, 2), nullptr, 16));
                i += 2;
            } else {
                plain += pair[i] == '+' ? ' ' : pair[i];
            }
        }
        size_t sign = plain.find('=');
        fields[plain.substr(0, sign)] = plain.substr(sign + 1);
    }
    return fields;
}

TEST(RealServer, FormsAndAnswersKeepTheirText) {
    setenv("no_proxy", "*", 1);
    GameServer bed;
    const std::string key = NetworkUtilFunctions::CryptKey();
    {
        HttpScript script([](auto&) { return HttpScript::Answer(); });
    } // its destructor switches to the real network
    LocalServer server([&](const Caller& caller) {
        std::string name = NetworkUtilFunctions::DecodeString(fieldsOf(caller.body)["nickname"], key);
        caller.reply(NetworkUtilFunctions::EncodeString(R"({"r":true,"nickname":")" + name + R"("})", key));
    });
    bed.player.baseUrl = server.address("/index.php");
    for (std::string name : {"김민준 & Söhne = 100 %", "?>?>?>~~~", "a"}) {
        auto request = bed.player.start(bed.player.SetNickname(name, {}));
        for (int i = 0; i < 5000 && request.isRunning(); i++) {
            World::frame(0.001);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        EXPECT_EQ(bed.player.userinfo->username, name);
    }
}

} // namespace game
