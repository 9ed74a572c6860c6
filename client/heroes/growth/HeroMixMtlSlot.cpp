#include "client/heroes/growth/HeroMixMtlSlot.h"

#include "client/assets/AssetBundleManager.h"
#include "client/heroes/HeroSlot.h"
#include "client/records/CharacterInformation.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Format.h"
#include "engine/core/Object.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Stars.h"

namespace game {

using enum CHeroMixMaterial::HeroType;

void HeroMixMtlSlot::Initialize(const CHeroMixMaterial* wanted) {
    const std::optional<CHeroMixMaterial> next = wanted ? std::optional(*wanted) : std::nullopt;
    material = next;
    charInfo = nullptr;
    matchInfo = {};
    setShown(heroSlot, false);
    for (auto& part : {kindObj, allObj}) setShown(part, false);
    setShown(starSprite, false);
    if (!material) return;
    if (material->type == ID) {
        setShown(heroSlot, true);
        with(heroSlot,
             [&](HeroSlot& card) { card.Initialize(material->Vnum(), material->LEVEL(), material->star, false); });
        return;
    }
    SetStarMarker(material->star);
    setShown(material->type == KIND ? kindObj : allObj, true);
    if (material->type == KIND)
        setTexture(kindObjTexture, loadAsset<Texture>(format("heromix_{0:D4}", material->Vnum())));
}

void HeroMixMtlSlot::SetStarMarker(int star) {
    with(starSprite, [&](Stars& stars) {
        stars.object().show();
        stars.count = star;
    });
}

void HeroMixMtlSlot::SetMaterial(const Shared<CharacterInformation>& hero) {
    if (!hero) return Initialize(material ? &*material : nullptr);
    charInfo = hero;
    for (auto& part : {kindObj, allObj}) setShown(part, false);
    setShown(starSprite, false);
    setShown(heroSlot, true);
    with(heroSlot, [&](HeroSlot& card) { card.Initialize(Shared<BaseInformation>(hero)); });
}

bool HeroMixMtlSlot::MATCH(const Shared<CharacterInformation>& ci) {
    return material && material->MATCH(ci, matchInfo);
}

std::vector<Shared<CharacterInformation>> HeroMixMtlSlot::GetVaildMtlSlot(
    const std::vector<Shared<CharacterInformation>>& charInfos) const {
    std::vector<Shared<CharacterInformation>> heroes;
    for (auto& hero : charInfos) {
        CHeroMixMaterial::MATCH_INFO info;
        if (material && (material->MATCH(hero, info) || info.bMatchBaseVnum)) heroes.push_back(hero);
    }
    return heroes;
}

void HeroMixMtlSlot::OnSpecialToolTip() {
    if (material) UtilFunctions::CreateTooltipBox(transform().position(), localized(material->TextKey()));
}

void HeroMixMtlSlot::onLateFrame() {
    if (heroSlot)
        if (Area* look = heroSlot->object().component<Area>()) look->setAlpha(Empty() ? 0.5f : 1);
}

REGISTER(HeroMixMtlSlot, Component) {
    FIELDS(heroSlot, kindObj, allObj, kindObjTexture, starSprite, injectEffectObj);
    OPERATIONS(OnSpecialToolTip);
}

} // namespace game
