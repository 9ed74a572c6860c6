// The town's buttons for packages with a daily gift: monthly bonuses and attendance packages.
#include "client/data/GameDataTable.h"
#include "client/data/Shop.h"
#include "client/items/RewardPopupScript.h"
#include "client/lobby/AttendancePackageMiddleMenuButton.h"
#include "client/lobby/MiddleMenuScript.h"
#include "client/model/FirstEvenings.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/ShopRequests.h"
#include "client/presentation/UtilScene.h"
#include "client/records/EventRecords.h"
#include "client/records/ShopRecords.h"
#include "client/ui/Screens.h"
#include "client/ui/UtilPanels.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"

namespace game {

using enum PRODUCT_TYPE;

// ---- Monthly bonuses ----

static const DailyBonusInfo* bonusOf(PRODUCT_TYPE type) { // null: not owned, or expired
    const auto* bonus = user().dailyBonusInformation.find(type);
    return bonus && *bonus && !(*bonus)->BONUS_EXPIRED() ? bonus->get() : nullptr;
}

// Returns the bonus to show on a button that two packages share: the first until it is claimed, then the second.
static const DailyBonusInfo* bonusToShow(PRODUCT_TYPE first, PRODUCT_TYPE second) {
    const DailyBonusInfo *firstBonus = bonusOf(first), *secondBonus = bonusOf(second);
    return secondBonus && (!firstBonus || firstBonus->BONUS_RECIEVED()) ? secondBonus : firstBonus;
}

void MiddleMenuScript::ShowBonus(const DailyBonusInfo* bonus, const Ref<Object>& toBuy, const Ref<Object>& toClaim,
                                 const Ref<Object>& received, const Ref<Label>& days) {
    const int level = toBuy == KBPackageObject ? FirstEvenings::keyOffer : FirstEvenings::crystalOffer;
    Show(toBuy, !bonus && FirstEvenings::AreOver(user(), level));
    Show(toClaim, bonus && !bonus->BONUS_RECIEVED());
    Show(received, bonus && bonus->BONUS_RECIEVED());
    if (!bonus) return;
    const std::string left = localized("Text_CashBonusRemainDay", bonus->BONUS_REMAIN_DAY());
    setText(days, left);
    Object* frame = received && received->isActive() ? received->find("Frame") : nullptr;
    if (Label* label = frame ? frame->below<Label>() : nullptr) label->text = left;
}

void MiddleMenuScript::UpdateCashBonusRemainDays() {
    ShowBonus(bonusToShow(MONTHLY, MONTHLY_2), FMPackageObject, FMRemainObject, FMRecievedObject, FMRemainTime);
}
void MiddleMenuScript::UpdateKeyBonusRemainDays() {
    ShowBonus(bonusOf(MONTHLYKEY), KBPackageObject, KBRemainObject, KBRecievedObject, KBRemainTime);
}

static Task<> receive(PRODUCT_TYPE package, std::string text) {
    auto& player = user();
    bool success = false;
    int amount = 0;
    {
        BusySign busy;
        co_await player.shop().GetDailyBonusInfo(package, tiedToTask([&](bool ok, int received) {
                                                     success = ok;
                                                     amount = received;
                                                 }));
    }
    if (success) {
        const DailyBonusInfo* bonus = bonusOf(package);
        const std::string left = bonus ? localized("Text_CashBonusRemainDay", bonus->BONUS_REMAIN_DAY()) : "";
        const REWARD_TYPE kind = package == MONTHLYKEY ? REWARD_TYPE::KEY : REWARD_TYPE::CASH;
        const std::vector<RewardPopupScript::RewardData> gift = {{kind, amount}};
        const Ref<RewardPopupScript> list =
            OpenPopup<RewardPopupScript>("RewardList", localized("Text_Mail_Attendance"), localized(text, amount), left,
                                         gift);
        co_await until([list] { return !list || !list->object().isActive(); });
    }
    BusySign busy;
    co_await player.shop().GetLimitedGoodsInfo();
}

Task<> MiddleMenuScript::FixedMonthlyRecieveProcess(Ref<Component> obj) {
    if (!obj) co_return;
    const DailyBonusInfo* first = bonusOf(MONTHLY);
    const PRODUCT_TYPE package = first && !first->BONUS_RECIEVED() ? MONTHLY : MONTHLY_2;
    co_await obj->start(receive(package, "Text_RecieveCashBonus"));
}
Task<> MiddleMenuScript::FixedMonthlyKeyRecieveProcess(Ref<Component> obj) {
    if (obj) co_await obj->start(receive(MONTHLYKEY, "Text_RecieveKeyBonus"));
}
void MiddleMenuScript::OnFixedMonthlyReceive() { start(FixedMonthlyRecieveProcess(this)); }
void MiddleMenuScript::OnFixedMonthlyKeyReceive() { start(FixedMonthlyKeyRecieveProcess(this)); }

// ---- Attendance packages ----

static Row<CProductData> productOf(PRODUCT_TYPE type) {
    for (auto& product : GameDataTable::Instance().GetProductDatas(SHOP_TYPE::PACKAGE))
        if (product->productType == type) return product;
    return nullptr;
}

bool MiddleMenuScript::RemovePackage(PRODUCT_TYPE type) {
    const auto found = attendancePacakgeButtons.find(type);
    if (found == attendancePacakgeButtons.end()) return false;
    if (found->second) found->second->object().destroy();
    attendancePacakgeButtons.erase(found);
    return true;
}

bool MiddleMenuScript::ShowPackage(PRODUCT_TYPE type, bool purchased) {
    const Row<CProductData> product = productOf(type);
    if (!product) return RemovePackage(type);
    auto& button = attendancePacakgeButtons[type];
    if (button) {
        if (button->IsPurchased() != purchased) button->Initialize(product, purchased);
        return false;
    }
    Object* made = AttendancePackageBase ? UtilFunctions::MakeClone(AttendancePackageBase.get()) : nullptr;
    button = made ? made->component<AttendancePackageMiddleMenuButton>() : nullptr;
    if (!button) return false;
    Show(made, true);
    button->Initialize(product, purchased);
    return true;
}

void MiddleMenuScript::UpdateAttendancePackages() {
    const auto& player = user();
    const DateTime now = UserDataManager::Now();
    bool changed = std::erase_if(attendancePacakgeButtons, [&](auto& entry) {
                       const auto& [type, button] = entry;
                       const bool isOver = !player.attendancePackageInformation.contains(type);
                       if (isOver && button) button->object().destroy();
                       return isOver;
                   }) > 0;
    for (auto& [type, sale] : player.attendancePackageInformation) {
        const auto* owned = player.attendanceProductsInformation.find(type);
        const auto* offer = player.limitedGoodsInformation.find(type);
        if (owned && *owned) {
            const AttendanceProductStatusInfo& status = **owned;
            const int days = static_cast<int>(GameDataTable::Instance().GetAttendancePackageDatas(type).size());
            const bool isReceived = status.last_receive_date.date() == now.date() || days < status.last_receive_level;
            changed |= now < status.bonus_expire && isReceived ? ShowPackage(type, true) : RemovePackage(type);
        } else {
            const bool isBlocked = offer && *offer && !(*offer)->buy_enable;
            const bool isOnSale = sale->opendate <= now && now < sale->closedate &&
                                  FirstEvenings::AreOver(player, FirstEvenings::presenceOffer);
            changed |= isOnSale && !isBlocked ? ShowPackage(type, false) : RemovePackage(type);
        }
    }
    if (changed && AttendancePacakgeGrid) AttendancePacakgeGrid->Reposition();
}

} // namespace game
