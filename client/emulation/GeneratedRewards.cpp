#include "client/data/GameDataTable.h"
#include "client/data/Heroes.h"
#include "client/emulation/UserDataManagerStandalone.h"
#include "client/model/Money.h"
#include "client/records/CharacterInformation.h"
#include "client/records/RewardInformation.h"
#include "engine/base/Format.h"
#include "engine/base/Text.h"

namespace game {

static bool isGem(REWARD_TYPE reward) { return REWARD_TYPE::GEM_RED <= reward && reward <= REWARD_TYPE::GEM_RAINBOW; }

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
        default:
            if (isGem(reward)) addTo(info, reward, second, first); // the first value is the grade
            else if (Currency::of(reward)) addTo(info, reward, first);
    }
}

// The first value of gems is the index of their grade, from 0.
void UserDataManagerStandalone::CreateReward(REWARD_TYPE type, int value0, int value1) {
    if (type == REWARD_TYPE::HERO) {
        CreateHero(value0, value1);
    } else if (isGem(type)) {
        if (value0 < 0 || value0 >= 6) throw IndexError(format("There are no gems of grade {0}", value0 + 1));
        give(*this, type, value1, value0 + 1);
    } else if (Currency::of(type)) {
        give(*this, type, value0);
    }
}

} // namespace game
