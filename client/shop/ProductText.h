#pragma once

#include <string>

namespace engine {
class Sprite;
}

namespace game {

struct CProductData;

// The texts of a product by their ending: "_Name", "_GiveValueText", "_PackageTitle", "_Content". {0} is the number of
// purchases. Empty if the product has no such text.
std::string productText(const CProductData& product, const char* ending);
std::string productIcon(const CProductData& product); // in the atlas of rewards

} // namespace game
