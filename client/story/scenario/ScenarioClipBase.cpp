/*
 * Gives the kinds of rows their common tools. SetClip ties a clip to its row and player, and the
 * helpers look up objects, parse the row's texts and wait as tasks. Make creates the clip for a
 * kind by searching the registered makers.
 */
#include "client/story/scenario/ScenarioClipBase.h"

#include <algorithm>

#include "client/story/scenario/ScenarioPlayer.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/core/World.h"

namespace game {

void ScenarioClipBase::SetClip(ScenarioPlayer& player, Row<CScenarioClipData> clip) {
    this->player = player;
    this->clip = std::move(clip);
}

Task<> ScenarioClipBase::LoadAsset() { co_return; }

// ---- Helpers for the kinds of rows ----

Object* ScenarioClipBase::FindObjectTransform(const std::string& path) {
    const auto names = split(path, '/');
    Object* object = findObject(names.front());
    // Only the first name is searched by findObject; each further name must be a direct child.
    // Among children of the same name the first one counts, even if the rest of the path exists
    // only below another.
    for (size_t i = 1; object && i < names.size(); i++) {
        Object* child = nullptr;
        for (Object& each : object->children())
            if (each.name() == names[i]) {
                child = &each;
                break;
            }
        object = child;
    }
    return object;
}

Task<Ref<Object>> ScenarioClipBase::AwaitObject(std::string path) {
    constexpr float patience = 3; // seconds
    // Real time, so that a sped-up or paused game does not change how long the search lasts.
    const double latest = realTime() + patience;
    Object* found = nullptr;
    while (!(found = FindObjectTransform(path)) && realTime() < latest) co_await nextFrame();
    if (!found) log::error("[Scenario]{0} is not found", path);
    co_return found;
}

Vector3 ScenarioClipBase::ParseVector(const std::string& text) {
    const auto parts = split(text, '_');
    // "1_2" gives (1, 2, 0). At least two parts are needed, and z stays 0 unless there are exactly
    // three.
    return {toFloat(parts.at(0)), toFloat(parts.at(1)), parts.size() == 3 ? toFloat(parts[2]) : 0};
}
Vector3 ScenarioClipBase::ParseVector(const std::string& text, Vector3 fallback) {
    return text.empty() ? fallback : ParseVector(text);
}
float ScenarioClipBase::ParseNumber(const std::string& text, float fallback) {
    return text.empty() ? fallback : toFloat(text);
}

Task<> ScenarioClipBase::UntilHurried(float seconds) {
    constexpr float hurriedPause = 0.5f; // seconds; not 0, so that several pauses in a row keep their rhythm
    const Ref<ScenarioPlayer> story = player;
    while (seconds > 0) {
        // Checked in each frame, so a touch also shortens a wait that has begun: 3 remaining
        // seconds become 0.5, but 0.2 stay 0.2.
        if (story && story->isHurried) seconds = std::min(seconds, hurriedPause);
        seconds -= frameTime();
        co_await nextFrame();
    }
}

Task<> ScenarioClipBase::WaitTimeAndTouchCheck(float seconds) {
    co_await UntilHurried(seconds);
    // UntilHurried returns without waiting a frame if the seconds are 0, so this ensures at least
    // one.
    co_await nextFrame();
}

// ---- The kinds ----

Shared<ScenarioClipBase> ScenarioClipMaker::Make(CScenarioClipData::SCENE_FUNC kind) {
    for (const ScenarioClipMaker* maker : all())
        if (maker->kind == kind) return maker->make();
    return nullptr;
}

} // namespace game
