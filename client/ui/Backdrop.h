#pragma once

#include <string_view>

#include "client/ui/FullScreen.h"
#include "engine/core/Object.h"
#include "engine/core/Scene.h"

namespace game {

// A place of the world behind a screen: it is made when the screen is shown or prepared, 2000 metres or more to the right,
// and the cameras of what lies behind draw nothing meanwhile. Each place stands on a spot of its own, so components in it
// count from the place and not from the world. A FreeView on the same object follows its camera.
class Backdrop : public FullScreen, public Preparable {
public:
    Ref<Object> place; // template, with a camera
    Object* Place() const { return shown.get(); }
    void Centre(std::string_view part); // the FreeView keeps this part of the place in the middle of what is free

    bool prepare() override;
    void onEnabled() override;
    void onDisabled() override;
    void onDestroyed() override;

private:
    void make();
    Ref<Object> shown;
};

} // namespace game
