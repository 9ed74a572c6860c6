#include "client/items/RuneInformation.h"

namespace game {

int RuneInformation::MAX_EXP() const { throw NotImplementedError("RuneInformation::MAX_EXP waits for its table"); }
int RuneInformation::FUSION_EXP() const { throw NotImplementedError("RuneInformation::FUSION_EXP waits for its table"); }

RECORD_FROM(RuneInformation, BaseInformation) {
    FIELDS(grade, itemType, main_stat, main_value, opt1_stat, opt1_value, opt2_stat, opt2_value, opt3_stat,
           opt3_value, opt4_stat, opt4_value, equip_char_id, equip_slot, is_lock);
}

} // namespace game
