#include "client/party/PartyGuests.h"

#include <algorithm>
#include <cmath>
#include <tuple>

#include "client/data/Elements.h"
#include "client/data/GameDataTable.h"
#include "client/data/Heroes.h"
#include "client/data/Skills.h"
#include "client/data/SpecialUnits.h"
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

void praiseGuest(const CharacterInformation& guest, const Object& at) {
    UtilFunctions::CreateTooltipBox(at.transform().position(), localized("Text_Party_GuestIsFree", shortNameOf(guest)));
}

static int countOf(const PartyHeroes& party, std::initializer_list<JOB_TYPE> jobs) {
    return static_cast<int>(std::ranges::count_if(party, [&](auto& hero) {
        return hero && std::ranges::count(jobs, hero->proto()->Job) > 0;
    }));
}
// One who heals, one who stands in front, one who strikes from afar.
static int missingRoles(const PartyHeroes& party) {
    using enum JOB_TYPE;
    return (countOf(party, {Healer}) == 0) + (countOf(party, {Tanker, Melee}) == 0) +
           (countOf(party, {Ranged, Support}) == 0);
}
// A second healer or shield has the place of somebody who strikes.
static int doubleRoles(const PartyHeroes& party) {
    return std::max(0, countOf(party, {JOB_TYPE::Healer}) - 1) + std::max(0, countOf(party, {JOB_TYPE::Tanker}) - 1);
}

// Two keep the foes busy while the others strike from afar.
static int inFront(const PartyHeroes& party) {
    return std::min(2, countOf(party, {JOB_TYPE::Tanker, JOB_TYPE::Melee}));
}

// Why the fight there would miss him, beside his strength.
static int reasonsToStay(const CharacterInformation& hero, const PartyRules& rules, const std::set<int>& speakers) {
    const auto skills = GameDataTable::Instance().GetActiveSkill(hero.vnum);
    const auto stopping = std::ranges::count_if(skills, [](auto& skill) { return skill->StopsBlows(); });
    const bool beatsChief = elementFactor(hero.proto()->Prop, rules.chief) > 1;
    return static_cast<int>(stopping) + beatsChief + speakers.contains(characterOf(hero.vnum));
}

int placeForGuest(const PartyHeroes& party, const std::vector<int>& places, const Shared<CharacterInformation>& guest,
                  const PartyRules& rules, const std::set<int>& speakers) {
    constexpr double perReason = 0.95; // a little strength may be lost for each of them
    using Loss = std::tuple<int, bool, double>;
    const double now = strengthOf(party, rules);
    const int missing = missingRoles(party);
    int best = -1;
    Loss least;
    for (int place : places) {
        if (characterOf(party[place]->vnum) == characterOf(storyHeroNumber)) continue;
        PartyHeroes changed = party;
        changed[place] = guest;
        const double strength = strengthOf(changed, rules);
        if (strength <= now || missingRoles(changed) > missing) continue;
        const int reasons = reasonsToStay(*party[place], rules, speakers);
        const Loss loss{doubleRoles(changed), inFront(changed) < inFront(party),
                        -strength * std::pow(perReason, reasons)};
        if (best >= 0 && loss >= least) continue;
        best = place;
        least = loss;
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
    std::vector<int> places; // those of the player's own heroes, without the leader
    for (int place = 1; place < static_cast<int>(party.size()); place++) places.push_back(place);
    for (int number = 1; number <= 5; number++) {
        const auto guest = lent->INFO(number);
        if (!guest ||
            std::ranges::any_of(party, [&](auto& hero) { return familyOf(hero->vnum) == familyOf(guest->vnum); }))
            continue;
        if (static_cast<int>(party.size()) < stage.slots) {
            party.push_back(guest);
            continue;
        }
        const int place = placeForGuest(party, places, guest, rules, {});
        if (place < 0) continue;
        party[place] = guest;
        std::erase(places, place);
    }
    return party;
}

} // namespace game
