#pragma once

#include "client/model/Request.h"
#include "client/model/UserDataManager.h"

namespace game {

struct BattleRecordInfo;
struct BattleResultInformation;
class CharacterInformation;
struct GuildHistory;
struct GuildInfo;
struct GuildMemberInformation;
struct GuildRaidInfo;
struct GuildWarGuildDetailInfo;
struct GuildWarInfo;
struct GuildWarSituation;
class NewItemInformation;
class Party;
struct RewardInformation;
class RuneInformation;
struct TotalSeasonRankingInfo;
struct UserForumData;
struct UserForumInformation;
struct UserPlayData;
struct WarInfo;

// Guild, guild raid and guild war: UserDataManager::guild().
class GuildRequests {
public:
#define REQUEST(...) virtual __VA_ARGS__ = 0
#include "client/model/requests/GuildRequests.inc"
#undef REQUEST
};

} // namespace game
