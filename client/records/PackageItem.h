#pragma once

#include "client/Game.h"
#include "client/records/BaseInformation.h"

namespace game {

class GrinderInformation;
class NewItemInformation;
class RuneInformation;
struct ShopPackageItemInformation;

// These turn the content of a store package into a new record that belongs to no player yet. They throw if the package
// names an unknown type or stat.
Shared<NewItemInformation> ToItemInfo(const ShopPackageItemInformation& info);
Shared<RuneInformation> ToRuneInfo(const ShopPackageItemInformation& info);
Shared<GrinderInformation> ToGrinderInfo(const ShopPackageItemInformation& info);

Shared<ShopPackageItemInformation> ToPackage(const NewItemInformation& item);
Shared<ShopPackageItemInformation> ToPackage(const RuneInformation& rune);

} // namespace game
