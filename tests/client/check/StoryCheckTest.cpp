#include "client/check/StoryCheck.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "client/data/GameDataTable.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/store/Content.h"
#include "engine/widgets/Localization.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::StartsWith;

struct StoryCheckTest : testing::Test {
    const Shared<ContentFolder> folder = make<ContentFolder>("content");
    std::set<std::string> files;

    void SetUp() override {
        log::setConsole(false);
        content::add(folder);
        GameDataTable::Instance().InitializeAll();
        for (auto& path : folder->paths()) files.insert(path);
        for (const char* texts : {"Scenario", "CharacterName"})
            Localization::merge(folder->read(format("texts/{0}.csv", texts)).value_or(""));
    }
    void TearDown() override {
        GameDataTable::Reset();
        Localization::clear();
        content::remove(folder);
        log::setConsole(true);
    }

    // Returns the faults of a scene. `scene` is its act, stage and time, such as "1,1,PRE". Each fault begins with the
    // number of its row, from 1.
    std::vector<std::string> faults(const std::string& scene, const std::string& rows) const {
        std::string text =
            "World,Difficulty,Act,Stage,SceneType,MainValue,Identity,SubValue01,SubValue02,SubValue03,"
            "SubValue04,SubValue05,Time\n";
        for (auto& row : split(rows, '\n')) text += "DUNGEON,EASY," + scene + "," + row + "\n";
        std::vector<std::string> found;
        checkStory(CSVReader(text), files,
                   [&](int row, const std::string& fault) { found.push_back(format("{0}: {1}", row + 1, fault)); });
        return found;
    }
};

TEST_F(StoryCheckTest, FindsRowsThatCannotBePlayed) {
    const std::string begin =
        "Screen,,black,fadeout\nScene,,001_Forest/Forest\nCharacterOn,A,H001100_Knight_Red,0_0,1_0,,,1\n";
    const struct {
        std::string row, fault; // the scene's fourth row, and what is wrong with it
    } cases[] = {
        {"Speech,A,H001100_Knight_Blue,,1_1_PRE_2,L", "there is no pictures/faces/H001100_Knight_Blue"},
        {"Speech,A,H001100_Knight_Red,,Silence,L", "Text_Scenario_Silence has no text"},
        {"Speech,A,H001100_Knight_Red,Moustache,1_1_PRE_2,L", "there is no emoticon Moustache"},
        {"CharacterOn,B,H001100_Knight_Red,0_0", "CharacterOn needs SubValue03"},
        {"CharacterOn,B,H001100_Knight_Red,0,1_0", "SubValue02 0 is no place such as 1_2_3"},
        {"CharacterOn,B,H001100_Knight,0_0,1_0", "there is no templates/heroes/1/H001100_Knight"},
        {"CharacterOn,A,H003100_Cleric,0_0,1_0", "A is H001100_Knight_Red already"},
        {"CharacterOn,B,H003100_Cleric,0_0,1_0.5", "B hangs in the air"},
        {"CharacterOn,B,H003100_Cleric,0_0,1_0.5,0.6_0.6_0.6", ""},
        {"CharacterOff,B,,0_0", "B has not come on"},
        {"CharacterAnim,A,Juggle", "H001100_Knight_Red has no state Juggle"},
        {"Scene,,001_Forest/Wood", "there is no scenes/001_Forest/Wood.txt"},
        {"EventImage,,Nobody,,,,,2", "there is no pictures/story/Nobody"},
        {"PlaySound,,Silence", "there is no sounds/story/Silence"},
        {"BGMOff,Lute", "the music Lute has not begun"},
        {"Screen,,purple,,,,,1", "SubValue01 purple is no colour of a screen"},
        {"Wait", "Wait needs Time"},
        {"ActiveGameObject,,Tree1/Nest", "001_Forest/Forest has no Tree1/Nest"},
        {"GoWorldForReplay", "GoWorldForReplay is no row of a table"},
        {"Narraition,,subtitle,,1_1_PRE_1,,,5.4", ""},
        {"Narraition,,subtitle,,1_1_PRE_1,,,4", "English \"The Long Road has a lantern"},
        {"EnterStage", "rows after EnterStage are not played"},
        {"Hop,A", ""}, // unknown actions are reported when the game loads the table, not by this check
    };
    for (auto& [row, fault] : cases) {
        const auto found = faults("1,1,PRE", begin + row + "\nEnterStage");
        if (fault.empty()) EXPECT_THAT(found, IsEmpty()) << row;
        else EXPECT_THAT(found, ElementsAre(StartsWith("4: " + fault))) << row;
    }
}

TEST_F(StoryCheckTest, AcceptsWhatScenesDo) {
    EXPECT_THAT(faults("1,1,PRE",
                       "CharacterOn,A,H001100_Knight_Red,-1.5_0_2,1_0,1_1_1,150,1\n"
                       "Scene,,001_Forest/Forest,Black\n"
                       "Screen,,black,FadeOut,,,,1\n"
                       "CharacterAnim,A,Talk\n"
                       "ActiveGameObject,,Tree1,false\n"
                       "CharacterMove,A,,2_0,0.5\n"
                       "AnimPause,,A\n"
                       "Speech,,H003100_Cleric,,1_1_PRE_2\n"
                       "EnterStage"),
                IsEmpty());
}

TEST_F(StoryCheckTest, FindsScenesThatLeadNowhereOrStayBlack) {
    const struct {
        const char *scene, *end, *fault;
    } cases[] = {
        {"1,1,PRE", "Wait,,,,,,,1", "1: a scene ends with EnterStage or GoWorld"},
        {"1,1,PRE", "GoWorld", "1: a scene before a battle ends with EnterStage"},
        {"1,1,PRE", "Scene,,001_Forest/Forest\nCharacterOn,A,H001100_Knight_Red,0_0,1_0\nEnterStage",
         "2: nobody can be seen"},
        {"1,1,POST", "EnterStage", "1: the battle is over"},
        {"1,1,PRE", "EnterStage,,H1100+2_5", "1: only act 0 brings its own heroes"},
        {"99,0,PRE", "GoWorld", "1: the opening of act 99 leads to a scene before its first stage"},
        {"0,9,PRE", "EnterStage,,H1100+2_5", "1: the stage 0-9 has no waves"},
        {"0,1,POST", "GoWorld", "1: nothing follows a battle of act 0"},
    };
    for (auto& [scene, end, fault] : cases) EXPECT_THAT(faults(scene, end), ElementsAre(StartsWith(fault)));
}

} // namespace
} // namespace game
