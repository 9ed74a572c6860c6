#include "client/assets/AssetBundleManager.h"
#include "client/battle/Battle.h"
#include "client/presentation/UtilScene.h"
#include "client/story/scenario/ScenarioClipBase.h"
#include "client/story/scenario/ScenarioPartyLoader.h"
#include "client/story/scenario/ScenarioPlayer.h"
#include "engine/base/Text.h"
#include "engine/core/Scene.h"
#include "engine/core/World.h"
#include "engine/draw/WarmUp.h"
#include "engine/widgets/Localization.h"

namespace game {
namespace {

// Stores the scene's stage in a new EnterBattleInfo, where the scenery and the result screen look it up.
void noteStage(const ScenarioPlayer& player) {
    if (Object* old = findObject(EnterBattleInfo::objectName)) {
        old->hide();
        old->destroy();
    }
    auto& record = World::make(EnterBattleInfo::objectName).add<EnterBattleInfo>();
    record.world = player.world;
    record.difficult = player.difficult;
    record.Act = player.act;
    record.Stage = player.stage;
    Battle::Zone = 1;
    UtilFunctions::KeepInSession(record.object());
}

std::string title(const std::string& key) {
    return key.empty() || equalsIgnoringCase(key, ScenarioPlayer::noTitle) ? "" : localized("Text_Scene_" + key);
}

// Loads the place where the scene is set. The player cannot skip until it has loaded.
class ScenarioScene final : public ScenarioClipBase {
public:
    Task<> ScenarioProcess() override {
        const Ref<ScenarioPlayer> story = player;
        story->bPendingSkip = true;
        story->SetLoading(true);
        const Guard maySkip([story] {
            if (story) story->bPendingSkip = false;
        });
        UtilFunctions::KeepInSession(story->object());
        noteStage(*story);
        for (auto& thing : story->scenarioResources)
            if (const auto* character = std::get_if<Ref<Object>>(&thing); character && *character)
                UtilFunctions::KeepInSession(**character);
        story->DefferedBGStageName = title(clip->SubValue02);
        story->DefferedBGStageSubName = title(clip->SubValue03);

        const auto load = co_await AssetBundleManager::Instance().LoadScene(clip->SubValue01);
        if (!load) throw Error("The scene " + clip->SubValue01 + " does not exist");
        co_await warmUpAll();
        load->allow();
        story->bPendingSkip = false;
        story->loadSceneWait = true;
        co_await until([story] { return !story->loadSceneWait; });
        story->SetLoading(false);

        const Object* party = findObject("ScenarioPartyLoader");
        if (auto* loader = party ? party->component<ScenarioPartyLoader>() : nullptr) co_await loader->Initialize();
        co_await nextFrame();
    }
};

const ScenarioClipKind<ScenarioScene> scene(CScenarioClipData::SCENE_FUNC::Scene);

} // namespace
} // namespace game
