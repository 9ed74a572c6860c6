// Log entries that the client sends to the server, one at a time.
#include "client/model/UserDataManager.h"
#include "client/model/requests/AccountRequests.h"
#include "client/records/UserInfo.h"
#include "client/settings/GameVersion.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/device/Platform.h"
#include "engine/store/Json.h"

namespace game {

void UserDataManager::WriteLog(std::string message, std::string reason) {
    auto entry = make<ClientLog>();
    entry->nid = userinfo ? std::to_string(userinfo->pzguid) : Platform::reportId();
    entry->os = lower(Platform::facts().name);
    entry->lang = Platform::facts().language;
    entry->v = GameVersion::Minor;
    entry->rsn = std::move(reason);
    entry->message = log::masked(std::move(message)); // without session keys and tokens
    bool first = logPull.empty();
    logPull.push_back(entry);
    if (first) start(SendLogProcess());
}

// Sends all waiting entries. An entry that cannot be sent is dropped, so that the next ones get their turn.
Task<> UserDataManager::SendLogProcess() {
    while (!logPull.empty()) {
        co_await outcomeOf(account().SendClientLog(toJson(*logPull.front())));
        logPull.erase(logPull.begin());
    }
    co_await nextFrame();
}

} // namespace game
