// How the folders below open the party screen.
#include "client/battle/Battle.h"
#include "client/party/PartyScript.h"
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

// Also for players with too few crystals: they are asked, and told so after their answer.
static const bool mayGoOn = Battle::mayContinue.always([] { return true; });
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
