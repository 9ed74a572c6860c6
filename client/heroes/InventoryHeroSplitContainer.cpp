#include "client/heroes/InventoryHeroSplitContainer.h"

#include "client/data/Heroes.h"
#include "client/records/CharacterStatInfo.h"
#include "engine/widgets/Localization.h"

namespace game {

bool InventoryHeroSplitContainer::Has(const CharacterInformation& hero) const {
    auto kind = hero.proto();
    switch (filterType) {
        case FilterType::ALL: return true;
        case FilterType::TANKER: return kind->Job == JOB_TYPE::Tanker;
        case FilterType::MELEE: return kind->Job == JOB_TYPE::Melee;
        case FilterType::RANGED: return kind->Job == JOB_TYPE::Ranged;
        case FilterType::SUPPORT: return kind->Job == JOB_TYPE::Support;
        case FilterType::HEALER: return kind->Job == JOB_TYPE::Healer;
        case FilterType::FIRE: return kind->Prop == PROPERTY_TYPE::Fire;
        case FilterType::WATER: return kind->Prop == PROPERTY_TYPE::Water;
        case FilterType::FOREST: return kind->Prop == PROPERTY_TYPE::Forest;
        case FilterType::LIGHT: return kind->Prop == PROPERTY_TYPE::Light;
        case FilterType::DARK: return kind->Prop == PROPERTY_TYPE::Dark;
    }
    return false;
}

void InventoryHeroSplitContainer::Initialize(const std::vector<Shared<CharacterInformation>>& heroes) {
    std::vector<Shared<CharacterInformation>> kept;
    std::ranges::copy_if(heroes, std::back_inserter(kept), [this](auto& hero) { return hero && Has(*hero); });
    HeroInventoryDoc::Initialize(kept);
}

void InventoryHeroSplitContainer::ApplySort() {
    auto sortBy = [this](auto valueOf, bool ascending) {
        using Value = decltype(valueOf(*heroInfos[0]->heroInfo));
        std::vector<std::pair<Value, Shared<HeroSlotInfo>>> valued;
        for (auto& entry : heroInfos) valued.emplace_back(valueOf(*entry->heroInfo), entry);
        std::ranges::stable_sort(valued,
                                 [=](auto& a, auto& b) { return ascending ? a.first < b.first : b.first < a.first; });
        std::ranges::transform(valued, heroInfos.begin(), [](auto& each) { return each.second; });
    };
    using Hero = CharacterInformation;
    switch (sortType) {
        case SortType::DATE: return sortBy([](Hero& hero) { return hero.id; }, !bSortAsc);
        case SortType::STAR: return sortBy([](Hero& hero) { return hero.star_rate; }, !bSortAsc);
        case SortType::LEVEL: return sortBy([](Hero& hero) { return hero.level; }, !bSortAsc);
        case SortType::NAME: return sortBy([](Hero& hero) { return localized(hero.proto()->NAME()); }, bSortAsc);
        case SortType::ATK: return sortBy([](Hero& hero) { return hero.STAT()->ATK; }, !bSortAsc);
        case SortType::HP: return sortBy([](Hero& hero) { return hero.STAT()->HPMaximum; }, !bSortAsc);
    }
}

REGISTER(InventoryHeroSplitContainer, HeroInventoryDoc) { FIELDS(filterType, sortType, bSortAsc); }

} // namespace game
