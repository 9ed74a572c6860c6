#pragma once

#include <string>

#include "client/Game.h"
#include "engine/base/Vector.h"
#include "engine/core/Task.h"

namespace game {

// A hero as a living figure at the place of its object. The player turns him, and he cheers when he is touched.
class HeroFigure : public Component {
public:
    Ref<Object> changeEffect; // appears with each new figure; may be null

    // By the name of his model; empty: no figure. The old figure stays until the new one has loaded.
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
