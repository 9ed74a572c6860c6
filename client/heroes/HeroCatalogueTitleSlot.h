#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Localized;
class Widget;
} // namespace engine

namespace game {

// The title above the heroes with the same number of stars, in the catalogue and in the costume shop.
class HeroCatalogueTitleSlot : public Component {
public:
    // Set by the template.
    Ref<Localized> title;
    std::vector<Ref<Object>> stars;
    Ref<Widget> bgWidget; // background of the title and of the heroes below it
    int height_padding = 0;

    void Initialize(int star_rate); // 0: the title is "Heroes of legend"
    void SetBGHeight(int height);
};

} // namespace game
