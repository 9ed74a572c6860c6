/*
 * Drives the Console through the log and the world's clock, and checks what it keeps, what it
 * sends and when it opens. Each test gets a fresh player and console from the fixture; TearDown
 * clears the shared DevMode and resets the world, so nothing leaks into the next test.
 */
#include "client/platform/Console.h"

#include <gtest/gtest.h>

#include "client/platform/OrvanePlatform.h"
#include "client/settings/ServerInfo.h"
#include "engine/core/World.h"
#include "tests/client/model/TestUserData.h"

using namespace game;

namespace {

struct DeveloperConsole : testing::Test {
    TestUserData& player = TestUserData::make();
    Console& console = World::make("DebugConsole").add<Console>();
    void TearDown() override {
        ServerInfo::Current().DevMode = false;
        World::reset();
    }
    static void fail(const char* text) {
        try {
            // log::exception() takes no argument, so it has to be called while an exception is
            // being handled.
            throw Error(text);
        } catch (...) {
            log::exception();
        }
    }
};

} // namespace

TEST_F(DeveloperConsole, KeepsTheLastHundredDifferentEntries) {
    for (int i = 0; i < 150; i++) {
        log::info("Entry {0}", i);
        log::info("Entry {0}", i);
    }
    // 300 calls give 150 different entries, of which 50 to 149 remain.
    EXPECT_EQ(console.logs().size(), 100u);
    EXPECT_TRUE(Console::log().starts_with("Log: Entry 50\nLog: Entry 51\n"));
    Ref<Object> second = World::make("DebugConsole");
    second->add<Console>();
    World::run(1);
    EXPECT_FALSE(second);
}

TEST_F(DeveloperConsole, ReportsABurstOfExceptionsOnceAndWithoutSecrets) {
    OrvanePlatform::Instance().OnLogin("0[@;]player-4711[@;][@;]signature-0815");
    std::string sent;
    player.changes["SendClientLog"] = [&] {
        sent = player.logPull.front()->message;
        // The failing send must not upset the later frames.
        throw Error("The line is dead");
    };
    fail("First");
    World::run(2, 1);
    fail("Second");
    World::run(2, 1);
    // Four seconds after the first exception, and two after the second, nothing may have been sent
    // yet.
    EXPECT_EQ(sent, "");
    World::run(6, 1);
    EXPECT_NE(sent.find("Second"), sent.npos) << sent;
    for (const char* secret : {"player-4711", "signature-0815"}) EXPECT_EQ(sent.find(secret), sent.npos) << sent;
    OrvanePlatform::Initialize();
}

TEST_F(DeveloperConsole, OpensForDevelopersOnly) {
    console.OnToggle();
    EXPECT_FALSE(Console::is_show);
    ServerInfo::Current().DevMode = true;
    console.OnToggle();
    EXPECT_TRUE(Console::is_show);
    World::run(2);
    console.OnToggle();
    EXPECT_FALSE(Console::is_show);
}
