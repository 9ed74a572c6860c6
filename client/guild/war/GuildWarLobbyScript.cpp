/*
 * Runs the guild war's main screen from opening to release. Open turns the player away during
 * inspection time, or else shows the screen and calls Initialize, which loads the camp, selects
 * the first tab and prepares the lobby's top bar. The tab handlers share lastToggleMenu, which
 * tells a real change of tab from a repeated event. The camp is kept between openings: it is
 * hidden when the screen is disabled and released when the screen is destroyed.
 */
#include "client/guild/war/GuildWarLobbyScript.h"

#include "client/assets/PrefabLoadManager.h"
#include "client/assets/UtilAssets.h"
#include "client/data/Constants.h"
#include "client/guild/war/GuildWarBattleInfoScript.h"
#include "client/guild/war/GuildWarBattleRecordsScript.h"
#include "client/guild/war/GuildWarCamp.h"
#include "client/guild/war/GuildWarScript.h"
#include "client/guild/war/GuildWarTotalRankingScript.h"
#include "client/lobby/LobbyWay.h"
#include "client/lobby/MyInfoScript.h"
#include "client/model/UserDataManager.h"
#include "client/model/UtilTime.h"
#include "client/records/UserInfo.h"
#include "client/settings/StoredKeys.h"
#include "client/ui/MessageBox.h"
#include "client/ui/Screens.h"
#include "engine/base/Log.h"
#include "engine/core/Scene.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Toggle.h"

namespace game {

static constexpr const char* campName = "GuildWarCamp";

// Never shows a negative number: with a maximum of 2, 1 attack made leaves 1, and 3 made would
// still show 0.
std::string GuildWarLobbyScript::AttacksLeft(int made) {
    return localized("Text_GuildWar_RemainBattleCountInfoFormat", std::max(0, Constants::MAX_GUILDWAR_COST - made),
                     Constants::MAX_GUILDWAR_COST);
}

// ---- Opening and closing ----

void GuildWarLobbyScript::Open() {
    if (user().GuildWarOpenState() == GuildWarOpenState::InspectionTime) {
        MessageBox::Tell("Text_GuildWar_CannotEnterGuildWarLobbyInClosingTime");
        return OnClose();
    }
    // The time is stored before UpdateNotifies, so the lobby's notices are updated when this visit
    // is already on record.
    UtilFunctions::StoreNowDateTime(StoredKeys::LastGuildWarOpen);
    if (WorldMapScript* lobby = UtilFunctions::GetWorldMapScript()) lobby->UpdateNotifies();
    object().show();
    Initialize();
}

void GuildWarLobbyScript::Initialize() {
    if (!panels) panels = UtilFunctions::GetPrefabLoadManager();
    const auto& player = user();
    const bool hasWar = player.userinfo && player.userinfo->guildId != 0;
    // Loads the camp once, and only for a player with a guild. A later call finds camp set and
    // doesn't ask for the asset again.
    if (!camp && hasWar && panels && panels->Exists(campName))
        if (Object* place = panels->GetAsset(campName)) camp = place->component<GuildWarCamp>();
    start(ShowCamp());
    ShowFront(true);

    // Forgetting the last tab lets IsNew accept WarInfo again; otherwise reopening the screen
    // would leave today's war as it was.
    lastToggleMenu = nullptr;
    // A tab that is already on doesn't change, so its handler is called directly to fill the page.
    if (WarInfo && !WarInfo->isOn()) WarInfo->set(true);
    else OnBattleInfoMenu(WarInfo.get());

    WorldMapScript* lobby = UtilFunctions::GetWorldMapScript();
    topMyInfoScript = lobby ? lobby->GetMyInfo() : nullptr;
    if (topMyInfoScript) topMyInfoScript->ToggleGuildWarCost(true);
    else log::error("[GuildWarLobbyScript.Initialize] Not found MyInfoScript component from UIRoot.");
    ShowSeason();
}

void GuildWarLobbyScript::ShowSeason() {
    const auto& player = user();
    const DateTime from = player.guildArenaSeasonStartDate, to = player.guildArenaSeasonEndDate;
    setText(SeasonDateLabel, localized("Text_GuildWar_SeasonDateInfo", from.month(), from.day(), to.month(), to.day()));
    setShown(SeasonDateLabel, from > DateTime::min() && to > DateTime::min()); // the server may have sent no dates
}

void GuildWarLobbyScript::onFrame() {
    if (day.HasChanged()) ShowSeason();
}

// Shows the camp as soon as it is ready: building its ground takes a moment.
Task<> GuildWarLobbyScript::ShowCamp() {
    setShown(dusk, true);
    // The guard lifts the dusk whichever way the coroutine ends, not just after the camp is shown.
    const Guard light([this] { setShown(dusk, false); });
    // Calls prepare again until it reports that the camp is ready. Without a camp the wait ends at
    // once.
    co_await until([this] { return !camp || prepare(camp->object()); });
    setShown(camp, true);
}

void GuildWarLobbyScript::OnClose() {
    // The map is closed first, while this screen and its top bar are still there for the map to
    // restore.
    if (GuildWar && GuildWar->object().isActive()) GuildWar->OnClose();
    // If the lobby doesn't take the message, the screen resets the portrait and closes itself. The
    // panel is released in both cases.
    if (!TellLobby("CloseGuildWar")) {
        if (topMyInfoScript) topMyInfoScript->SetBasePortrait();
        CloseScreen(object());
    }
    WorldMapScript::ReleasePanel(object().name());
}

void GuildWarLobbyScript::ShowFront(bool on) { setShown(front, on); }

void GuildWarLobbyScript::onDisabled() { setShown(camp, false); }
void GuildWarLobbyScript::onDestroyed() {
    if (panels && camp) panels->Release(campName);
}

// ---- Tabs ----

bool GuildWarLobbyScript::IsNew(Toggle* toggle) const {
    // Ignores a tab that is being switched off, and the tab that was last accepted.
    return toggle && toggle->isOn() && toggle != lastToggleMenu.get();
}
void GuildWarLobbyScript::StayOnInfo() {
    // Ranking and records leave lastToggleMenu alone, so the selection jumps back to the info tab.
    // IsNew then rejects that tab's event, and BattleInfo isn't filled a second time.
    if (lastToggleMenu) lastToggleMenu->set(true);
}

void GuildWarLobbyScript::OnBattleInfoMenu(Toggle* toggle) {
    if (!IsNew(toggle)) return;
    lastToggleMenu = toggle;
    if (BattleInfo) BattleInfo->Initialize();
}
void GuildWarLobbyScript::OnTotalRankingMenu(Toggle* toggle) {
    if (!IsNew(toggle)) return;
    if (TotalRanking) TotalRanking->Initialize();
    StayOnInfo();
}
void GuildWarLobbyScript::OnBattleRecordMenu(Toggle* toggle) {
    if (!IsNew(toggle)) return;
    if (BattleRecords) BattleRecords->Initialize();
    StayOnInfo();
}

REGISTER(GuildWarLobbyScript, Component) {
    FIELDS(dusk, front, BattleInfo, TotalRanking, BattleRecords, GuildWar, WarInfo, SeasonDateLabel);
    OPERATIONS(Open, Initialize, OnBattleInfoMenu, OnTotalRankingMenu, OnBattleRecordMenu, OnClose);
}

} // namespace game
