/*
 * Fills one row of a world boss ranking, in one style for the player himself and another for the
 * others. Initialize writes the labels, the face and the guild, then lets a medal take the place
 * of the number for the top ranks. RankLabelChange is independent of it and sets just the title of
 * the score.
 */
#include "client/arena/WorldBossRankSlotScript.h"

#include "client/arena/PlayerLooks.h"
#include "client/assets/LoadFaceIcons.h"
#include "client/data/UtilTexts.h"
#include "client/records/ArenaRecords.h"
#include "client/records/CharacterInformation.h"
#include "client/ui/NameLabel.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"

namespace game {

void WorldBossRankSlotScript::Initialize(const Shared<WorldBossRankInfo>& row, SLOTTYPE type) {
    // The type and the record are stored before the texts are made, because GetScoreString and
    // RankObjectSetting read them.
    SlotType = type;
    Info = row;
    setName(Name, row->userName);
    setText(level, format("Lv.{0}", row->userLevel));
    setText(Rank, GetScoreString(row->Rank, true));
    setText(RankPerncent, row->Rank > 0 ? format("({0:F1}%)", row->Rank_percent) : "");
    setText(currentScore, GetScoreString(row->currentScore, false));
    setText(MaxScore, GetScoreString(row->MaxScore, false));
    const auto leader = leaderRecord(static_cast<int>(row->leader_vnum), static_cast<int>(row->leader_cnum));
    setTexture(HeorTexture, LoadFaceIcons().GetFace(faceOf(*leader)));

    const bool hasGuild = !row->GuildName.empty();
    // The row has no guild id, so hasGuild is passed in its place: true becomes 1 and false 0,
    // which is all that showGuild tests.
    const FriendGuidlInfo guild{.emblem = row->GuildEmblem, .name = row->GuildName};
    setShown(GuildInfo, hasGuild);
    showGuild(hasGuild, hasGuild ? &guild : nullptr, NoGuildObj, GuildName, GuildIcon);
    RankObjectSetting();
}

void WorldBossRankSlotScript::RankLabelChange(bool isPrevious) {
    setText(currentScoreTitle,
            localized(isPrevious ? "Text_WorldBoss_CurrentScore_Prev" : "Text_WorldBoss_CurrentScore"));
}

std::string WorldBossRankSlotScript::GetScoreString(int64_t value, bool isRank) const {
    if (value <= 0) return "-";
    const bool isMine = SlotType == SLOTTYPE::MINE;
    if (isRank) {
        constexpr int highest = 9999;
        if (!isMine) return std::to_string(value);
        // The player's own rank is capped: 57 gives the localized rank, 12000 gives "9999+". For
        // others 12000 is written in full.
        return Info->Rank <= highest ? localized("Text_WorldBossRankRewardSlot_Rank00", value)
                                     : format("{0}+", highest);
    }
    const std::string points = UtilFunctions::GetMoneyUnit(value);
    return isMine ? localized("Text_League_Score", points) : points;
}

void WorldBossRankSlotScript::RankObjectSetting() {
    // Without exactly three medals the rank stays visible as a number.
    if (RankObjects.size() != 3) return;
    const int medal = Info->Rank;
    for (int i = 0; i < 3; i++) setShown(RankObjects[static_cast<size_t>(i)], i == medal - 1);
    // Ranks 1 to 3 show the medal instead of the label; rank 0 keeps the label, which then holds a
    // dash.
    setShown(Rank, medal < 1 || medal > 3);
}

REGISTER(WorldBossRankSlotScript, Component) {
    FIELDS(Name, level, Rank, RankPerncent, currentScore, MaxScore, currentScoreTitle, GuildName, HeorTexture,
           GuildIcon, NoGuildObj, GuildInfo, RankObjects);
}

} // namespace game
