#pragma once

#include <string>
#include <vector>

#include "client/Hook.h"
#include "client/data/Currency.h"
#include "engine/base/DateTime.h"
#include "engine/core/Task.h"

// What the player has, pays and receives. Screens, the server client and the emulation all ask here:
//
//     const Price price = {{REWARD_TYPE::CASH, 300}};
//     if (!canPay(player, price)) ...            // whyNotPay() returns the text that tells why
//     if (!pay(player, price)) co_return ...;    // the emulation: takes all of it or nothing
//
namespace game {

// A part of a price. Gems have a grade, from 1.
struct Cost {
    REWARD_TYPE currency = REWARD_TYPE::NONE;
    int amount = 0;
    int grade = 0;
};
using Price = std::vector<Cost>; // all parts are needed; empty: free

// Reads the currency of a table row by name: REWARD_TYPE, PRICE_TYPE and other enumerations with these names. NONE is free,
// "all_soulstone" takes the amount of each kind. Throws for an unknown name.
Price priceOf(std::string_view currency, int amount);
template <NamedEnum T>
Price priceOf(T currency, int amount) {
    return priceOf(enumText(currency), amount);
}

int owned(const UserDataManager& player, REWARD_TYPE currency, int grade = 0);
std::string whyNotPay(const UserDataManager& player, const Price& price); // a text key or a text; empty: the player can
bool canPay(const UserDataManager& player, const Price& price);
bool pay(UserDataManager& player, const Price& price); // returns false and takes nothing if the player cannot pay

// ---- Receiving ----

// Adds an amount, up to the most that the player can carry.
void give(UserDataManager& player, REWARD_TYPE currency, int64_t amount, int grade = 0);
// The text for an amount that does not fit; empty: it does.
std::string whyNotCarry(const UserDataManager& player, REWARD_TYPE currency, int64_t amount);
// The same for everything that a mail or a quest brings. Screens ask before they take a reward.
std::string whyNotCarry(const UserDataManager& player, const std::vector<RewardInfo>& rewards);

// Gives everything in an answer to the player, and marks heroes, items, runes and grinders as new. Player experience is left
// to the request. Amounts end at the most that the player can carry.
void giveReward(UserDataManager& player, RewardInformation& reward);
// The same for an answer of the server, which knows its limits: all of it arrives.
void receiveReward(UserDataManager& player, RewardInformation& reward);
// Adds an amount to an answer.
void addTo(RewardInformation& reward, REWARD_TYPE currency, int amount, int grade = 0);

// ---- Refilling ----

// Keys and tickets that the player gets back by waiting. The rows of the currencies have the limits and times (Refill).
struct Purse {
    const UserDataManager& player;
    const Currency& currency;

    int& amount() const;
    int most() const; // to which it refills; rewards can bring more
    DateTime& since() const; // when the last one came
    DateTime next() const { return since().addSeconds(currency.refill.seconds); }
    bool isFull() const { return amount() >= most(); }
};
Purse purseOf(const UserDataManager& player, std::string_view currency); // throws for one that does not refill
std::vector<Purse> allPurses(const UserDataManager& player); // empty before the login

// ---- Purchases ----

// For prices that the screen takes and the server only confirms. Takes the price at once, so that the player sees it, then
// runs the request, which returns whether it was accepted. After a refusal the price is given back, but not where an answer
// has set a new total meanwhile. All this runs on the player's data and goes on when the screen closes. Returns false
// without a request if the player cannot pay.
//
//     const bool done = co_await payAndAsk(player, {{REWARD_TYPE::FRIENDSHIP, 300}}, Summon(type));
Running<bool> payAndAsk(UserDataManager& player, Price price, Task<bool> request);

// What must follow every purchase: limits, mails (packages arrive by mail), the bar at the top and the badges.
Running<> afterPurchase(UserDataManager& player);
inline Hook<void()> showPurchase; // the lobby refreshes its bar and its badges

} // namespace game
