#include "client/battle_view/CharacterBottomRing.h"

#include "client/battle/Units.h"
#include "client/presentation/UtilScene.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/motion/CapsuleCollider.h"

namespace game {

void CharacterBottomRing::onStarted() {
    hpObject = UtilFunctions::FindChild(&object(), "HP", false);
    selectionRing = UtilFunctions::FindChild(&object(), "SelectionRing", false);
}

void CharacterBottomRing::SetHPGage(float share) {
    auto* renderer = hpObject ? hpObject->component<MeshRenderer>() : nullptr;
    if (Material* material = renderer ? renderer->ownMaterial() : nullptr) material->set("TimerValue0", 1 - share);
}

void CharacterBottomRing::ShowSelectionRing(bool on) {
    if (selectionRing) selectionRing->show(on);
}

void CharacterBottomRing::onFrame() {
    const auto* unit = unitOf(object().parent());
    if (unit && unit->skinCollider && ArrowObject)
        ArrowObject->transform().setLocalPosition({0, unit->skinCollider->height, 0});
}

REGISTER(CharacterBottomRing, Component) {
    FIELDS(ArrowObject);
    OPERATIONS(SetHPGage, ShowSelectionRing);
}

} // namespace game
