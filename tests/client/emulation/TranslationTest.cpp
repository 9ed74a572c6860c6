#include <gtest/gtest.h>

#include "client/emulation/Guilds.h"
#include "client/model/requests/AccountRequests.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Localized.h"
#include "tests/client/emulation/Emulation.h"

using namespace game;

TEST(Translation, LetsMadeUpPlayersFollowTheLanguage) {
    Localization::merge(
        "KEY,English,Korean\nText_GuildName_1,Oak,떡갈\nText_MemberName_1,Ann,앤\nText_PlayerName_1,Bo,보\n"
        "Text_Mail_Level,Level {0},레벨 {0}\n");
    Localization::setLanguage("English");
    {
        Emulation device;
        ASSERT_TRUE(device.run(device.player.account().Login("", true, "", {})));
        device.player.userinfo->username = "Bo";
        const auto guild = Guilds::Of(device.player).All()->back(); // the largest guild
        auto& members = *guild->guild_members;
        guild->name = "Oak";
        members.at(0)->name = "Ann";
        members.at(1)->name = "Ann 2";
        members.at(2)->name = "Bo"; // the player himself
        members.at(3)->name = "Anna 2";
        const auto letter = device.player.CreateMail("Level 7", "", {});
        device.player.mailInfos->set(letter->id, letter);
        const auto speaks = [&](std::string_view language, const std::string& expected) {
            changeLanguage(language);
            std::string names = guild->name;
            for (size_t i = 0; i < 4; i++) names += ", " + members.at(i)->name;
            EXPECT_EQ(names, expected);
        };
        speaks("Korean", "떡갈, 앤, 앤 2, Bo, Anna 2");
        EXPECT_EQ(letter->title, "레벨 7");
        device.player.ClearWorldInfo_Logout();
        changeLanguage("English");
        EXPECT_EQ(guild->name, "떡갈");
        ASSERT_TRUE(device.run(device.player.account().Login("", true, "", {})));
        speaks("English", "Oak, Ann, Ann 2, Bo, Anna 2");
    }
    Localization::clear();
}
