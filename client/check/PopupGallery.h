#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Button;
class Grid;
} // namespace engine

namespace game {

class RewardSlot;

// Shows rewards of all kinds, and opens the pop-ups of the game with made-up data, for the artists who draw them.
class PopupGallery : public Component {
public:
    Ref<Grid> grid;
    Ref<RewardSlot> slot; // copied for each reward

    void Initialize();
    void OnOpen(Button* button); // the object of the button is named like the pop-up: "LevelUp"
    void OnClose();
};

} // namespace game
