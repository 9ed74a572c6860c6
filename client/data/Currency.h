#pragma once

#include <limits>
#include <string>

#include "client/Game.h"
#include "client/data/RewardKind.h"
#include "engine/base/DateTime.h"
#include "engine/base/Registered.h"

namespace game {

struct RewardInfo;
struct RewardInformation;
class UserDataManager;
class UserInfo;

// How a currency refills by itself: the player gets one unit after each wait, as long as he has less than `upTo`
// returns. Currencies without `upTo` do not refill.
struct Refill {
    double seconds = 0; // length of a wait
    int (*upTo)(const UserInfo& user) = nullptr;
    // The time of the last unit. Null for currencies that features add: UserInfo::currencyUpdateTS has their times.
    DateTime UserInfo::* since = nullptr;
};

// The properties of a currency. Its texts are TextCommonEtc_NAME and, for its description, TextCommonEtc_NAME_Content.
struct CurrencyRow {
    std::string name; // in tables, mails and server answers: a member of REWARD_TYPE
    std::string price; // its name in the prices of products, a member of PRICE_TYPE; empty: `name`
    RewardText icon; // texture for rewards, such as "etc/gold_icon"
    RewardText picture; // larger picture for lists of rewards, see RewardKind; empty: `icon`
    std::string sprite; // icon for prices and counters, in the theme's atlas; may be empty
    bool hasGrades = false; // value0 of a reward is a grade, and value1 the amount
    int most = std::numeric_limits<int>::max(); // highest total that a player can reach by rewards
    std::string tooFew; // text for a player who cannot pay; empty: a general text
    std::string tooMuch; // text for a reward that does not fit; empty: a general text
    Refill refill;

    // Where the player's total is stored, and the amount in a RewardInformation. Both are null for currencies that
    // features add: UserInfo::currencies and RewardInformation::CURRENCY store their totals and amounts by name.
    int* (*total)(const UserDataManager& player, int grade) = nullptr; // returns null if the total is not known yet
    int RewardInformation::* reward = nullptr;
};

// Something that the player owns an amount of: gold, keys, scrolls, gems. A feature adds a currency in its source:
//
//     static const Currency shards({.name = "MOON_SHARD", .icon = "etc/event_item_00", .most = 500});
//
// Tables, mails and shops can then use the currency's name. Each currency is also a RewardKind, so all screens with
// rewards can show it. The functions in client/model/Money.h count, give and take currencies.
struct Currency : CurrencyRow, Registered<Currency> {
    explicit Currency(CurrencyRow row);

    RewardKind kind;
    REWARD_TYPE type;
    PRICE_TYPE priceType;

    std::string text(int grade = 0) const; // name in the player's language

    static const Currency* of(REWARD_TYPE type); // null if the reward is no currency, such as HERO
    static const Currency* named(std::string_view name); // by `name` or `price`, in any letter case; null: unknown
};

} // namespace game
