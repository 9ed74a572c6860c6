#include "client/guild/war/GuildWarBattleRecordsScript.h"

#include <algorithm>

#include "client/battle_ui/statistics/BattleReportScript.h"
#include "client/battle_ui/statistics/StoredReport.h"
#include "client/data/Constants.h"
#include "client/guild/GuildInfoSlot.h"
#include "client/guild/war/GuildWarBattleRecordSlot.h"
#include "client/guild/war/GuildWarLobbyScript.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/GuildRequests.h"
#include "client/records/GuildWarRecords.h"
#include "client/records/UserInfo.h"
#include "client/ui/MessageBox.h"
#include "client/ui/NameLabel.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Format.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/RowList.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Toggle.h"

namespace game {

static bool hadOpponent(const GuildWarInfo* guild) {
    return guild && guild->opponent_guild_id != 0 && guild->opponent_guild_id != -guild->guild_id;
}

void GuildWarBattleRecordsScript::Initialize() {
    object().show();
    const game::UserInfo& self = *user().userinfo;
    setName(MyGuild.Name, self.guildName.value_or(""));
    setTexture(MyGuild.Emblem, GuildInfoSlot::EmblemOf(self.guildEmblem));
    SetPrevDate(0, true);
}

// ---- Choosing a day and a tab ----

void GuildWarBattleRecordsScript::SetPrevDate(int days, bool bForce) {
    days = std::clamp(days, 0, Constants::GUILDWAR_RECORD_DAYS);
    if (!bForce && days == prevDate) return;
    prevDate = days;
    setShown(NextDateButton, days != 0);
    setShown(PrevDateButton, days != Constants::GUILDWAR_RECORD_DAYS);
    setText(DateLabel, days == 0 ? localized("Text_Today") : localized("Text_PrevDateFormat", days));
    const auto& tab = DefenceToggle && DefenceToggle->isOn() ? DefenceToggle : OffenceToggle;
    if (tab) tab->choose(); // its event calls Load()
    else Load(true);
}
void GuildWarBattleRecordsScript::OnPrevDate() { SetPrevDate(prevDate + 1, false); }
void GuildWarBattleRecordsScript::OnNextDate() { SetPrevDate(prevDate - 1, false); }

void GuildWarBattleRecordsScript::OnOffenceMenu(Toggle* toggle) {
    if (toggle->isOn()) Load(false);
}
void GuildWarBattleRecordsScript::OnDefenceMenu(Toggle* toggle) {
    if (toggle->isOn()) Load(true);
}

void GuildWarBattleRecordsScript::Load(bool isDefenceRecord) {
    loading.stop(); // another day or tab may still be loading
    loading = start(SetBattleRecords(isDefenceRecord));
}

// ---- Showing a day ----

Task<> GuildWarBattleRecordsScript::SetBattleRecords(bool isDefenceRecord) {
    auto& player = user();
    if (BattleRecordList) BattleRecordList->setCount(0);
    setText(NoRecord, "");
    Shared<GuildWarGuildDetailInfo> opponent;
    ListOf<BattleRecordInfo> records;
    Shared<GuildWarInfo> mine, other;
    {
        const BusySign busy;
        auto [detail, fights, guilds] = isDefenceRecord
                                            ? co_await player.guild().GetGuildWarDefenceBattleRecords(prevDate)
                                            : co_await player.guild().GetGuildWarOffenceBattleRecords(prevDate);
        opponent = detail;
        records = fights;
        if (guilds)
            for (auto& guild : *guilds) (guild->guild_id == player.userinfo->guildId ? mine : other) = guild;
        const bool isUnknown = !guilds || guilds->empty();
        const Shared<WarInfo> war = prevDate == 0 && isUnknown ? co_await player.guild().GetGuildWarInfo() : nullptr;
        if (war) {
            mine = war->myGuildWarInfo;
            other = war->opponentGuildWarInfo;
            if (war->opponentGuildInfo) {
                opponent = make<GuildWarGuildDetailInfo>();
                opponent->id = war->opponentGuildInfo->id;
                opponent->name = war->opponentGuildInfo->name;
                opponent->emblem = war->opponentGuildInfo->emblem;
            }
        }
    }
    const auto rows = records ? *records : std::vector<Shared<BattleRecordInfo>>();
    if (rows.empty())
        setText(NoRecord, localized(!hadOpponent(mine.get()) ? "Text_NoGuildWar"
                                    : isDefenceRecord        ? "Text_GuildWar_NoDefenceRecord"
                                                             : "Text_GuildWar_NoOffenceRecord"));
    SetWarInfos(mine.get(), other.get(), opponent.get());
    if (!BattleRecordList) co_return;
    BattleRecordList->show<GuildWarBattleRecordSlot>(rows, [isDefenceRecord](GuildWarBattleRecordSlot& slot,
                                                                             const Shared<BattleRecordInfo>& record) {
        slot.Initialize(isDefenceRecord, *record);
    });
}

void GuildWarBattleRecordsScript::SetWarInfos(const GuildWarInfo* mine, const GuildWarInfo* other,
                                              const GuildWarGuildDetailInfo* opponent) {
    const bool hasWar = hadOpponent(mine);
    auto show = [&](const GuildWarInfoUI& side, const GuildWarInfo* guild) {
        const bool isKnown = hasWar && guild;
        setText(side.BattleCount,
                isKnown ? format("{0}/{1}", guild->attack_cnt, guild->members * Constants::MAX_GUILDWAR_COST) : "-/-");
        setText(side.TotalFlagCount, std::to_string(isKnown ? guild->take_flags + guild->keep_flags : 0));
    };
    show(MyGuild, mine);
    show(OpponentGuild, other);
    setName(OpponentGuild.Name, !hasWar ? "" : opponent ? opponent->name : localized("Text_DisappearedGuild"));
    setTexture(OpponentGuild.Emblem, hasWar && opponent ? GuildInfoSlot::EmblemOf(opponent->emblem) : nullptr);
}

// ---- The report of a fight ----

void GuildWarBattleRecordsScript::OnBattleReport(GuildWarBattleRecordSlot* slot) {
    if (!bReplayReporting) start(GetBattleReplayData(slot->battleId, slot->isDefender));
}

Task<> GuildWarBattleRecordsScript::GetBattleReplayData(int64_t battle, bool isDefence) {
    const During openingReplay(bReplayReporting);
    const FailureNotice failure;
    std::string report;
    {
        const BusySign busy;
        report = (co_await user().guild().GetGuildWarBattleReplayData(battle)).value_or("");
    }
    if (!battleReportScript || !showStoredReport(*battleReportScript, report, isDefence))
        co_await failure.Tell("Text_Err_ReplayData");
}

void GuildWarBattleRecordsScript::OnClose() { object().hide(); }

RECORD(GuildWarBattleRecordsScript::GuildWarInfoUI) { FIELDS(Emblem, Name, BattleCount, TotalFlagCount); }
REGISTER(GuildWarBattleRecordsScript, Component) {
    FIELDS(BattleRecordList, NoRecord, OffenceToggle, DefenceToggle, MyGuild, OpponentGuild, DateLabel, PrevDateButton,
           NextDateButton, battleReportScript);
    OPERATIONS(OnPrevDate, OnNextDate, OnOffenceMenu, OnDefenceMenu, OnBattleReport, OnClose);
}

} // namespace game
