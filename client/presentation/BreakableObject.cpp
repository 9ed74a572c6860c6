#include "client/presentation/BreakableObject.h"

#include "client/presentation/ObjectShake.h"
#include "engine/core/Object.h"
#include "engine/core/Time.h"
#include "engine/motion/ClipPlayer.h"

namespace game {

void BreakableObject::ShowWhole(bool on) {
    if (baseObject) baseObject->show(on);
    for (auto& piece : breakingObjects)
        if (piece) piece->show(!on);
    if (nonBreakableObject) nonBreakableObject->show(!on);
}

void BreakableObject::onStarted() {
    animationComponent = object().component<ClipPlayer>();
    objShake = object().component<ObjectShake>();
    ShowWhole(true);
}

void BreakableObject::OnDamage() {
    if (state != OBJECT_STATE::DEFAULT) return;
    if (--hp >= 1) {
        if (objShake) objShake->OnObjectShake("0.2,0.35");
        return;
    }
    state = OBJECT_STATE::BREAKING;
    ShowWhole(false);
    if (animationComponent) animationComponent->play();
}

void BreakableObject::onFrame() {
    if (state == OBJECT_STATE::BREAKING && !(animationComponent && animationComponent->isPlaying())) {
        state = OBJECT_STATE::BROKE_OBJECT_HIDING;
        brokeTime = gameTime();
    }
    if (state != OBJECT_STATE::BROKE_OBJECT_HIDING) return;
    const bool isOver = gameTime() - brokeTime > hidingTime;
    if (isOver) state = OBJECT_STATE::END;
    for (auto& piece : breakingObjects) {
        if (!piece) continue;
        if (isOver) piece->hide();
        else
            piece->transform().setPosition(piece->transform().position() -
                                           Vector3{0, brokeObjectHeight * frameTime() / hidingTime, 0});
    }
}

REGISTER(BreakableObject, Component) {
    FIELDS(baseObject, breakingObjects, nonBreakableObject, brokeObjectHeight, hidingTime, hp);
    OPERATIONS(OnDamage);
}

} // namespace game
