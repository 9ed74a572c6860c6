#include "client/battle_view/UnitMood.h"

#include <algorithm>

#include "client/battle/Battle.h"
#include "client/battle/Units.h"
#include "client/battle/dangers/Sleeper.h"
#include "client/presentation/Actor.h"
#include "engine/core/Time.h"
#include "engine/draw/Graphics.h"
#include "engine/draw/ParticleSystem.h"

namespace game {

// Whether the unit shows moods. Heroes exist before the fight, but show moods only from its start. Monsters that sleep
// from the beginning show them at once.
bool UnitMood::ShowsMoods() {
    constexpr size_t crowd = 6;
    const Battle* battle = Battle::Current();
    if (actor) return true;
    const bool isSleeper = object().component<Sleeper>();
    if (isInCrowd || !battle || !(battle->IsPlaying() || isSleeper) || Graphics::mode() == Graphics::Mode::None)
        return false;
    unit = object().component<PlayerController>();
    isInCrowd = !unit || (object().tag() == names::Monster && !isSleeper && battle->Monsters().size() > crowd);
    if (isInCrowd) return false;
    actor = object().need<Actor>();
    health = unit->characterInfo->HP;
    return true;
}

void UnitMood::BeProud() {
    if (!actor || unit->IsDead()) return;
    actor->Feel(FACE_MOOD::Laughing, 1.6f);
    calmUntil = gameTime() + 1;
}

void UnitMood::Snore(bool on) const {
    const auto* signs = unit->EffectStatus.find(EffectType::Sleep);
    if (!signs || !*signs) return;
    for (auto* particles : (*signs)->allBelow<ParticleSystem>(Hidden::Include)) particles->emits = on;
}

void UnitMood::onFrame() {
    if (!ShowsMoods() || unit->IsDead()) return;
    const auto most = static_cast<float>(std::max(unit->characterInfo->HPMaximum, 1));
    const float change = static_cast<float>(unit->characterInfo->HP - health) / most;
    health = unit->characterInfo->HP;
    const bool isWorried = unit->HPRate() <= little && !Battle::IsDecided();
    const auto* sleeper = object().component<Sleeper>();
    const bool sleeps = unit->IsSleep() || sleeper;
    if (sleeper) Snore(!sleeper->IsStirring());
    actor->mood = sleeper && sleeper->IsStirring() ? FACE_MOOD::Drowsy
                  : sleeps                         ? FACE_MOOD::Content
                  : isWorried                      ? FACE_MOOD::Worried
                                                   : FACE_MOOD::Plain;
    if (sleeps || gameTime() < calmUntil || (change > -hard && change < healing)) return;
    const bool isGlad = change > 0;
    actor->Feel(isGlad ? FACE_MOOD::Content : FACE_MOOD::Startled, isGlad ? 1.2f : 0.6f);
    calmUntil = gameTime() + 1.5f;
}

REGISTER(UnitMood, Component) { FIELDS(hard, healing, little); }

} // namespace game
