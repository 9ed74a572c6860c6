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

// The lobby of the guild war, before the camp where it is fought. Its first tab shows the war of the day; the others open
// the season's ranking and the fights of the last days over it.
class GuildWarLobbyScript : public Component {
public:
    static std::string AttacksLeft(int made); // "Attacks 1/2"

    Ref<Object> dusk; // hides the town until the camp is prepared
    Ref<Object> front; // what stands before the camp
    Ref<GuildWarBattleInfoScript> BattleInfo;
    Ref<GuildWarTotalRankingScript> TotalRanking;
    Ref<GuildWarBattleRecordsScript> BattleRecords;
    Ref<GuildWarScript> GuildWar; // the map
    Ref<Toggle> WarInfo;
    Ref<Label> SeasonDateLabel;

    void Open(); // tells why if the war is closed
    void Initialize();
    void OnBattleInfoMenu(Toggle* toggle);
    void OnTotalRankingMenu(Toggle* toggle);
    void OnBattleRecordMenu(Toggle* toggle);
    void OnClose();
    void ShowFront(bool on); // the map hides it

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

    Ref<PrefabLoadManager> panels; // the camp comes from there
    DayWatch day;
};

} // namespace game
