#pragma once

#include <string>

namespace engine {
class Sprite;
}

namespace game {

struct CProductData;

// Returns a text about a product, or "" if there is none. `ending` selects the text: "_Name", "_GiveValueText",
// "_PackageTitle" or "_Content".
std::string productText(const CProductData& product, const char* ending);
std::string productIcon(const CProductData& product); // name of a sprite in the atlas of rewards

} // namespace game
