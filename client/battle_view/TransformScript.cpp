#include "client/battle_view/TransformScript.h"

#include "client/battle/PlayerController.h"
#include "client/battle_view/EffectController.h"
#include "client/presentation/Jitter.h"
#include "client/presentation/UtilScene.h"
#include "engine/core/Object.h"
#include "engine/draw/Camera.h"

namespace game {

void TransformScript::onCreated() { target = object(); }

void TransformScript::SetTarget(Object* unit) {
    target = unit;
    if (transformType != Type::Relative_CenterObjectInPC || !unit) return;
    if (const auto* effects = unit->component<EffectController>(); effects && effects->centerObject)
        target = effects->centerObject;
}

void TransformScript::onStarted() {
    const Vector3 parameter = Parameter(), place = transform().position();
    switch (transformType) {
        case Type::Absolute_Y: transform().setPosition({place.x, offset, place.z}); break;
        case Type::CameraDirection:
            if (const Camera* camera = UtilFunctions::GetMainCamera())
                transform().setPosition(place + (camera->transform().position() - place).normalized() * offset);
            break;
        case Type::Jitter_Position: transform().setPosition(place + jitter(random, parameter)); break;
        case Type::Jitter_Rotation:
            transform().setLocalRotation(transform().localRotation() * Quaternion::euler(jitter(random, parameter)));
            break;
        case Type::Jitter_Scale:
            transform().setLocalScale(transform().localScale() +
                                      Vector3::one() * random.range(-parameter.x, parameter.x));
            break;
        case Type::Jitter_ScaleXYZ:
            transform().setLocalScale(transform().localScale() + jitter(random, parameter));
            break;
        case Type::Absolute_Rot: transform().setRotation(Quaternion::euler(parameter)); break;
        case Type::Absolute_Pos: transform().setPosition(parameter); break;
        default: break;
    }
}

Vector3 TransformScript::PlaceAt(const Object& unit) const {
    Vector3 place = unit.transform().position();
    if (transformType == Type::Absolute_Y) {
        place.y = offset;
    } else if (transformType == Type::Relative_CenterYInPC) {
        if (const auto* effects = unit.component<EffectController>()) place.y = effects->CenterPosition().y + offset;
    } else if (transformType == Type::Relative_TopYInPC) {
        if (const auto* controller = unit.component<PlayerController>())
            place.y = controller->skinHeight + offset * unit.transform().scale().y;
    } else if (transformType == Type::Relative_CenterObjectInPC) {
        // Without a target, `unit` is the effect itself, which would drift away.
        if (&unit != &object()) place += Parameter();
    }
    return place;
}

void TransformScript::onFrame() {
    if (transformType == Type::Absolute_Pos) transform().setPosition(Parameter());
    else if (target) transform().setPosition(PlaceAt(*target));
    if (transformType == Type::Absolute_Rot) transform().setRotation(Quaternion::euler(Parameter()));
}

REGISTER(TransformScript, Component) {
    FIELDS(transformType, offset, paramFloat4);
    OPERATIONS(SetTarget);
}

} // namespace game
