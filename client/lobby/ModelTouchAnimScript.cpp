#include "client/lobby/ModelTouchAnimScript.h"

#include "client/lobby/ModelTouchAnimSlot.h"
#include "client/lobby/WorldMapScript.h"
#include "engine/draw/Camera.h"
#include "engine/input/Input.h"
#include "engine/motion/Collider.h"

namespace game {

void ModelTouchAnimScript::OnTouchAnim() {
    const WorldMapScript* hub = UtilFunctions::GetWorldMapScript();
    const Camera* camera = hub && hub->GetMainCamera() ? hub->GetMainCamera()->component<Camera>() : nullptr;
    if (!camera) return;
    const auto hits = castRay(camera->ray(Input::pointer()), 100);
    if (hits.empty()) return;
    previewModelInst = hits[0].collider->object();
    if (auto* hero = previewModelInst->component<ModelTouchAnimSlot>()) hero->Initialize();
}

REGISTER(ModelTouchAnimScript, Component) { OPERATIONS(OnTouchAnim); }

} // namespace game
