#include "client/shop/costumes/CostumeShopListSlotScript.h"

#include "client/assets/AssetBundleManager.h"
#include "client/data/GameDataTable.h"
#include "client/data/Shop.h"
#include "engine/core/Object.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"

namespace game {

void CostumeShopListSlotScript::Initialize(int heroVnum) {
    isBase = true;
    orginalvnum = heroVnum;
    data = nullptr;
    Show("Costume_Basic_00", true);
}
void CostumeShopListSlotScript::Initialize(const Row<CShopCostumeData>& costume, bool isOwned) {
    isBase = false;
    data = costume;
    Show(costume->iconName, isOwned);
}
void CostumeShopListSlotScript::Initialize_Sort(int SortType, bool isOwned) {
    isBase = false;
    data = GameDataTable::Instance().GetShopCostumeIconName_Sort(SortType);
    if (data) Show(data->iconName, isOwned);
    setEnabled(buyButton, true); // also if owned: the button opens the list of heroes who can wear this kind
    setShown(NewIcon, data && data->SortType == 1);
}

void CostumeShopListSlotScript::Show(const std::string& icon, bool isOwned) {
    IsHave = isOwned;
    Mark(false);
    setShown(NewIcon, false);
    setEnabled(buyButton, !isOwned);
    setShown(buyLabel, true);
    setText(buyLabel, localized(isOwned ? "Text_Costume_HaveCostume" : "Text_Costume_BuyCostume"));
    setText(goodName, localized("Text_" + icon));
    const std::string picture = "Assets/data/CostumeGoods/" + icon + ".png";
    setTexture(iconTexture, AssetBundleManager::Instance().LoadCommonResource(picture, false));
}

int CostumeShopListSlotScript::HeroVnum() const { return isBase || !data ? orginalvnum : data->HeroVnum; }
int CostumeShopListSlotScript::CostumeID() const { return isBase || !data ? 0 : data->id; }
bool CostumeShopListSlotScript::SELECTMARKER() const { return SelectMarker && SelectMarker->isShown(); }
void CostumeShopListSlotScript::Mark(bool on) { setShown(SelectMarker, on); }

REGISTER(CostumeShopListSlotScript, Component) {
    FIELDS(goodName, iconTexture, buyButton, buyLabel, SelectMarker, NewIcon);
}

} // namespace game
