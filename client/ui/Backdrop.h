#pragma once

#include <string_view>

#include "client/ui/FullScreen.h"
#include "engine/core/Object.h"
#include "engine/core/Scene.h"

namespace game {

// The scenery behind a screen, created when the screen is shown or prepared. Its position differs each time, so
// components in it must not use fixed world positions. If this object also has a FreeView, the FreeView uses the camera
// of the scenery.
class Backdrop : public FullScreen, public Preparable {
public:
    Ref<Object> place; // template of the scenery, with a camera
    Object* Place() const { return shown.get(); }
    void Centre(std::string_view part); // centres the picture on the object of this name in the scenery

    bool prepare() override;
    void onEnabled() override;
    void onDisabled() override;
    void onDestroyed() override;

private:
    void make();
    Ref<Object> shown;
};

} // namespace game
