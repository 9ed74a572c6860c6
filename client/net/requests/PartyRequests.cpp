#include "client/net/UserDataManagerNetwork.h"
#include "engine/base/Log.h"

namespace game {

Task<> UserDataManagerNetwork::GetPartyInfo() {
    log::error("[GetPartyInfo] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::GetTargetPartyInfo(
    PARTY_TYPE type, int64_t target, int max_idx,
    Callback<ListOf<Party>, ById<CharacterInformation>> onResponse) {
    log::error("[GetTargetPartyInfo] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::SetParty(PARTY_TYPE type, int idx, Shared<Party> party) {
    log::error("[SetParty] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::GetUserParty(int64_t pzguid, PARTY_TYPE partyType, int partyIdx,
                                            Callback<Shared<Party>, ById<CharacterInformation>> response) {
    log::error("[GetUserParty] not built yet");
    co_return;
}

} // namespace game
