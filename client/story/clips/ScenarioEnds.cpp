// The last rows of scenes: into the battle, on to the next scene, to the result, or back to the map.
#include "client/battle/Battle.h"
#include "client/data/GameDataTable.h"
#include "client/data/Skills.h"
#include "client/model/LobbyMenu.h"
#include "client/model/UserDataManager.h"
#include "client/records/CharacterInformation.h"
#include "client/records/Party.h"
#include "client/story/scenario/ScenarioClipBase.h"
#include "client/story/scenario/ScenarioPlayer.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"

namespace game {
namespace {

// ---- Into the battle, with the player's party or with heroes of the scene ----

class ScenarioEnterStage final : public ScenarioClipBase {
public:
    // "H803500+3_12" is hero 803500 with 3 stars at level 12. Throws for anything else.
    static Shared<CharacterInformation> GetCharacterInfo(const std::string& text) {
        const auto parts = split(text, '+');
        const auto growth = split(parts.at(1), '_');
        auto hero = make<CharacterInformation>();
        hero->vnum = toInt(trimmed(split(replaced(parts[0], "H", " "), '_').front()));
        hero->star_rate = toInt(growth.at(0));
        hero->level = toInt(growth.at(1));
        if (const auto skills = GameDataTable::Instance().GetSkillSlotInfo(hero->vnum)) {
            const auto open = [](int highest, int& level, int& most) { level = (most = highest) > 0; };
            open(skills->active_max_0, hero->skill_level_0, hero->skill_max_level_0);
            open(skills->active_max_1, hero->skill_level_1, hero->skill_max_level_1);
            open(skills->passive_max, hero->passive_level, hero->passive_max_level);
            open(skills->leader_max, hero->leader_level, hero->leader_max_level);
        }
        hero->proto(); // throws for an unknown hero
        return hero;
    }

    Task<> ScenarioProcess() override {
        auto party = make<Party>();
        auto heroes = make<OrderedMap<int64_t, Shared<CharacterInformation>>>();
        for (int id = 1;
             const std::string* text : {&clip->SubValue01, &clip->SubValue02, &clip->SubValue03, &clip->SubValue04}) {
            if (!text->empty()) AddHero(*party, *heroes, id, *text);
            id++;
        }
        const Ref<ScenarioPlayer> story = player;
        story->ReleaseResources();
        story->scenarioResources.clear();
        story->isPlaying = false;
        EnterStageScript* loader = story->Loader();
        const auto carried = story->currentPartyInfo;
        if (!loader || (heroes->empty() && !(carried && carried->enterParty && carried->charInfos))) {
            log::error("[Scenario]Nobody can enter the stage {0}-{1}", story->act, story->stage);
            story->ToWorld();
        } else if (heroes->empty()) {
            loader->Initialize(story->world, story->act, story->stage, story->difficult, carried->enterParty,
                               carried->charInfos, carried->friendInfo, carried->bFriendLeader, carried->friendSlot,
                               carried->scenarioHeroes, false, true);
            loader->SetEventReciever(&story->object());
        } else {
            party->RefreshLeader();
            loader->Initialize(story->world, story->act, story->stage, story->difficult, party, heroes, nullptr, false,
                               0, {}, false, true);
            loader->SetEventReciever(&story->object());
        }
        co_await nextFrame();
    }

private:
    static void AddHero(Party& party, OrderedMap<int64_t, Shared<CharacterInformation>>& heroes, int id,
                        const std::string& text) {
        try {
            const auto hero = GetCharacterInfo(text);
            hero->id = id;
            heroes.set(id, hero);
            party.Set(id - 1, id);
        } catch (const std::exception& error) { // the others go without him
            log::error("[Scenario]There is no hero {0}: {1}", text, error.what());
        }
    }
};

// ---- On without a battle ----

class ScenarioGoWorld final : public ScenarioClipBase {
public:
    Task<> ScenarioProcess() override {
        constexpr int farewell = 3, lastStage = 4; // of the prologue
        const Ref<ScenarioPlayer> story = player;
        story->bPendingSkip = true;
        story->ReleaseResources();
        story->isPlaying = false;
        if (story->stage == 0) {
            Continue(*story, 1, story->difficult);
        } else if (story->act != 0 || story->scene_type != SCENE_TYPE::PRE) {
            story->OpenResultPanel();
            co_await nextFrame();
        } else if (story->stage == lastStage) {
            story->ToWorld();
        } else if (story->stage == farewell) {
            Continue(*story, lastStage, DUNGEON_DIFFICULTY::EASY);
        }
    }

private:
    static void Continue(ScenarioPlayer& story, int stage, DUNGEON_DIFFICULTY difficulty) {
        story.EndProcess();
        if (!EnterStageScript::hasScenario(story.world, difficulty, story.act, stage, SCENE_TYPE::PRE))
            return story.ToWorld();
        if (EnterStageScript* loader = story.Loader())
            loader->DoScenario(story.world, story.act, stage, difficulty, SCENE_TYPE::PRE, story.currentPartyInfo);
    }
};

class ScenarioGoWorldForReplay final : public ScenarioClipBase {
public:
    Task<> ScenarioProcess() override {
        player->bPendingSkip = true;
        player->ReleaseResources();
        LobbyMenu::current = ECurrentMenu::ScenarioReplay;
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
