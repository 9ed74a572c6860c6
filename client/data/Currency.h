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

// How a currency refills by itself: the player gets one after each wait, as long as he has less than a limit.
struct Refill {
    double seconds = 0; // for one; 0: it does not refill
    int (*upTo)(const UserInfo& user) = nullptr;
    DateTime UserInfo::* since = nullptr; // when the last one came; features leave it out, like the total
};

// What the game knows of a currency. Its texts are TextCommonEtc_NAME and TextCommonEtc_NAME_Content.
struct CurrencyRow {
    std::string name;   // as in tables, mails and answers: a member of REWARD_TYPE
    std::string price;  // as in prices of products: a member of PRICE_TYPE; empty: the same name
    RewardText icon;    // of rewards: "etc/gold_icon"
    RewardText picture; // in lists of rewards: see RewardKind; empty: the icon
    std::string sprite; // of prices and counters, in the theme's atlas; may be empty
    bool hasGrades = false; // a reward names a grade before the amount
    int most = std::numeric_limits<int>::max(); // rewards stop here
    std::string tooFew;  // text for a player who cannot pay; empty: a general one
    std::string tooMuch; // text for a reward that does not fit; empty: a general one
    Refill refill;

    // Where the player's data has the total, and a RewardInformation the amount. Features leave both out: theirs are in
    // UserInfo::currencies and RewardInformation::CURRENCY.
    int* (*total)(const UserDataManager& player, int grade) = nullptr; // returns null if it is not known yet
    int RewardInformation::* reward = nullptr;
};

// Something that the player owns an amount of: gold, keys, scrolls, gems. A feature adds its own from its source:
//
//     static const Currency shards({.name = "MOON_SHARD", .icon = "etc/event_item_00", .most = 500});
//
// Tables, mails and shops can name it at once, and it is shown wherever there are rewards: it is a RewardKind as well.
// client/model/Money.h counts, gives and takes currencies.
struct Currency : CurrencyRow, Registered<Currency> {
    explicit Currency(CurrencyRow row);

    RewardKind kind;
    REWARD_TYPE type;
    PRICE_TYPE priceType;

    std::string text(int grade = 0) const; // its name in the player's language

    static const Currency* of(REWARD_TYPE type); // null for heroes, items and the like
    static const Currency* named(std::string_view name); // by one of its two names, in any letter case
};

} // namespace game
