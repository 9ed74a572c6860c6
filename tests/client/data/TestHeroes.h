#pragma once

#include "client/data/CSUtil.h"
#include "client/data/CSVReader.h"
#include "tests/client/data/TestTables.h"

namespace game {

// Tables with one hero family (1200, the awakened forms 1201 and 1202, the transcended form 1203) and the monster 1500.
// Change the texts before calling load().
class TestHeroes : public TestTables {
public:
    TestHeroes()
        : TestTables{
              {"hero_table",
               "vnum,Grade,Name,Kind,TYPE,Prop,StartStarRate,AWAKEN,AwakeDest,trans_to,Atk,Def,Hp,CriRate,AIPattern\n"
               "1200,A,Mira,12,Healer,Fire,3,0,1201,0,100,50,1000,0.15,0\n"
               "1201,A,Mira,12,Healer,Fire,3,1,1202,0,110,55,1100,0.15,0\n"
               "1202,A,Mira,12,Healer,Fire,3,2,0,1203,120,60,1200,0.15,0\n"
               "1203,S,Mira,12,Healer,Fire,3,2,0,0,200,90,2000,0.2,0\n"
               "1500,C,Golem,15,Tanker,Dark,1,0,0,0,80,80,800,0.1,7\n"},
              {"HeroSkillData",
               "ID,Slot,Level,Cost,Power\n"
               "H001200_00,0,1,12,150\n"
               "H001200_00,0,2,12,170\n"},
              {"HeroSkillData_LeaderPassive",
               "ID,Slot,Level,Type,Rate\n"
               "H001500_PS,101,1,Shield,5\n"
               "H001200_LS,102,1,Attack,10\n"},
              {"hero_awake_table",
               "baseHeroVnum,type_0,grade_0,amount_0,type_1,grade_1,amount_1\n"
               "1200,GEM_RED,2,10,,,\n"
               "1200,,,,GEM_GRAY,3,5\n"},
              {"BossPatternData", "ID,Skill,No\n7,2,1\n7,3,2\n"},
              {"heroStateData",
               "Job,AttackState,DefenseState,HealthState\nHealer,0.013,0.01,0.02\nTanker,0.01,0.02,0.03\n"},
              {"heroLevelStateData",
               "level,AttackLevelState,DefenseLevelState,HealthLevelState\n"
               "29,-2,-1,-1\n30,-2,-1,-1\n31,9,9,9\n32,2,1,1\n33,2,1,1\n"},
              {"ExportImmuneData", "vnum,Immune\n1500,6\n1500,1\n"},
              {"star_level",
               "star,minLevel,maxLevel,fusion_price,promote_price\n"
               "1,1,30,100,1000\n2,31,40,200,2000\n3,41,55,300,3000\n6,60,80,,\n7,81,90,,\n"}} {}

    void load() {
        CSVReader heroes(texts["hero_table"]), active(texts["HeroSkillData"]),
            others(texts["HeroSkillData_LeaderPassive"]);
        texts["hero_data_dict"] = CSUtil::BuildHeroBaseDataDict(heroes);
        texts["hero_skill_dict"] = CSUtil::BuildHeroSkillLevelDict(active, others);
        GameDataTable::Reset();
        GameDataTable::Instance().Initialize_HeroDataTable();
        GameDataTable::Instance().Initialize_StarLevel();
    }
};

} // namespace game
