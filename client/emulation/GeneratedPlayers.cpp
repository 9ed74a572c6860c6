#include "client/emulation/GeneratedPlayers.h"

#include <algorithm>

#include "client/data/GameDataTable.h"
#include "client/data/Heroes.h"
#include "client/emulation/GuildWork.h"
#include "client/records/CharacterInformation.h"
#include "client/records/FriendInformation.h"
#include "engine/base/Random.h"
#include "engine/widgets/Localization.h"

namespace game {

static std::string nameOf(const char* key, int count, int64_t number) {
    const int64_t round = (number - 1) / count;
    const std::string name = localized(format(key, (number - 1) % count + 1));
    return round == 0 ? name : format("{0} {1}", name, round + 1);
}
std::string playerName(int64_t number) { return nameOf("Text_PlayerName_{0}", 80, number); }
std::string friendName(int64_t number) { return nameOf("Text_FriendName_{0}", 56, number); }
std::string guildName(int64_t number) { return nameOf("Text_GuildName_{0}", guildNames, number); }

std::vector<int> fighters() {
    std::vector<int> kinds;
    for (auto& kind : GameDataTable::Instance().GetHeroInfos())
        if (kind->Appearance && kind->SkillEnable && kind->vnum % 10 == 0) kinds.push_back(kind->vnum);
    return kinds;
}
int leaderKindOf(int64_t player, int mostStars) {
    std::vector<int> kinds = fighters();
    std::erase_if(kinds,
                  [&](int kind) { return GameDataTable::Instance().GetHeroInfo(kind)->StartStarRate > mostStars; });
    const int* kind = Random(static_cast<uint64_t>(player)).pick(kinds);
    return kind ? *kind : 0;
}

Shared<FriendInformation> newPlayer(int64_t pzguid, std::string kId, std::string name, int level, int leaderVnum) {
    auto player = make<FriendInformation>();
    player->pzguid = pzguid;
    player->kId = std::move(kId);
    player->name = std::move(name);
    player->level = level;
    player->lastPlayTime = lastSeen(pzguid, UserDataManager::Now());
    player->leaderInfo = make<CharacterInformationFriend>();
    player->leaderInfo->vnum = leaderVnum;
    player->leaderInfo->level = 21;
    const auto kind = leaderVnum == 0 ? nullptr : GameDataTable::Instance().GetHeroInfo(leaderVnum);
    player->leaderInfo->star_rate = std::max(3, kind ? kind->StartStarRate : 0);
    player->leaderInfo->skill_level_0 = player->leaderInfo->skill_max_level_0 = 1;
    player->leaderInfo->skill_level_1 = player->leaderInfo->skill_max_level_1 = 1;
    player->leaderInfo->passive_level = player->leaderInfo->passive_max_level = 1;
    player->leaderInfo->leader_level = player->leaderInfo->leader_max_level = 1;
    return player;
}

Shared<CharacterInformationFriend> leaderOf(int64_t player, const CharacterInformation& hero) {
    auto leader = make<CharacterInformationFriend>();
    leader->owner = player;
    leader->id = hero.id;
    leader->vnum = hero.vnum;
    leader->star_rate = hero.star_rate;
    leader->level = hero.level;
    leader->skill_level_0 = hero.skill_level_0;
    leader->skill_max_level_0 = hero.skill_max_level_0;
    leader->skill_level_1 = hero.skill_level_1;
    leader->skill_max_level_1 = hero.skill_max_level_1;
    leader->skill_level_2 = hero.skill_level_2;
    leader->skill_max_level_2 = hero.skill_max_level_2;
    leader->passive_level = hero.passive_level;
    leader->passive_max_level = hero.passive_max_level;
    leader->leader_level = hero.leader_level;
    leader->leader_max_level = hero.leader_max_level;
    leader->trans_level = hero.trans_level;
    leader->cnum = hero.cnum;
    leader->bHideCostume = hero.bHideCostume;
    leader->show_style = hero.show_style;
    return leader;
}

std::pair<int, int> lookOf(const CharacterInformation* leader) {
    if (!leader) return {};
    const int firstForm = leader->vnum / 10 * 10;
    switch (leader->show_style) {
        case CostumeState::COSTUME: return {leader->vnum, leader->cnum};
        case CostumeState::AWAKEN_0: return {firstForm, 0};
        case CostumeState::AWAKEN_1: return {firstForm + 1, 0};
        default: return {leader->vnum, 0};
    }
}

} // namespace game
