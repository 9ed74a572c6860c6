#include "client/net/UserDataManagerNetwork.h"
#include "engine/base/Log.h"

namespace game {

Task<> UserDataManagerNetwork::SummonHero(SUMMON_TYPE type, int targetVnum,
                                          Callback<ListOf<CharacterInformation>, ListOf<NewItemInformation>,
                                                   Shared<std::vector<int>>, Shared<std::vector<int>>>
                                              response,
                                          bool IsCommonCamera) {
    log::error("[SummonHero] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::SummonItem(SUMMON_TYPE type, Callback<Shared<NewItemInformation>> response) {
    log::error("[SummonItem] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::GetHeroSoulStoneInfos() {
    log::error("[GetHeroSoulStoneInfos] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::GetUserSummonResourceInformation() {
    log::error("[GetUserSummonResourceInformation] not built yet");
    co_return;
}

} // namespace game
