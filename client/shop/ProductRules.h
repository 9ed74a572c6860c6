#pragma once

#include <string>

#include "client/model/Money.h"

namespace game {

struct BuyGoodsInfo;
struct CProductData;

// What the player may see and buy. All shops and offers ask these functions.

const BuyGoodsInfo* purchasesOf(PRODUCT_TYPE type); // null: never bought, and not limited
int purchaseCount(PRODUCT_TYPE type);
bool isBlocked(PRODUCT_TYPE type); // whether the server refuses to sell it now
bool isOnSale(const CProductData& product); // whether it is sold today, by date and weekday
Price nextPrice(const CProductData& product);
Price nextPrice(PRODUCT_TYPE type); // throws if the table has no such product

bool isListed(const CProductData& product);
// Returns why a product is not sold to the player now, as a text or the key of one. Empty: it is, if he has the money.
std::string whyNotSold(const CProductData& product);
// The last check before the purchase. Returns why the player can't buy: his level, his money, or lack of room.
std::string whyNotBuy(const CProductData& product);
bool needsHeroPlace(PRODUCT_TYPE type);

// Returns the question before more entries to a dungeon are bought: "No entries left today. Buy 10 more for 300
// crystals?" Its first sentence is `why`, a text or the key of one.
std::string entriesQuestion(PRODUCT_TYPE entries, const std::string& why);

} // namespace game
