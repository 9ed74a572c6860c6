#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Tween;
}

namespace game {

// The light around the chosen job.
class SummonJobScroll_SelectEffect : public Component {
public:
    void Initialize();
    void Play();
    void Stop();

    Ref<engine::Tween> Tween;
};

} // namespace game
