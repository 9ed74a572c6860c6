/*
 * Words the bounds of reward tiers as localized texts, by percent or by rank.
 */
#include "client/arena/RankRange.h"

#include <algorithm>

#include "client/data/Arena.h"
#include "engine/base/Number.h"
#include "engine/widgets/Localization.h"

namespace game {

std::string percentRange(float from, float to) {
    // Tested first, so a range from 0 to 100 counts as a top range too.
    if (from <= 0) return localized("Text_League_Rank_Top", to);
    if (to >= 100) return localized("Text_League_Rank_Others");
    return localized("Text_League_Rank_Percent", from, to);
}

// For example, 0.3 rounds to 0 and is raised to 1.
int topPercent(double percent) { return std::max(1, roundToInt(percent)); }

std::string rankRange(const CArenaReward& reward) {
    // The bounds are scaled by 100 here: 0.25 becomes 25.
    if (!reward.IS_IN_RANK()) return percentRange(reward.ArenaGradePercentMin * 100, reward.ArenaGradePercentMax * 100);
    if (reward.ArenaGradeRankMin == reward.ArenaGradeRankMax)
        return localized("Text_League_Rank_Solo", reward.ArenaGradeRankMin);
    return localized("Text_League_Rank_Absoulte", reward.ArenaGradeRankMin, reward.ArenaGradeRankMax);
}

} // namespace game
