// The console's commands, which only developers can use.
#include "client/model/requests/GuildRequests.h"
#include "client/platform/Console.h"
#include "client/records/GuildInfo.h"
#include "client/records/GuildRaidInfo.h"
#include "client/records/UserInfo.h"
#include "client/settings/ServerInfo.h"
#include "client/ui/BackBtnComponent.h"
#include "engine/input/Input.h"
#include "tests/client/emulation/RealScreen.h"

using namespace game;

namespace {

struct Developer : RealScreen {
    Developer() { ServerInfo::Current().DevMode = true; }
    ~Developer() override { ServerInfo::Current().DevMode = false; }

    // Returns the warnings and errors, except those about missing character models, since tests have no bundles.
    std::string complaints() {
        std::string text;
        for (auto& each : split(device.complaints(), ';'))
            if (each.find("Failed to load hero") == each.npos && each.find("[InitHero]") == each.npos) text += each;
        return text;
    }
};

} // namespace

TEST_F(Developer, OpensFromTheConsoleWhatNothingElseLeadsTo) {
    int screens = 0;
    for (const ConsoleCommand* command : ConsoleCommand::all()) {
        if (command->name == std::string("Opening")) continue; // this command leaves the lobby
        SCOPED_TRACE(command->name);
        const int buttons = BackBtnComponent::BackBtnsCount();
        command->run();
        wait(2);
        EXPECT_EQ(complaints(), "");
        if (BackBtnComponent::BackBtnsCount() == buttons) continue; // the command is a tool that opens no screen
        screens++;
        Input::feedKey(Key::Back, true);
        wait(0.1);
        Input::feedKey(Key::Back, false);
        wait(2);
        EXPECT_EQ(complaints(), "");
        EXPECT_EQ(BackBtnComponent::BackBtnsCount(), buttons) << "it does not close";
    }
    EXPECT_GE(screens, 10);
}

TEST_F(Developer, ChoosesTheStageOfTheNextRaid) {
    device.run(player.guild().RequestGuildJoin(device.ask(player.guild().GetGuildRecommentList(true))->front()->id));
    device.run(player.guild().RequestGuildRaidReward()); // else the window with this reward would cover the screen
    boxes.shown.clear();
    for (const ConsoleCommand* command : ConsoleCommand::all())
        if (command->name == std::string("Next raid")) command->run();
    wait(3);
    Object& choice = *findObject("NextRaid");
    ASSERT_TRUE(choice.isActive());
    constexpr int hard = 171101;
    tap(*choice.find("DUNGEON_171101"));
    tap(*choice.find("Ok"));
    wait(2);
    EXPECT_EQ(boxes.shown.back().text, "Text_GuildRaid_DungeonSelect_Reserved");
    EXPECT_EQ(device.ask(player.guild().GetGuildRaidInfo(player.userinfo->guildId, {}))->next_raid_dungeon_id, hard);
}
