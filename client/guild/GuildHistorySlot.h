#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Label;
}

namespace game {

struct GuildHistory;

// An entry of the guild's chronicle: what happened, and how long ago.
class GuildHistorySlot : public Component {
public:
    Ref<Label> ActiveLabel, TimeLabel;

    void Initialize(const Shared<GuildHistory>& info);
};

} // namespace game
