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

// How a currency refills by itself: the player gets one unit after each interval, up to the limit that `upTo` returns.
// If `upTo` is null, the currency does not refill.
struct Refill {
    double seconds = 0; // length of the interval
    int (*upTo)(const UserInfo& user) = nullptr;
    // When the player last got a unit. Null: UserInfo::currencyUpdateTS contains this time.
    DateTime UserInfo::* since = nullptr;
};

// The properties of a currency. `name` is also part of its text keys, such as TextCommonEtc_GOLD for GOLD.
struct CurrencyRow {
    std::string name; // a member of REWARD_TYPE, such as "GOLD"
    std::string price; // a member of PRICE_TYPE, such as "gold"; empty: `name` is used
    RewardText icon; // texture for rewards, such as "etc/gold_icon"
    RewardText picture; // larger picture for lists of rewards; if empty, `icon` is shown
    std::string sprite; // icon for prices and counters, in the theme's atlas; may be empty
    bool hasGrades = false; // value0 of a reward is a grade, and value1 the amount
    int most = std::numeric_limits<int>::max(); // highest total that a player can reach by rewards
    std::string tooFew; // text for a player who cannot pay; empty: a general text
    std::string tooMuch; // text for a player who would get more than `most`; empty: a general text
    Refill refill;

    // Returns the address of the player's total. Without this function, UserInfo::currencies contains the total.
    int* (*total)(const UserDataManager& player, int grade) = nullptr; // result null: the total is not known yet
    // The member of a server answer that contains the amount. Null: the amount is in RewardInformation::CURRENCY.
    int RewardInformation::* reward = nullptr;
};

// Gold, keys, scrolls and gems are all currencies. A feature can add another currency in its own source file:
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

    static const Currency* of(REWARD_TYPE type); // null for other rewards, for example HERO
    static const Currency* named(std::string_view name); // name of a REWARD_TYPE or PRICE_TYPE; null: unknown
};

} // namespace game
