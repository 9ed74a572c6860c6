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

// A row of a scene while ScenarioPlayer plays it. Each kind of row has a class of its own, and is registered like this:
//
//     static const ScenarioClipKind<ScenarioWait> wait(CScenarioClipData::SCENE_FUNC::Wait);
//
// LoadAsset and ScenarioProcess run as tasks of the player, so they end when the scene is skipped.
class ScenarioClipBase {
public:
    using SCENE_FUNC = CScenarioClipData::SCENE_FUNC;

    virtual ~ScenarioClipBase() = default;
    void SetClip(ScenarioPlayer& player, Row<CScenarioClipData> clip);

    virtual Task<> LoadAsset(); // called before the first row is played; by default loads nothing
    virtual Task<> ScenarioProcess() = 0; // plays the row; the next one begins when this task ends

    // ---- Helpers for the kinds of rows ----

    // Finds an object by a path such as "Root/Arm/Hand". Null if a part of the path is missing.
    static Object* FindObjectTransform(const std::string& path);
    // Waits until the object at this path exists, and returns it. After a few seconds, logs an error and returns null,
    // so that a wrong path does not stop the story.
    static Task<Ref<Object>> AwaitObject(std::string path);
    static Vector3 ParseVector(const std::string& text); // "1_2" or "1_2_3"
    static Vector3 ParseVector(const std::string& text, Vector3 fallback); // returns `fallback` for an empty text
    static float ParseNumber(const std::string& text, float fallback);
    // Waits for the given seconds of game time. Once a touch has sped up the scene, at most half a second remains.
    Task<> UntilHurried(float seconds);
    Task<> WaitTimeAndTouchCheck(float seconds); // UntilHurried, and one more frame

    Row<CScenarioClipData> clip;
    Ref<ScenarioPlayer> player;
};

// Makes the clips of one kind of row. Make() returns null if no source file has registered the kind.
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
