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
        const Guard closed([window] { setShown(window, false); }); // also after a skip: the next scene has to be seen
        setTexture(player->EventTexture, eventImage);
        co_await player->Rewind(window);
        for (Tween* tween : tweensBelow(*window)) tween->PlayForward();
        co_await WaitTimeAndTouchCheck(clip->Time);
        setShown(player->captionScript, false); // its words belong to the picture
        co_await player->Rewind(window);
        co_await nextFrame();
    }

private:
    Ref<Texture> eventImage;
};

// On the picture: it comes a little nearer while it is shown.
class ScenarioPictureZoom final : public Component {
public:
    float by = 0.04f, duration = 6; // seconds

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
