#include "client/model/SoulStones.h"

#include <algorithm>

#include "client/data/GameDataTable.h"
#include "client/data/Heroes.h"
#include "client/data/Shop.h"
#include "client/records/CharacterInformation.h"
#include "engine/base/Error.h"
#include "engine/base/Format.h"

namespace game {

std::optional<size_t> soulStoneOf(PROPERTY_TYPE element) {
    switch (element) {
        case PROPERTY_TYPE::Fire: return 0;
        case PROPERTY_TYPE::Water: return 1;
        case PROPERTY_TYPE::Forest: return 2;
        case PROPERTY_TYPE::Light: return 3;
        case PROPERTY_TYPE::Dark: return 4;
        default: return {};
    }
}

bool givesSoulStones(const CharacterInformation& hero) { return soulStoneOf(hero.proto()->Prop).has_value(); }

SoulYield soulYieldOf(const std::vector<Shared<CharacterInformation>>& heroes) {
    SoulYield yield;
    for (auto& hero : heroes) {
        const auto kind = hero->proto();
        // Only the stars that the hero had from the beginning count.
        const int rank = std::min(kind->StartStarRate, hero->star_rate);
        const auto row = GameDataTable::Instance().GetSoulStoneProductData(rank);
        if (!row) throw MissingKeyError(format("[ExtractSoulStone] There is no row for the grade {0}", rank));
        yield.gold += row->NeedGold;
        if (const auto stone = soulStoneOf(kind->Prop)) yield.stones.at(*stone) += row->SoulStoneDrop;
    }
    return yield;
}

} // namespace game
