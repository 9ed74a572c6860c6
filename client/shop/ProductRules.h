#pragma once

#include <string>

#include "client/model/Money.h"

namespace game {

struct BuyGoodsInfo;
struct CProductData;

// What the player may see and buy. All shops and offers ask here.

const BuyGoodsInfo* purchasesOf(PRODUCT_TYPE type); // null: never bought, and not limited
int purchaseCount(PRODUCT_TYPE type);
bool isBlocked(PRODUCT_TYPE type); // the server sells no more of them now
bool isOnSale(const CProductData& product); // today
Price nextPrice(const CProductData& product);
Price nextPrice(PRODUCT_TYPE type); // throws if the table has no such product

bool isListed(const CProductData& product);
// Why a product can't be bought now, a ready text or a key; empty: it can, if the player has the money.
std::string whyNotSold(const CProductData& product);
// The same at the moment of the purchase, with room and money.
std::string whyNotBuy(const CProductData& product);
bool needsHeroPlace(PRODUCT_TYPE type);

// The question before more entries to a dungeon are bought: "No entries left today. Buy 10 more for 300 crystals?" The first
// sentence is `why`, a text or a key.
std::string entriesQuestion(PRODUCT_TYPE entries, const std::string& why);

} // namespace game
