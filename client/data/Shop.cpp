#include "client/data/Shop.h"

#include "client/data/Tables.h"

namespace game {

// TO BUILD: every function below only says that it is missing.

void GameDataTable::Initialize_ProductDataTable() { throw NotImplementedError("GameDataTable::Initialize_ProductDataTable"); }
void GameDataTable::Initialize_ShopGachaDataTable() { throw NotImplementedError("GameDataTable::Initialize_ShopGachaDataTable"); }
void GameDataTable::Initialize_SlotsDataTable() { throw NotImplementedError("GameDataTable::Initialize_SlotsDataTable"); }
void GameDataTable::Initialize_ShopCostumeDataTable() { throw NotImplementedError("GameDataTable::Initialize_ShopCostumeDataTable"); }
void GameDataTable::Initialize_SoulStoneProductDatas() { throw NotImplementedError("GameDataTable::Initialize_SoulStoneProductDatas"); }
Rows<CProductData> GameDataTable::GetProductDatas(SHOP_TYPE shopType) const { throw NotImplementedError("GameDataTable::GetProductDatas"); }
Rows<CProductData> GameDataTable::FindProductByProductType(PRODUCT_TYPE type) const { throw NotImplementedError("GameDataTable::FindProductByProductType"); }
Rows<CShopGachaData> GameDataTable::GetShopGachaDatas(PRODUCT_TYPE productType) const { throw NotImplementedError("GameDataTable::GetShopGachaDatas"); }
Row<SlotsData> GameDataTable::GetSlotDatas(SLOT_TYPE slotType, int OpenCnt) const { throw NotImplementedError("GameDataTable::GetSlotDatas"); }
Rows<CShopCostumeData> GameDataTable::GetShopCostumeAllDatas() const { throw NotImplementedError("GameDataTable::GetShopCostumeAllDatas"); }
Rows<CShopCostumeData> GameDataTable::GetShopCostumeDatas() const { throw NotImplementedError("GameDataTable::GetShopCostumeDatas"); }
Rows<CShopCostumeData> GameDataTable::GetShopCostumeDatas_Type(const std::string& key) const { throw NotImplementedError("GameDataTable::GetShopCostumeDatas_Type"); }
Row<CShopCostumeData> GameDataTable::GetShopCostumeIconName_Sort(int SortType) const { throw NotImplementedError("GameDataTable::GetShopCostumeIconName_Sort"); }
Row<CShopCostumeData> GameDataTable::GetShopCostumeData(int id) const { throw NotImplementedError("GameDataTable::GetShopCostumeData"); }
std::optional<std::string> GameDataTable::GetShopCostumeIconName(int id) const { throw NotImplementedError("GameDataTable::GetShopCostumeIconName"); }
Rows<CShopCostumeData> GameDataTable::GetHeroVnumCostum(int vnum) const { throw NotImplementedError("GameDataTable::GetHeroVnumCostum"); }
bool GameDataTable::IsSellTime(const Row<CShopCostumeData>& data) const { throw NotImplementedError("GameDataTable::IsSellTime"); }
bool GameDataTable::IsSellTime(int Id) const { throw NotImplementedError("GameDataTable::IsSellTime"); }
Row<CSoulStoneProductData> GameDataTable::GetSoulStoneProductData(int grade) const { throw NotImplementedError("GameDataTable::GetSoulStoneProductData"); }

std::string CProductData::GetKey(int Id, PRODUCT_TYPE ProductType) { throw NotImplementedError("CProductData::GetKey"); }
int CProductData::GetBuyPrice1(int buyCount) const { throw NotImplementedError("CProductData::GetBuyPrice1"); }

} // namespace game
