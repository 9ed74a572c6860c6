#pragma once

#include "client/lobby/LobbyPlace.h"

namespace game {

// The tower in the scene. Its wall repeats itself every two floors, so that there can be any number of floors.
class TowerView : public LobbyPlace {
public:
    Ref<Object> stairs; // moves up and down with all doors; its origin is the foot of the first floor
    Ref<Object> door; // hidden; copied for each floor, with the light that shines out of it
    Ref<Object> wall;
    Ref<Object> far; // the mountains, which move less than the tower
    // floorHeight and radius in metres, angle in degrees. Doors stand alternately left and right, turned by `angle`.
    float floorHeight = 2.05f, radius = 2.25f, angle = 24;

    Object& AddDoor(int floor); // from 1
    static bool IsLeft(int floor) { return floor % 2 == 1; }

    void onLateFrame() override;
};

} // namespace game
