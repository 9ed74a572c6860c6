#pragma once

#include "client/lobby/LobbyPlace.h"

namespace game {

// The tower in the world. Its wall repeats itself every two floors, so the tower can be as high as it likes.
class TowerView : public LobbyPlace {
public:
    Ref<Object> stairs; // moves up and down with all doors; the first floor lies at its place
    Ref<Object> door; // hidden: a place at the wall, with the light that shines out
    Ref<Object> wall;
    Ref<Object> far; // the mountains: they move less
    float floorHeight = 2.05f, radius = 2.25f, angle = 24; // doors lie to the left and to the right in turn

    Object& AddDoor(int floor); // from 1
    static bool IsLeft(int floor) { return floor % 2 == 1; }

    void onLateFrame() override;
};

} // namespace game
