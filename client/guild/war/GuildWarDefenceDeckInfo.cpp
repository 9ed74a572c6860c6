#include "client/guild/war/GuildWarDefenceDeckInfo.h"

#include "client/model/UserDataManager.h"
#include "client/model/requests/GuildRequests.h"
#include "client/model/requests/SocialRequests.h"
#include "client/records/CharacterInformation.h"
#include "client/records/FriendInformation.h"
#include "client/records/Party.h"
#include "client/records/UserInfo.h"
#include "client/ui/MessageBox.h"
#include "client/ui/NameLabel.h"
#include "client/ui/Screens.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Format.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Toggle.h"

namespace game {

void GuildWarDefenceDeckInfo::InitializeForGuildMember(int64_t targetUserId) {
    Open(targetUserId, user().userinfo->guildId, 0);
}
void GuildWarDefenceDeckInfo::InitializeForOpponent(int64_t targetUserId, int64_t targetGuildId, int defenceDeckIndex) {
    Open(targetUserId, targetGuildId, defenceDeckIndex);
}

void GuildWarDefenceDeckInfo::Open(int64_t player, int64_t guild, int deck) {
    storedTargetUserId = player;
    storedTargetGuildId = guild;
    const auto index = static_cast<size_t>(deck);
    if (index < partySlots.size() && partySlots[index]) partySlots[index]->setQuietly(true);
    Show(deck);
}

void GuildWarDefenceDeckInfo::OnSelectParty(Toggle* toggle) {
    const char last = toggle->object().name().back();
    if (toggle->isOn()) Show(last >= '0' && last <= '9' ? last - '0' : 0);
}

void GuildWarDefenceDeckInfo::Show(int deck) {
    loading.stop(); // another party or player may still be loading
    loading = start(Initializing(storedTargetUserId, storedTargetGuildId, deck));
}

Task<> GuildWarDefenceDeckInfo::Initializing(int64_t targetUserId, int64_t targetGuildId, int deckIndexToShow) {
    setShown(PlayerInfoContainer, false);
    setShown(PartyInfoContainer, false);
    Shared<Party> party;
    ById<CharacterInformation> heroes;
    const FailureNotice failure;
    {
        const BusySign busy;
        if (!storedPlayerInfo || storedPlayerInfo->pzguid != targetUserId) {
            const auto player = std::get<0>(co_await user().social().GetUserInfo(targetUserId));
            if (player) SetPlayerInfo(player);
            else storedPlayerInfo = nullptr;
        }
        if (storedPlayerInfo) {
            setShown(PlayerInfoContainer, true);
            auto keep = [&](int deck) {
                return tiedToTask([&, deck](Shared<Party> found, ById<CharacterInformation> theirs) {
                    if (deck != deckIndexToShow) return;
                    party = found;
                    heroes = theirs;
                });
            };
            co_await user().guild().GetGuildWarDefenceDeck(targetUserId, targetGuildId, keep(0), keep(1));
        }
    }
    if (!storedPlayerInfo) co_return co_await failure.Tell("Error_ERR_FAILED_TO_GET_USER_INFO");
    if (!party || !heroes) co_return co_await failure.Tell("Error_ERR_FAILED_TO_GET_GUILDWAR_DEFENCE_DECK");
    setShown(PartyInfoContainer, true);
    SetPartyInfo(party, heroes);
}

void GuildWarDefenceDeckInfo::SetPlayerInfo(const Shared<FriendInformation>& playerInfo) {
    storedPlayerInfo = playerInfo;
    setText(labelUserLv, format("Lv.{0}", playerInfo->level));
    setName(labelUserName, playerInfo->name);
    setTexture(texFace, FaceOf(playerInfo->leaderInfo));
}

void GuildWarDefenceDeckInfo::OnClose() { CloseScreen(object()); }

REGISTER(GuildWarDefenceDeckInfo, GuildWarDeck) {
    FIELDS(PlayerInfoContainer, PartyInfoContainer, labelUserLv, labelUserName, texFace, partySlots);
    OPERATIONS(OnSelectParty, OnClose);
}

} // namespace game
