/*
 * Shows one slot of the store in one of three states: locked, on sale or sold out. Initialize
 * first hides whatever the slot showed before and then hands over to ShowLocked or ShowGoods, and
 * the latter lets ShowContent choose the hero, item, rune or plain icon. The picture of a plain
 * icon may not be loaded yet, so ShowContent only notes its path in pendingIcon, and onFrame asks
 * for it until it arrives. Slots are filled again and again, so each state has to set all the
 * parts that another state may have changed.
 */
#include "client/shop/store/GoodsScript.h"

#include "client/assets/LoadFaceIcons.h"
#include "client/assets/UtilAssets.h"
#include "client/data/GameDataTable.h"
#include "client/data/Heroes.h"
#include "client/data/RewardKind.h"
#include "client/heroes/HeroSlot.h"
#include "client/items/ItemSlot.h"
#include "client/items/RuneSlot.h"
#include "client/model/UserDataManager.h"
#include "client/records/PackageItem.h"
#include "client/records/RewardInfo.h"
#include "client/records/RuneInformation.h"
#include "client/records/ShopRecords.h"
#include "client/shop/ProductRules.h"
#include "client/ui/ShowPrice.h"
#include "engine/base/Text.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/PriceButton.h"
#include "engine/widgets/Set.h"

namespace game {

static Price priceOf(const ShopPackageInformation& package) { return priceOf(package.price_type, package.price); }

// Both info and its package must be present, since they are read without a check.
void GoodsScript::Initialize(const Shared<ShopItemInformation>& info, bool bLockDisable) {
    currentInfo = info;
    // Without this, onFrame could still put the picture of the previous goods into the slot.
    pendingIcon.clear();
    for (auto& part : {heroSlot ? &heroSlot->object() : nullptr, itemSlot ? &itemSlot->object() : nullptr,
                       runeSlot ? &runeSlot->object() : nullptr, icon ? &icon->object() : nullptr,
                       amount ? &amount->object() : nullptr})
        if (part) part->hide();
    setText(goodsName, "");
    if (info->status == PACKAGE_STATUS_TYPE::LOCKED) ShowLocked(bLockDisable);
    else ShowGoods();
}

// bLockDisable is true for a locked slot whose turn has not come: it shows Disable instead of
// Lock, and its button does not react. LockDisable is shown in both cases.
void GoodsScript::ShowLocked(bool bLockDisable) {
    showPrice(unlockPrice, priceOf(*currentInfo->package));
    setShown(unlockPrice, true);
    setShown(SellContainer, false);
    setShown(SoldOut, false);
    setShown(LockDisable, true);
    setShown(Lock, !bLockDisable);
    setShown(Disable, bLockDisable);
    setEnabled(buyButton, !bLockDisable);
}

// Sold out goods keep their picture and name. Only the price gives way to the SoldOut mark, and
// the button is switched off.
void GoodsScript::ShowGoods() {
    const bool isSold = currentInfo->status == PACKAGE_STATUS_TYPE::SOLDOUT;
    for (auto& part : {Lock, LockDisable, Disable}) setShown(part, false);
    setShown(unlockPrice, false);
    setShown(SellContainer, true);
    setEnabled(buyButton, !isSold);
    setShown(SoldOut, isSold);
    setShown(price, !isSold);
    showPrice(price, priceOf(*currentInfo->package));
    ShowContent();
}

void GoodsScript::ShowContent() {
    const ShopPackageInformation& package = *currentInfo->package;
    const auto show = [](auto& slot, const auto& content) {
        with(slot, [&](auto& shown) {
            shown.object().show();
            shown.Initialize(content);
        });
    };
    // Goods without a type leave the slot blank, as Initialize has already hidden the parts and
    // emptied the name.
    if (package.type == REWARD_TYPE::NONE) return;
    const RewardKind& kind = RewardKind::of(package.type);
    switch (kind.popup) {
        case RewardPopup::Hero: {
            const auto hero = GameDataTable::Instance().GetHeroInfo(package.id);
            if (!hero) break; // the hero is newer than this client's tables
            setText(goodsName, localized(hero->NAME()));
            with(heroSlot, [&](HeroSlot& slot) {
                slot.object().show();
                // value1 and value0 are texts. Where one holds no number, 1 and the hero's
                // StartStarRate from the table take its place.
                slot.Initialize(package.id, toIntOr(package.value1, 1), toIntOr(package.value0, hero->StartStarRate),
                                false);
            });
            break;
        }
        case RewardPopup::ItemBox: {
            const auto item = ToItemInfo(*package.info);
            setText(goodsName, item->ITEM_NAME());
            show(itemSlot, Shared<BaseInformation>(item));
            break;
        }
        case RewardPopup::RuneBox: {
            const auto rune = ToRuneInfo(*package.info);
            setText(goodsName, rune->RUNE_NAME());
            show(runeSlot, Shared<BaseInformation>(rune));
            break;
        }
        case RewardPopup::Text:
            setText(goodsName, kind.Name({package.type, "1", "0"}));
            // The path can be empty. Then onFrame has nothing to load, and the amount is hidden
            // too, so that no "x 1" stands without a picture.
            pendingIcon = GameDataTable::Instance().GetRewardIconPath(package.type, "1", "0", false);
            setShown(amount, !pendingIcon.empty());
            setText(amount, "x 1");
            break;
    }
}

void GoodsScript::onFrame() {
    if (pendingIcon.empty() || !icon) return;
    const Ref<Texture> picture = UtilFunctions::GetTextureLoader()->GetIcon(pendingIcon);
    // The picture is not there yet. pendingIcon stays set, so the next frame asks again.
    if (!picture) return;
    pendingIcon.clear();
    icon->texture = picture;
    // The icon has been hidden since Initialize and appears only with its new texture, so the old
    // picture is never seen under the new name.
    icon->object().show();
}

REGISTER(GoodsScript, Component) {
    FIELDS(price, unlockPrice, Lock, LockDisable, Disable, SoldOut, SellContainer, heroSlot, itemSlot, runeSlot, icon,
           amount, goodsName, buyButton);
}

} // namespace game
