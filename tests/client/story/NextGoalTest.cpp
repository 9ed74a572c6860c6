/*
 * Checks that the goal label follows the player's world records: it holds Text_Menu_StoryWon while
 * they are there and is empty within half a second of their being cleared.
 */
#include "client/records/LobbyRecords.h"
#include "client/records/UserInfo.h"
#include "client/story/NextGoal.h"
#include "engine/widgets/Label.h"
#include "tests/client/emulation/RealScreen.h"

using namespace game;

TEST_F(RealScreen, TheNextGoalIsToldOnceItIsKnown) {
    Object& place = root->addChild("Goal");
    Label& label = place.add<Label>();
    place.add<NextGoal>().label = label;
    wait(0.5);
    EXPECT_EQ(label.text, "Text_Menu_StoryWon");
    player.worldInfos.clear(); // the server has not answered yet
    wait(0.5);
    EXPECT_EQ(label.text, "");
}
