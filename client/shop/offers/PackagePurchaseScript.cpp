#include "client/shop/offers/PackagePurchaseScript.h"

#include <algorithm>
#include <memory>

#include "client/assets/AssetBundleManager.h"
#include "client/model/Money.h"
#include "client/model/UserDataManager.h"
#include "client/model/UtilTime.h"
#include "client/model/requests/ShopRequests.h"
#include "client/records/ShopRecords.h"
#include "client/shop/ProductRules.h"
#include "client/shop/offers/PackageProductSlot.h"
#include "client/ui/BackBtnComponent.h"
#include "client/ui/MessageBox.h"
#include "client/ui/UILoadManager.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/draw/Texture.h"
#include "engine/draw/WarmUp.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/ReadingTime.h"
#include "engine/widgets/Set.h"

namespace game {

void PackagePurchaseScript::Initialize(const std::vector<CProductData>& products) {
    if (products.empty() || products.size() < ProductSlotList.size()) return log::error("Invalid access");
    for (size_t i = 0; i < ProductSlotList.size(); i++)
        if (ProductSlotList[i]) ProductSlotList[i]->Initialize(products[i]);
    start(InitializeProcess(products[0].productType));
}

Task<> PackagePurchaseScript::InitializeProcess(PRODUCT_TYPE first) {
    {
        BusySign busy;
        Guard shown([this] { setShown(Container, true); });
        co_await ShowPicture(first);
    }
    // The price appears only now. The player gets time to read it, so that a touch meant for something else buys
    // nothing.
    if (auto* time = object().component<ReadingTime>()) time->onEnabled(); // restarts the reading time
    if (offer == PackageOffer::Attendance) ShowDuration(first);
}

Task<> PackagePurchaseScript::ShowPicture(PRODUCT_TYPE first) {
    const std::string number = split(enumText(first), '_').back(); // for example "SEQUENTIAL2" or "2"
    const std::string name = format(offerRow(offer).picture, number.substr(number.size() - 1));
    const auto bytes = co_await AssetBundleManager::Instance().LoadBytesJPG(name);
    if (!bytes || !Image::sizeOf(*bytes)) co_return; // the template's own picture stays
    const auto loaded = std::make_shared<Texture>(name, *bytes);
    co_await until([loaded] { return warmUp(*loaded); });
    if (!BgTexture) co_return;
    picture = loaded;
    BgTexture->texture = *picture;
}

// ---- When an attendance package is sold: "from 3/1, 9 am to 3/8, 11:59 pm" ----

static int hourOfClock(const DateTime& time) { return time.hour() % 12 == 0 ? 12 : time.hour() % 12; }
static std::string halfOfDay(const DateTime& time) {
    return localized(time.hour() < 12 ? "Text_GuerillaOpenCloseAM" : "Text_GuerillaOpenClosePM");
}

void PackagePurchaseScript::ShowDuration(PRODUCT_TYPE package) {
    const auto* sale = user().attendancePackageInformation.find(package);
    if (!sale) return;
    const DateTime &from = (*sale)->opendate, &to = (*sale)->closedate;
    setText(PurchaseDuration,
            localized("Text_DAY_ATTENDANCE_PACKAGE_1", from.month(), from.day(), halfOfDay(from), hourOfClock(from),
                      to.month(), to.day(), halfOfDay(to), hourOfClock(to), to.minute()));
}

// ---- Buying ----

void PackagePurchaseScript::OnBuy(PackageProductSlot* slot) {
    if (!isWorking) start(ProcessBuy(slot->productData));
}

Task<> PackagePurchaseScript::ProcessBuy(CProductData product) {
    const During working(isWorking);
    auto& player = user();
    const OfferRow& row = offerRow(offer);
    if (row.buyQuestion && !co_await MessageBox::Confirm(row.buyQuestion)) co_return;
    std::string why = whyNotPay(player, nextPrice(product));
    {
        BusySign busy;
        if (why.empty() && !co_await player.shop().BuyResource(product.productType)) why = "Text_CrystalShop_BuyFail";
        if (why.empty()) co_await afterPurchase(player);
    }
    if (!why.empty()) {
        co_await MessageBox::Tell(why, "Text_OK", 10001);
        co_return;
    }
    if (row.tellsSuccess) co_await MessageBox::Tell("Text_CrystalShop_BuySuccess", "Text_OK", 10001);
    const auto next = row.kind == OfferRow::InTurn ? productsOf(offer) : Rows<CProductData>();
    if (next.empty()) OnConfirmToClose();
    else Initialize(*next[0]);
}

// ---- Closing ----

void PackagePurchaseScript::OnClose() {
    if (isWorking) return;
    if (offerRow(offer).closeWarning) start(CloseProcess());
    else OnConfirmToClose();
}

Task<> PackagePurchaseScript::CloseProcess() {
    const During working(isWorking);
    const Ref<PackageProductSlot> first = ProductSlotList.empty() ? nullptr : ProductSlotList.front();
    const std::string day = first ? UtilFunctions::NextOpenDay(first->productData) : localized("Text_Tomorrow");
    if (co_await MessageBox::Confirm(localized(offerRow(offer).closeWarning, day))) OnConfirmToClose();
    else with(BackButton, [](BackBtnComponent& back) { back.Again(); });
}

void PackagePurchaseScript::OnConfirmToClose() {
    if (offerRow(offer).marksShown) markShown(offer);
    UILoadManager::Instance().Close(object());
}

REGISTER(PackagePurchaseScript, Component) {
    FIELDS(offer, Container, BgTexture, BackButton, ProductSlotList, PurchaseDuration);
    OVERLOAD(Initialize, void, const CProductData&);
    OVERLOAD(Initialize, void, const std::vector<CProductData>&);
    OPERATIONS(OnBuy, OnClose, OnConfirmToClose);
}

} // namespace game
