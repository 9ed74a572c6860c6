// Visits to another player, the host. During a visit, UserDataManager holds the host's heroes, items and party, and
// `own` keeps the player's own.
#include "client/lobby/MyInfoScript.h"
#include "client/lobby/WorldMapScript.h"
#include "client/model/PlayerSession.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/HeroRequests.h"
#include "client/model/requests/ItemRequests.h"
#include "client/model/requests/PartyRequests.h"
#include "client/model/requests/SocialRequests.h"
#include "client/records/CharacterInformation.h"
#include "client/records/FriendInformation.h"
#include "client/records/Party.h"
#include "client/ui/UtilPanels.h"
#include "engine/core/World.h"

namespace game {

static struct Belongings {
    ById<CharacterInformation> charInfo;
    ById<NewItemInformation> newItemInfo;
    ById<RuneInformation> runeInfo;
    decltype(UserDataManager::partyInfo) partyInfo;
} own; // the player's own data, kept here during a visit

void WorldMapScript::EndVisit() {
    const Belongings kept = std::exchange(own, {});
    UserDataManager* player = UserDataManager::Instance.get();
    if (std::exchange(bVisitOtherUserMode, false) && player) {
        player->charInfo = kept.charInfo;
        player->newItemInfo = kept.newItemInfo;
        player->runeInfo = kept.runeInfo;
        player->partyInfo = kept.partyInfo;
    }
    visitOtherUserNID = 0;
    visitOtherUserFI = nullptr;
}

// Waits until the previous loading screen is gone, since two loading screens can't exist at the same time.
static Task<> loadingScreenHasGone() {
    co_await until([] {
        const Object* door = findObject("Loading_PageDoor");
        return !door || !door->isActive();
    });
}

void WorldMapScript::OpenOtherUser(int64_t pzguid) {
    if (!IsReady()) return; // the lobby is still loading, or the player is leaving it
    if (myInfoScript) myInfoScript->stopTasks();
    visitOtherUserNID = pzguid;
    StartFading(true, "ShowOtherUser");
}
void WorldMapScript::ShowOtherUser() { start(GoOtherUser()); }

Task<> WorldMapScript::GoOtherUser() {
    auto& player = user();
    {
        BusySign busy;
        auto [info, heroes, party] = co_await player.social().GetUserInfo(visitOtherUserNID);
        if (!info || !heroes) {
            visitOtherUserNID = visitOtherUserFI ? visitOtherUserFI->pzguid : 0;
            StartFading(false);
            if (myInfoScript) myInfoScript->Restart();
            co_return;
        }
        if (!std::exchange(bVisitOtherUserMode, true)) // the player comes from his own lobby
            own = {player.charInfo, player.newItemInfo, player.runeInfo, player.partyInfo};
        visitOtherUserFI = info;
        const Shared<CharacterInformation> any = heroes->empty() ? nullptr : heroes->begin()->second;
        player.charInfo = heroes;
        player.newItemInfo = any && any->ITEMS ? any->ITEMS : make<OrderedMap<int64_t, Shared<NewItemInformation>>>();
        player.runeInfo = any && any->RUNES ? any->RUNES : make<OrderedMap<int64_t, Shared<RuneInformation>>>();
        player.partyInfo.emplace();
        (*player.partyInfo)[PARTY_TYPE::DUNGEON][0] = party ? party : make<Party>();
    }
    co_await loadingScreenHasGone();
    ReloadLobby();
}

void WorldMapScript::CloseOtherUser() {
    if (IsReady()) StartFading(true, "SwitchOtherUser");
}
void WorldMapScript::SwitchOtherUser() { start(CloseOtherUserProcess()); }

Task<> WorldMapScript::CloseOtherUserProcess() {
    auto& player = user();
    {
        BusySign busy;
        EndVisit();
        const auto items = *player.newItemInfo;
        co_await player.items().GetItems();
        if (player.newItemInfo->empty()) *player.newItemInfo = items; // the request was refused
        const auto grinders = *player.GrinderInfos;
        co_await player.items().GetGrinderInformation();
        if (player.GrinderInfos->empty()) *player.GrinderInfos = grinders;
        co_await player.items().GetRunes();
        co_await player.heroes().GetCharacterInfo();
        co_await player.parties().GetPartyInfo();
    }
    co_await loadingScreenHasGone();
    ReloadLobby();
}

static const SessionState ends([] { WorldMapScript::EndVisit(); });

void WorldMapScript::ReloadLobby() {
    if (EnterStageScript* loader = Panel<EnterStageScript>("StartEnterPanel")) loader->ToWorld(true);
}

} // namespace game
