#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// The pages of a help topic. Its object has the name of the toggle that opens the topic.
class HelpPage : public Component {
public:
    std::vector<Ref<Object>> pages;
};

} // namespace game
