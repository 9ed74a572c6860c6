#include "client/assets/AssetBundleManager.h"
#include "client/story/scenario/ScenarioClipBase.h"
#include "client/story/scenario/ScenarioPlayer.h"
#include "client/story/scenario/ScenarioStageCaption.h"
#include "engine/base/Number.h"
#include "engine/core/Time.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Tween.h"

namespace game {
namespace {

// A picture that fills the screen for a while.
class ScenarioEventImage final : public ScenarioClipBase {
public:
    Task<> LoadAsset() override {
        const std::string key = "EVENTIMAGE_" + clip->SubValue01;
        eventImage = player->Find<Texture>(key);
        if (eventImage) co_return;
        eventImage = co_await AssetBundleManager::Instance().LoadScenarioTexture(clip->SubValue01);
        if (eventImage) player->Keep(key, eventImage);
    }

    Task<> ScenarioProcess() override {
        const Ref<Object> window = player->EventImageWindow;
        if (!window) co_return;
        window->show();
        // Hides the picture also after a skip, or it would cover the next scene.
        const Guard closed([window] { setShown(window, false); });
        setTexture(player->EventTexture, eventImage);
        co_await player->Rewind(window);
        for (Tween* tween : tweensBelow(*window)) tween->PlayForward();
        co_await WaitTimeAndTouchCheck(clip->Time);
        setShown(player->captionScript, false);
        co_await player->Rewind(window);
        co_await nextFrame();
    }

private:
    Ref<Texture> eventImage;
};

// Slowly zooms in on the picture that a ScenarioEventImage shows.
class ScenarioPictureZoom final : public Component {
public:
    float by = 0.04f, duration = 6; // by: 0.04 enlarges the picture by 4%; duration: seconds

    void onEnabled() override {
        since = gameTime();
        onFrame();
    }
    void onFrame() override {
        auto* picture = object().component<TextureWidget>();
        if (!picture) return;
        const float seen = 1 / (1 + by * clamp01((gameTime() - since) / duration)), left = (1 - seen) / 2;
        picture->uv = {left, left, seen, seen};
    }

private:
    double since = 0;
};

const ScenarioClipKind<ScenarioEventImage> picture(CScenarioClipData::SCENE_FUNC::EventImage);

} // namespace

REGISTER(ScenarioPictureZoom, Component) { FIELDS(by, duration); }

} // namespace game
