/*
 * Fills the player's own score panel. The rank and the scores come from the caller, while the
 * name, level and leader are read from the user data.
 */
#include "client/arena/WorldBossMyScoreInfo.h"

#include "client/arena/PlayerLooks.h"
#include "client/assets/LoadFaceIcons.h"
#include "client/data/UtilTexts.h"
#include "client/model/Belongings.h"
#include "client/model/UserDataManager.h"
#include "client/records/CharacterInformation.h"
#include "client/records/UserInfo.h"
#include "client/ui/NameLabel.h"
#include "engine/base/Format.h"
#include "engine/widgets/Set.h"

namespace game {

void WorldBossMyScoreInfo::Initialize(int64_t rank, float percent, int64_t score, int64_t best) {
    // Zero or less counts as no value and gives a dash.
    auto valueOr = [](int64_t value) { return value <= 0 ? "-" : UtilFunctions::GetMoneyUnit(value); };
    const auto& player = user();
    setText(Ranking, valueOr(rank));
    // The rank decides, not the percent: rank 40 with 12.5 gives "(12.5%)", rank 0 clears the
    // label.
    setText(RankingPercent, rank > 0 ? format("({0:F1}%)", percent) : "");
    setText(currentScore, valueOr(score));
    setText(MaxScore, valueOr(best));
    setName(Name, player.userinfo->username);
    setText(Level, format("Lv.{0}", player.userinfo->level));
    const auto leader = ownHero(player.userinfo->leaderHeroID);
    // If the leader is not found among the player's heroes, the picture is cleared.
    setTexture(Texture, leader ? LoadFaceIcons().GetFace(faceOf(*leader)) : nullptr);
}

REGISTER(WorldBossMyScoreInfo, Component) {
    FIELDS(Ranking, RankingPercent, Level, Name, currentScore, MaxScore, Texture);
}

} // namespace game
