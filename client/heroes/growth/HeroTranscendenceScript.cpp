#include "client/heroes/growth/HeroTranscendenceScript.h"

#include "client/heroes/HeroSlot.h"
#include "client/heroes/WorldInventoryScript.h"
#include "engine/core/Object.h"

namespace game {

void HeroTranscendenceScript::SetTargetHero(const Shared<CharacterInformation>& target) {
    with(targetSlot, [&](HeroSlot& card) { card.Initialize(Shared<BaseInformation>(target)); });
}
void HeroTranscendenceScript::SetMtlHero(const Shared<CharacterInformation>& mtlInfo) {
    with(mtlSlot, [&](HeroSlot& card) { card.Initialize(Shared<BaseInformation>(mtlInfo)); });
}
std::vector<int64_t> HeroTranscendenceScript::GetCantTransHeroes() const { return {}; }
std::vector<Shared<CharacterInformation>> HeroTranscendenceScript::GetTranscendenceMtl(int64_t) const { return {}; }
bool HeroTranscendenceScript::GetMatchTarget(const Shared<CharacterInformation>&) const { return false; }
bool HeroTranscendenceScript::GetMatchMaterial(const Shared<CharacterInformation>&) const { return false; }

REGISTER(HeroTranscendenceScript, Component) { FIELDS(invScript, targetSlot, mtlSlot); }

} // namespace game
