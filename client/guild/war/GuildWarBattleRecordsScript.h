#pragma once

#include <vector>

#include "client/records/Callback.h"
#include "engine/core/Task.h"

namespace engine {
class Label;
class RowList;
class TextureWidget;
class Toggle;
} // namespace engine

namespace game {

class BattleReportScript;
class GuildWarBattleRecordSlot;
struct GuildWarGuildDetailInfo;
struct GuildWarInfo;

// Lists the guild war's fights on one of the last seven days: the attacks of the player's guild, or the attacks against
// it.
class GuildWarBattleRecordsScript : public Component {
public:
    struct GuildWarInfoUI {
        Ref<TextureWidget> Emblem;
        Ref<Label> Name, BattleCount, TotalFlagCount;
    };
    Ref<RowList> BattleRecordList; // each row is a GuildWarBattleRecordSlot
    Ref<Label> NoRecord;
    Ref<Toggle> OffenceToggle, DefenceToggle;
    GuildWarInfoUI MyGuild, OpponentGuild;
    Ref<Label> DateLabel;
    Ref<Object> PrevDateButton, NextDateButton;
    Ref<BattleReportScript> battleReportScript;

    void Initialize();
    void SetPrevDate(int days, bool bForce);
    void OnPrevDate();
    void OnNextDate();
    void OnOffenceMenu(Toggle* toggle);
    void OnDefenceMenu(Toggle* toggle);
    void OnBattleReport(GuildWarBattleRecordSlot* slot);
    void OnClose();

    int prevDate = 0; // how many days ago the shown fights were; 0: today

private:
    void Load(bool isDefenceRecord);
    Task<> SetBattleRecords(bool isDefenceRecord);
    void SetWarInfos(const GuildWarInfo* mine, const GuildWarInfo* other, const GuildWarGuildDetailInfo* opponent);
    Task<> GetBattleReplayData(int64_t battle, bool isDefence);

    Running<> loading;
    bool bReplayReporting = false;
};

} // namespace game
