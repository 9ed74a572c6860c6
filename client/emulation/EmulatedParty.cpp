#include "client/emulation/UserDataManagerStandalone.h"

namespace game {

Task<> UserDataManagerStandalone::GetPartyInfo() {
    return NotEmulated("GetPartyInfo");
}

Task<> UserDataManagerStandalone::GetTargetPartyInfo(
    PARTY_TYPE type, int64_t target, int max_idx,
    Callback<ListOf<Party>, ById<CharacterInformation>> onResponse) {
    return NotEmulated("GetTargetPartyInfo");
}

Task<> UserDataManagerStandalone::SetParty(PARTY_TYPE type, int idx, Shared<Party> party) {
    return NotEmulated("SetParty");
}

Task<> UserDataManagerStandalone::GetUserParty(int64_t pzguid, PARTY_TYPE partyType, int partyIdx,
                                               Callback<Shared<Party>, ById<CharacterInformation>> response) {
    return NotEmulated("GetUserParty");
}

} // namespace game
