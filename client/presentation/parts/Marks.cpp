#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"
#include "engine/draw/Texture.h"

namespace game {

// Components without behaviour, which scenes and templates can contain.
class AssetBundleManager_Cache : public Component {};
class AwakeScript : public Component {};
class Effect_Move_Accelaration : public Component {};
class GueriilaDungeonScript : public Component {};
class LevelTest : public Component {};
class LevelTravel : public Component {};
class SetBackgroundColor : public Component {};
class TransformToClipboard : public Component {};
class UIWorldMap : public Component {};

REGISTER(AssetBundleManager_Cache, Component) {}
REGISTER(AwakeScript, Component) {}
REGISTER(Effect_Move_Accelaration, Component) {}
REGISTER(GueriilaDungeonScript, Component) {}
REGISTER(LevelTest, Component) {}
REGISTER(LevelTravel, Component) {}
REGISTER(SetBackgroundColor, Component) {}
REGISTER(TransformToClipboard, Component) {}
REGISTER(UIWorldMap, Component) {}

// Keeps textures loaded as long as the scene is open.
class ResourceCollector : public Component {
public:
    std::vector<Ref<Texture>> ReferenceTextures;
};

REGISTER(ResourceCollector, Component) { FIELDS(ReferenceTextures); }

// Stores how long the trail of an effect should be. No code reads it.
class Effect_TrailStretchFix : public Component {
public:
    float fixLength = 1;
};

REGISTER(Effect_TrailStretchFix, Component) { FIELDS(fixLength); }

} // namespace game
