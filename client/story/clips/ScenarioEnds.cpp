// The last rows of scenes. They lead into the battle, to the next scene, to the result screen, or back to the map.
#include "client/story/clips/ScenarioEnds.h"

#include "client/battle/Battle.h"
#include "client/battle/signs/BattleCamera.h"
#include "client/data/GameDataTable.h"
#include "client/data/Skills.h"
#include "client/model/LobbyMenu.h"
#include "client/model/UserDataManager.h"
#include "client/records/CharacterInformation.h"
#include "client/records/Party.h"
#include "client/settings/SeenScenes.h"
#include "client/story/ScenarioReplayScript.h"
#include "client/story/scenario/ScenarioPlayer.h"
#include "client/ui/PageDoorScript.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/widgets/Set.h"

namespace game {

// ---- Into the battle, with the player's party or with heroes of the scene ----

// Throws if the text is malformed or the hero does not exist.
Shared<CharacterInformation> ScenarioEnterStage::GetCharacterInfo(const std::string& text) {
    const auto parts = split(text, '+');
    const auto growth = split(parts.at(1), '_');
    auto hero = make<CharacterInformation>();
    hero->vnum = toInt(trimmed(split(replaced(parts[0], "H", " "), '_').front()));
    hero->star_rate = toInt(growth.at(0));
    hero->level = toInt(growth.at(1));
    if (const auto skills = GameDataTable::Instance().GetSkillSlotInfo(hero->vnum)) {
        const auto open = [](int highest, int& level, int& maximum) { level = (maximum = highest) > 0; };
        open(skills->active_max_0, hero->skill_level_0, hero->skill_max_level_0);
        open(skills->active_max_1, hero->skill_level_1, hero->skill_max_level_1);
        open(skills->passive_max, hero->passive_level, hero->passive_max_level);
        open(skills->leader_max, hero->leader_level, hero->leader_max_level);
    }
    hero->proto();
    return hero;
}

static void addHero(Party& party, OrderedMap<int64_t, Shared<CharacterInformation>>& heroes, int id,
                    const std::string& text) {
    try {
        const auto hero = ScenarioEnterStage::GetCharacterInfo(text);
        hero->id = id;
        heroes.set(id, hero);
        party.Set(id - 1, id);
    } catch (const std::exception& error) { // the battle begins without this hero
        log::error("[Scenario]There is no hero {0}: {1}", text, error.what());
    }
}

Task<> ScenarioEnterStage::ScenarioProcess() {
    auto party = make<Party>();
    auto heroes = make<OrderedMap<int64_t, Shared<CharacterInformation>>>();
    const std::string* texts[] = {&clip->SubValue01, &clip->SubValue02, &clip->SubValue03, &clip->SubValue04};
    for (int id = 1; const std::string* text : texts) {
        if (!text->empty()) addHero(*party, *heroes, id, *text);
        id++;
    }
    const Ref<ScenarioPlayer> story = player;
    if (!PageDoorScript::Held()) {
        setShown(story->SpeechWindow, false); // or the frame that Hold() keeps would show a half-faded speech box
        co_await nextFrame();
        PageDoorScript::Hold(); // shows the scene's last frame until the battle has loaded
    }
    story->ReleaseResources();
    story->scenarioResources.clear();
    story->isPlaying = false;
    EnterStageScript* loader = story->Loader();
    BattleEntry entry;
    if (!heroes->empty()) {
        party->RefreshLeader();
        entry = {.enterParty = party, .characterDict = heroes};
    } else if (story->currentPartyInfo) {
        entry = *story->currentPartyInfo;
    }
    if (loader && entry.enterParty && entry.characterDict) {
        entry.world = story->world;
        entry.act = story->act;
        entry.stage = story->stage;
        entry.difficult = story->difficult;
        // Heroes of the scene go from the dialogue straight into the battle. The player may still be tapping through
        // the dialogue, so the battle's opening takes a second longer.
        BattleCamera::followsTalk = !heroes->empty();
        if (heroes->empty()) SeenScenes::add(entry.difficult, entry.act, entry.stage);
        loader->Initialize(std::move(entry), false, true);
    } else {
        log::error("[Scenario]Nobody can enter the stage {0}-{1}", story->act, story->stage);
        story->ToWorld();
    }
    // If the battle is refused, the loader calls OnCancelEnterStage.
    if (loader && loader->ENTERING_LEVEL()) loader->SetEventReciever(&story->object());
    co_await nextFrame();
}

namespace {

// ---- Scenes without a battle ----

class ScenarioGoWorld final : public ScenarioClipBase {
public:
    Task<> ScenarioProcess() override {
        const Ref<ScenarioPlayer> story = player;
        const bool isPrologue = story->act == 0 && story->scene_type == SCENE_TYPE::PRE;
        if (isPrologue && story->stage != 0 && story->GetNextClip(*this)) co_return; // the scene goes on
        story->bPendingSkip = true;
        story->ReleaseResources();
        story->isPlaying = false;
        if (isPrologue || story->stage == 0) {
            Continue(*story, isPrologue ? lastOfPrologue : 1);
        } else {
            story->OpenResultPanel();
            co_await nextFrame();
        }
    }

private:
    static constexpr int lastOfPrologue = 4;

    // Finds the next stage, up to `last`, that has a scene before its battle, and plays this scene. Returns to the map
    // if there is no such stage.
    static void Continue(ScenarioPlayer& story, int last) {
        story.EndProcess();
        EnterStageScript* loader = story.Loader();
        for (int stage = story.stage + 1; loader && stage <= last; stage++)
            if (EnterStageScript::hasScenario(story.world, story.difficult, story.act, stage, SCENE_TYPE::PRE))
                return loader->DoScenario(story.world, story.act, stage, story.difficult, SCENE_TYPE::PRE,
                                          story.currentPartyInfo);
        story.ToWorld();
    }
};

class ScenarioGoWorldForReplay final : public ScenarioClipBase {
public:
    Task<> ScenarioProcess() override {
        player->bPendingSkip = true;
        player->ReleaseResources();
        LobbyMenu::current = ScenarioReplayScript::isOverMap ? ECurrentMenu::Adventure : ECurrentMenu::ScenarioReplay;
        player->ToWorld();
        co_await nextFrame();
    }
};

using enum CScenarioClipData::SCENE_FUNC;
const ScenarioClipKind<ScenarioEnterStage> battle(EnterStage);
const ScenarioClipKind<ScenarioGoWorld> on(GoWorld);
const ScenarioClipKind<ScenarioGoWorldForReplay> replay(GoWorldForReplay);

} // namespace
} // namespace game
