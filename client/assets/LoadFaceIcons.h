#pragma once

#include <string>

#include "client/Game.h"
#include "engine/core/Reference.h"

namespace engine {
class Texture;
}

namespace game {

// Faces of heroes and icons of things for the slots of all lists. None where there is no such picture.
class LoadFaceIcons {
public:
    Ref<Texture> GetFace(const std::string& name) const;
    Ref<Texture> GetIcon(const std::string& name) const;
};

} // namespace game
