// Plays the rows of a scene that wait, move the camera, change settings, or show objects of the scenery.
#include "client/presentation/ObjectShake.h"
#include "client/story/scenario/ScenarioClipBase.h"
#include "client/story/scenario/ScenarioPlayer.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/core/Time.h"
#include "engine/draw/Camera.h"
#include "engine/draw/WorldText.h"

namespace game {
namespace {

class ScenarioWait final : public ScenarioClipBase {
public:
    Task<> ScenarioProcess() override { return UntilHurried(clip->Time); }
};

class ScenarioSceneShake final : public ScenarioClipBase {
public:
    Task<> ScenarioProcess() override {
        if (const Ref<Object> root = player->characterCameraRootObject) {
            if (auto* shake = root->component<ObjectShake>())
                shake->Shake(ParseVector(clip->SubValue02, Vector3::one()), ParseNumber(clip->SubValue03, 1),
                             clip->Time);
            else log::warning("Not found objectShake script from {0}", root->name());
        }
        co_await nextFrame();
    }
};

// Sets where the camera shall go. ScenarioPlayer::UpdateCamera moves it in each frame, while the next rows are played.
class ScenarioCameraZoom final : public ScenarioClipBase {
public:
    Task<> ScenarioProcess() override {
        ScenarioPlayer& story = *player;
        Camera* camera = story.CharacterCamera();
        if (camera) {
            story.initialOrthoSize = camera->orthographicSize;
            story.initialCameraPos = camera->transform().localPosition();
        }
        story.desiredOrthoSize = ParseNumber(clip->SubValue02, story.initialOrthoSize);
        const bool zooms = Begin(ParseNumber(clip->SubValue03, 0), story.orthoSizeInterpolationSpeed,
                                 story.orthoSizeInterpolationProcessTime);
        if (camera && !zooms) camera->orthographicSize = story.desiredOrthoSize;
        story.desiredCameraPos = story.initialCameraPos + ParseVector(clip->SubValue04, {});
        const bool moves = Begin(ParseNumber(clip->SubValue05, 0), story.cameraPosInterpolationSpeed,
                                 story.cameraPosInterpolationProcessTime);
        if (camera && !moves) camera->transform().setLocalPosition(story.desiredCameraPos);
        co_await seconds(clip->Time);
    }

private:
    static bool Begin(float duration, float& speed, float& processTime) { // returns false if the change happens at once
        const bool takesTime = duration > 0;
        speed = takesTime ? 1 / duration : 1;
        processTime = takesTime ? 0 : 1;
        return takesTime;
    }
};

class ScenarioEnvOption final : public ScenarioClipBase {
public:
    Task<> ScenarioProcess() override {
        if (equalsIgnoringCase(clip->Identity, "NARRAITIONFADESPEED"))
            player->narraitionFadeSpeed = toFloat(clip->SubValue01);
        co_await nextFrame();
    }
};

class ScenarioActiveGameObject final : public ScenarioClipBase {
public:
    Task<> ScenarioProcess() override {
        if (Object* thing = FindObjectTransform(clip->SubValue01)) {
            const bool comes = !equalsIgnoringCase(clip->SubValue02, "false");
            thing->show(comes);
            if (comes && thing->below<Camera>()) player->closeUp = thing;
            // An earlier touch no longer speeds the scene up, so that the player has time for the close-up or the text.
            if (comes && (thing->below<Camera>() || thing->below<WorldText>())) player->EndHurry();
        } else log::error("[ScenarioActiveGameObject]{0} is not found", clip->SubValue01);
        co_await nextFrame();
    }
};

using enum CScenarioClipData::SCENE_FUNC;
const ScenarioClipKind<ScenarioWait> wait(Wait);
const ScenarioClipKind<ScenarioSceneShake> shake(SceneShake);
const ScenarioClipKind<ScenarioCameraZoom> zoom(CameraZoom);
const ScenarioClipKind<ScenarioEnvOption> option(EnvOption);
const ScenarioClipKind<ScenarioActiveGameObject> thing(ActiveGameObject);

} // namespace
} // namespace game
