#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "client/check/TableCheck.h"
#include "client/data/Currency.h"
#include "client/data/GameDataTable.h"
#include "client/lobby/LobbyWay.h"
#include "engine/base/Text.h"
#include "engine/store/Files.h"
#include "engine/widgets/Localization.h"
#include "tests/client/check/ChangedContent.h"

namespace game {
namespace {

using testing::Contains;
using testing::Each;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::StartsWith;
using testing::UnorderedElementsAreArray;

TEST(TableCheckTest, ReportsFaultsWithFileAndLine) {
    const std::string waves =
        "World,Act,Stage,Difficult,Zone,WaveRound,WaveNo,Condition,RelatedWaveNo\n"
        "DUNGEON,1,1,EASY,1,1,1010111,FIRST\n";
    const std::string scenes =
        "World,Act,Stage,Difficult,Zone,WaveRound,WaveNo,Condition,SceneName\nDUNGEON,1,1,EASY,1,";
    struct {
        std::string file, text, fault;
    } cases[] = {
        {"tables/heroesSelectData.csv", "vnum,Name\n1100,A\n\n7,B\n", "4: vnum 7 is not in hero_table"},
        {"tables/kakao_invitable_reward.csv", "count,reward_type,value0\n5,HERO,7\n",
         "2: reward_type 7 is not in hero_table"},
        {"tables/kakao_invitable_reward.csv", "count,reward_type,value0\n5,HAT,7\n",
         "2: reward_type \"HAT\" is no REWARD_TYPE"},
        {"tables/kakao_invitable_reward.csv", "count,reward_type,value0,value1\n5,SELECT_SCROLL,5,\n",
         "2: reward_type SELECT_SCROLL needs two values: its stars and the form of the heroes"},
        {"tables/SlotsData.csv", "id,Slot_type\r\n1,HAT\r\n", "2: Slot_type \"HAT\" is no SLOT_TYPE"},
        {"tables/SlotsData.csv", "id,Slot_type,SellPrice\n\n1,HERO,6O\n", "3: SellPrice \"6O\" is no whole number"},
        {"tables/SlotsData.csv", "id,Slot_type,SelPrice\n1,HERO,60\n", "1: nothing reads the column SelPrice"},
        {"tables/SlotsData.csv", "", "1: is missing or empty"},
        {"tables/hero_sellprice.csv", "star,base\n1,100\n1,200\n", "3: The key 1 is already in the map"},
        {"tables/hero_table.csv", "vnum,Grade,TYPE,Prop\n1100,A,Tankr,Fire\n",
         "2: TYPE \"Tankr\" is no JOB_TYPE, such as Tanker"},
        {"tables/heroitembuild.csv", "Grade,Level\nRARE,1\nODD,2\n",
         "3: [GetItemBuildDatas] Wrong grade type (row:1 grade:NONE level:2"},
        {"tables/wave_table.csv", waves + "DUNGEON,1,1,EASY,1,2,1010112,DEAD\n",
         "3: Wave 2 of DUNGEON_1_1_EASY has an unknown condition DEAD"},
        {"tables/wave_table.csv", waves + "DUNGEON,1,1,EASY,1,2,1010112,DIE,7\n",
         "3: wave 2 of zone 1 never comes: its conditions watch rounds or places without monsters"},
        {"tables/wave_table.csv", scenes + "1,1010111,FIRST,001_Forest/Wood\n",
         "2: there is no scenes/001_Forest/Wood.txt"},
        {"tables/wave_table.csv",
         scenes + "1,1010111,FIRST,003_Ruins/Ruins\nDUNGEON,1,1,EASY,2,1,1010111,FIRST,Isle/IsleRuins\n",
         "3: the battle stays in 003_Ruins/Ruins: Isle/IsleRuins ends alike"},
        {"tables/wave_table.csv",
         "World,Act,Stage,Difficult,Zone,WaveRound,WaveNo,Condition,SceneName,Hour\n"
         "DUNGEON,1,1,EASY,1,1,1010111,FIRST,003_Ruins/Ruins,Noon\n",
         "2: 003_Ruins/Ruins has no hour Noon"},
        {"tables/wave_table.csv",
         "World,Act,Stage,Difficult,Zone,WaveRound,WaveNo,Condition,SceneName,Direction\n"
         "DUNGEON,1,1,EASY,1,1,1010111,FIRST,001_Forest/ForestBrook\n"
         "DUNGEON,1,1,EASY,1,2,1010112,DIE,001_Forest/ForestBrook,1\n",
         "3: from 1 o'clock the wave comes through the water, 5 metres from the middle"},
        {"tables/mob_table.csv", "No,Monster_1_No,Monster_1_Level,Monster_1_Skills\n1010111,900100,8,9:10\n",
         "2: monster 900100 has no skill 9"},
        {"tables/mob_table.csv", "No,Monster_1_No,Monster_1_Level\n1010111,900100,170\n",
         "2: star_level has no rank for level 170 of monster 900100"},
        {"tables/mob_table.csv", "No,Monster_1_No,Monster_1_Level,Monster_1_Stats\n1010111,900100,8,HpPercnt:2\n",
         "2: Monster 900100 has an unknown stat \"HpPercnt\""},
        {"tables/shopproductdata.csv", "id,product_type,shop_type\n101,RARE_SCROLL_1,ITEM\n",
         "2: product_type SOULDUNGEONCOST_1 is not in shopproductdata"},
        {"tables/TutorialData.csv", "ID,TriggerEvent\n1,EVENT_SUPPER\n", "2: there is no event EVENT_SUPPER"},
        {"tables/TutorialData.csv", "ID,Behavior\n1,SNEEZE\n", "2: there is no behaviour SNEEZE"},
        {"tables/TutorialData.csv", "ID,RoundBoxData\n1,{'roundBoxParentPath':'PartySetupPanel/Main/Oven/'}\n",
         "2: no template has PartySetupPanel/Main/Oven/"},
        {"tables/TutorialData.csv",
         "ID,RoundBoxData\n1,{'roundBoxParentPath':'NewInventory/HeroList/Content/Rows/4/'}\n",
         "2: it shows a place in a list: name the thing, as in Rows/*SWORD"},
        {"tables/BossPatternData.csv", "ID,No,Condition,UseSkill\n1,1,HP,0[4]\n1,2,HP,1\n",
         "3: UseSkill \"1\" is no skill of a pattern"},
        {"tables/HeroTalkBoxData.csv", "id,HeroVnum,Key\n1,0,Text_Nobody\n", "2: Text_Nobody has no text"},
        {"tables/hero_data_dict.csv", "vnum,Kind,row\n1100,11,0\n", "1: is out of date: run \"./play tables\""},
        {"tables/skill_slots.csv", "vnum,active0_maxlevel\n1100,99\n",
         "2: active0_maxlevel is 99, but the skill has 5 levels"},
        {"tables/HeroSkillData.csv", "ID,Slot,Level,Cost\nH001100_00_1,0,1,8\nH001100_00_2,0,2,8\n",
         "3: level 2 brings nothing"},
        {"tables/HeroSkillData.csv", "ID,Slot,Level\nH001100_00_1,0,1\nH001100_00_3,0,3\n",
         "3: hero 1100 lacks level 2 of this skill"},
        {"tables/HeroSkillData.csv",
         "ID,Slot,Level\nH001100_00_1,0,1\nH001100_00_2,0,2\nH001100_00_4,0,4\nH001101_00_3,0,3\n",
         "5: hero 1100 lacks level 3 of this skill"},
        {"tables/HeroSkillData.csv", "ID,Slot,Level\n,0,2\n", "2: \"\" is not a number"},
        {"tables/gachaProto.csv", "type,reward_type,reward_value\nSOULHERO,HERO,\"1100,7\"\n",
         "2: reward_value 7 is not in hero_table"},
        {"tables/world_dungeon_proto.csv",
         "id,world_type,act,stage,openflag_stage_desc\n5,DUNGEON,1,1,\n6,DUNGEON,1,2,6\n",
         "3: stage 6 can never be reached"},
        {"tables/world_dungeon_proto.csv", "id,world_type,act,stage\n5,DUNGEON,99,1\n", "2: stage 5 has no waves"},
        {"tables/mob_table.csv", "No,Monster_1_No,Monster_1_Skills\n8,1100,hard\n", "2: no wave uses group 8"},
        {"tables/mob_table.csv", "No,Monster_1_No,Monster_1_Skills\n8,1100,hard\n",
         "2: Monster 1100 is left out: \"hard\" is no skill"},
        {"tables/skill_data.csv", "id,SkillType,IconPath\n1100,Active,sTRIKE\n1100,Active,Yawn\n",
         "3: there is no picture Skill/Yawn"},
        {"tables/HeroCostumeData.csv", "Id,Name\n7001,Ghost\n", "2: there is no templates/heroes/7/C007001_Ghost.txt"},
        {"tables/quest_data.csv", "id,reward_0_type,reward_0_value_0,reward_0_value_1\n1,GEM_RED,9,1\n",
         "2: there is no picture etc/Gem_R09"},
        {"tables/shopproductdata.csv", "id,product_type\n1,KEY_100\n2,KEY_100\n",
         "3: product_type KEY_100 is already in the table"},
        {"tables/shopproductdata.csv", "id,product_icon\n1,Hat\n",
         "2: there is no picture \"Hat\" in RewardIcon_Atlas"},
        {"templates/boxes/Selection.txt", "[Box]\n  [Title] : Localized key=Text_Nobody\n",
         "2: Text_Nobody has no text"},
        {"texts/Help.csv", "KEY,English,Korean\nText_New,Hello,\n", "2: Text_New has no text in Korean"},
        {"texts/Help.csv", "KEY,English,Korean\nText_New,Hello,\xC0\xC1\n", "2: is not in UTF-8"},
        {"texts/Help.csv", "KEY;English;Korean\nText_New;Hello;a, b\n", "1: has no commas between its cells"},
        {"texts/Help.csv", "KEY,English,Korean\nText_New,\"Hello,\nyou\",a\n", "2: has a quote without its end"},
        {"texts/Help.csv", "KEY,English,Korean\nText_New,Hello, you,a\n",
         "2: has more cells than columns: a text with commas needs quotes"},
        {"texts/Help.csv", "KEY,English,Korean\nText_New,{0} of {1:D2},{1}\n",
         "2: Text_New has other placeholders in Korean"},
        {"texts/Help.csv", "KEY,English,Korean\nText_New,a,b\nText_New,a,b\n", "3: Text_New is also in texts/Help.csv"},
        {"texts/Help.csv", "KEY,English,Korean\nText_New,Two Fellowships,b\n",
         "2: Text_New says \"fellowship\" in English instead of \"combination\""},
        {"texts/New.csv", "KEY,English\nText_New,a\n", " the game does not load this file"},
        {"texts/Help.csv", "KEY,English,Chinese\nText_New,a,黄金猫\nText_New2,a,追金猫\n",
         "3: Text_New2 says \"金猫\" in Chinese instead of \"黄金猫\""},
    };
    auto content = std::make_shared<ChangedContent>(); // shared by all cases, so that assets are loaded once
    content::add(content);
    for (auto& [file, text, fault] : cases) {
        content->texts = {{file, text}};
        EXPECT_THAT(checkTables(*content), Contains(StartsWith(file + ":" + fault)));
    }
    content::remove(content);
    GameDataTable::Reset();
    Localization::clear();
}

// The examples of docs/tables.md must pass the check. Only the generated indexes may be out of date, since the test
// does not generate them again.
TEST(TableCheckTest, AcceptsTheExamplesOfTheGuide) {
    auto content = std::make_shared<ChangedContent>();
    for (auto [table, id] : {std::pair("hero_table", "33500"), std::pair("world_dungeon_proto", "130106")})
        if (content->read(format("tables/{0}.csv", table)).value_or("").find(format("\n{0},", id)) != std::string::npos)
            GTEST_SKIP() << "somebody tries them: " << table << " has the row " << id;
    content->change("tables/world_dungeon_proto.csv", "130105", "next_stage_id_1", "130106");
    // Readers of the guide create this picture with a tool. For the test, an empty file is enough.
    content->texts["pictures/faces/H033500_Ranger_Sorrel.png"];
    std::string file; // the file that the guide has named last
    const auto choose = [&](const std::string& name) {
        file = name.find('/') == std::string::npos ? "tables/" + name + ".csv" : replaced(name, "content/", "");
    };
    const auto add = [&](const std::string& row) {
        content->texts[file] = content->read(file).value_or("") + row + "\n";
    };
    const std::string guide = Files::read("docs/tables.md");
    bool isInside = false;
    for (auto& line : split(guide.substr(0, guide.find("## Texts")), '\n')) {
        const auto parts = split(line, '`'); // parts with odd indexes stood in backticks: names or rows
        if (line.starts_with("   ```")) isInside = !isInside;
        else if (isInside) add(line.substr(3));
        else if (line.starts_with("   | | `")) add(parts[1]);
        else if (parts.size() > 1) choose(parts[1]);
        if (line.starts_with("   | `")) add(parts[3]);
    }
    content::add(content);
    EXPECT_THAT(checkTables(*content), Each(HasSubstr("is out of date")));
    content::remove(content);
    GameDataTable::Reset();
    Localization::clear();
}

// Each typing error must be reported exactly once, without any other messages.
TEST(TableCheckTest, ReportsTypingErrors) {
    const struct {
        std::string table, id, column, cell, fault;
    } cases[] = {
        {"HeroSkillData", "", "Range", "Rnge", "nothing reads the column Rnge: write Range"},
        {"HeroSkillData", "H001100_00_1", "AmountBase", "AtackPoint",
         "AmountBase \"AtackPoint\" is no AmountBaseType: None, AttackPoint, DefPoint, HP, HPTarget, HPMaximum, "
         "HPTargetMaximum or ATKFixedDamage"},
        {"HeroSkillData", "H001100_00_3", "Cost", "eight", "Cost: \"eight\" is not a number"},
        {"HeroSkillData", "H001100_01_1", "Status1_Type", "TakeHealUpx",
         "Status1_Type \"TakeHealUpx\" is no EffectType, such as TakeHealUp, TakeHealDown or CriticalUp"},
        {"HeroSkillData", "H001100_01_3", "Status1_Rate", "50",
         "Status1_Rate 50 is no chance of Aggro: write 0.5 for 50 %"},
        {"heroStateData", "", "AttackState", "#AttackState", "lacks the column AttackState"},
        {"HeroSkillData", "H001103_01_5", "ID", "H001103_01_4",
         "ID H001103_01_4 is no skill of slot 1 and level 5: write H001103_01_5"},
        {"HeroSkillData_LeaderPassive", "H001100_P_1", "Type", "Kinship_DefPiontUp",
         "Type \"Kinship_DefPiontUp\" is no PassiveType, such as Kinship_DefPointUp, Kinship_ResistUp or "
         "Kinship_AttackPointUp"},
        {"HeroSkillData_LeaderPassive", "H001100_L_1", "Type", "HPMaximum",
         "Type \"HPMaximum\" is no LeaderType, such as HPMaximumUp, HitRateUp or DefPointUp"},
        {"HeroSkillData_LeaderPassive", "H028500_P_1", "Type", "Stack_CountDamage",
         "Stack_CountDamage needs a PassiveStack in the template H028500_Guard"},
        {"HeroSkillData_LeaderPassive", "H028500_L_1", "JobFlags", "1:1:1:1:l",
         "\"1:1:1:1:l\" is no list of five flags such as 1:0:0:1:0"},
        {"HeroSkillData_LeaderPassive", "H028501_P_1", "AttackAddStatus", "None",
         "Hit_AddStatus needs AttackAddStatus"},
        {"mob_table", "1030832", "Monster_1_Skills", "1:0:1:[Radios=9]/2:0/101:0",
         "Skill_GlobalKrakenAttack has no Radios"},
        {"mob_table", "1010111", "Monster_5_Level", "8", "Monster_5_Level needs a monster in Monster_5_No"},
        {"herorunestat", "AtkPercent", "RAREMin", "80", "RAREMin 80 is more than HEROICMin 10"},
        {"mob_table", "1010112", "Monster_2_Sign", "icon.swrod:First", "there is no icon \"icon.swrod\""},
        {"mob_table", "1010113", "Monster_2_Sign", "icon.sword:Frist",
         "The sign \"icon.sword:Frist\" has an unknown part: Frist"},
        {"scenarioherodata", "10108", "ScenarioHero01Star", "0", "ScenarioHero01Star 0 is less than 1"},
        {"heroMixData", "1", "MixHeroStar", "0", "MixHeroStar 0 is less than 1"},
        {"heroMixData", "5", "MixHeroStar", "RANDOM_SCROL_5",
         "MixHeroStar \"RANDOM_SCROL_5\" is none of RANDOM_SCROLL_4, RANDOM_SCROLL_5"},
        {"BossPatternData", "1,1", "UseSkill", "7[4]", "UseSkill: hero 902100 has no skill 7"},
        {"quest_data", "101", "reward_0_value_0", "five", "reward_0_value_0 \"five\" is no amount of CASH"},
        {"quest_data", "102", "reward_0_type", "", "reward_0_value_0 \"7\" needs a reward in reward_0_type"},
        {"worlddropdata", "101", "RewardMinValue", "90000", "RewardMinValue 90000 is more than RewardMaxValue 150"},
        {"GuildWarRewardData", "WEEKLY,2", "GuildWarRankMin", "4",
         "GuildWarRankMin 4 does not follow GuildWarRankMax 1"},
        {"AttendanceRewards", "1,28", "progression", "29", "progression 29 follows 27: 28 is missing"},
        {"hero_table", "3100", "CriRate", "15", "CriRate 15 is more than 1"},
        {"shopproductdata", "101", "price_value1", "", "price_value1 is empty"},
        {"shopproductdata", "102", "openday", "0/7", "openday \"7\" is no list of weekdays such as 0/6"},
        {"shopproductdata", "103", "closedate", "2099-12-32",
         "Product 103 has no readable window of sale: \"2024-01-01 00:00:00\" to \"2099-12-32\""},
        {"SlotsData", "2", "Sell_type", "", "Sell_type is empty"},
        {"world_dungeon_proto", "10101", "cost", "-3", "cost -3 is less than 0"},
        {"world_dungeon_proto", "10102", "gold", "-300", "gold -300 is less than 0"},
        {"hero_table", "1100", "SellGold", "-5", "SellGold -5 is less than 0"},
        {"userExpDataProto", "30", "NeedExp", "0", "NeedExp 0 is less than 1"},
        {"hero_exp_table", "3", "star_rate_2", "-270", "star_rate_2 -270 is less than 1"},
        {"hero_exp_table", "4", "star_rate_1", "", "star_rate_1 is empty"},
        {"shopproductdata", "104", "closedate", "2023-12-31",
         "closedate 2023-12-31 is before opendate 2024-01-01 00:00:00"},
    };
    auto content = std::make_shared<ChangedContent>();
    std::vector<std::string> faults;
    for (auto& [table, id, column, cell, fault] : cases) {
        const std::string file = "tables/" + table + ".csv";
        faults.push_back(format("{0}:{1}: {2}", file, content->change(file, id, column, cell), fault));
    }
    const std::string imp = "templates/heroes/900/H900700_Imp.txt";
    content->texts[imp] = replaced(*content->read(imp), "AnimName=Skill01", "AnimName=Skil01");
    faults.push_back(imp + ": Skill_Attack has no animation Skil01");
    const std::string costume = "templates/heroes/1/C001101_Knight_Red.txt";
    content->texts[costume] = "[C001101_Knight_Red] : Animator controller=Hero : Figure model=KnightWinter\n";
    faults.push_back(costume + ": is no unit: it lacks a PlayerController");
    content::add(content);
    EXPECT_THAT(checkTables(*content), UnorderedElementsAreArray(faults));
    content::remove(content);
    GameDataTable::Reset();
    Localization::clear();
}

// Empties all cells that contain 0, None or FALSE. In every table, an empty cell must mean the same as these values.
TEST(TableCheckTest, TakesEmptyCellsForNothing) {
    auto content = std::make_shared<ChangedContent>();
    for (auto& file : content->paths()) {
        if (!file.starts_with("tables/") || file.ends_with("_dict.csv")) continue;
        auto rows = split(*content->read(file), '\n');
        const auto columns = split(rows[0], ',');
        for (size_t row = 1; row < rows.size(); row++) {
            // In a SELECT_SCROLL reward, 0 stands for the hero's first form and must stay.
            if (rows[row].find("SELECT_SCROLL") != std::string::npos) continue;
            auto cells = split(rows[row], ',');
            for (size_t i = 0; i < std::min(cells.size(), columns.size()); i++) {
                // These cells stay: in openday, 0 is Sunday, and in wave_table, an empty cell repeats the one above.
                if (columns[i] == "openday" || file == "tables/wave_table.csv") continue;
                if (cells[i] == "0" || cells[i] == "None" || cells[i] == "NONE" || cells[i] == "FALSE")
                    cells[i].clear();
            }
            rows[row] = joined(cells, ",");
        }
        if (file == "tables/HeroSkillData.csv") rows[0] += ",Status3_Type,Status3_Rate,Status3_Amount,Status3_Duration";
        content->texts[file] = joined(rows, "\n");
    }
    content::add(content);
    EXPECT_THAT(checkTables(*content), ElementsAre());
    content::remove(content);
    GameDataTable::Reset();
    Localization::clear();
}

// Stands for the folder of the sources, with one file.
class SourceText : public ContentSource {
public:
    explicit SourceText(std::string text) : text(std::move(text)) {}
    std::optional<std::string> read(const std::string&) const override { return text; }
    std::vector<std::string> paths() const override { return {"Panel.cpp"}; }

private:
    std::string text;
};

TEST(TableCheckTest, ReportsKeysOfSourcesThatHaveNoText) {
    const SourceText code(
        "// \"Text_Comment\"\n"
        "Tell(\"Text_Nobody\"); Tell(\"Text_OK\"); Refuse(\"ERR_NOTHING\"); Refuse(\"ERR_ALREADY_MAX_LEVEL\");\n"
        "localized(\"Text_Nobody_\" + name); localized(\"Text_Difficulty_\" + name); format(\"Text_Quest_{0}_Nam\", "
        "id);\n"
        "std::string key = \"Text_Perhaps_\" + name; if (Localization::has(key)) return;\n");
    auto content = std::make_shared<ChangedContent>();
    content->change("texts/Item.csv", "Text_Item_ITEMGRADE_RARE", "KEY", "Text_Item_ITEMGRADE_RAER");
    content::add(content);
    EXPECT_THAT(checkTables(*content, &code),
                ElementsAre("ITEM_GRADE: Text_Item_ITEMGRADE_RARE has no text",
                            "client/Panel.cpp:2: ERR_NOTHING has no text",
                            "client/Panel.cpp:2: Text_Nobody has no text",
                            "client/Panel.cpp:3: no text has a key such as Text_Nobody_...",
                            "client/Panel.cpp:3: no text has a key such as Text_Quest_{0}_Nam"));
    content::remove(content);
    GameDataTable::Reset();
    Localization::clear();
}

TEST(TableCheckTest, ReportsWhatFeaturesDeclareWithoutItsTextsAndPictures) {
    const Currency shards({.name = "SHARD"});
    const LobbyWay way({.open = "OpenMine",
                        .panel = "Garden", // no screen has this name, only the effect of a skill
                        .door = "caption=Text_Menu_Mine note=Text_Menu_Cat_Note picture=Doors/Mine"});
    auto content = std::make_shared<ContentFolder>("content");
    content::add(content);
    EXPECT_THAT(checkTables(*content), ElementsAre("currency SHARD: TextCommonEtc_SHARD has no text",
                                                   "currency SHARD: TextCommonEtc_SHARD_Content has no text",
                                                   "lobby way OpenMine: Text_Menu_Mine has no text",
                                                   "lobby way OpenMine: there is no picture Doors/Mine",
                                                   "lobby way OpenMine: there is no template Garden"));
    content::remove(content);
    GameDataTable::Reset();
    Localization::clear();
}

} // namespace
} // namespace game
