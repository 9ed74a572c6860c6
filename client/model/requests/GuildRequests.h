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

// Requests about the guild, its raids and wars. Call them through UserDataManager::guild().
class GuildRequests {
public:
#define REQUEST(...) virtual __VA_ARGS__ = 0
#include "client/model/requests/GuildRequests.inc"
#undef REQUEST
};

} // namespace game
