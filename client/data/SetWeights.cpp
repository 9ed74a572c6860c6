/*
 * Gives the weight of an item set in a random box and lists the sets that the box can yield;
 * GetSets asks WeightOf about the members of ITEM_SET, so the switch decides what can come out.
 */
#include "client/data/SetWeights.h"

#include "engine/core/Class.h"

namespace game {

int SetWeights::WeightOf(ITEM_SET set) const {
    switch (set) {
        case ITEM_SET::SetATK: return ATKPerValue;
        case ITEM_SET::SetDEF: return DEFPerValue;
        case ITEM_SET::SetHP: return HPPerValue;
        case ITEM_SET::SetCriRate: return CriRatePerValue;
        case ITEM_SET::SetCriDmg: return CriDmgPerValue;
        case ITEM_SET::SetRecovery: return RecoveryPerValue;
        case ITEM_SET::SetIgnoreDef: return IgnoreDefPerValue;
        case ITEM_SET::SetSTUN: return STUNPerValue;
        case ITEM_SET::SetAtkSpeed: return AtkSpeedPerValue;
        case ITEM_SET::SetProperty: return PropertyPerValue;
        // Members without a case weigh 0, which also keeps them out of GetSets, so a new set needs
        // a case here as well as its own field.
        default: return 0;
    }
}

std::vector<ITEM_SET> SetWeights::GetSets() const {
    std::vector<ITEM_SET> sets = enumValues<ITEM_SET>();
    std::erase_if(sets, [this](ITEM_SET set) { return WeightOf(set) <= 0; });
    return sets;
}

RECORD(SetWeights) {
    FIELDS(ATKPerValue, DEFPerValue, HPPerValue, CriRatePerValue, CriDmgPerValue, RecoveryPerValue, IgnoreDefPerValue,
           STUNPerValue, AtkSpeedPerValue, PropertyPerValue);
}

} // namespace game
