/*
 * Checks the tables, texts and pictures in content/ against each other, against the manual and
 * against the C++ sources in client/. The fixture registers the content folder for each test and
 * afterwards clears the shared tables and texts. Two tests scan the sources with regular
 * expressions for literals that look like keys or picture names, and look up what they find. Paths
 * are relative, so the tests must run from the folder that holds content/, client/ and docs/.
 */
#include <gtest/gtest.h>

#include <filesystem>
#include <regex>
#include <set>

#include "client/check/TableCheck.h"
#include "client/data/CSVReader.h"
#include "client/data/GameDataTable.h"
#include "client/data/UtilRewards.h"
#include "engine/store/Content.h"
#include "engine/store/Files.h"
#include "engine/widgets/Localization.h"

namespace game {
namespace {

// Tests the tables, texts and pictures in content/.
class ShippedTablesTest : public testing::Test {
protected:
    void SetUp() override { content::add(folder); }
    // Tables and texts are shared by the whole process, so a test that left them loaded could hide
    // gaps from the next one.
    void TearDown() override {
        GameDataTable::Reset();
        Localization::clear();
        content::remove(folder);
    }

    // GoogleTest creates a new fixture object per test, so SetUp and TearDown see the same pointer
    // within a test, and remove gets exactly what add registered.
    std::shared_ptr<ContentSource> folder = std::make_shared<ContentFolder>("content");
};

TEST_F(ShippedTablesTest, HaveNoFaults) {
    const ContentFolder code("client");
    for (auto& fault : checkTables(*folder, &code)) ADD_FAILURE() << fault;
    // The check also has to leave the shared tables loaded, which is why TearDown resets them.
    EXPECT_TRUE(GameDataTable::Instance().bInitialized);
}

// docs/tables.md names each column in backticks, with N in place of digits.
TEST_F(ShippedTablesTest, AreDocumented) {
    const std::string manual = Files::read("docs/tables.md");
    for (auto& path : folder->paths()) {
        if (!path.starts_with("tables/") || path.ends_with("_dict.csv")) continue; // indexes (_dict) are generated
        auto table = CSVReader::LoadCSV(folder->read(path).value_or(""));
        for (int i = 0; i < table->COLS(); i++) {
            // A whole run of digits becomes one N, so a column Value10 is looked up as ValueN.
            // Either spelling in the manual will do.
            std::string name(table->GetSubtitle(i)), pattern = std::regex_replace(name, std::regex("[0-9]+"), "N");
            bool isNamed = manual.find("`" + name + "`") != std::string::npos ||
                           manual.find("`" + pattern + "`") != std::string::npos;
            // Columns whose name begins with # need no entry in the manual.
            EXPECT_TRUE(isNamed || name.starts_with('#')) << path << ": " << name;
        }
    }
}

// Each key of a text in the C++ code, such as "Text_OK", must have a text.
TEST_F(ShippedTablesTest, ContainTheTextsUsedByTheGame) {
    for (auto& path : folder->paths())
        if (path.starts_with("texts/") && path != "texts/PageDoor.csv")
            Localization::merge(folder->read(path).value_or(""));

    // The last character must be a letter or digit, so a literal such as "Text_Item_", which ends
    // in an underscore, is passed over. Group 1 is the key without its quotes.
    const std::regex keys("\"((?:Text|Error)[A-Za-z]*_[A-Za-z0-9_]*[A-Za-z0-9])\"");
    size_t found = 0;
    for (auto& file : std::filesystem::recursive_directory_iterator("client")) {
        if (!file.is_regular_file()) continue;
        std::string text = Files::read(file.path());
        for (std::sregex_iterator match(text.begin(), text.end(), keys), end; match != end; ++match, ++found)
            EXPECT_TRUE(Localization::has((*match)[1].str())) << file.path() << ": " << (*match)[1] << " has no text";
    }
    // If the expression or the folder stopped matching, the loop would pass without checking
    // anything. The lower bound catches that.
    EXPECT_GT(found, 50u);
    EXPECT_TRUE(Localization::has("Text_StageName_Act_0")); // act 0 is the opening of the story
}

// Each picture that the C++ code names, such as "etc/crystal", must exist.
TEST_F(ShippedTablesTest, ContainThePicturesUsedByTheGame) {
    const std::regex icons("\"((?:etc|Skill|ItemNew|Rune|RUNE|Grinder)/[A-Za-z0-9_]+)\"");
    size_t found = 0;
    for (auto& file : std::filesystem::recursive_directory_iterator("client")) {
        if (!file.is_regular_file()) continue;
        std::string text = Files::read(file.path());
        for (std::sregex_iterator match(text.begin(), text.end(), icons), end; match != end; ++match, ++found) {
            std::string name = (*match)[1];
            // Textures are looked up by the part behind the last slash, so "etc/crystal" is
            // searched as "crystal".
            EXPECT_TRUE(folder->has("texture", name.substr(name.rfind('/') + 1))) << file.path() << ": " << name;
        }
    }
    EXPECT_GT(found, 30u);

    // Many combinations lead to the same picture, and the set checks each name once.
    std::set<std::string> sprites;
    // A lookup that returns no name at all makes value() throw, which fails the test.
    auto add = [&](const std::optional<std::string>& name) { sprites.insert(name.value()); };
    for (auto type : enumValues<PRODUCT_TYPE>()) add(UtilFunctions::GetRewardSpriteName(type, "RewardIcon_Atlas"));
    // Tries each reward type with 15 first and 2 second values, whether or not the pair makes
    // sense for that type, so the lookup must cope with all 30 pairs.
    for (auto type : enumValues<REWARD_TYPE>())
        for (const char* first : {"1", "2", "3", "4", "5", "100", "200", "500", "20000", "50000", "80100", "801500",
                                  "802400", "815500", "817400"})
            for (const char* second : {"1", "3"})
                add(UtilFunctions::GetRewardSpriteName(type, first, second, "RewardIcon_Atlas"));
    // An empty name means that there is no picture, so there is no file to look for.
    sprites.erase("");
    for (auto& name : sprites)
        EXPECT_TRUE(folder->read("atlases/RewardIcon_Atlas/" + name + ".png")) << name << " is not in the atlas";
    EXPECT_GT(sprites.size(), 70u);
}

} // namespace
} // namespace game
