#pragma once

#include "client/data/GameDataTable.h"
#include "tests/client/data/TestTables.h"

namespace game {

// Small tables of items, runes and grinding stones. SetHP needs two pieces, SetATK four.
class TestEquipment : public TestTables {
public:
    TestEquipment()
        : TestTables{
              {"heroitembuild", "Grade,Level\n"},
              {"heroitemlevel",
               "Level,StarRate,Grade,NextEXP,FusionEXP,BuildGold,SellGold,LiftGold\n1,5,HEROIC,100,20,5,50,10\n"},
              {"heroitemstat", "StatType,OptionType,Expression\nHpPercent,MAIN,PERCENT\nHpPercent,OPTION,INTEGER\n"},
              {"heroitemset", "SetType,UseType,SetForm,Value1,Value2\nSetATK,TRUE,4,0.25,0\nSetHP,TRUE,2,0.15,0\n"},
              {"itemperdata",
               "id,3StarPerValue,5StarPerValue,HEROICPerValue,LEGENDPerValue,HPPerValue,ATKPerValue\n7,5,3,1,1,1,1\n"},
              {"herorunebuild", "Grade,Level\n"},
              {"herorunelevel",
               "Level,Grade,BuildGold,PromotionGold,PromotionSoulCoin,BuyGold,SellGold,LiftSoulCoin\n1,RARE,1,2,3,4,5,"
               "6\n"},
              {"herorunestat", "StatType,OptionType,Expression\nCASHDropRate,OPTION,PERCENT\n"},
              {"runeperdata",
               "id,MAGICPerValue,LEGENDPerValue,Rune1Value,Rune5Value,Rune7Value\n"
               "1,10,5,0,100,2\n2,10,0,1,0,0\n"},
              {"grinder_data",
               "ID,SetType,Grade,GrinderGold,BuyGold,SellGold\n11,SetHP,RARE,1,1,1\n"
               "12,SetHP,HEROIC,100,200,30\n"}} {
        GameDataTable::Reset();
        auto& store = GameDataTable::Instance();
        store.Initialize_ItemDatas();
        store.Initialize_ItemPerData();
        store.Initialize_RuneDatas();
        store.Initialize_RunePerData();
        store.Initialize_GrinderDatataTable();
    }
};

} // namespace game
