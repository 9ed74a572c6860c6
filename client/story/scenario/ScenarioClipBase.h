#pragma once

#include <functional>
#include <memory>
#include <string>

#include "client/data/Row.h"
#include "client/data/Story.h"
#include "engine/base/Registered.h"
#include "engine/base/Vector.h"
#include "engine/core/Task.h"

namespace game {

class ScenarioPlayer;

// A row of a scene while ScenarioPlayer plays it. Each kind has a source of its own, which registers it:
//
//     static const ScenarioClipKind<ScenarioWait> wait(CScenarioClipData::SCENE_FUNC::Wait);
//
// Both tasks run on the player, so they end when the scene is skipped.
class ScenarioClipBase {
public:
    using SCENE_FUNC = CScenarioClipData::SCENE_FUNC;

    virtual ~ScenarioClipBase() = default;
    void SetClip(ScenarioPlayer& player, Row<CScenarioClipData> clip);

    virtual Task<> LoadAsset(); // before the first row is played; unless replaced there is nothing to load
    virtual Task<> ScenarioProcess() = 0; // the row is done when it ends

    // ---- For the kinds ----

    // By the names of an object and of its children, "Root/Arm/Hand". Null if one of them is missing.
    static Object* FindObjectTransform(const std::string& path);
    // The same, but waits for the object: other clips or a loading scene may bring it. Gives up with a log entry after a
    // few seconds, so that a wrong name does not stop the story.
    static Task<Ref<Object>> AwaitObject(std::string path);
    static Vector3 ParseVector(const std::string& text); // "1_2" or "1_2_3"
    static Vector3 ParseVector(const std::string& text, Vector3 standard); // which stands for an empty text
    static float ParseNumber(const std::string& text, float standard);
    Task<> UntilHurried(float seconds); // of game time, or until the player touches the screen
    Task<> WaitTimeAndTouchCheck(float seconds); // the same, and a frame

    Row<CScenarioClipData> clip;
    Ref<ScenarioPlayer> player;
};

// Makes the clip of a row. Null if no source has registered the kind.
struct ScenarioClipMaker : Registered<ScenarioClipMaker> {
    CScenarioClipData::SCENE_FUNC kind;
    std::function<Shared<ScenarioClipBase>()> make;

    static Shared<ScenarioClipBase> Make(CScenarioClipData::SCENE_FUNC kind);

protected:
    ScenarioClipMaker(CScenarioClipData::SCENE_FUNC kind, std::function<Shared<ScenarioClipBase>()> make)
        : kind(kind), make(std::move(make)) {}
};

template <class Clip>
struct ScenarioClipKind : ScenarioClipMaker {
    explicit ScenarioClipKind(CScenarioClipData::SCENE_FUNC kind)
        : ScenarioClipMaker(kind, [] { return std::make_shared<Clip>(); }) {}
};

} // namespace game
