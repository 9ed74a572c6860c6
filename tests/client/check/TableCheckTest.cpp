#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "client/check/TableCheck.h"
#include "client/data/GameDataTable.h"
#include "engine/widgets/Localization.h"

namespace game {
namespace {

// The shipped tables, one of them replaced.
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

TEST(TableCheckTest, TellsFileAndLineOfWhatDoesNotFit) {
    struct {
        std::string file, text, fault;
    } cases[] = {
        {"tables/heroesSelectData.csv", "vnum,Name\n1100,A\n\n7,B\n", "4: vnum 7 is not in hero_table"},
        {"tables/kakao_invitable_reward.csv", "count,reward_type,value0\n5,HERO,7\n",
         "2: reward_type 7 is not in hero_table"},
        {"tables/kakao_invitable_reward.csv", "count,reward_type,value0\n5,HAT,7\n", "2: reward_type HAT is no reward"},
        {"tables/SlotsData.csv", "id,Slot_type\r\n1,HAT\r\n", "2: Slot_type HAT is no SLOT_TYPE"},
        {"tables/HeroTalkBoxData.csv", "id,HeroVnum,Key\n1,0,Text_Nobody\n", "2: Text_Nobody has no text"},
        {"tables/hero_data_dict.csv", "vnum,Kind,row\n1100,11,0\n", "1: is out of date: run \"./play tables\""},
        {"tables/skill_slots.csv", "vnum,active0_maxlevel\n1100,99\n",
         "2: active0_maxlevel is 99, but the skill has 5 levels"},
        {"tables/gachaProto.csv", "type,reward_type,reward_value\nSOULHERO,HERO,\"1100,7\"\n",
         "2: reward_value 7 is not in hero_table"},
        {"tables/world_dungeon_proto.csv",
         "id,world_type,act,stage,openflag_stage_desc\n5,DUNGEON,1,1,\n6,DUNGEON,1,2,6\n",
         "3: stage 6 can never be reached"},
        {"tables/world_dungeon_proto.csv", "id,world_type,act,stage\n5,DUNGEON,99,1\n", "2: stage 5 has no waves"},
        {"tables/mob_table.csv", "No,Monster_1_No,Monster_1_Skills\n8,1100,hard\n", "2: group 8 is in no wave"},
        {"tables/mob_table.csv", "No,Monster_1_No,Monster_1_Skills\n8,1100,hard\n", "2: a monster cannot be read"},
        {"tables/skill_data.csv", "id,SkillType,IconPath\n1100,Active,sTRIKE\n1100,Active,Yawn\n",
         "3: there is no picture Skill/Yawn"},
        {"tables/HeroCostumeData.csv", "Id,Name\n7001,Ghost\n", "2: there is no templates/heroes/7/C007001_Ghost.txt"},
        {"tables/quest_data.csv", "id,reward_0_type,reward_0_value_0\n1,GEM_RED,9\n",
         "2: there is no picture etc/Gem_R09"},
        {"tables/shopproductdata.csv", "id,product_icon\n1,Hat\n",
         "2: there is no picture \"Hat\" in RewardIcon_Atlas"},
        {"texts/Help.csv", "KEY,English,Korean\nText_New,Hello,\n", "2: Text_New has no text in Korean"},
        {"texts/Help.csv", "KEY,English,Korean\nText_New,{0} of {1:D2},{1}\n",
         "2: Text_New has other places for values in Korean"},
        {"texts/Help.csv", "KEY,English,Korean\nText_New,a,b\nText_New,a,b\n",
         "3: Text_New stands in texts/Help.csv too"},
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

} // namespace
} // namespace game
