#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "client/check/TableCheck.h"
#include "client/data/Currency.h"
#include "client/data/GameDataTable.h"
#include "client/lobby/LobbyWay.h"
#include "engine/widgets/Localization.h"

namespace game {
namespace {

// The tables of the game, with one file replaced.
class ChangedContent : public ContentFolder {
public:
    ChangedContent(std::string path, std::string text)
        : ContentFolder("content"), path(std::move(path)), text(std::move(text)) {}
    std::optional<std::string> read(const std::string& file) const override {
        return file == path ? text : ContentFolder::read(file);
    }

private:
    std::string path, text;
};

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
        {"tables/hero_table.csv", "vnum,Grade,TYPE,Prop\n1100,A,Tankr,Fire\n", "2: \"Tankr\" is no JOB_TYPE"},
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
        {"tables/mob_table.csv", "No,Monster_1_No,Monster_1_Level,Monster_1_Skills\n1010111,900100,8,9:10\n",
         "2: monster 900100 has no skill 9"},
        {"tables/mob_table.csv", "No,Monster_1_No,Monster_1_Level,Monster_1_Stats\n1010111,900100,8,HpPercnt:2\n",
         "2: Monster 900100 has an unknown stat \"HpPercnt\""},
        {"tables/shopproductdata.csv", "id,product_type,shop_type\n101,RARE_SCROLL_1,ITEM\n",
         "2: product_type SOULDUNGEONCOST_1 is not in shopproductdata"},
        {"tables/TutorialData.csv", "ID,TriggerEvent\n1,EVENT_SUPPER\n", "2: there is no event EVENT_SUPPER"},
        {"tables/TutorialData.csv", "ID,Behavior\n1,SNEEZE\n", "2: there is no behaviour SNEEZE"},
        {"tables/TutorialData.csv", "ID,RoundBoxData\n1,{'roundBoxParentPath':'PartySetupPanel/Main/Oven/'}\n",
         "2: no template has PartySetupPanel/Main/Oven/"},
        {"tables/BossPatternData.csv", "ID,No,Condition,UseSkill\n1,1,HP,0[4]\n1,2,HP,1\n",
         "3: \"1\" is no skill of a pattern"},
        {"tables/HeroTalkBoxData.csv", "id,HeroVnum,Key\n1,0,Text_Nobody\n", "2: Text_Nobody has no text"},
        {"tables/hero_data_dict.csv", "vnum,Kind,row\n1100,11,0\n", "1: is out of date: run \"./play tables\""},
        {"tables/skill_slots.csv", "vnum,active0_maxlevel\n1100,99\n",
         "2: active0_maxlevel is 99, but the skill has 5 levels"},
        {"tables/HeroSkillData.csv", "ID,Slot,Level,Cost\nH001100_00_1,0,1,8\nH001100_00_2,0,2,8\n",
         "3: level 2 brings nothing"},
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
        {"tables/quest_data.csv", "id,reward_0_type,reward_0_value_0\n1,GEM_RED,9\n",
         "2: there is no picture etc/Gem_R09"},
        {"tables/shopproductdata.csv", "id,product_type\n1,KEY_100\n2,KEY_100\n",
         "3: product_type KEY_100 is already in the table"},
        {"tables/shopproductdata.csv", "id,product_icon\n1,Hat\n",
         "2: there is no picture \"Hat\" in RewardIcon_Atlas"},
        {"templates/boxes/Selection.txt", "[Box]\n  [Title] : Localized key=Text_Nobody\n",
         "2: Text_Nobody has no text"},
        {"texts/Help.csv", "KEY,English,Korean\nText_New,Hello,\n", "2: Text_New has no text in Korean"},
        {"texts/Help.csv", "KEY,English,Korean\nText_New,Hello, you,a\n",
         "2: has more cells than columns: a text with commas needs quotes"},
        {"texts/Help.csv", "KEY,English,Korean\nText_New,{0} of {1:D2},{1}\n",
         "2: Text_New has other placeholders in Korean"},
        {"texts/Help.csv", "KEY,English,Korean\nText_New,a,b\nText_New,a,b\n", "3: Text_New is also in texts/Help.csv"},
        {"texts/Help.csv", "KEY,English,Korean\nText_New,Two Fellowships,b\n",
         "2: Text_New says \"fellowship\" in English instead of \"combination\""},
        {"texts/Help.csv", "KEY,English,Chinese\nText_New,a,黄金猫\nText_New2,a,追金猫\n",
         "3: Text_New2 says \"金猫\" in Chinese instead of \"黄金猫\""},
    };
    for (auto& [file, text, fault] : cases) {
        auto content = std::make_shared<ChangedContent>(file, text);
        content::add(content);
        EXPECT_THAT(checkTables(*content), testing::Contains(file + ":" + fault));
        content::remove(content);
    }
    GameDataTable::Reset();
    Localization::clear();
}

TEST(TableCheckTest, ReportsWhatFeaturesDeclareWithoutItsTextsAndPictures) {
    const Currency shards({.name = "SHARD"});
    const LobbyWay way({.open = "OpenMine",
                        .panel = "Mine",
                        .door = "caption=Text_Menu_Mine note=Text_Menu_Cat_Note picture=Doors/Mine"});
    auto content = std::make_shared<ContentFolder>("content");
    content::add(content);
    EXPECT_THAT(checkTables(*content), testing::ElementsAre("currency SHARD: TextCommonEtc_SHARD has no text",
                                                            "currency SHARD: TextCommonEtc_SHARD_Content has no text",
                                                            "lobby way OpenMine: Text_Menu_Mine has no text",
                                                            "lobby way OpenMine: there is no picture Doors/Mine",
                                                            "lobby way OpenMine: there is no template Mine"));
    content::remove(content);
    GameDataTable::Reset();
    Localization::clear();
}

} // namespace
} // namespace game
