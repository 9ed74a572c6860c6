#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Localized;
class Widget;
} // namespace engine

namespace game {

// The title of a group of heroes with the same stars, and the ground below the whole group.
class HeroCatalogueTitleSlot : public Component {
public:
    // Set by the template.
    Ref<Localized> title;
    std::vector<Ref<Object>> stars; // before the title, from left to right
    Ref<Widget> bgWidget;
    int height_padding = 0;

    void Initialize(int star_rate); // 0: heroes of legend
    void SetBGHeight(int height);
};

} // namespace game
