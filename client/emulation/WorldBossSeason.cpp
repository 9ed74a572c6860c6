#include "client/emulation/WorldBossSeason.h"

#include <algorithm>
#include <numeric>

#include "client/data/Constants.h"
#include "client/data/GameDataTable.h"
#include "client/data/Heroes.h"
#include "client/data/Quests.h"
#include "client/emulation/GeneratedPlayers.h"
#include "client/records/CharacterInformation.h"
#include "client/records/FriendInformation.h"
#include "client/records/NewItemInformation.h"
#include "client/records/RewardInfo.h"
#include "client/records/SocialRecords.h"
#include "client/records/UserInfo.h"
#include "engine/base/Random.h"

namespace game {

constexpr int rivalCount = 99, firstRank = 99;
constexpr int64_t firstScore = 123'456'789, bestStep = 10'000; // between two of the first ten
constexpr double playerCount = 99'000;

// What the last season has left.
constexpr int lastRank = 9'999'999;
constexpr double lastPercent = 1.2;
constexpr int64_t lastScore = 101;

WorldBossSeason::WorldBossSeason(UserDataManagerStandalone& player, bool hasPast) : player(player), hasPast(hasPast) {
    state = {.boss_id = 1, .MyScore = hasPast ? firstScore : 0};
    state.bReward = !hasPast;
    std::vector<int64_t> numbers(rivalCount);
    std::iota(numbers.begin(), numbers.end(), 1);
    for (auto* rows : {&rivals, &rivalsBefore}) {
        gameRandom().shuffle(numbers);
        for (int place = 1; place <= rivalCount; place++) {
            const int64_t lead =
                place <= 10 ? bestStep * (11 - place) : 105 * (firstRank - place) + gameRandom().range(1, 100);
            const int64_t score = place < firstRank ? firstScore + lead : firstScore - gameRandom().range(1, 10'000);
            rows->push_back(MakeRival(place, numbers[static_cast<size_t>(place - 1)], score));
        }
    }
}

WorldBossSeason::Row WorldBossSeason::MakeRival(int place, int64_t number, int64_t score) const {
    auto rival = make<WorldBossRankInfo>();
    rival->pzguid = number;
    rival->userName = playerName(number);
    rival->userLevel = std::clamp(50 - place / 3 - gameRandom().range(0, 8), 1, 49);
    rival->currentScore = rival->MaxScore = score;
    rival->leader_vnum = *gameRandom().pick(fighters());
    if (place % 2 == 1) {
        const int guild = gameRandom().range(1, 13);
        rival->GuildName = guildName(guild);
        rival->GuildEmblem = (guild - 1) % 10 + 1;
    }
    return rival;
}

// ---- The player ----

Shared<WorldBossInfo> WorldBossSeason::Info() const {
    auto info = make<WorldBossInfo>(state);
    info->MyRank = Own()->Rank;
    return info;
}

// Behind the known rivals come many others. 0: he has not fought yet.
int WorldBossSeason::RankOf(int64_t score) const {
    if (score == 0) return 0;
    const auto ahead = std::ranges::count_if(rivals, [&](auto& rival) { return rival->currentScore > score; });
    const int rank = static_cast<int>(ahead) + 1;
    if (rank <= rivalCount) return rank;
    const double missing = 1 - static_cast<double>(score) / static_cast<double>(rivals.back()->currentScore);
    return rank + static_cast<int>(missing * (playerCount - rank));
}

WorldBossSeason::Row WorldBossSeason::Own() const {
    const UserInfo& user = *player.userinfo;
    auto own = make<WorldBossRankInfo>();
    own->pzguid = user.pzguid;
    own->userName = user.username;
    own->userLevel = user.level;
    if (user.guildId != 0) own->GuildName = user.guildName.value_or("");
    own->GuildEmblem = user.guildEmblem;
    const auto leader = player.charInfo ? player.charInfo->valueOr(user.leaderHeroID, nullptr) : nullptr;
    own->leader_vnum = leader ? leader->vnum : 0;
    own->currentScore = own->MaxScore = state.MyScore;
    own->Rank = RankOf(state.MyScore);
    own->Rank_percent = own->Rank / playerCount * 100;
    return own;
}

WorldBossSeason::Row WorldBossSeason::OwnBefore() const {
    auto own = Own();
    if (!hasPast) {
        own->Rank = 0;
        own->Rank_percent = 0;
        own->currentScore = own->MaxScore = 0;
        return own;
    }
    own->Rank = lastRank;
    own->Rank_percent = lastPercent;
    own->currentScore = lastScore;
    return own;
}

bool WorldBossSeason::HasEntries() const { return state.EnterCount < Constants::WORLDBOSS_ENTER_MAXKEY; }

void WorldBossSeason::Enter() {
    state.EnterCount++;
    isFighting = true;
}

void WorldBossSeason::Leave(int64_t score) {
    if (std::exchange(isFighting, false)) state.MyScore += std::max<int64_t>(0, score);
}

OrderedMap<int64_t, int64_t> WorldBossSeason::Missing() const {
    OrderedMap<int64_t, int64_t> missing;
    const int own = RankOf(state.MyScore);
    for (int rank = 1; rank <= (own == 0 ? 10 : std::min(10, own - 1)); rank++)
        missing.set(rank, rivals[static_cast<size_t>(rank - 1)]->currentScore - state.MyScore);
    return missing;
}

bool WorldBossSeason::TakeReward() {
    const auto rewards = GameDataTable::Instance().GetWorldBossRewardArr();
    const auto earned = std::ranges::find_if(rewards, [](auto& row) {
        return row->RankMin != 0 ? row->RankMin <= lastRank && lastRank <= row->RankMax
                                 : lastPercent <= row->PercentMax;
    });
    if (state.bReward || earned == rewards.end()) return false;
    state.bReward = true;
    std::vector<Shared<RewardInfo>> gifts;
    const CWorldBossReward& row = **earned;
    auto add = [&](REWARD_TYPE type, const std::string& kind, const std::string& value) {
        if (type == REWARD_TYPE::NONE) return;
        const bool isAmount = kind.empty();
        gifts.push_back(make<RewardInfo>(RewardInfo{type, isAmount ? value : kind, isAmount ? "" : value}));
    };
    add(row.Reward_0_Type1, row.Reward_0_Type2, row.Reward_0_Value);
    add(row.Reward_1_Type1, row.Reward_1_Type2, row.Reward_1_Value);
    add(row.Reward_2_Type1, row.Reward_2_Type2, row.Reward_2_Value);
    const auto mail = UserDataManagerStandalone::CreateMail("Text_WorldBoss_RewardMail", "", gifts);
    mail->sender_nickname = "Text_StageName_WorldBoss_1";
    player.mailInfos->set(mail->id, mail);
    return true;
}

// ---- Rankings ----

void WorldBossSeason::Place(std::vector<Row>& rows) const {
    std::ranges::stable_sort(rows, std::greater(), &WorldBossRankInfo::currentScore);
    for (int rank = 1; auto& row : rows) {
        row->Rank = rank++;
        row->Rank_percent = row->Rank / playerCount * 100;
    }
}

static std::vector<WorldBossSeason::Row> copiesOf(const std::vector<WorldBossSeason::Row>& rows) {
    std::vector<WorldBossSeason::Row> copies;
    for (auto& row : rows) copies.push_back(make<WorldBossRankInfo>(*row));
    return copies;
}

std::vector<WorldBossSeason::Row> WorldBossSeason::Ranking() const {
    auto rows = copiesOf(rivals);
    if (const auto own = Own(); own->Rank > 0 && own->Rank <= rivalCount + 1) rows.push_back(own);
    Place(rows);
    return rows;
}
std::vector<WorldBossSeason::Row> WorldBossSeason::RankingBefore() const {
    auto rows = copiesOf(rivalsBefore);
    Place(rows);
    return rows;
}

std::vector<WorldBossSeason::Row> WorldBossSeason::RankingOf(
    const std::vector<Shared<FriendInformation>>& players) const {
    std::vector<Row> rows{Own()};
    for (auto& other : players) {
        if (!other || other->pzguid == player.userinfo->pzguid) continue;
        Random luck(static_cast<uint64_t>(other->pzguid)); // the same score each time
        auto row = make<WorldBossRankInfo>();
        row->pzguid = other->pzguid;
        row->userName = other->name;
        row->userLevel = other->level;
        row->leader_vnum = other->leaderInfo ? other->leaderInfo->vnum : 0;
        row->currentScore = row->MaxScore = firstScore + 1'000 * luck.range(-900, 90);
        rows.push_back(row);
    }
    Place(rows);
    return rows;
}

// ---- Parties ----

const WorldBossSeason::Decks& WorldBossSeason::DecksOf(int64_t account) {
    if (const auto known = decks.find(account); known != decks.end()) return known->second;
    int first = 0; // the leader whom the rankings show
    for (auto* rows : {&rivals, &rivalsBefore})
        for (auto& row : *rows)
            if (row->pzguid == account && first == 0) first = static_cast<int>(row->leader_vnum);
    if (player.friendInfos && first == 0)
        if (const auto known = player.friendInfos->valueOr(account, nullptr); known && known->leaderInfo)
            first = known->leaderInfo->vnum;

    std::vector<int> kinds;
    for (int kind : fighters())
        if (kind != first) kinds.push_back(kind);
    gameRandom().shuffle(kinds);
    if (first != 0) kinds.insert(kinds.begin(), first);

    Decks made{.heroes = make<OrderedMap<int64_t, Shared<CharacterInformation>>>()};
    const auto items = make<OrderedMap<int64_t, Shared<NewItemInformation>>>();
    for (size_t next = 0; made.parties.size() < Constants::WORLDBOSS_MAXPARTY;) {
        auto party = make<Party>();
        party->leader = 0;
        for (int slot = 0; slot < 6 && next < kinds.size(); slot++) {
            const auto hero = player.CreateCharacter(kinds[next++], 6, 40);
            int type = static_cast<int>(ITEM_TYPE::SWORD);
            for (int64_t* place : hero->itemSlots()) {
                const auto item =
                    UserDataManagerStandalone::CreateItemNew(ITEM_SET::SetATK, static_cast<ITEM_TYPE>(type++),
                                                             ITEM_GRADE::HEROIC, 4, 10);
                item->equip_char_id = hero->id;
                *place = item->id;
                items->set(item->id, item);
            }
            hero->ITEMS = items;
            made.heroes->set(hero->id, hero);
            party->Set(slot, hero->id);
        }
        made.parties.push_back(party);
    }
    return decks[account] = made;
}

} // namespace game
