/*
 * Runs an object that gives one modifier to the units with its own tag while they are within its
 * radius. The modifier is made once at the start, and each frame then hands it out or takes it
 * back by distance, until the time or the health runs out.
 */
#include "client/battle/units/AgentController.h"

#include "client/battle/Units.h"
#include "client/battle/statuses/StatModifiers.h"
#include "client/presentation/UtilScene.h"
#include "engine/core/Steps.h"

namespace game {

// The template's local position is added in world axes, so turning the agent turns the copy but
// doesn't shift its offset.
Object& AgentController::Show(const Object& effect) const {
    return clone(effect, transform().position() + effect.transform().localPosition(),
                 transform().rotation() * effect.transform().localRotation());
}

void AgentController::onCreated() { liveInSteps(object()); }
void AgentController::onStarted() {
    // AddModifier and RemoveModifier get this same object each frame. IncreaseRate is read only
    // here, so later changes to it have no effect.
    if (Type == AgentType::BuffDef) modifier = make<Mod_DefPointUp>(IncreaseRate);
    else modifier = make<Mod_AttackPointUp>(IncreaseRate);
    if (!Marker) return;
    Object& marker = Show(*Marker);
    UtilFunctions::SetParent(marker, object());
    marker.broadcast("SetSize", Radius);
}

void AgentController::onFrame() {
    LifeTime -= frameTime();
    if (LifeTime <= 0 || HP < 1) return Terminate();
    const Name message = Type == AgentType::BuffDef ? Name("OnDefenseMode") : Name("OnPowerupMode");
    eachUnit(object().tag(), [&](PlayerController& unit) {
        if (distance(unit.transform().position(), transform().position()) > Radius)
            return unit.RemoveModifier(modifier);
        unit.object().send(message, 0.1f);
        unit.AddModifier(modifier);
    });
}

void AgentController::Terminate() {
    if (ExplosionEffect) Show(*ExplosionEffect);
    object().destroy();
}

REGISTER(AgentController, Component) {
    FIELDS(Type, HP, LifeTime, Radius, IncreaseRate, ExplosionEffect, Marker);
    OPERATIONS(Terminate);
}

} // namespace game
