#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Localized;
class Widget;
} // namespace engine

namespace game {

// The title above the heroes of one rank, in the catalogue and in the costume shop.
class HeroCatalogueTitleSlot : public Component {
public:
    // Set by the template.
    Ref<Localized> title;
    std::vector<Ref<Object>> stars;
    Ref<Widget> bgWidget; // reaches behind the heroes
    int height_padding = 0;

    void Initialize(int star_rate); // 0: heroes with a story of their own
    void SetBGHeight(int height);
};

} // namespace game
