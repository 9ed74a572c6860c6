#include <algorithm>
#include <functional>
#include <vector>

#include "client/data/GameDataTable.h"
#include "client/data/Grinders.h"
#include "client/data/Heroes.h"
#include "client/data/Items.h"
#include "client/data/RewardKind.h"
#include "client/data/Runes.h"
#include "client/emulation/MadeReward.h"
#include "client/emulation/UserDataManagerStandalone.h"
#include "client/model/Money.h"
#include "client/records/CharacterInformation.h"
#include "client/records/GrinderInformation.h"
#include "client/records/NewItemInformation.h"
#include "client/records/RewardInfo.h"
#include "client/records/RewardInformation.h"
#include "client/records/RuneInformation.h"
#include "client/records/UserInfo.h"
#include "engine/base/Format.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"

namespace game {

template <class T>
static T& made(std::optional<T>& list) {
    return list ? *list : list.emplace();
}

static Shared<CharacterInformation> rewardedHero(int vnum) {
    auto kind = GameDataTable::Instance().GetHeroInfo(vnum);
    if (!kind) throw MissingKeyError(format("[SetRewardInformation] There is no hero {0}", vnum));
    auto hero = make<CharacterInformation>();
    hero->vnum = kind->vnum;
    return hero;
}

void UserDataManagerStandalone::SetRewardInformation(REWARD_TYPE reward, const std::string& value0,
                                                     const std::string& value1, RewardInformation& info) {
    const int first = toIntOr(value0, 0), second = toIntOr(value1, 0);
    const RewardKind& kind = RewardKind::of(reward);
    if (kind.popup == RewardPopup::Hero) made(info.HERO).push_back(rewardedHero(first));
    else if (kind.counter) info.*kind.counter += first;
    else if (kind.amount == RewardAmount::Value1) addTo(info, reward, second, first); // gems: first is the grade
    else if (Currency::of(reward)) addTo(info, reward, first);
    else if (kind.give) info.OTHERS.push_back(make<RewardInfo>(RewardInfo{reward, value0, value1}));
}

// ---- Rewards that are things, such as heroes, items and runes ----

// Draws a position in the list of weights, counted from 1. The higher its weight, the more likely is a position.
static int drawn(const std::vector<int>& weights) {
    const int* weight = gameRandom().pick(weights, std::identity());
    return weight ? static_cast<int>(weight - weights.data()) + 1 : 1;
}

static Shared<NewItemInformation> itemOf(const std::string& type, int boxId) {
    const auto box = GameDataTable::Instance().GetItemPerData(boxId);
    if (!box) throw MissingKeyError(format("[GiveRewards] There is no item box {0}", boxId));
    const int stars = drawn({box->StarPerVelue1, box->StarPerVelue2, box->StarPerVelue3, box->StarPerVelue4,
                             box->StarPerVelue5, box->StarPerVelue6});
    const int grade =
        drawn({box->NORMALPerValue, box->MAGICPerValue, box->RAREPerValue, box->HEROICPerValue, box->LEGENDPerValue});
    const auto sets = box->GetSets();
    const ITEM_SET* set = gameRandom().pick(sets, [&](ITEM_SET one) { return box->WeightOf(one); });
    return UserDataManagerStandalone::CreateItemNew(set ? *set : ITEM_SET::SetATK, toEnum<ITEM_TYPE>(type),
                                                    static_cast<ITEM_GRADE>(grade), stars, 1);
}

static Shared<RuneInformation> runeOf(const std::string& type, int boxId) {
    const auto box = GameDataTable::Instance().GetRunePerData(boxId);
    if (!box) throw MissingKeyError(format("[GiveRewards] There is no rune box {0}", boxId));
    const int grade =
        drawn({box->NORMALPerValue, box->MAGICPerValue, box->RAREPerValue, box->HEROICPerValue, box->LEGENDPerValue});
    return UserDataManagerStandalone::CreateNewRune(toEnum<RUNE_TYPE>(type), static_cast<RUNE_GRADE>(grade), 1);
}

static Shared<GrinderInformation> grinderOf(int kind, int64_t id) {
    const auto row = GameDataTable::Instance().GetGrinderInfo_Id(kind);
    if (!row) throw MissingKeyError(format("[GiveRewards] There is no whetstone {0}", kind));
    auto grinder = make<GrinderInformation>();
    grinder->id = id;
    grinder->grinderId = kind;
    grinder->set_type = row->setType;
    grinder->grade = row->grade;
    return grinder;
}

static Shared<CharacterInformation> heroOf(const UserDataManagerStandalone& player, int vnum, int stars) {
    const auto kind = GameDataTable::Instance().GetHeroInfo(vnum);
    if (!kind) throw MissingKeyError(format("[GiveRewards] There is no hero {0}", vnum));
    return player.CreateCharacter(vnum, stars > 0 ? stars : kind->StartStarRate, 1);
}

// Draws the hero whom an invitation with this number of stars brings. Bosses, awakened heroes and heroes of legend
// (IS_NAMED) do not come by invitation.
static int invitedHero(int stars) {
    std::vector<int> kinds;
    for (auto& kind : GameDataTable::Instance().GetHeroInfos())
        if (kind->StartStarRate == stars && kind->Job < JOB_TYPE::Boss && kind->Awaken == 0 && !kind->IS_NAMED())
            kinds.push_back(kind->vnum);
    const int* vnum = gameRandom().pick(kinds);
    if (!vnum) throw MissingKeyError(format("[GiveRewards] There is no hero with {0} stars", stars));
    return *vnum;
}

using Player = UserDataManagerStandalone;
using Answer = RewardInformation;

static void makeInvited(Player& player, const RewardInfo& line, Answer& answer) {
    const int stars = toIntOr(line.value0, 0);
    made(answer.HERO).push_back(heroOf(player, invitedHero(stars), stars));
}

static void makeGrinder(Player& player, const RewardInfo& line, Answer& answer) {
    int64_t last = 0; // ids begin with 1, since screens use 0 for "no grinder"
    if (player.GrinderInfos)
        for (auto& [id, grinder] : *player.GrinderInfos) last = std::max(last, id);
    for (auto& grinder : made(answer.GRINDER)) last = std::max(last, grinder->id);
    answer.GRINDER->push_back(grinderOf(toIntOr(line.value0, 0), last + 1));
}

static const MadeReward things[] = {
    {REWARD_TYPE::HERO,
     [](Player& player, const RewardInfo& line, Answer& answer) {
         made(answer.HERO).push_back(heroOf(player, toIntOr(line.value0, 0), toIntOr(line.value1, 0)));
     }},
    {REWARD_TYPE::EVENT_SCROLL, makeInvited},
    {REWARD_TYPE::JOB_SCROLL, makeInvited},
    {REWARD_TYPE::ITEM,
     [](Player&, const RewardInfo& line, Answer& answer) {
         made(answer.ITEM).push_back(itemOf(line.value0, toIntOr(line.value1, 0)));
     }},
    {REWARD_TYPE::RUNE,
     [](Player&, const RewardInfo& line, Answer& answer) {
         made(answer.RUNE).push_back(runeOf(line.value0, toIntOr(line.value1, 0)));
     }},
    {REWARD_TYPE::GRINDER, makeGrinder},
    {REWARD_TYPE::COSTUME,
     [](Player&, const RewardInfo& line, Answer& answer) {
         made(answer.COSTUME).push_back(make<CostumeInformation>(CostumeInformation{toIntOr(line.value0, 0)}));
     }},
    // EXP2X and GUILD_POINT return the player's new value, not the amount that he has gained.
    {REWARD_TYPE::EXP2X,
     [](Player& player, const RewardInfo& line, Answer& answer) {
         const DateTime end = std::max(answer.EXP2X, Player::Now() + player.userinfo->EXP_REMAIN_TIME());
         answer.EXP2X = end.addMinutes(toIntOr(line.value0, 0));
     }},
    {REWARD_TYPE::GUILD_POINT,
     [](Player& player, const RewardInfo& line, Answer& answer) {
         answer.GUILD_POINT = std::max(answer.GUILD_POINT, player.userinfo->guildPoint) + toIntOr(line.value0, 0);
     }},
};

Shared<RewardInformation> UserDataManagerStandalone::GiveRewards(const std::vector<RewardInfo>& lines) {
    auto reward = make<RewardInformation>();
    for (auto& line : lines) {
        const auto& rows = MadeReward::all();
        const auto thing = std::ranges::find(rows, line.reward, [](const MadeReward* one) { return one->type; });
        if (thing != rows.end()) (*thing)->make(*this, line, *reward);
        else if (RewardKind::of(line.reward).chooser)
            throw ArgumentError(format("[GiveRewards] {0} has to be chosen", enumText(line.reward)));
        else SetRewardInformation(line.reward, line.value0, line.value1, *reward);
    }
    giveReward(*this, *reward);
    if (reward->USER_EXP > 0) GainUserExp(reward->USER_EXP);
    return reward;
}

// For gems, `value0` is the grade minus 1, and `value1` the amount.
void UserDataManagerStandalone::CreateReward(REWARD_TYPE type, int value0, int value1) {
    if (type == REWARD_TYPE::HERO) {
        CreateHero(value0, value1);
    } else if (RewardKind::of(type).amount == RewardAmount::Value1) {
        if (value0 < 0 || value0 >= 6) throw IndexError(format("There are no gems of grade {0}", value0 + 1));
        give(*this, type, value1, value0 + 1);
    } else if (Currency::of(type)) {
        give(*this, type, value0);
    }
}

} // namespace game
