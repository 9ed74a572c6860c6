// Plays the rows of a scene that fade coloured layers in and out, over the scene or behind the characters.
#include "client/story/scenario/ScenarioClipBase.h"
#include "client/story/scenario/ScenarioPlayer.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/core/Time.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/widgets/Set.h"

namespace game {
namespace {

class ScenarioScreen : public ScenarioClipBase {
public:
    static Color GetColor(const std::string& name) {
        static const std::pair<const char*, Color> colors[] = {{"black", {0, 0, 0}},
                                                               {"blue", {0, 0, 1}},
                                                               {"cyan", {0, 1, 1}},
                                                               {"grey", {0.5f, 0.5f, 0.5f}},
                                                               {"magenta", {1, 0, 1}},
                                                               {"red", {1, 0, 0}},
                                                               {"yellow", {1, 235 / 255.0f, 4 / 255.0f}}};
        for (auto& [known, color] : colors)
            if (equalsIgnoringCase(name, known)) return color;
        return {}; // white
    }

    Task<> ScenarioProcess() override {
        const Color color = GetColor(clip->SubValue01);
        const bool fadesOut = equalsIgnoringCase(clip->SubValue02, "fadeout");
        for (float t = 0; t <= clip->Time;) {
            t += frameTime();
            const float share = clip->Time > 0 ? clamp01(t / clip->Time) : 1;
            Apply(color.withAlpha(fadesOut ? 1 - share : share));
            co_await nextFrame();
        }
    }

protected:
    virtual void Apply(Color color) { setColor(player->Screen, color); }
};

class ScenarioBackScreen final : public ScenarioScreen {
protected:
    void Apply(Color color) override {
        if (Material* material = player->BackScreen ? player->BackScreen->ownMaterial() : nullptr)
            material->setColor(color);
    }
};

const ScenarioClipKind<ScenarioScreen> before(CScenarioClipData::SCENE_FUNC::Screen);
const ScenarioClipKind<ScenarioBackScreen> behind(CScenarioClipData::SCENE_FUNC::BackScreen);

} // namespace
} // namespace game
