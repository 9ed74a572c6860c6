// Plays the rows of a scene that animate characters and other objects.
#include "client/story/scenario/ScenarioActor.h"
#include "client/story/scenario/ScenarioClipBase.h"
#include "client/story/scenario/ScenarioPlayer.h"
#include "engine/base/Log.h"
#include "engine/core/Time.h"
#include "engine/motion/Animator.h"
#include "engine/motion/ClipPlayer.h"

namespace game {
namespace {

// Starts a gesture or another animation of a character.
class ScenarioCharacterAnim final : public ScenarioClipBase {
public:
    Task<> LoadAsset() override {
        characterInstance = player->Find<Object>("CHARACTER_" + clip->Identity);
        if (ScenarioActor* actor = ScenarioActor::Of(characterInstance)) actor->Rehearse(clip->SubValue01);
        co_return;
    }

    Task<> ScenarioProcess() override {
        if (ScenarioActor* actor = ScenarioActor::Of(characterInstance)) actor->Play(clip->SubValue01, clip->Time);
        co_await seconds(clip->Time);
    }

private:
    Ref<Object> characterInstance;
};

void setSpeed(Object& object, bool runs) {
    const float speed = runs ? 1.0f : 0.0f;
    if (auto* animator = object.component<Animator>()) {
        animator->speed = speed;
    } else if (auto* clips = object.component<ClipPlayer>()) {
        for (auto& run : clips->runs()) run->speed = speed;
        if (runs && !clips->isPlaying()) clips->play();
    }
}

// Pauses or resumes the animation of an object when gameTime() reaches the row's time.
class ScenarioAnimPause final : public ScenarioClipBase {
public:
    Task<> ScenarioProcess() override {
        const Ref<Object> object = co_await AwaitObject(clip->SubValue01);
        const bool runs = clip->MainValue == SCENE_FUNC::AnimResume;
        player->AddTimeEvent(clip->Time, [object, runs] {
            if (object) setSpeed(*object, runs);
        });
        co_await nextFrame();
    }
};

// Waits until an object's animation clip has reached the row's time.
class ScenarioAnimWait final : public ScenarioClipBase {
public:
    Task<> ScenarioProcess() override {
        constexpr float patience = 10; // seconds to wait for an animation that does not begin
        const Ref<Object> object = co_await AwaitObject(clip->SubValue01);
        const Ref<ClipPlayer> clips = object ? object->component<ClipPlayer>() : nullptr;
        if (!clips) {
            log::error("[ScenarioAnimWait]{0}'s Animation component is not found(animation clip)", clip->SubValue01);
            co_return;
        }
        const Name name = clip->SubValue02;
        if (!clips->clip(name)) log::error("Cannot found anim clip name {0}", clip->SubValue02);
        const double latest = realTime() + patience;
        // Remembers the running animation, since one that ends between two frames can no longer be found by its name.
        ClipPlayer::Handle run;
        co_await until([&] {
            if (clips && !run) run = clips->run(name);
            return !clips || (run ? run->finished || run->time >= clip->Time : realTime() >= latest);
        });
    }
};

using enum CScenarioClipData::SCENE_FUNC;
const ScenarioClipKind<ScenarioCharacterAnim> gesture(CharacterAnim);
const ScenarioClipKind<ScenarioAnimPause> pause(AnimPause), resume(AnimResume);
const ScenarioClipKind<ScenarioAnimWait> wait(AnimWait);

} // namespace
} // namespace game
