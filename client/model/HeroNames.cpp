#include "client/model/HeroNames.h"

#include "client/data/GameDataTable.h"
#include "client/data/Heroes.h"
#include "client/model/PartyRules.h"
#include "client/records/CharacterInformation.h"
#include "engine/widgets/Localization.h"

namespace game {

std::string shortNameOf(const CharacterInformation& hero) {
    const auto first = GameDataTable::Instance().GetHeroInfo(10 * familyOf(hero.vnum));
    return localized((first ? first : hero.proto())->NAME());
}

} // namespace game
