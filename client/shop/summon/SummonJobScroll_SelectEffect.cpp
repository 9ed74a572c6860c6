#include "client/shop/summon/SummonJobScroll_SelectEffect.h"

#include "engine/widgets/Tween.h"

namespace game {

void SummonJobScroll_SelectEffect::Initialize() {
    if (!Tween) Tween = object().component<engine::Tween>();
    object().hide();
}
void SummonJobScroll_SelectEffect::Play() {
    object().show();
    restartTweens(object());
}
void SummonJobScroll_SelectEffect::Stop() { object().hide(); }

REGISTER(SummonJobScroll_SelectEffect, Component) { FIELDS(Tween); }

} // namespace game
