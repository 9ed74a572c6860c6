#include "client/emulation/UserDataManagerStandalone.h"

namespace game {

Task<> UserDataManagerStandalone::SummonHero(SUMMON_TYPE type, int targetVnum,
                                             Callback<ListOf<CharacterInformation>, ListOf<NewItemInformation>,
                                                      Shared<std::vector<int>>, Shared<std::vector<int>>>
                                                 response,
                                             bool IsCommonCamera) {
    return NotEmulated("SummonHero");
}

Task<> UserDataManagerStandalone::SummonItem(SUMMON_TYPE type, Callback<Shared<NewItemInformation>> response) {
    return NotEmulated("SummonItem");
}

Task<> UserDataManagerStandalone::GetHeroSoulStoneInfos() { return NotEmulated("GetHeroSoulStoneInfos"); }

Task<> UserDataManagerStandalone::GetUserSummonResourceInformation() {
    co_await WaitForRandom();
    if (!userSummonResourceInformation) userSummonResourceInformation = make<SummonResourceInformation>();
    if (!userSummonEventInformation) userSummonEventInformation = make<SummonEventInformation>();
    userSummonResourceInformation->normal_scroll = 100;
    userSummonResourceInformation->rare_scroll = 100;
    userSummonResourceInformation->soul_stones.assign(5, 99);
    userSummonEventInformation->summonEventStartDate = Today();
    userSummonEventInformation->summonEventEndDate = Today().addDays(7);
}

} // namespace game
