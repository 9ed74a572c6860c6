#include "client/lobby/ModelTouchAnimScript.h"

#include "client/lobby/ModelTouchAnimSlot.h"
#include "client/presentation/UtilScene.h"
#include "engine/draw/Camera.h"
#include "engine/input/Input.h"
#include "engine/motion/Collider.h"

namespace game {

void ModelTouchAnimScript::OnTouchAnim() {
    const Camera* camera = UtilFunctions::GetMainCamera(); // of the town, or of the place that covers it
    if (!camera) return;
    const auto hits = castRay(camera->ray(Input::pointer()), 100);
    if (hits.empty()) return;
    previewModelInst = hits[0].collider->object();
    if (auto* hero = previewModelInst->component<ModelTouchAnimSlot>()) hero->Initialize();
}

REGISTER(ModelTouchAnimScript, Component) { OPERATIONS(OnTouchAnim); }

} // namespace game
