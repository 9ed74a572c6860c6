#include "client/guild/war/GuildWarBattleRecordSlot.h"

#include "client/guild/war/GuildWarDeck.h"
#include "client/model/UserDataManager.h"
#include "client/model/UtilTime.h"
#include "client/records/CharacterInformation.h"
#include "client/records/GuildWarRecords.h"
#include "client/ui/NameLabel.h"
#include "engine/base/Format.h"
#include "engine/widgets/Set.h"

namespace game {

static void showFlags(const std::vector<Ref<Object>>& flags, int count) {
    for (int i = 0; i < static_cast<int>(flags.size()); i++) setShown(flags[i], i < count);
}

void GuildWarBattleRecordSlot::Initialize(bool isDefenceInfo, const BattleRecordInfo& info) {
    isDefender = isDefenceInfo;
    battleId = info.battle_id;
    auto show = [](const UserInfo& side, const std::string& name, int level, int vnum, int cnum) {
        setName(side.Name, name);
        setText(side.Level, format("Lv.{0}", level));
        setTexture(side.Face, GuildWarDeck::FaceOf(vnum, cnum));
    };
    show(GuildMember, info.name, info.level, info.leader_vnum, info.leader_cnum);
    show(Opponent, info.opponent_name, info.opponent_level, info.opponent_leader_vnum, info.opponent_leader_cnum);
    setShown(Win, info.status == "WIN");
    setShown(Draw, info.status == "DRAW");
    setShown(Lose, info.status == "LOSE");
    showFlags(GuildMember.Flags, isDefender ? 0 : info.take_flags);
    showFlags(Opponent.Flags, isDefender ? info.lost_flags : 0);
    const bool isToday = info.battleDateTime.date() == UserDataManager::Today();
    setShown(ReportButton, !info.isUntold);
    setText(BattleTime, isToday ? UtilFunctions::MakeTimeSpanString(info.battleDateTime) : "");
}

RECORD(GuildWarBattleRecordSlot::UserInfo) { FIELDS(Face, Level, Name, Flags); }
REGISTER(GuildWarBattleRecordSlot, Component) {
    FIELDS(Win, Draw, Lose, GuildMember, Opponent, BattleTime, ReportButton);
}

} // namespace game
