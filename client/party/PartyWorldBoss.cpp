#include <algorithm>

#include "client/data/Constants.h"
#include "client/model/PartyRules.h"
#include "client/model/UserDataManager.h"
#include "client/party/PartyScript.h"
#include "client/ui/MessageBox.h"
#include "engine/core/Object.h"

namespace game {

// Starts the battle against a world boss, in which three parties fight one after the other. Returns false if the player
// has to choose more heroes, or wants to.
Task<bool> PartyScript::EnterWorldBossProcess() {
    std::vector<Shared<Party>> parties;
    for (int i = 0; i < Constants::WORLDBOSS_MAXPARTY; i++) {
        const auto ids = temp_parties[i].GetPartyIds();
        parties.push_back(make<Party>(temp_parties[i].leader, std::vector(ids.begin(), ids.end())));
    }
    auto isFull = [](const Shared<Party>& party) { return party->Count() >= worldBossPlaces; };
    if (std::ranges::all_of(parties, [](auto& party) { return party->Count() == 0; })) {
        co_await MessageBox::Tell("Text_WorldBossParty_Empty_Warring");
        co_return false;
    }
    if (!isFull(parties[0])) {
        co_await MessageBox::Tell("Text_WorldBossParty1slot_Empty_Warring");
        co_return false;
    }
    if (!std::ranges::all_of(parties, isFull) &&
        !co_await MessageBox::Confirm("Text_WorldBossParty23slot_Empty_Warring"))
        co_return false;

    BattleEntry entry = NewEntry();
    entry.enterParty = parties[0];
    entry.WorldBossParties = std::move(parties);
    HandOver(std::move(entry));
    co_return true;
}

} // namespace game
