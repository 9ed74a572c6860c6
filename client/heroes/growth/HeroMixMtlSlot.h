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

// A place for a material of a recipe: shows what is required, or the hero who is put in.
class HeroMixMtlSlot : public Component {
public:
    // Set by the template.
    Ref<HeroSlot> heroSlot;
    Ref<Object> kindObj, allObj; // a kind, or any hero, is required
    Ref<TextureWidget> kindObjTexture;
    Ref<Stars> starSprite;
    Ref<Object> injectEffectObj; // begins anew when a hero is put in

    void Initialize(const CHeroMixMaterial* material); // null: the recipe needs fewer materials
    void SetMaterial(const Shared<CharacterInformation>& charInfo); // null shows the requirement again
    void SetStarMarker(int star);
    std::vector<Shared<CharacterInformation>> GetVaildMtlSlot(
        const std::vector<Shared<CharacterInformation>>& charInfos) const;
    bool MATCH(const Shared<CharacterInformation>& ci);
    void OnSpecialToolTip();

    bool Empty() const { return !charInfo; }
    bool DISABLED() const { return !material; }
    Shared<CharacterInformation> charInfo;
    CHeroMixMaterial::MATCH_INFO matchInfo; // of the last MATCH

    void onLateFrame() override;

private:
    std::optional<CHeroMixMaterial> material;
};

} // namespace game
