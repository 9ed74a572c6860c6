// How the folders below open the party screen.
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

// ---- A battle that goes on with other heroes ----

// Heroes who have not fought yet, if they are a match for the enemies who are left: nobody shall pay for a second defeat.
// Players with too few crystals are asked too, and told so after their answer.
static const bool tellReserves = Reserves::who.always([](const Battle& battle) -> PartyHeroes {
    const EnterBattleInfo* info = Battle::BATTLE_INFO();
    const auto& player = UserDataManager::Instance;
    if (!info || !player || !player->charInfo) return {};
    const auto stage =
        GameDataTable::Instance().GetStageRewardInfo(info->world, info->Act, info->Stage, info->difficult);
    PartyRules rules = PartyRules::Of(stage);
    rules.elsewhere = battle.used_hero_ids;
    const PartyHeroes heroes = strongestHeroes(*player->charInfo, rules);
    const bool mustWin = strengthOf(stage) > 0; // elsewhere only the damage or the prey counts
    constexpr double fair = 0.8; // of their own strength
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
