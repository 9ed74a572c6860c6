#pragma once

#include <string>

#include "client/Game.h"
#include "engine/core/Reference.h"

namespace engine {
class Texture;
}

namespace game {

// Faces of heroes and icons of items for the slots of all lists. They lie in bundles that are always open, so a look-up
// returns at once and the requests before it have nothing to load.
class LoadFaceIcons {
public:
    void RequestHeroFace(const std::string& path) {}
    void RequestIcon(const std::string& path) {}
    bool IsCompleteLoadings() const { return true; }
    void ClearAll() {}

    Ref<Texture> GetFace(const std::string& name) const; // null if there is no such picture
    Ref<Texture> GetIcon(const std::string& name) const;
};

} // namespace game
