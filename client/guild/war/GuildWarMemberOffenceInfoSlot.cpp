/*
 * Fills one row of the list of the guild's fighters and opens that member's defence parties on
 * request. Initialize stores the member's id, which ShowDefenceDeck later passes to the opened
 * screen, so it must run first.
 */
#include "client/guild/war/GuildWarMemberOffenceInfoSlot.h"

#include "client/guild/war/GuildWarDefenceDeckInfo.h"
#include "client/guild/war/GuildWarLobbyScript.h"
#include "client/model/UserDataManager.h"
#include "client/records/CharacterInformation.h"
#include "client/records/GuildWarRecords.h"
#include "client/records/UserInfo.h"
#include "client/ui/NameLabel.h"
#include "client/ui/Screens.h"
#include "engine/base/Format.h"
#include "engine/widgets/Set.h"

namespace game {

void GuildWarMemberOffenceInfoSlot::Initialize(const MemberOffenceInfo& info, int oneBasedRank) {
    // Both records are dereferenced unchecked, so the caller must pass complete info.
    const GuildWarPlayerInfo& player = *info.playerInfo;
    const GuildWarMemberInfo& war = *info.memberWarInfo;
    memberId = player.pzguid;
    // Ranks start at 1 and medals at index 0: rank 2 shows TopRanker[1] alone. With 3 medals, rank
    // 4 shows none and gets its number as text instead.
    for (int i = 0; i < static_cast<int>(TopRanker.size()); i++) setShown(TopRanker[i], i + 1 == oneBasedRank);
    const bool hasMedal = oneBasedRank <= static_cast<int>(TopRanker.size());
    setText(Ranking, hasMedal ? "" : std::to_string(oneBasedRank));
    setTexture(Face, GuildWarDeck::FaceOf(player.leaderInfo));
    setText(Level, format("Lv.{0}", player.level));
    setName(Name, player.name);
    setText(RemainingBattlePoint, GuildWarLobbyScript::AttacksLeft(war.attack_cnt_today));
    setText(TodayEarnedPoint, std::to_string(war.take_flags_today));
    setText(SeasonEarnedPoint, std::to_string(war.take_flags_season));
    // The player's own row has no button for the defence parties.
    setShown(DefenceDeckButton, memberId != user().userinfo->pzguid);
}

void GuildWarMemberOffenceInfoSlot::ShowDefenceDeck() {
    if (auto* info = OpenScreen<GuildWarDefenceDeckInfo>()) info->InitializeForGuildMember(memberId);
}

REGISTER(GuildWarMemberOffenceInfoSlot, Component) {
    FIELDS(TopRanker, Ranking, Face, Level, Name, RemainingBattlePoint, TodayEarnedPoint, SeasonEarnedPoint,
           DefenceDeckButton);
    OPERATIONS(ShowDefenceDeck);
}

} // namespace game
