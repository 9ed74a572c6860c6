#pragma once

#include <string>

#include "client/model/Money.h"

namespace game {

struct BuyGoodsInfo;
struct CProductData;

// Rules for what the player may see and buy, used by all shops and offers.

const BuyGoodsInfo* purchasesOf(PRODUCT_TYPE type); // null: the server has sent nothing about this product
int purchaseCount(PRODUCT_TYPE type);
bool isBlocked(PRODUCT_TYPE type); // whether the server refuses to sell it now
bool isOnSale(const CProductData& product); // whether it is sold today, by date and weekday
Price nextPrice(const CProductData& product);
Price nextPrice(PRODUCT_TYPE type); // throws if the table has no such product

bool isListed(const CProductData& product);
// Returns why a product is not offered to the player now: a text or the key of a text. Empty: it is offered.
std::string whyNotOffered(const CProductData& product);
// The last check before a purchase. Returns why the player can't buy the product: his level is too low, or he lacks
// money or room for it. Empty: he can buy it. Hero slots are not checked here: see needsHeroPlace.
std::string whyNotBuy(const CProductData& product);
bool needsHeroPlace(PRODUCT_TYPE type); // whether the product is a hero, who needs a free slot

// Returns the question before more entries to a dungeon are bought: "No entries left today. Buy 10 more for 300
// crystals?" Its first sentence is `why`, a text or the key of one.
std::string entriesQuestion(PRODUCT_TYPE entries, const std::string& why);

} // namespace game
