#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// The pages of one topic of help; called like the toggle that opens it.
class HelpPage : public Component {
public:
    std::vector<Ref<Object>> pages;
};

} // namespace game
