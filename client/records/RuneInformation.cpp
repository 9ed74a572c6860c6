#include "client/records/RuneInformation.h"

#include "client/data/GameDataTable.h"
#include "client/data/Runes.h"

namespace game {

std::string RuneInformation::ICON_PATH() const {
    return itemType == RUNE_TYPE::NONE ? "RUNE/TYPICAL_RUNE" : "Rune/" + enumText(itemType) + "_" + enumText(grade);
}
int RuneInformation::MAX_EXP() const { return GameDataTable::Instance().GetRuneLevelInfo(grade, level)->NextEXP; }
int RuneInformation::FUSION_EXP() const { return GameDataTable::Instance().GetRuneLevelInfo(grade, level)->FusionEXP; }

RECORD_FROM(RuneInformation, BaseInformation) {
    FIELDS(grade, itemType, main_stat, main_value, opt1_stat, opt1_value, opt2_stat, opt2_value, opt3_stat, opt3_value,
           opt4_stat, opt4_value, equip_char_id, equip_slot, is_lock);
}

} // namespace game
