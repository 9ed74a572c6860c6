#pragma once

#include <string>

namespace engine {
class Sprite;
}

namespace game {

struct CProductData;

// Returns a text of a product. `ending` completes its key: "_Name", "_GiveValueText", "_PackageTitle" or "_Content". In
// the text, {0} is the number of purchases. Empty if the product has no such text.
std::string productText(const CProductData& product, const char* ending);
std::string productIcon(const CProductData& product); // name of a sprite in the atlas of rewards

} // namespace game
