#pragma once

#include "client/Game.h"
#include "client/records/BaseInformation.h"

namespace game {

class GrinderInformation;
class NewItemInformation;
class RuneInformation;
struct ShopPackageItemInformation;

// What a package of the store contains, as a new record that belongs to no player yet. Throw for unknown names.
Shared<NewItemInformation> ToItemInfo(const ShopPackageItemInformation& info);
Shared<RuneInformation> ToRuneInfo(const ShopPackageItemInformation& info);
Shared<GrinderInformation> ToGrinderInfo(const ShopPackageItemInformation& info);

// And back, for those who make packages.
Shared<ShopPackageItemInformation> ToPackage(const NewItemInformation& item);
Shared<ShopPackageItemInformation> ToPackage(const RuneInformation& rune);

} // namespace game
