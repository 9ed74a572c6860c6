#pragma once

#include <vector>

#include "client/Game.h"
#include "client/data/Row.h"
#include "client/data/Shop.h"
#include "engine/core/Object.h"

namespace game {

ENUM(PackageOffer, Starter, Season3, Event, EventThree, Equipment, Sequential, Costume, Attendance);

// An offer that the shop makes by itself, once a day. The table of all is in PackageOffers.cpp.
struct OfferRow {
    PackageOffer offer;
    const char* panel; // template
    const char* shownKey; // when it was shown last
    std::vector<PRODUCT_TYPE> products;
    enum Kind { One, AllTogether, InTurn } kind; // InTurn: each after the one before it
    const char* picture;      // {0}: the number of the product in its row, or its last part
    const char* closeWarning; // null: it closes at once
    const char* buyQuestion;  // null: it is bought at once
    bool tellsSuccess;
    bool marksShown = true; // when it closes
};
const OfferRow& offerRow(PackageOffer offer);

bool wasShownToday(PackageOffer offer);
void markShown(PackageOffer offer);
Rows<CProductData> productsOf(PackageOffer offer); // to be offered now; empty: nothing
bool followsAnother(PRODUCT_TYPE package); // which opens it

Object* openOffer(PackageOffer offer); // null: nothing is offered, or it was shown today
Object* openAttendanceOffer(PRODUCT_TYPE type); // null: not on sale

} // namespace game
