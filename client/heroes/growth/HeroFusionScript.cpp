#include "client/heroes/growth/HeroFusionScript.h"

#include "client/heroes/HeroSlot.h"
#include "client/heroes/WorldInventoryScript.h"
#include "engine/core/Object.h"

namespace game {

void HeroFusionScript::Initialize(const Shared<CharacterInformation>& target) {
    with(targetSlot, [&](HeroSlot& card) { card.Initialize(Shared<BaseInformation>(target)); });
}
bool HeroFusionScript::CanAddMaterial(const Shared<CharacterInformation>&, std::string&) const { return false; }
void HeroFusionScript::OnHero(const Shared<CharacterInformation>&) {}
void HeroFusionScript::OnFusionCancel() {}

REGISTER(HeroFusionScript, Component) {
    FIELDS(invScript, targetSlot, mtlSlots);
    OPERATIONS(OnFusionCancel);
}

} // namespace game
