#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/base/Vector.h"
#include "engine/core/Component.h"

namespace game {

class PlayerController;

void layWay(Object& way, Vector3 from, Vector3 to); // arrows on the ground

// While a hero is in trouble, shows who strikes him: a red ring that beats under each of these foes, and a thin way from there
// to the hero. Otherwise the ground stays calm.
class AssailantMarks final : public Component {
public:
    Ref<Object> ring, way; // templates

    void onFrame() override;

private:
    struct Mark {
        Ref<PlayerController> foe, hero;
        Ref<Object> ring, way;
        float shown = 0; // 0 to 1
        bool isWanted = false;
    };
    void Want(PlayerController& foe, PlayerController& hero);
    static void Place(const Mark& mark);

    std::vector<Mark> marks;
};

} // namespace game
