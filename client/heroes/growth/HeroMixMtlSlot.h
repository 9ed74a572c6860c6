#pragma once

#include <vector>

#include "client/data/Mixing.h"
#include "engine/core/Component.h"

namespace engine {
class Stars;
class TextureWidget;
} // namespace engine

namespace game {

class CharacterInformation;
class HeroSlot;

// A slot for one material of a recipe. It shows which hero is required, or the one whom the player has chosen.
class HeroMixMtlSlot : public Component {
public:
    // Set by the template.
    Ref<HeroSlot> heroSlot;
    // kindObj is shown if the recipe accepts all forms of one hero, allObj if it names no hero.
    Ref<Object> kindObj, allObj;
    Ref<TextureWidget> kindObjTexture;
    Ref<Stars> starSprite;
    Ref<Object> injectEffectObj; // plays when a hero is chosen

    void Initialize(const CHeroMixMaterial* material); // null: the recipe needs no further material
    void SetMaterial(const Shared<CharacterInformation>& charInfo); // null shows the requirement again
    void SetStarMarker(int star);
    std::vector<Shared<CharacterInformation>> GetVaildMtlSlot(
        const std::vector<Shared<CharacterInformation>>& charInfos) const;
    bool MATCH(const Shared<CharacterInformation>& ci);
    void OnSpecialToolTip();

    bool Empty() const { return !charInfo; }
    bool DISABLED() const { return !material; }
    Shared<CharacterInformation> charInfo;
    CHeroMixMaterial::MATCH_INFO matchInfo; // result of the last MATCH

    void onLateFrame() override;

private:
    std::optional<CHeroMixMaterial> material;
};

} // namespace game
