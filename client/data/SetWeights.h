#pragma once

#include <vector>

#include "client/data/Enumerations.h"

namespace game {

// The weights of the item sets in a random box. Sets without a positive weight never come out of it.
struct SetWeights {
    int ATKPerValue = 0, DEFPerValue = 0, HPPerValue = 0, CriRatePerValue = 0, CriDmgPerValue = 0, RecoveryPerValue = 0,
        IgnoreDefPerValue = 0, STUNPerValue = 0, AtkSpeedPerValue = 0, PropertyPerValue = 0;

    int WeightOf(ITEM_SET set) const;
    std::vector<ITEM_SET> GetSets() const; // all sets with a positive weight
};

} // namespace game
