#pragma once

#include <string>

#include "client/Game.h"
#include "engine/base/Vector.h"
#include "engine/core/Task.h"

namespace game {

// Shows a hero's figure, his animated 3D model, at the position of this object. The player can turn the figure, and it
// cheers when touched.
class HeroFigure : public Component {
public:
    Ref<Object> changeEffect; // an effect that plays when a new figure appears; may be null

    // Shows the hero with this model, or nobody if the name is empty. The old figure stays until the new one has
    // loaded.
    void Show(const std::string& model, float size = 1);
    void Reload();
    void OnDrag(Vector2 delta);
    void OnTouchAnim();

    Object* figure() const { return shown.get(); }

    void onEnabled() override;

private:
    Task<> Load();
    std::string wanted, loaded;
    float size = 1;
    Ref<Object> shown;
    bool isLoading = false;
};

} // namespace game
