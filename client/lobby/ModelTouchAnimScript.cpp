#include "client/lobby/ModelTouchAnimScript.h"

#include <algorithm>

#include "client/lobby/ModelTouchAnimSlot.h"
#include "client/presentation/Actor.h"
#include "client/presentation/UtilScene.h"
#include "engine/core/World.h"
#include "engine/draw/Camera.h"
#include "engine/input/Input.h"
#include "engine/motion/Collider.h"

namespace game {

void ModelTouchAnimScript::OnTouchAnim() {
    const Camera* camera = UtilFunctions::GetMainCamera(); // the camera of the town or of a LobbyPlace
    if (!camera) return;
    const Ray ray = camera->ray(Input::pointer());
    const auto hits = castRay(ray, 100);
    if (hits.empty()) return LookThere(ray);
    previewModelInst = hits[0].collider->object();
    if (auto* hero = previewModelInst->component<ModelTouchAnimSlot>()) hero->Initialize();
}

// Makes the heroes nearby look at the point that the player has touched.
void ModelTouchAnimScript::LookThere(const Ray& ray) {
    constexpr float farthest = 8; // metres from the camera to the point, and from the point to a hero
    const float toGround = ray.along.y < 0 ? -ray.from.y / ray.along.y : farthest;
    const Vector3 point = ray.at(std::min(toGround, farthest));
    for (Actor& actor : componentsOf<Actor>())
        if (distance(actor.transform().position(), point) < farthest) actor.LookAtPoint(point, 1.6f);
}

REGISTER(ModelTouchAnimScript, Component) { OPERATIONS(OnTouchAnim); }

} // namespace game
