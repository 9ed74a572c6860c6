#include "client/net/UserDataManagerNetwork.h"
#include "engine/base/Log.h"

namespace game {

Task<> UserDataManagerNetwork::TestSetup(std::string cheat, std::string value0, std::string value1,
                                         std::string value2, std::string value3,
                                         Callback<bool> responseSuccess) {
    log::error("[TestSetup] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::TestGetHero(int vnum, Callback<bool> responseSuccess) {
    log::error("[TestGetHero] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::GetTableDatas(
    Callback<Shared<OrderedMap<std::string, std::string>>> response) {
    log::error("[GetTableDatas] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::Cheat(std::string cheat, std::vector<std::string> arguments) {
    log::error("[Cheat] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::GetTutorialValues() {
    log::error("[GetTutorialValues] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::SetTutorialValue(TUTORIAL_TYPE type, int value) {
    log::error("[SetTutorialValue] not built yet");
    co_return;
}

} // namespace game
