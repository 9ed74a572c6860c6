// The music of a scene, and sounds that are played once.
#include "client/assets/AssetBundleManager.h"
#include "client/presentation/SoundManager.h"
#include "client/story/scenario/ScenarioClipBase.h"
#include "client/story/scenario/ScenarioPlayer.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"

namespace game {
namespace {

// Returns the sound, and keeps it under the key for later rows. Null if it does not exist.
Task<Ref<SoundClip>> load(Ref<ScenarioPlayer> player, std::string key, std::string name) {
    Ref<SoundClip> sound = player->Find<SoundClip>(key);
    if (sound) co_return sound;
    sound = co_await AssetBundleManager::Instance().LoadScenarioSound(name);
    if (sound) player->Keep(key, sound);
    co_return sound;
}

class ScenarioBGMOn final : public ScenarioClipBase {
public:
    Task<> LoadAsset() override {
        bgm = co_await load(player, "BGM_" + clip->Identity, clip->SubValue01);
        if (!bgm)
            log::error("[ScenarioGBMOn.LoadAsset]BGM is not loaded : {0} ({1})", clip->SubValue01, clip->Identity);
    }

    Task<> ScenarioProcess() override {
        SoundManager& sounds = SoundManager::Instance();
        if (bgm && clip->MainValue == SCENE_FUNC::BGMOn)
            sounds.PlayBGM(bgm, 1, equalsIgnoringCase(clip->SubValue02, "loop"));
        else if (bgm && sounds.Music() == bgm.get()) sounds.StopBGM();
        co_await nextFrame();
    }

private:
    Ref<SoundClip> bgm;
};

class ScenarioPlaySound final : public ScenarioClipBase {
public:
    Task<> LoadAsset() override { sound = co_await load(player, "SOUND_" + clip->SubValue01, clip->SubValue01); }

    Task<> ScenarioProcess() override {
        if (sound) SoundManager::Instance().PlaySound(sound, {}, 1);
        co_await nextFrame();
    }

private:
    Ref<SoundClip> sound;
};

using enum CScenarioClipData::SCENE_FUNC;
const ScenarioClipKind<ScenarioBGMOn> on(BGMOn), off(BGMOff);
const ScenarioClipKind<ScenarioPlaySound> once(PlaySound);

} // namespace
} // namespace game
