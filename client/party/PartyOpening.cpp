// How the folders below open the party screen.
#include <algorithm>

#include "client/battle/Battle.h"
#include "client/data/Heroes.h"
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

// Needs a hero who has not fought yet. Players with too few crystals are asked too, and told so after their answer.
static const bool mayGoOn = Battle::mayContinue.always([] {
    const Battle* battle = Battle::Current();
    const auto& player = UserDataManager::Instance;
    if (!battle || !player || !player->charInfo) return false;
    for (auto& [id, hero] : *player->charInfo)
        if (hero && hero->proto()->SkillEnable && std::ranges::count(battle->used_hero_ids, id) == 0) return true;
    return false;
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
