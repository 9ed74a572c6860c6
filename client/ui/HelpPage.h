#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// The pages of a help topic. The object with this component must have the same name as the toggle that opens the topic.
class HelpPage : public Component {
public:
    std::vector<Ref<Object>> pages;
};

} // namespace game
