#include "client/net/UserDataManagerNetwork.h"
#include "engine/base/Log.h"

namespace game {

Task<> UserDataManagerNetwork::UpdateInfo() {
    log::error("[UpdateInfo] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::SetNickname(std::string nickname, Callback<bool> responseSuccesss) {
    log::error("[SetNickname] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::BuyNickNameChange(std::string name, Callback<bool> responseSuccess) {
    log::error("[BuyNickNameChange] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::SetPlayerLeader(int64_t id, Callback<bool> responseSuccess) {
    log::error("[SetPlayerLeader] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::RequestNotice(Callback<ListOf<NoticeInformation>> response) {
    log::error("[RequestNotice] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::Unregister(Callback<bool> responseSuccess) {
    log::error("[Unregister] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::UpdateServerLockInfo() {
    log::error("[UpdateServerLockInfo] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::GetLobbyNewInfo() {
    log::error("[GetLobbyNewInfo] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::GetHotTimeEvents(Callback<bool> response) {
    log::error("[GetHotTimeEvents] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::WriteEvent(std::string type, std::string param) {
    log::error("[WriteEvent] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::SendClientLog(std::string obj) {
    log::error("[SendClientLog] not built yet");
    co_return;
}

} // namespace game
