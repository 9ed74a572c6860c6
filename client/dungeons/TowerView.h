#pragma once

#include "client/lobby/LobbyPlace.h"

namespace game {

// The tower in the scene. Its wall repeats itself every two floors, so that there can be any number of floors.
class TowerView : public LobbyPlace {
public:
    Ref<Object> stairs; // the parent of all doors; moves up and down when the player scrolls
    Ref<Object> door; // hidden; copied for each floor, with the light that shines out of it
    Ref<Object> wall;
    Ref<Object> far; // the mountains, which move less than the tower
    // Each floor is `floorHeight` metres high. The doors stand `radius` metres from the tower's axis, alternately
    // `angle` degrees to the left and to the right.
    float floorHeight = 2.05f, radius = 2.25f, angle = 24;

    Object& AddDoor(int floor); // floor 1 is the lowest
    static bool IsLeft(int floor) { return floor % 2 == 1; }

    void onLateFrame() override;
};

} // namespace game
