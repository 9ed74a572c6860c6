#include "client/emulation/UserDataManagerStandalone.h"
#include "client/records/CharacterInformation.h"
#include "client/records/NewItemInformation.h"
#include "client/records/ShopRecords.h"

namespace game {

Request<ListOf<CharacterInformation>, ListOf<NewItemInformation>, Shared<std::vector<int>>, Shared<std::vector<int>>>
UserDataManagerStandalone::SummonHero(SUMMON_TYPE type, int targetVnum,
                                      Callback<ListOf<CharacterInformation>, ListOf<NewItemInformation>,
                                               Shared<std::vector<int>>, Shared<std::vector<int>>>
                                          response,
                                      bool IsCommonCamera) {
    co_await NotEmulated("SummonHero");
}

Request<Shared<NewItemInformation>> UserDataManagerStandalone::SummonItem(
    SUMMON_TYPE type, Callback<Shared<NewItemInformation>> response) {
    co_await NotEmulated("SummonItem");
}

Request<> UserDataManagerStandalone::GetUserSummonResourceInformation() {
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
