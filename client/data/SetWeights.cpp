#include "client/data/SetWeights.h"

#include "engine/core/Class.h"

namespace game {

std::vector<ITEM_SET> SetWeights::GetSets() const {
    std::vector<ITEM_SET> sets;
    int set = static_cast<int>(ITEM_SET::SetATK);
    for (int weight :
         {ATKPerValue, DEFPerValue, HPPerValue, CriRatePerValue, CriDmgPerValue, RecoveryPerValue, IgnoreDefPerValue,
          STUNPerValue, AtkSpeedPerValue, PropertyPerValue}) { // in the order of ITEM_SET
        if (weight > 0) sets.push_back(static_cast<ITEM_SET>(set));
        set++;
    }
    return sets;
}

RECORD(SetWeights) {
    FIELDS(ATKPerValue, DEFPerValue, HPPerValue, CriRatePerValue, CriDmgPerValue, RecoveryPerValue, IgnoreDefPerValue,
           STUNPerValue, AtkSpeedPerValue, PropertyPerValue);
}

} // namespace game
