#include "client/party/PartyGuests.h"

#include <algorithm>

#include "client/data/GameDataTable.h"
#include "client/data/Heroes.h"
#include "client/data/Stages.h"
#include "client/data/Story.h"
#include "client/model/HeroNames.h"
#include "client/records/CharacterInformation.h"
#include "client/records/ScenarioHeroInformation.h"
#include "client/ui/UtilPanels.h"
#include "engine/core/Object.h"
#include "engine/core/Transform.h"
#include "engine/widgets/Localization.h"

namespace game {

void showGuestHint(const CharacterInformation& guest, const Object& at) {
    UtilFunctions::CreateTooltipBox(at.transform().position(), localized("Text_Party_GuestIsFree", shortNameOf(guest)));
}

int heroToReplace(const PartyHeroes& party, const std::vector<int>& candidates,
                  const Shared<CharacterInformation>& guest, const PartyRules& rules) {
    int best = -1;
    double most = strengthOf(party, rules);
    for (int index : candidates) {
        PartyHeroes changed = party;
        changed[index] = guest;
        const double strength = strengthOf(changed, rules);
        if (strength <= most) continue;
        best = index;
        most = strength;
    }
    return best;
}

PartyHeroes withGuests(PartyHeroes party, const WorldDungeonRewardData& stage) {
    const auto row =
        GameDataTable::Instance().GetScenarioHeroData(stage.world, stage.act, stage.stage, stage.difficulty);
    if (!row) return party;
    const auto lent = make<ScenarioHeroInformation>();
    lent->proto_id = row->id;
    const PartyRules rules = PartyRules::Of(stage);
    std::erase(party, nullptr);
    std::vector<int> candidates; // indices of the heroes whom a guest may replace: all but the first
    for (int index = 1; index < static_cast<int>(party.size()); index++) candidates.push_back(index);
    for (int number = 1; number <= 5; number++) {
        const auto guest = lent->INFO(number);
        if (!guest ||
            std::ranges::any_of(party, [&](auto& hero) { return familyOf(hero->vnum) == familyOf(guest->vnum); }))
            continue;
        if (static_cast<int>(party.size()) < stage.slots) {
            party.push_back(guest);
            continue;
        }
        const int index = heroToReplace(party, candidates, guest, rules);
        if (index < 0) continue;
        party[index] = guest;
        std::erase(candidates, index);
    }
    return party;
}

} // namespace game
