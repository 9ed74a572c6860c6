#include "client/battle/entry/LobbyRoad.h"
#include "client/battle_ui/result/ResultScript.h"
#include "client/heroes/HeroInventoryDoc.h"
#include "client/model/Belongings.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/ArenaRequests.h"
#include "client/model/requests/GuildRequests.h"
#include "client/party/PartyScript.h"
#include "client/records/CharacterInformation.h"
#include "client/ui/MessageBox.h"
#include "client/ui/Screens.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Log.h"
#include "engine/widgets/Localization.h"

namespace game {

void PartyScript::SaveArenaDefenceDeck() {
    if (CurrentPartyType() == PARTY_TYPE::ARENA_DEFENCE) start(ProcessSaveArenaDeck());
    if (CurrentPartyType() == PARTY_TYPE::GUILD_ARENA_DEFENCE) start(ProcessSaveGuildArenaDeck());
}

// Returns the party as it is saved for the defence, which has five slots.
static Shared<Party> deckOf(const TempPartyInfo& party) {
    auto deck = make<Party>();
    deck->leader = party.leader;
    for (int i = 0; i < 5; i++) deck->Set(i, party.GetUID(i));
    return deck;
}

Task<> PartyScript::ProcessSaveArenaDeck() {
    const TempPartyInfo party = temp_parties[LastActivePartyIndex()];
    if (party.COUNT() == 0) {
        co_await MessageBox::Tell("Text_League_ArenaDeck_NoOrganization");
        co_return;
    }
    const bool isFull = party.COUNT() >= currentInfo.slots;
    if (!co_await MessageBox::Confirm(isFull ? "Text_League_ArenaSave" : "Text_League_ArenaDeck_NotEnough")) co_return;
    auto& player = user();
    const Shared<Party> deck = deckOf(party);
    co_await player.arena().SetArenaDefenceParty(deck);
    if (*player.GetParty(PARTY_TYPE::ARENA_DEFENCE) == *deck) co_return CloseScreen(object());
    co_await MessageBox::Tell("Text_League_ArenaSave_Failed");
}

Task<> PartyScript::ProcessSaveGuildArenaDeck() {
    const int index = LastActivePartyIndex();
    const TempPartyInfo party = temp_parties[index];
    if (party.COUNT() < currentInfo.slots &&
        !co_await MessageBox::Confirm("Text_SomeGuildWarDefencePartyAreNotFullySetWarning"))
        co_return;
    auto& player = user();
    bool isSaved = false;
    {
        BusySign busy;
        isSaved = co_await player.guild().SetGuildWarDefenceParty(deckOf(party), index);
    }
    InitTempParties();
    if (isSaved) {
        MessageBox::Show({.text = localized("Text_GuildWarDefencePartySavedFormat", index + 1),
                          .bNoLocalization = true,
                          .onlyOk = true});
        co_return;
    }
    RefreshMyHeroSlots(ownHeroes());
    RefreshPartySlots();
}

void PartyScript::OnArenaOppenentDeck() {
    if (CurrentPartyType() == PARTY_TYPE::GUILD_ARENA_OFFENCE) {
        if (LobbyRoad::isOpen()) LobbyRoad::OpenGuildArenaOppenentDeck();
        else log::error("[PartyScript.OnArenaOppenentDeck]worldmapScript is null");
    } else if (LobbyRoad::isOpen()) {
        LobbyRoad::OpenArenaOppenentDeck();
    } else if (ResultScript* result = ResultScript::Current.get(); result && result->BattleList) {
        result->BattleList->send("OpenOpponentBattleDeckInfo");
    }
}

} // namespace game
