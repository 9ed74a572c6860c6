#include "client/emulation/UserDataManagerStandalone.h"

namespace game {

Task<> UserDataManagerStandalone::SummonHero(
    SUMMON_TYPE type, int targetVnum,
    Callback<ListOf<CharacterInformation>, ListOf<NewItemInformation>, Shared<std::vector<int>>,
             Shared<std::vector<int>>>
        response,
    bool IsCommonCamera) {
    return NotEmulated("SummonHero");
}

Task<> UserDataManagerStandalone::SummonItem(SUMMON_TYPE type,
                                             Callback<Shared<NewItemInformation>> response) {
    return NotEmulated("SummonItem");
}

Task<> UserDataManagerStandalone::GetHeroSoulStoneInfos() {
    return NotEmulated("GetHeroSoulStoneInfos");
}

Task<> UserDataManagerStandalone::GetUserSummonResourceInformation() {
    return NotEmulated("GetUserSummonResourceInformation");
}

} // namespace game
