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
    void OnOpen(Button* button); // opens the pop-up with the name of the button's object, such as "LevelUp"
    void OnClose();
};

} // namespace game
