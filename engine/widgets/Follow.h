#pragma once

#include <vector>

#include "engine/core/Object.h"

namespace engine {

// Keeps its widget over an object of the world, as the main camera shows it: a name over a head, a mark on a map. While
// the target is hidden, destroyed or behind the camera, the widget is moved off the screen.
class Follow : public Component {
public:
    Ref<Object> target;
    float height = 0; // above the target's place, in metres
    bool evenHidden = false; // stays over a hidden target, too

    bool isOnScreen() const { return onScreen; }

    void onEnabled() override;
    void onDisabled() override;

    static void placeAll(); // before each picture, when cameras and targets stand still

private:
    bool place();
    bool onScreen = false;
    static inline std::vector<Follow*> active;
};

} // namespace engine
