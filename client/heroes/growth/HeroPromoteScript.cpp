#include "client/heroes/growth/HeroPromoteScript.h"

#include "client/heroes/HeroSlot.h"
#include "client/heroes/WorldInventoryScript.h"
#include "engine/core/Object.h"

namespace game {

void HeroPromoteScript::Initialize(const Shared<CharacterInformation>& target) {
    with(targetSlot, [&](HeroSlot& card) { card.Initialize(Shared<BaseInformation>(target)); });
}
void HeroPromoteScript::OnHero(const Shared<CharacterInformation>&) {}
void HeroPromoteScript::OnEnhanceCancel() {}

REGISTER(HeroPromoteScript, Component) {
    FIELDS(invScript, targetSlot, mtlSlot);
    OPERATIONS(OnEnhanceCancel);
}

} // namespace game
