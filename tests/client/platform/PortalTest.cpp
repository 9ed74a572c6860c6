/*
 * Checks the portal's login by calling the handlers of OrvanePlatform directly, while a wrapper
 * records each outgoing call as one string. SetUp() leaves a login waiting for its answer, and the
 * tests give that answer, spoil it or withhold it.
 */
#include <gtest/gtest.h>

#include "client/platform/OrvanePlatform.h"
#include "client/settings/PlayerPrefsScript.h"
#include "engine/core/World.h"

using namespace game;

namespace {

struct Portal : testing::Test {
    std::vector<std::string> calls;
    void SetUp() override {
        OrvanePlatform::wrapper = [this](const std::string& call) { calls.push_back(call); };
        OrvanePlatform::Initialize();
        OrvanePlatform::Login();
    }
    void TearDown() override {
        // The wrapper refers to this fixture's list, so it is removed before the fixture goes.
        OrvanePlatform::wrapper = nullptr;
        OrvanePlatform::Initialize();
        World::reset();
    }
};

} // namespace

TEST_F(Portal, ForgetsTheChoicesOfAnotherPlayer) {
    PlayerPrefsScript::SetInt("LastAct", 3);
    // The fields are split at the whole "[@;]", so the single ";" and "@" in "a;b@c" belong to the
    // sign.
    OrvanePlatform::OnLogin("0[@;]anna[@;][@;]a;b@c");
    EXPECT_TRUE(OrvanePlatform::bLoginSuccess);
    EXPECT_EQ(OrvanePlatform::userId, "anna");
    EXPECT_EQ(OrvanePlatform::userSign, "a;b@c");
    EXPECT_FALSE(PlayerPrefsScript::HasKey("LastAct"));

    PlayerPrefsScript::SetInt("LastAct", 4);
    // With the same user ID, the settings are kept.
    OrvanePlatform::OnLogin("0[@;]anna[@;][@;]sign");
    EXPECT_EQ(PlayerPrefsScript::GetInt("LastAct"), 4);
}

TEST_F(Portal, DoesNotTakeHalfAnAnswer) {
    // Each of these has fewer than the four fields of a full answer.
    for (const char* answer : {"", "0[@;]anna", "0[@;]anna[@;]"}) {
        OrvanePlatform::Login();
        OrvanePlatform::OnLogin(answer);
        EXPECT_FALSE(OrvanePlatform::bLoginSuccess || OrvanePlatform::bLoginProcessing) << answer;
        EXPECT_EQ(OrvanePlatform::userId, "");
    }
    OrvanePlatform::OnLoginJson("");
    EXPECT_FALSE(OrvanePlatform::bLoginSuccess);
    // A valid answer is still accepted after the failed ones.
    OrvanePlatform::OnLoginJson(R"({"userid":42,"sign":"s"})");
    EXPECT_EQ(OrvanePlatform::userId + OrvanePlatform::userSign, "42s");
}

TEST_F(Portal, IsAskedAgainWhenThePlayerComesBackWithoutAnAnswer) {
    OrvanePlatform::OnResumed();
    World::run(4 * 60);
    // The first login and its repetition. After OnLoginBack(), resuming causes no third call.
    EXPECT_EQ(calls.size(), 2u);
    OrvanePlatform::OnLoginBack();
    OrvanePlatform::OnResumed();
    World::run(4 * 60);
    EXPECT_EQ(calls.size(), 2u);
}
