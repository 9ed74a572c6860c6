/*
 * Passes both lookups to the same name search in AssetBundleManager, so faces and icons share one
 * set of names.
 */
#include "client/assets/LoadFaceIcons.h"

#include "client/assets/AssetBundleManager.h"
#include "engine/draw/Texture.h"

namespace game {

Ref<Texture> LoadFaceIcons::GetFace(const std::string& name) const { return AssetBundleManager::GetIcon(name); }
Ref<Texture> LoadFaceIcons::GetIcon(const std::string& name) const { return AssetBundleManager::GetIcon(name); }

} // namespace game
