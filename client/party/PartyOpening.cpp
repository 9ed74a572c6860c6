// Sets the hooks through which other folders open the party screen.
#include <algorithm>

#include "client/battle/Battle.h"
#include "client/battle/stage/Reserves.h"
#include "client/data/GameDataTable.h"
#include "client/data/Heroes.h"
#include "client/data/Stages.h"
#include "client/model/PartyRules.h"
#include "client/model/UserDataManager.h"
#include "client/party/PartyScript.h"
#include "client/records/CharacterInformation.h"
#include "client/records/Party.h"
#include "client/ui/Screens.h"

namespace game {

static PartyScript& partyOf(const Object& screen) { return *screen.component<PartyScript>(); }

static const bool openScreen = PartyScreen::Open.always([](const PartyScreen::Request& request) -> Object* {
    auto* screen = OpenScreen<PartyScript>(PartyScreen::panel, request);
    if (!screen) return nullptr;
    screen->BringToFront();
    return &screen->object();
});
static const bool tellReady =
    PartyScreen::IsReady.always([](const Object& screen) { return partyOf(screen).bAutoReady; });

// ---- Going on with other heroes after a defeat ----

// Returns the strongest heroes who have not fought yet. Returns nobody if they are too weak for the remaining enemies,
// so that the player does not pay for a second defeat. His crystals are checked later, when he has agreed to pay.
static const bool tellReserves = Reserves::who.always([](const Battle& battle) -> PartyHeroes {
    const EnterBattleInfo* info = Battle::BATTLE_INFO();
    const auto& player = UserDataManager::Instance;
    if (!info || !player || !player->charInfo) return {};
    const auto stage =
        GameDataTable::Instance().GetStageRewardInfo(info->world, info->Act, info->Stage, info->difficult);
    PartyRules rules = PartyRules::Of(stage);
    rules.elsewhere = battle.used_hero_ids;
    const PartyHeroes heroes = strongestHeroes(*player->charInfo, rules);
    const bool mustWin = strengthOf(stage) > 0; // false: only the damage or the loot counts
    constexpr double fair = 0.8; // safety margin: 80% of the heroes' strength must be enough to win
    return !mustWin || fair * strengthOf(heroes, rules) >= Reserves::StrengthLeft(battle) ? heroes : PartyHeroes();
});
static const bool mayGoOn = Battle::mayContinue.always([] {
    const Battle* battle = Battle::Current();
    return battle && !Reserves::who(*battle).empty();
});
static const bool goOn = Battle::chooseNewParty.always([](Battle& battle) -> Shared<Battle::NewParty> {
    const EnterBattleInfo* info = Battle::BATTLE_INFO();
    auto answer = make<Battle::NewParty>();
    const bool isOpen = info && PartyScreen::Open({.world = info->world,
                                                   .act = info->Act,
                                                   .stage = info->Stage,
                                                   .difficulty = info->difficult,
                                                   .function_enter =
                                                       [answer](Shared<Party> party) {
                                                           answer->party = party;
                                                           answer->isChosen = true;
                                                           if (party) CloseScreen(PartyScreen::panel);
                                                       },
                                                   .ignore_ids = make<std::vector<int64_t>>(battle.used_hero_ids),
                                                   .bNoCost = true,
                                                   .bIgnoreFriendScenario = true});
    return isOpen ? answer : nullptr;
});

} // namespace game
