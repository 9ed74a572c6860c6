#pragma once

#include "client/heroes/HeroInventoryDoc.h"

namespace game {

// A hero list whose template decides which heroes it has and in which order.
class InventoryHeroSplitContainer : public HeroInventoryDoc {
public:
    MEMBER_ENUM(FilterType, ALL, TANKER, MELEE, RANGED, SUPPORT, HEALER, FIRE, WATER, FOREST, LIGHT, DARK);
    MEMBER_ENUM(SortType, DATE, STAR, LEVEL, NAME, ATK, HP);

    FilterType filterType = FilterType::ALL;
    SortType sortType = SortType::DATE;
    bool bSortAsc = true; // true: names from A to Z, but numbers from the highest to the lowest

    void Initialize(const std::vector<Shared<CharacterInformation>>& heroes);
    void ApplySort() override;

private:
    bool Has(const CharacterInformation& hero) const;
};

} // namespace game
