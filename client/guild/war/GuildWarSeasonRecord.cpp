/*
 * Shows the player's guild and its results in a season. Initialize first settles on one record,
 * taken from the ranking, built from the general guild data or left at its defaults, so that the
 * lines that fill the widgets needn't care where it came from.
 */
#include "client/guild/war/GuildWarSeasonRecord.h"

#include "client/data/Constants.h"
#include "client/guild/GuildInfoSlot.h"
#include "client/records/GuildInfo.h"
#include "client/records/GuildWarRecords.h"
#include "client/ui/NameLabel.h"
#include "engine/base/Format.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"

namespace game {

// Leaves score, rank and the counts of fights at the record's defaults, since the guild data is
// used only for the guild itself.
static MyGuildSeasonRankingInfo withoutRanking(const GuildInfo& guild) {
    MyGuildSeasonRankingInfo info;
    info.name = guild.name;
    info.emblem = guild.emblem;
    info.level = guild.level;
    info.members = guild.members;
    // The leader's name is found through the member whose pzguid equals the guild's owner. Without
    // a member list or a match, it stays unset.
    if (guild.guild_members)
        for (auto& member : *guild.guild_members)
            if (member->pzguid == guild.owner) info.leader_name = member->name;
    return info;
}

void GuildWarSeasonRecord::Initialize(const Shared<MyGuildSeasonRankingInfo>& rankingInfo,
                                      const Shared<GuildInfo>& guildInfo) {
    const MyGuildSeasonRankingInfo info = rankingInfo ? *rankingInfo
                                          : guildInfo ? withoutRanking(*guildInfo)
                                                      : MyGuildSeasonRankingInfo();
    setTexture(Emblem, GuildInfoSlot::EmblemOf(info.emblem));
    setText(Level, format("Lv.{0}", info.level));
    setName(Name, info.name);
    setName(GuildMasterName, info.leader_name);
    setText(GuildMemberCount, format("{0}/{1}", info.members, Constants::GUILD_MAX_MEMBER_COUNT));
    setText(Score, localized("Text_League_Score", info.score));
    // The rank counts only after a fight: with 0 wins, 0 draws and 0 losses, the text for a
    // missing record appears instead.
    setText(Rank, info.win + info.draw + info.lose != 0 ? localized("Text_League_Ranking", info.rank)
                                                        : localized("Text_GuildWar_NoRankingRecord"));
}

REGISTER(GuildWarSeasonRecord, Component) {
    FIELDS(Emblem, Level, Name, GuildMasterName, GuildMemberCount, Score, Rank);
}

} // namespace game
