#include "client/records/NewItemInformation.h"

#include "client/data/GameDataTable.h"
#include "client/data/Items.h"

namespace game {

int NewItemInformation::MAX_EXP() const {
    return GameDataTable::Instance().GetItemLevelInfo(level, star_rate, grade)->NextEXP;
}
int NewItemInformation::FUSION_EXP() const {
    return GameDataTable::Instance().GetItemLevelInfo(level, star_rate, grade)->FusionEXP;
}

RECORD_FROM(NewItemInformation, BaseInformation) {
    FIELDS(grade, itemType, main_stat, main_level, main_value, opt1_stat, opt1_level, opt1_value, opt1_level_01,
           opt1_value_01, opt2_stat, opt2_level, opt2_value, opt2_level_01, opt2_value_01, opt3_stat, opt3_level,
           opt3_value, opt3_level_01, opt3_value_01, opt4_stat, opt4_level, opt4_value, opt4_level_01, opt4_value_01,
           set_type, equip_char_id, is_lock, GrinderCount);
}

} // namespace game
