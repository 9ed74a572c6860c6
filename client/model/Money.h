#pragma once

#include <string>
#include <vector>

#include "client/Hook.h"
#include "client/data/Currency.h"
#include "engine/base/DateTime.h"
#include "engine/core/Task.h"

// Counts, takes and gives what the player owns. Screens, the server client and the emulation all use these functions:
//
//     const Price price = {{REWARD_TYPE::CASH, 300}};
//     if (!canPay(player, price)) ...            // whyNotPay() returns the text that tells why
//     if (!pay(player, price)) co_return ...;    // in the emulation: takes the whole price, or nothing
//
namespace game {

// A part of a price. Gems have a grade, from 1.
struct Cost {
    REWARD_TYPE currency = REWARD_TYPE::NONE;
    int amount = 0;
    int grade = 0;
};
using Price = std::vector<Cost>; // the player pays all parts; empty: free

// Returns the price for a currency that a table names: a member of REWARD_TYPE, PRICE_TYPE or a similar enumeration.
// "NONE" is free, and "all_soulstone" means `amount` soul stones of each kind. Throws for an unknown name.
Price priceOf(std::string_view currency, int amount);
template <NamedEnum T>
Price priceOf(T currency, int amount) {
    return priceOf(enumText(currency), amount);
}

int owned(const UserDataManager& player, REWARD_TYPE currency, int grade = 0);
std::string whyNotPay(const UserDataManager& player, const Price& price);
bool canPay(const UserDataManager& player, const Price& price);
bool pay(UserDataManager& player, const Price& price); // returns false and takes nothing if the player cannot pay

// ---- Receiving ----

// Adds an amount, but not beyond the maximum that the player can carry.
void give(UserDataManager& player, REWARD_TYPE currency, int64_t amount, int grade = 0);
// Returns why the player cannot carry this amount, or an empty text if he can.
std::string whyNotCarry(const UserDataManager& player, REWARD_TYPE currency, int64_t amount);
// Returns why the player cannot collect all rewards of a mail or quest, or an empty text if he can.
std::string whyNotCarry(const UserDataManager& player, const std::vector<RewardInfo>& rewards);

// Adds all rewards except experience to the player's data, up to the maximum that he can carry.
void giveReward(UserDataManager& player, RewardInformation& reward);
// Adds rewards that the server has sent. They can exceed the maximum.
void receiveReward(UserDataManager& player, RewardInformation& reward);
// Adds an amount to `reward`. The player's data does not change.
void addTo(RewardInformation& reward, REWARD_TYPE currency, int amount, int grade = 0);

// ---- Refilling ----

// A currency that refills while the player waits, such as keys. Its limit and times are in Currency::refill.
struct Purse {
    const UserDataManager& player;
    const Currency& currency;

    int& amount() const;
    int most() const; // maximum for refilling; rewards can bring more
    DateTime& since() const; // when the last unit was refilled
    DateTime next() const { return since().addSeconds(currency.refill.seconds); }
    bool isFull() const { return amount() >= most(); }
};
Purse purseOf(const UserDataManager& player, std::string_view currency); // throws if the currency does not refill
std::vector<Purse> allPurses(const UserDataManager& player); // empty before the login

// ---- Purchases ----

// Takes the price, runs `request`, and gives the price back if `request` returns false. Use this for requests whose
// answers do not contain the player's new totals.
//
//     const bool done = co_await payAndAsk(player, {{REWARD_TYPE::FRIENDSHIP, 300}}, Summon(type));
Running<bool> payAndAsk(UserDataManager& player, Price price, Task<bool> request);

// Call this after each purchase: it updates limits, mails (packages arrive by mail), the bar at the top and badges.
Running<> afterPurchase(UserDataManager& player);
inline Hook<void()> refreshLobby; // called by afterPurchase(); the lobby updates its top bar and its badges

} // namespace game
