/*
 * Turns a guild's record and its war record into the texts of one score panel. Initialize writes
 * each widget on every call, so the panel can be reused for another guild without keeping old
 * values.
 */
#include "client/guild/war/GuildWarGuildScore.h"

#include "client/guild/GuildInfoSlot.h"
#include "client/records/GuildWarRecords.h"
#include "client/ui/NameLabel.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"

namespace game {

void GuildWarGuildScore::Initialize(const Shared<GuildWarGuildInfo>& guildInfo, const Shared<GuildWarInfo>& warInfo) {
    constexpr int firstStreak = 3; // victories; shorter streaks are not shown
    setName(GuildName, guildInfo ? guildInfo->name : std::string());
    setTexture(GuildMark, guildInfo ? GuildInfoSlot::EmblemOf(guildInfo->emblem) : nullptr);

    // Works on a copy, so that a null warInfo becomes a default record and the lines below need no
    // null check.
    const GuildWarInfo war = warInfo ? *warInfo : GuildWarInfo();
    // Draws count as well: 0 wins, 1 draw and 0 losses already show the score and rank instead of
    // the "no record" texts.
    const bool hasFought = war.win + war.draw + war.lose != 0;
    setText(ScoreAndRank, hasFought ? localized("Text_GuildWar_SeasonScoreAndRankFormat", war.score, war.rank)
                                    : localized("Text_GuildWar_NoRankingRecord"));
    setText(WarRecord, hasFought ? localized("Text_GuildWar_SeasonBattleRecordFormat", war.win, war.lose, war.draw)
                                 : localized("Text_GuildWar_NoBattleRecord"));
    // The text below is set even while its container is hidden.
    setShown(WinningStreakContainer, war.victories >= firstStreak);
    setText(WinningStreakRecord, localized("Text_GuildWar_WinningStreakRecordFormat", war.victories));
    setText(TodayBattlePoint, std::to_string(war.take_flags + war.keep_flags));
}

REGISTER(GuildWarGuildScore, Component) {
    FIELDS(GuildName, GuildMark, WinningStreakContainer, WinningStreakRecord, ScoreAndRank, WarRecord,
           TodayBattlePoint);
}

} // namespace game
