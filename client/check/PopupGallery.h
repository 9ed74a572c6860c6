#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Button;
class Grid;
} // namespace engine

namespace game {

class RewardSlot;

// Shows rewards of all kinds, and opens the pop-ups of the game with made-up data, for the people who draw them.
class PopupGallery : public Component {
public:
    Ref<Grid> grid;
    Ref<RewardSlot> slot; // the source of all slots

    void Initialize();
    void OnOpen(Button* button); // named like the pop-up
    void OnClose();
};

} // namespace game
