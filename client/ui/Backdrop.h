#pragma once

#include <string_view>

#include "client/ui/FullScreen.h"
#include "engine/core/Object.h"

namespace game {

// A place of the world behind a screen: it is made when the screen is shown, far from everything else, and the cameras of
// what lies behind draw nothing meanwhile. A FreeView on the same object follows its camera.
class Backdrop : public FullScreen {
public:
    Ref<Object> place; // template, with a camera
    Object* Place() const { return shown.get(); }
    void Centre(std::string_view part); // the FreeView keeps this part of the place in the middle of what is free

    void onEnabled() override;
    void onDisabled() override;

private:
    Ref<Object> shown;
};

} // namespace game
