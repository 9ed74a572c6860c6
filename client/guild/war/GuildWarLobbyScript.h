#pragma once

#include <string>

#include "client/Game.h"
#include "client/model/DayWatch.h"
#include "engine/core/Task.h"

namespace engine {
class Label;
class Toggle;
} // namespace engine

namespace game {

class GuildWarBattleInfoScript;
class GuildWarBattleRecordsScript;
class GuildWarCamp;
class GuildWarScript;
class GuildWarTotalRankingScript;
class MyInfoScript;
class PrefabLoadManager;

// The main screen of the guild war. The first tab shows today's war, the other tabs the season's ranking and the fights
// of the last days.
class GuildWarLobbyScript : public Component {
public:
    static std::string AttacksLeft(int made); // "Attacks 2/2" if the player has not attacked yet

    Ref<Object> dusk; // covers the town until the camp is ready
    Ref<Object> front; // everything in front of the camp; hidden while the map is open
    Ref<GuildWarBattleInfoScript> BattleInfo;
    Ref<GuildWarTotalRankingScript> TotalRanking;
    Ref<GuildWarBattleRecordsScript> BattleRecords;
    Ref<GuildWarScript> GuildWar; // the map with the tents of both guilds
    Ref<Toggle> WarInfo;
    Ref<Label> SeasonDateLabel;

    void Open(); // if the war is closed, tells the player why and closes the screen
    void Initialize();
    void OnBattleInfoMenu(Toggle* toggle);
    void OnTotalRankingMenu(Toggle* toggle);
    void OnBattleRecordMenu(Toggle* toggle);
    void OnClose();
    void ShowFront(bool on);

    void onFrame() override;
    void onDisabled() override;
    void onDestroyed() override;

    Ref<MyInfoScript> topMyInfoScript; // the lobby's bar at the top
    Ref<Toggle> lastToggleMenu;
    Ref<GuildWarCamp> camp;

private:
    bool IsNew(Toggle* toggle) const;
    void StayOnInfo();
    Task<> ShowCamp();
    void ShowSeason();

    Ref<PrefabLoadManager> panels; // loads the camp, and releases it
    DayWatch day;
};

} // namespace game
