#include "client/emulation/UserDataManagerStandalone.h"

namespace game {

Task<> UserDataManagerStandalone::UpdateInfo() {
    return NotEmulated("UpdateInfo");
}

Task<> UserDataManagerStandalone::SetNickname(std::string nickname, Callback<bool> responseSuccesss) {
    return NotEmulated("SetNickname");
}

Task<> UserDataManagerStandalone::BuyNickNameChange(std::string name, Callback<bool> responseSuccess) {
    return NotEmulated("BuyNickNameChange");
}

Task<> UserDataManagerStandalone::SetPlayerLeader(int64_t id, Callback<bool> responseSuccess) {
    return NotEmulated("SetPlayerLeader");
}

Task<> UserDataManagerStandalone::RequestNotice(Callback<ListOf<NoticeInformation>> response) {
    return NotEmulated("RequestNotice");
}

Task<> UserDataManagerStandalone::Unregister(Callback<bool> responseSuccess) {
    return NotEmulated("Unregister");
}

Task<> UserDataManagerStandalone::UpdateServerLockInfo() {
    return NotEmulated("UpdateServerLockInfo");
}

Task<> UserDataManagerStandalone::GetLobbyNewInfo() {
    return NotEmulated("GetLobbyNewInfo");
}

Task<> UserDataManagerStandalone::GetHotTimeEvents(Callback<bool> response) {
    return NotEmulated("GetHotTimeEvents");
}

Task<> UserDataManagerStandalone::WriteEvent(std::string type, std::string param) {
    return NotEmulated("WriteEvent");
}

Task<> UserDataManagerStandalone::SendClientLog(std::string obj) {
    return NotEmulated("SendClientLog");
}

} // namespace game
