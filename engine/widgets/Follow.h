#pragma once

#include <vector>

#include "engine/core/Object.h"

namespace engine {

// Keeps its widget where the main camera shows an object of the world: a name over a head, a mark on a map. While the
// target is hidden, destroyed or behind the camera, the widget is moved off the screen.
class Follow : public Component {
public:
    Ref<Object> target;
    float height = 0; // metres above the target's position
    bool evenHidden = false; // also follows a hidden target

    bool isOnScreen() const { return onScreen; }

    void onEnabled() override;
    void onDisabled() override;

    static void placeAll(); // called once per frame, after cameras and targets have moved

private:
    bool place();
    bool onScreen = false;
    static inline std::vector<Follow*> active;
};

} // namespace engine
