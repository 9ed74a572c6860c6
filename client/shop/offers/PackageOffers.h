#pragma once

#include <vector>

#include "client/Game.h"
#include "client/data/Row.h"
#include "client/data/Shop.h"
#include "engine/core/Object.h"

namespace game {

ENUM(PackageOffer, Starter, Season3, Event, EventThree, Equipment, Sequential, Costume, Attendance);

// A pop-up with packages that opens by itself, once a day. PackageOffers.cpp has a table of all offers.
struct OfferRow {
    PackageOffer offer;
    const char* panel; // name of the pop-up's template
    const char* shownKey; // key of the setting that stores when the offer was last shown
    std::vector<PRODUCT_TYPE> products;
    enum Kind { One, AllTogether, InTurn } kind; // InTurn: each package is offered once the previous one was bought
    const char* picture;      // name of the file; {0} is the last digit of the product's name
    const char* closeWarning; // question before the offer closes; null: it closes at once
    const char* buyQuestion;  // question before a purchase; null: buys at once
    bool tellsSuccess;
    bool marksShown = true; // whether closing the offer marks it as shown today
};
const OfferRow& offerRow(PackageOffer offer);

bool wasShownToday(PackageOffer offer);
void markShown(PackageOffer offer);
Rows<CProductData> productsOf(PackageOffer offer); // the packages to be offered now; may be empty
bool followsAnother(PRODUCT_TYPE package); // whether another package must be bought first

Object* openOffer(PackageOffer offer); // null: there is nothing to offer, or it was shown today
Object* openAttendanceOffer(PRODUCT_TYPE type); // null: the package is not on sale

} // namespace game
