#pragma once

#include <string>

#include "client/Game.h"
#include "engine/core/Reference.h"

namespace engine {
class Texture;
}

namespace game {

// Finds pictures of heroes and icons of items for all lists. Their bundles are always open, so GetFace and GetIcon
// return at once, and the functions for loading them ahead do nothing.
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
