/*
 * Checks the client's login and its other dealings with the publisher's portal, without the real
 * portal. Calls to the portal go through OrvanePlatform::wrapper, which notes the name and texts
 * of a call and returns a number that the test chooses. Answers come back the other way, as named
 * messages to the object "OrvaneGameObject", and the tests then read the static members of
 * OrvanePlatform. These outlive a test, so Initialize() resets them before and after.
 */
#include "client/platform/OrvanePlatform.h"

#include <gtest/gtest.h>

#include "client/records/UserInfo.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/settings/ServerInfo.h"
#include "engine/core/World.h"
#include "engine/device/Platform.h"
#include "tests/client/model/TestUserData.h"

using namespace game;

namespace {

// Replaces the publisher's portal by one that records its calls. The player is logging in.
struct Portal : testing::Test {
    std::vector<std::string> calls;
    int answer = 0;
    void SetUp() override {
        OrvanePlatform::wrapper = [this](const std::string& name, const std::vector<std::string>& texts) {
            calls.push_back(name);
            for (auto& text : texts) calls.back() += " " + text;
            return answer;
        };
        // The wrapper is in place before Initialize() and Login(), so the calls of both would be
        // recorded.
        OrvanePlatform::Initialize();
        OrvanePlatform::Login();
    }
    void TearDown() override {
        // The wrapper has captured this fixture, so it must not outlast it.
        OrvanePlatform::wrapper = nullptr;
        OrvanePlatform::Initialize();
        World::reset();
    }
    static void send(const char* message, const std::string& answer) { // sends an answer of the portal
        findObject("OrvaneGameObject")->send(Name(std::string_view(message)), answer);
    }
};

} // namespace

TEST_F(Portal, LoginOfAnotherUserDeletesTheSettings) {
    PlayerPrefsScript::SetInt("LastAct", 3);
    // The separator is the whole "[@;]". The sign holds its characters singly and a line break,
    // and must arrive unchanged.
    send("OnLogin", "0[@;]anna[@;]\n[@;]a;b@c[\nd");
    EXPECT_TRUE(OrvanePlatform::bLoginSuccess);
    EXPECT_EQ(OrvanePlatform::userId, "anna");
    EXPECT_EQ(OrvanePlatform::userSign, "a;b@c[\nd");
    EXPECT_FALSE(PlayerPrefsScript::HasKey("LastAct"));

    PlayerPrefsScript::SetInt("LastAct", 4);
    // The same user logs in again, so the setting stays.
    send("OnLogin", "0[@;]anna[@;][@;]sign");
    EXPECT_EQ(PlayerPrefsScript::GetInt("LastAct"), 4);
}

TEST_F(Portal, IncompleteAnswersAndErrorsAreNoLogin) {
    // "0[@;]anna[@;]" has three fields instead of four. "0[@;][@;][@;]" has four, but its user ID
    // is empty.
    const std::pair<const char*, const char*> answers[] = {
        {"OnLogin", ""},     {"OnLogin", "0[@;]anna[@;]"}, {"OnLogin", "0[@;][@;][@;]"},
        {"OnLoginJson", ""}, {"OnLoginJson", "<html>"},    {"OnLoginJson", R"({"code":"-3","message":"Expired"})"}};
    for (auto& [message, answer] : answers) {
        // A new login is started for each answer, so the flags checked below are the result of
        // that answer.
        OrvanePlatform::Login();
        send(message, answer);
        EXPECT_FALSE(OrvanePlatform::bLoginSuccess || OrvanePlatform::bLoginProcessing) << answer;
        EXPECT_EQ(OrvanePlatform::userId, "");
    }
    send("OnLoginJson", R"({"userid":42,"sign":"s"})");
    EXPECT_TRUE(OrvanePlatform::bLoginSuccess);
    // The number 42 has become the text "42", and the sign "s" is appended to it.
    EXPECT_EQ(OrvanePlatform::userId + OrvanePlatform::userSign, "42s");
}

TEST_F(Portal, LoginIsRepeatedAfterAPause) {
    auto pause = [] {
        World::setPaused(true);
        World::setPaused(false);
        World::run(4 * 60);
    };
    pause();
    // The login of SetUp() and its repetition.
    EXPECT_EQ(calls.size(), 2u);
    // After this message the client no longer waits for an answer, so the second pause adds no
    // call.
    send("OnLoginBack", "");
    pause();
    EXPECT_EQ(calls.size(), 2u);
}

TEST_F(Portal, MenuIsCreatedOnce) {
    TestUserData& player = TestUserData::make();
    player.userinfo->pzguid = 7;
    player.userinfo->level = 3;
    player.userinfo->username = "Mira";
    OrvanePlatform::userId = "anna";
    calls.clear();
    OrvanePlatform::ShowFloatView();
    OrvanePlatform::ShowFloatView();
    // The two spaces after "anna" enclose an empty text. The second ShowFloatView() creates
    // nothing.
    EXPECT_EQ(calls, (std::vector<std::string>{"CreateFloatView anna  7 3 Mira", "ShowFloatView", "ShowFloatView"}));
    for (int number : {0, 1, 2}) {
        answer = number;
        // Only the answer 1 counts as permission: 2 is refused like 0.
        EXPECT_EQ(OrvanePlatform::canDrawOverlays(), number == 1);
    }
}

// If the portal has not signed the login, the login is secret: whoever knows it can use the account. So the address of
// the help page contains the player's ID instead.
TEST(SupportPage, DoesNotShowALogin) {
    PlatformRecorder platform;
    UserInfo& user = *TestUserData::make().userinfo;
    user.pzguid = 7;
    ServerInfo::Current().CSFormat = "https://help/{2}";
    OrvanePlatform::Initialize();
    // The player's kId is now the ID that OrvanePlatform holds without a signed login.
    user.kId = OrvanePlatform::userId;
    for (const bool isGuest : {false, true}) {
        user.GuestMode = isGuest;
        OrvanePlatform::GoOfficialPage();
    }
    OrvanePlatform::Instance().OnLoginJson(R"({"userid":42,"sign":"s"})");
    OrvanePlatform::GoOfficialPage(); // GuestMode is still set
    user.kId = "42";
    user.GuestMode = false;
    OrvanePlatform::GoOfficialPage();
    // In order: unsigned login, unsigned guest, signed login with GuestMode, signed login without
    // it. Only the last shows the login's own ID, 42.
    EXPECT_EQ(platform.opened, (std::vector<std::string>{"https://help/7", "https://help/guest-7",
                                                         "https://help/guest-7", "https://help/42"}));
    OrvanePlatform::Initialize();
    World::reset();
}
