/*
 * Copies the values of a default LightSettings once, at the start, into the object's own
 * materials, those of hidden parts included. Nothing is updated later, so parts that are added
 * afterwards don't get these values.
 */
#include "client/presentation/OwnLight.h"

#include "engine/core/Object.h"
#include "engine/draw/Material.h"
#include "engine/draw/MeshDrawing.h"
#include "engine/draw/SceneLight.h"

namespace game {

void OwnLight::onStarted() {
    const LightSettings day;
    for (MeshDrawing* part : object().allBelow<MeshDrawing>(Hidden::Include))
        for (Material* material : part->ownMaterials()) {
            material->set("_TowardsSun", Vector4{day.towardsSun.x, day.towardsSun.y, day.towardsSun.z, 0});
            material->set("_Sun", day.sun);
            material->set("_Sky", day.sky);
            material->set("_Ground", day.ground);
            material->set("_Edge", day.edge);
            material->set("_FillLight", day.fill);
            // These three are zero whatever the scene uses, so that its fog, lamps and shadows
            // don't reach the model.
            material->set("_FogRange", Vector4());
            material->set("_LampCount", 0.0f);
            material->set("_SunShadow", 0.0f);
        }
}

REGISTER(OwnLight, Component) {}

} // namespace game
