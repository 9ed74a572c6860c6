#include "client/boot/SplashScript.h"

#include <algorithm>
#include <functional>

#include "client/data/UtilRandom.h"
#include "client/platform/OrvanePlatform.h"
#include "engine/base/Number.h"
#include "engine/core/Object.h"
#include "engine/core/Scene.h"
#include "engine/core/Time.h"
#include "engine/device/Platform.h"
#include "engine/draw/Camera.h"
#include "engine/store/Settings.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"

namespace game {

// Other screens read the language from the settings, so the first start stores it there.
static void storeFirstLanguage() {
    if (Settings::has("Language")) return;
    const std::string ofSystem = Platform::facts().language; // for example "ChineseSimplified"
    for (auto& known : Localization::languages())
        if (ofSystem.starts_with(known)) return Localization::setLanguage(known);
    Localization::setLanguage(Localization::language());
}

void SplashScript::onStarted() {
    storeFirstLanguage();
    OrvanePlatform::Initialize();
    start(Show());
}

// Calls `show` in each frame, with a share that rises from 0 to 1 within `length` seconds. A slow frame counts for 0.1
// seconds at most, so that no phase is skipped.
static Task<> phase(float length, std::function<void(float share)> show) {
    for (float time = 0; time <= 1;) {
        time += std::min(0.1f, frameTime()) / length;
        show(UtilFunctions::SinFactor(time));
        co_await nextFrame();
    }
}

Task<> SplashScript::Show() {
    co_await WaitForOverlayPermission();
    Ref<Camera> camera = object().root().below<Camera>();
    if (!camera) camera = Camera::main();
    for (auto& image : Images) image->object().hide();
    for (size_t i = 0; i < Images.size(); i++) {
        Ref<TextureWidget> image = Images[i];
        if (camera && i < BGColors.size() && camera->background != BGColors[i]) {
            co_await phase(BGFADE_TIME, [=, from = camera->background, to = BGColors[i]](float share) {
                camera->background = mix(from, to, share);
            });
            camera->background = BGColors[i];
        }
        image->setAlpha(0);
        image->object().show();
        co_await phase(FADEIN_TIME, [=](float share) { image->setAlpha(share); });
        co_await phase(STAY_TIME, [](float) {});
        co_await phase(FADEOUT_TIME, [=](float share) { image->setAlpha(1 - share); });
        image->object().hide();
    }
    loadScene(1);
}

Task<> SplashScript::WaitForOverlayPermission() {
    while (overlay_permission_msgbox && !OrvanePlatform::canDrawOverlays()) {
        overlay_permission_msgbox->show();
        co_await until([this] { return !overlay_permission_msgbox || !overlay_permission_msgbox->isShown(); });
        co_await seconds(2); // the player needs time to grant the permission in the system's settings
    }
}

void SplashScript::OnMoveOverlayPermission() {
    OrvanePlatform::askDrawOverlaysPermission();
    setShown(overlay_permission_msgbox, false);
}

REGISTER(SplashScript, Component) {
    FIELDS(Images, BGColors, overlay_permission_msgbox, BGFADE_TIME, FADEIN_TIME, STAY_TIME, FADEOUT_TIME);
    OPERATIONS(OnMoveOverlayPermission);
}

} // namespace game
