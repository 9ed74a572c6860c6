#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Sprite;
}

namespace game {

class UIWorldBossImmuneInfo : public Component {
public:
    Ref<Sprite> baseSpr; // hidden; icons are copies of it
    std::vector<Ref<Sprite>> immuneList;

    void Init();
    void SetImmune(int flags); // bits of ImmuneType
};

} // namespace game
