#include <algorithm>
#include <initializer_list>

#include "client/data/GameDataTable.h"
#include "client/data/Grinders.h"
#include "client/data/Heroes.h"
#include "client/data/Items.h"
#include "client/data/Runes.h"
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
    switch (reward) {
        case REWARD_TYPE::HERO: made(info.HERO).push_back(rewardedHero(first)); break;
        case REWARD_TYPE::EXP: info.EXP += first; break;
        case REWARD_TYPE::USER_EXP: info.USER_EXP += first; break;
        default: {
            const RewardKind& kind = RewardKind::of(reward);
            if (kind.amount == RewardAmount::Value1) addTo(info, reward, second, first); // the first value is the grade
            else if (Currency::of(reward)) addTo(info, reward, first);
            else if (kind.give) info.OTHERS.push_back(make<RewardInfo>(RewardInfo{reward, value0, value1}));
        }
    }
}

static int drawn(std::initializer_list<int> weights) { // from 1
    int total = 0, number = 0;
    for (int weight : weights) total += weight;
    int left = gameRandom().range(0, std::max(total, 1));
    for (int weight : weights) {
        number++;
        if (left < weight) return number;
        left -= weight;
    }
    return 1;
}

static Shared<NewItemInformation> itemOf(const std::string& type, int boxId) {
    const auto box = GameDataTable::Instance().GetItemPerData(boxId);
    if (!box) throw MissingKeyError(format("[GiveRewards] There is no item box {0}", boxId));
    const int stars = drawn({box->StarPerVelue1, box->StarPerVelue2, box->StarPerVelue3, box->StarPerVelue4,
                             box->StarPerVelue5, box->StarPerVelue6});
    const int grade =
        drawn({box->NORMALPerValue, box->MAGICPerValue, box->RAREPerValue, box->HEROICPerValue, box->LEGENDPerValue});
    const auto sets = box->GetSets();
    const ITEM_SET* set = gameRandom().pick(sets);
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

static int starsOf(const CHeroData& kind, int stars) { return stars > 0 ? stars : kind.StartStarRate; }

// An invitation brings an ordinary hero of so many stars.
static int invitedHero(int stars) {
    std::vector<int> kinds;
    for (auto& kind : GameDataTable::Instance().GetHeroInfos())
        if (kind->StartStarRate == stars && kind->Job < JOB_TYPE::Boss && kind->Awaken == 0)
            kinds.push_back(kind->vnum);
    const int* vnum = gameRandom().pick(kinds);
    if (!vnum) throw MissingKeyError(format("[GiveRewards] There is no hero with {0} stars", stars));
    return *vnum;
}

Shared<RewardInformation> UserDataManagerStandalone::GiveRewards(const std::vector<RewardInfo>& lines) {
    auto reward = make<RewardInformation>();
    auto addHero = [&](int vnum, int stars) {
        const auto kind = GameDataTable::Instance().GetHeroInfo(vnum);
        if (!kind) throw MissingKeyError(format("[GiveRewards] There is no hero {0}", vnum));
        made(reward->HERO).push_back(CreateCharacter(vnum, starsOf(*kind, stars), 1));
    };
    int64_t lastGrinder = -1;
    if (GrinderInfos)
        for (auto& [id, grinder] : *GrinderInfos) lastGrinder = std::max(lastGrinder, id);
    for (auto& line : lines) {
        const int value0 = toIntOr(line.value0, 0), value1 = toIntOr(line.value1, 0);
        switch (line.reward) {
            case REWARD_TYPE::NONE: break;
            case REWARD_TYPE::HERO: addHero(value0, value1); break;
            case REWARD_TYPE::EVENT_SCROLL:
            case REWARD_TYPE::JOB_SCROLL: addHero(invitedHero(value0), value0); break;
            case REWARD_TYPE::ITEM: made(reward->ITEM).push_back(itemOf(line.value0, value1)); break;
            case REWARD_TYPE::RUNE: made(reward->RUNE).push_back(runeOf(line.value0, value1)); break;
            case REWARD_TYPE::GRINDER: made(reward->GRINDER).push_back(grinderOf(value0, ++lastGrinder)); break;
            case REWARD_TYPE::EXP2X:
                reward->EXP2X = std::max(reward->EXP2X, Now() + userinfo->EXP_REMAIN_TIME()).addMinutes(value0);
                break;
            case REWARD_TYPE::COSTUME:
                made(reward->COSTUME).push_back(make<CostumeInformation>(CostumeInformation{value0}));
                break;
            case REWARD_TYPE::GUILD_POINT: // the answer has the new total
                reward->GUILD_POINT = std::max(reward->GUILD_POINT, userinfo->guildPoint) + value0;
                break;
            case REWARD_TYPE::EVENT_ITEM_00: reward->EVENT_ITEM_00 += value0; break;
            default:
                if (RewardKind::of(line.reward).chooser)
                    throw ArgumentError(format("[GiveRewards] {0} has to be chosen", enumText(line.reward)));
                SetRewardInformation(line.reward, line.value0, line.value1, *reward);
        }
    }
    giveReward(*this, *reward);
    if (reward->USER_EXP > 0) GainUserExp(reward->USER_EXP);
    return reward;
}

// The first value of gems is the index of their grade, from 0.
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
