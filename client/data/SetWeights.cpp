#include "client/data/SetWeights.h"

#include "client/data/CSVReader.h"

namespace game {

// In the order of ITEM_SET, from SetATK on.
static constexpr struct {
    const char* column;
    int SetWeights::* weight;
} columns[] = {{"ATKPerValue", &SetWeights::ATKPerValue},
               {"DEFPerValue", &SetWeights::DEFPerValue},
               {"HPPerValue", &SetWeights::HPPerValue},
               {"CriRatePerValue", &SetWeights::CriRatePerValue},
               {"CriDmgPerValue", &SetWeights::CriDmgPerValue},
               {"RecoveryPerValue", &SetWeights::RecoveryPerValue},
               {"IgnoreDefPerValue", &SetWeights::IgnoreDefPerValue},
               {"STUNPerValue", &SetWeights::STUNPerValue},
               {"AtkSpeedPerValue", &SetWeights::AtkSpeedPerValue},
               {"PropertyPerValue", &SetWeights::PropertyPerValue}};

void SetWeights::ReadSets(const CSVReader& csv, int row) {
    for (auto& [column, weight] : columns) this->*weight = csv.GetDataInt(row, column);
}

std::vector<ITEM_SET> SetWeights::GetSets() const {
    std::vector<ITEM_SET> sets;
    for (int set = static_cast<int>(ITEM_SET::SetATK); auto& [column, weight] : columns) {
        if (this->*weight > 0) sets.push_back(static_cast<ITEM_SET>(set));
        set++;
    }
    return sets;
}

} // namespace game
