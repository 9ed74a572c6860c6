#include "client/model/ReceivedRewards.h"

#include <algorithm>

#include "client/data/Currency.h"
#include "client/records/CharacterInformation.h"
#include "client/records/GrinderInformation.h"
#include "client/records/NewItemInformation.h"
#include "client/records/RewardInformation.h"
#include "client/records/RuneInformation.h"
#include "client/records/ShopRecords.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"

namespace game {
namespace {

using enum REWARD_TYPE;

struct Collector {
    const RewardInformation& answer;
    std::vector<ReceivedReward> all;

    ReceivedReward& add(REWARD_TYPE kind, std::string value0, std::string value1 = "",
                        Shared<BaseInformation> thing = nullptr) {
        all.push_back({{kind, std::move(value0), std::move(value1)}, std::move(thing)});
        return all.back();
    }
    void addAmount(REWARD_TYPE kind, int amount) {
        if (amount > 0) add(kind, std::to_string(amount));
    }
    void addCurrency(const Currency& currency) {
        addAmount(currency.type, currency.reward ? answer.*currency.reward : answer.CURRENCY.valueOr(currency.name, 0));
    }
    void addCurrencies(std::initializer_list<REWARD_TYPE> kinds) {
        for (REWARD_TYPE kind : kinds) addCurrency(*Currency::of(kind));
    }
    template <class T>
    void addThings(const std::optional<std::vector<Shared<T>>>& things, REWARD_TYPE kind, auto nameOf) {
        if (!things) return;
        for (auto& thing : *things) add(kind, nameOf(*thing), "", thing);
    }

    void addSoulStones() {
        if (!answer.SOULSTONE) return;
        for (auto& [name, amount] : *answer.SOULSTONE)
            if (auto kind = tryEnum<REWARD_TYPE>(name)) addAmount(*kind, amount);
            else log::warning("The reward \"{0}\" is unknown", name);
    }
    void addGems() { // "red_3": colour and grade
        if (!answer.GEM) return;
        for (auto& [name, amount] : *answer.GEM) {
            const auto parts = split(name, '_');
            const auto kind = tryEnum<REWARD_TYPE>("GEM_" + parts[0]);
            if (kind && parts.size() == 2) add(*kind, parts[1], std::to_string(amount));
            else log::warning("The reward \"{0}\" is unknown", name);
        }
    }
};

} // namespace

std::vector<ReceivedReward> rewardsIn(const RewardInformation& answer) {
    Collector list{answer};
    if (answer.HERO)
        for (auto& hero : *answer.HERO)
            list.add(HERO, std::to_string(hero->vnum), std::to_string(hero->star_rate), hero);
    list.addThings(answer.ITEM, ITEM, [](auto& item) { return enumText(item.itemType); });
    if (const auto& better = answer.ITEM_UPGRADE_BY_RUNE)
        for (auto& reward : list.all)
            reward.byRune = reward.reward == ITEM && std::ranges::count(*better, reward.thing->id) > 0;
    list.addThings(answer.RUNE, RUNE, [](auto& rune) { return enumText(rune.itemType); });
    list.addCurrencies({KEY});
    if (answer.DUNGEON_COST_BY_RUNE > 0) list.add(KEY, std::to_string(answer.DUNGEON_COST_BY_RUNE)).byRune = true;
    list.addCurrencies({ARENA_KEY, NORMAL_SCROLL, RARE_SCROLL});
    list.addSoulStones();
    list.addGems();
    list.addCurrencies({FRIENDSHIP, HONOR, CASH, GOLDEN_TICKET, SOUL_COIN, GOLD});

    list.addThings(answer.GRINDER, GRINDER, [](auto& stone) { return std::to_string(stone.grinder_id()); });
    if (answer.COSTUME)
        for (auto& costume : *answer.COSTUME) list.add(COSTUME, std::to_string(costume->cnum));
    if (answer.EXP2X > DateTime::min()) list.add(EXP2X, std::to_string(answer.gainedMinutes));
    if (answer.GUILD_POINT > 0) list.add(GUILD_POINT, std::to_string(answer.gainedGuildPoints));
    list.addAmount(EVENT_ITEM_00, answer.EVENT_ITEM_00);
    list.addAmount(USER_EXP, answer.USER_EXP);

    for (const Currency* currency : Currency::all())
        if (std::ranges::count(list.all, currency->type, &ReceivedReward::reward) == 0) list.addCurrency(*currency);
    for (auto& other : answer.OTHERS) list.all.push_back({*other});
    return std::move(list.all);
}

void putFirst(std::vector<ReceivedReward>& rewards, std::initializer_list<REWARD_TYPE> kinds) {
    std::ranges::stable_sort(rewards, {}, [&](auto& reward) { return std::ranges::find(kinds, reward.reward); });
}

} // namespace game
