/*
 * Checks push messages, the display size and the battery state, with a push service and a device
 * that the test controls. PlatformScript keeps its state in static members, so the fixture
 * installs the push service before a test and removes it afterwards.
 */
#include "client/platform/PlatformScript.h"

#include <gtest/gtest.h>

#include "client/settings/PlayerPrefsScript.h"
#include "engine/core/World.h"
#include "engine/device/Platform.h"
#include "tests/client/model/TestUserData.h"

using namespace game;

namespace {

struct Push : PlatformScript::PushService {
    bool registered = false;
    std::string toast;
    bool IsRegistered() override { return registered; }
    // Differs from the token that Register() reports, so a test can tell which of the two is in
    // use.
    std::string Token() override { return "old"; }
    void Register(const std::string&) override {
        registered = true;
        // The answer arrives while Register() is still running.
        PlatformScript::OnPushRegistered("new");
    }
    void Unregister() override { registered = false; }
    void ShowToast(const std::string& text) override { toast = text; }
};

struct Device : testing::Test {
    Push push;
    void SetUp() override { PlatformScript::pushService = &push; }
    void TearDown() override {
        PlatformScript::pushService = nullptr;
        World::reset();
    }
    static void initialize() {
        startFree(PlatformScript::Initialize());
        // Initialize() is started as a task of its own and gets three frames to do its work.
        World::run(3);
    }
};

} // namespace

TEST_F(Device, PushFollowsThePlayersChoice) {
    PlatformScript::SetPushEnable(false);
    EXPECT_FALSE(PlayerPrefsScript::HasKey("PushEnable")); // before Initialize(), nothing is stored
    initialize();
    EXPECT_EQ(PlatformScript::PushToken(), "new");
    PlatformScript::SetPushEnable(false);
    EXPECT_FALSE(push.registered);
    // The refusal was stored, so a second start does not register again and the token stays empty.
    initialize();
    EXPECT_EQ(PlatformScript::PushToken(), "");
    PlatformScript::SetPushEnable(true);
    EXPECT_TRUE(push.registered);
    PlatformScript::OnPushMessage({{"message", "Come back"}});
    EXPECT_EQ(push.toast, "Come back");
}

TEST_F(Device, DisplayIsMeasuredInLandscape) {
    PlatformRecorder platform;
    platform.display = {1080, 1920};
    TestUserData& player = TestUserData::make();
    EXPECT_TRUE(PlatformScript::InitializeScreenInfo());
    // The display reports 1080 x 1920, upright. The longer side is taken as the width.
    EXPECT_EQ(PlatformScript::GetNativeWidth(), 1920);
    EXPECT_EQ(PlatformScript::GetNativeHeight(), 1080);
    EXPECT_EQ(player.asked, std::vector<std::string>{"SendClientLog"});
}

TEST_F(Device, BatteryKeepsTheStateOfItsSetUp) {
    PlatformRecorder platform;
    EXPECT_EQ(PlatformScript::GetBatteryInfo(), 0);
    PlatformScript::InitializeBatteryInfo();
    platform.battery = {0.1f, true};
    // The state was read by InitializeBatteryInfo(). The later change to 0.1 and charging is not
    // seen.
    EXPECT_EQ(PlatformScript::GetBatteryInfo(), 0.5f);
    EXPECT_FALSE(PlatformScript::IsBatteryCharging());
}
