/*
 * Fills one row of a season's guild ranking and opens the guild's detail pop-up. Initialize has to
 * run first, because it stores the id that the pop-up is opened with.
 */
#include "client/guild/war/GuildWarSeasonGuildRankingSlot.h"

#include "client/guild/GuildInfoSlot.h"
#include "client/records/GuildWarRecords.h"
#include "client/ui/NameLabel.h"
#include "client/ui/Screens.h"
#include "engine/base/Format.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"

namespace game {

void GuildWarSeasonGuildRankingSlot::Initialize(const Shared<GuildSeasonRankingInfo>& info) {
    guildId = info->id;
    const bool hasFought = info->win + info->draw + info->lose != 0;
    // With three medals, rank 2 shows TopRanker[1] and no rank text, while rank 4 shows its number
    // and no medal. A guild without a win, draw or loss gets neither, whatever its rank says.
    const bool hasMedal = hasFought && info->rank >= 1 && info->rank <= static_cast<int>(TopRanker.size());
    // Goes through all medals, so that a reused row loses the one it showed before.
    for (int i = 0; i < static_cast<int>(TopRanker.size()); i++)
        setShown(TopRanker[i], hasMedal && i + 1 == info->rank);
    setText(Ranking, hasMedal                       ? ""
                     : hasFought && info->rank >= 1 ? localized("Text_League_Ranking", info->rank)
                                                    : localized("Text_GuildWar_NoRankingRecord"));
    setTexture(Emblem, GuildInfoSlot::EmblemOf(info->emblem));
    setName(LevelName, format("Lv.{0} {1}", info->level, info->name));
    setText(Score, localized("Text_League_Score", info->score));
}

void GuildWarSeasonGuildRankingSlot::OnGuildDetailInfo() { OpenPopup("GuildDetail", guildId); }

REGISTER(GuildWarSeasonGuildRankingSlot, Component) {
    FIELDS(TopRanker, Ranking, LevelName, Score, Emblem);
    OPERATIONS(OnGuildDetailInfo);
}

} // namespace game
