#include "client/social/FriendRankInfoSlot.h"

#include "client/model/UtilTime.h"
#include "client/records/LobbyRecords.h"
#include "client/ui/Medal.h"
#include "engine/widgets/Set.h"

namespace game {

void FriendRankInfoSlot::Initialize(Shared<TowerRankInfo> info) {
    rankInfo = std::move(info);
    FriendStageInfoSlot::Initialize(rankInfo);
    setText(ClearTime, MakeTimeSpanString(rankInfo->timespan));
    setText(RankLabel, std::to_string(rankInfo->rank));
    setSprite(Medal, medalOf(rankInfo->rank));
    setShown(WorldRankLabel, rankInfo->worldRank != 0);
    setText(WorldRankLabel, std::to_string(rankInfo->worldRank));
    for (auto& mark : {RankFluctuationUp, RankFluctuationDown, RankFluctuationEqual}) setShown(mark, false);
    setShown(RankFluctuationNew, true);
    setShown(RankFluctationValue, false);
}

std::string FriendRankInfoSlot::MakeTimeSpanString(int64_t timespan) {
    using enum UtilFunctions::TimeUnit;
    std::string text;
    const auto add = [&](UtilFunctions::TimeUnit unit, int64_t number) {
        text = UtilFunctions::JoinTimes(text, UtilFunctions::ShortCountOfTime(unit, number));
    };
    if (timespan >= 86400) text = UtilFunctions::ShortCountOfTime(Days, timespan / 86400);
    if (const int64_t hours = timespan / 3600 % 24; hours > 0) add(Hours, hours);
    if (const int64_t minutes = timespan / 60 % 60; minutes > 0) add(Minutes, minutes);
    if (const int64_t seconds = timespan % 60; seconds > 0) add(Seconds, seconds);
    return text;
}

REGISTER(FriendRankInfoSlot, FriendStageInfoSlot) {
    FIELDS(Medal, WorldRankLabel, RankFluctationValue, RankFluctuationUp, RankFluctuationDown, RankFluctuationEqual,
           RankFluctuationNew);
}

} // namespace game
