// Plays every scene of the game: to its end, skipped at any moment, and again from the list of stories.
#include <gmock/gmock.h>

#include "client/battle_ui/result/ResultPendingInfo.h"
#include "client/lobby/LobbyWay.h"
#include "client/lobby/WorldMapScript.h"
#include "client/records/RewardInformation.h"
#include "client/story/ScenarioReplayScript.h"
#include "client/story/scenario/ScenarioActor.h"
#include "client/story/scenario/ScenarioStageCaption.h"
#include "client/ui/PageDoorScript.h"
#include "engine/base/Log.h"
#include "engine/draw/Camera.h"
#include "tests/client/story/StoryStage.h"

namespace game {
namespace {

struct Scene {
    int act, stage;
    SCENE_TYPE type;
    DUNGEON_DIFFICULTY difficulty;
    std::string name() const { return format("{0} {1}-{2} {3}", enumText(difficulty), act, stage, enumText(type)); }
};

struct AllScenesTest : StoryStage {
    static constexpr double step = 1 / 20.0; // seconds per frame on a slow device
    static constexpr int longest = 180 * 20;

    std::vector<Scene> scenes;
    LogCapture log;

    AllScenesTest() {
        for (const auto difficulty : enumValues<DUNGEON_DIFFICULTY>())
            for (int act = 0; act <= 20; act++)
                for (int stage = 0; stage <= 15; stage++)
                    for (const SCENE_TYPE type : {SCENE_TYPE::PRE, SCENE_TYPE::POST})
                        if (GameDataTable::Instance().HasScenario(WORLD_TYPE::DUNGEON, difficulty, act, stage, type))
                            scenes.push_back({act, stage, type, difficulty});
        EXPECT_FALSE(scenes.empty());
    }

    // Creates the result of a won battle. The result screen opens when the scene after the battle has ended.
    static void fightFor(const Scene& scene) {
        auto& waiting = World::make(ResultPendingInfoComp::objectName).add<ResultPendingInfoComp>();
        *waiting.info = {.reward = make<RewardInformation>(),
                         .bPending = true,
                         .world = WORLD_TYPE::DUNGEON,
                         .Act = scene.act,
                         .Stage = scene.stage,
                         .difficult = scene.difficulty};
        waiting.object().keep();
    }
    void start(const Scene& scene) {
        log.entries.clear();
        if (scene.type == SCENE_TYPE::POST) fightFor(scene);
        begin(scene.act, scene.stage, scene.type, scene.difficulty);
    }

    // Returns what follows the scene, for example "battle" or "map". Empty: nothing has followed yet.
    static std::string outcomeOf(const Scene& scene) {
        const ScenarioPlayer* story = ScenarioPlayer::Current();
        if (ResultScript::Current) return "result";
        if (!story) return "the story is gone";
        if (story->isPlaying && story->stage != scene.stage) return "scene";
        if (story->isPlaying) return "";
        for (const EnterStageScript& loader : componentsOf<EnterStageScript>())
            if (loader.ENTERING_LEVEL()) return "battle";
        return findObject("Loading_PageDoor") ? "map" : "";
    }
    void expectOutcome(const Scene& scene) {
        const auto rows = GameDataTable::Instance().GetScenario(WORLD_TYPE::DUNGEON, scene.difficulty, scene.act,
                                                                scene.stage, scene.type);
        const bool fights = rows.back()->MainValue == CScenarioClipData::SCENE_FUNC::EnterStage;
        const std::string outcome = outcomeOf(scene);
        if (fights) EXPECT_EQ(outcome, "battle");
        else if (scene.type == SCENE_TYPE::POST) EXPECT_EQ(outcome, "result");
        else EXPECT_THAT(outcome, testing::AnyOf("scene", "map"));
        EXPECT_EQ(timeScale(), 1);
        if (outcome == "result" && Battle::Current()) {
            std::vector<std::string> cameras; // cameras that show the place of the battle
            for (const Camera& camera : componentsOf<Camera>())
                if (camera.object().layer() != layerNumber("UI") && !camera.object().root().isKept())
                    cameras.push_back(camera.object().name());
            EXPECT_THAT(cameras, testing::ElementsAre("Main"));
        }
        expectNoErrors();
    }
    void expectNoErrors() const {
        for (auto& entry : log.entries)
            if (entry.kind == LogKind::Error || entry.kind == LogKind::Exception) ADD_FAILURE() << entry.message;
    }
    // Plays the scene to its end, and returns the number of frames. The player tries to skip the scene from frame
    // `skippedFrom` on.
    int play(const Scene& scene, int skippedFrom) {
        start(scene);
        int frame = 0;
        for (; frame < longest && outcomeOf(scene).empty(); frame++) {
            if (frame >= skippedFrom) story().OnSkip(); // has no effect while the scenery loads
            else if (frame % 8 == 7) press();
            World::frame(step);
        }
        expectOutcome(scene);
        leave();
        return frame;
    }
    // Removes the battle, the result or the loading screen that has followed the scene.
    static void leave() {
        for (EnterStageScript& loader : componentsOf<EnterStageScript>()) loader.object().destroy();
        if (ResultScript* result = ResultScript::Current.get()) result->object().destroy();
        if (ScenarioPlayer* story = ScenarioPlayer::Current()) story->object().destroy();
        if (Object* door = findObject("Loading_PageDoor")) door->destroy();
        setTimeScale(1);
        World::frame(step);
    }
};

TEST_F(AllScenesTest, LeadOnByTouchesAndWhenSkippedAtAnyMoment) {
    Random random(7);
    for (const Scene& scene : scenes) {
        SCOPED_TRACE(scene.name());
        const int length = play(scene, longest);
        for (int run = 0; run < 10 && !HasFailure(); run++) {
            const int moment = random.range(1, length);
            SCOPED_TRACE(moment);
            play(scene, moment);
        }
    }
}

// After a scene was played from the list of stories, the town is as it was before.
TEST_F(AllScenesTest, CanBeSeenAgain) {
    const auto town = [] {
        const Camera& camera = *Camera::main();
        const Vector3 place = camera.transform().position();
        return format("{0}, {1} {2} {3}, {4}, {5}, {6}", currentScene(), place.x, place.y, place.z, camera.fieldOfView,
                      SoundManager::Instance().Music()->name(), timeScale());
    };
    World::run(120);
    const std::string before = town();
    std::set<int> acts;
    for (const Scene& scene : scenes) acts.insert(scene.act);
    for (const int act : acts) {
        SCOPED_TRACE(act);
        log.entries.clear();
        TellLobby("OpenScenarioReplay");
        World::run(30);
        auto* list = findAny<ScenarioReplayScript>();
        ASSERT_TRUE(list);
        list->SetAct(act);
        World::run(3);
        tap(*list->ScenarioSlotList[0]->PlayButton);
        ASSERT_TRUE(ScenarioPlayer::IsPlaying());
        for (int frame = 0; frame < 20 * longest && ScenarioPlayer::Current(); frame++) {
            if (frame % 8 == 7 && !Journey::shown("Loading_PageDoor")) press();
            World::frame(step);
        }
        ASSERT_TRUE(Journey::until(Journey::isInLobby));
        list = findAny<ScenarioReplayScript>();
        ASSERT_TRUE(list) << "the list opens again";
        EXPECT_EQ(list->currentAct, act);
        list->OnClose();
        Journey::returnToTown();
        World::run(120);
        EXPECT_EQ(town(), before);
        expectNoErrors();
    }
}

// Returns the texts that are completely visible now.
std::vector<std::string> seenNow(const ScenarioPlayer& player) {
    constexpr float whole = 0.9f;
    std::vector<std::string> seen;
    const auto add = [&](const Label* label) {
        if (label && label->isActive() && label->typed < 0 && label->finalAlpha() > whole) seen.push_back(label->text);
    };
    if (player.SpeechWindow->isActive()) add(player.SpeechLabel.get());
    add(player.NarraitionSubtitleLabel.get());
    add(player.captionScript->label.get());
    for (const auto& title : {player.ChapterName, player.ChapterFinish})
        if (title->isActive()) add(title->find("Label_ChapterName")->component<Label>());
    return seen;
}

// Quick touches must not skip a line, a caption, a title, or a camera that shows a detail of the scenery.
TEST_F(AllScenesTest, ShowEachTextHoweverQuicklyThePlayerTouches) {
    using Kind = CScenarioClipData::SCENE_FUNC;
    constexpr double least = 0.25; // seconds
    for (const Scene& scene : scenes) {
        SCOPED_TRACE(scene.name());
        start(scene);
        std::map<std::string, double> seconds;
        for (int frame = 0; frame < longest && outcomeOf(scene).empty(); frame++) {
            const auto seen = seenNow(story());
            if (seen.size() == 1) seconds[seen.front()] += step;
            for (const Camera& camera : componentsOf<Camera>())
                if (const Object* parent = camera.object().parent(); parent && parent->name() == "Shots")
                    seconds["Shots/" + camera.object().name()] += step;
            if (frame % 10 == 9) press(); // twice in a second
            World::frame(step);
        }
        for (auto& row : GameDataTable::Instance().GetScenario(WORLD_TYPE::DUNGEON, scene.difficulty, scene.act,
                                                               scene.stage, scene.type)) {
            const Kind kind = row->MainValue;
            std::string wanted;
            if (kind == Kind::Speech || kind == Kind::Narraition || kind == Kind::StageCaption)
                wanted = row->SubValue03;
            if (kind == Kind::ChapterName || kind == Kind::ChapterFinish) wanted = row->SubValue02;
            if (!wanted.empty()) wanted = localized("Text_Scenario_" + wanted);
            if (kind == Kind::ActiveGameObject && row->SubValue01.starts_with("Shots/")) wanted = row->SubValue01;
            if (!wanted.empty() && wanted.find("{UserNickName}") == wanted.npos)
                EXPECT_GE(seconds[wanted], least) << wanted;
        }
        leave();
    }
}

// Returns a fault if half of a character's face is hidden behind somebody else, or beyond the edge of a 16:9 screen.
std::string hiddenFace(const Camera& camera) {
    constexpr float halfFace = 0.17f, // metres
        leastDistance = 0.55f; // minimum metres between two heads, sideways or upwards, so that both faces are visible
    struct Face {
        std::string name;
        Vector3 place; // relative to the camera
    };
    std::vector<Face> faces;
    for (const ScenarioActor& actor : componentsOf<ScenarioActor>())
        if (const Object* head = actor.object().find("Bip001 Head"); head && actor.isActive() && !actor.IsOnHisWay())
            faces.push_back({actor.object().name(), camera.view().point(head->transform().position())});
    const float edge = camera.orthographicSize * 16 / 9;
    for (const auto& [name, place] : faces) {
        if (std::abs(place.x) > edge + halfFace) continue; // waits outside of the screen
        if (std::abs(place.x) > edge) return name + " stands half outside of the screen";
        for (const Face& other : faces)
            if (std::abs(other.place.z) < std::abs(place.z) && std::abs(other.place.x - place.x) < leastDistance &&
                std::abs(other.place.y - place.y) < leastDistance)
                return name + " has half of the face behind " + other.name;
    }
    return "";
}

TEST_F(AllScenesTest, ShowTheFacesOfAllWhoAreThere) {
    for (const Scene& scene : scenes) {
        start(scene);
        std::set<int> seen;
        for (int frame = 0; frame < longest && outcomeOf(scene).empty(); frame++) {
            const ScenarioPlayer& player = story();
            const Camera* camera = player.CharacterCamera();
            // The touch cursor appears when the whole line can be read. Nobody moves any more then.
            const bool isLineComplete = player.TouchCursor && player.TouchCursor->isActive();
            if (isLineComplete && camera && camera->isActive() && seen.insert(player.row).second)
                EXPECT_EQ(hiddenFace(*camera), "") << scene.name() << ", row " << player.row;
            if (frame % 8 == 7) press();
            World::frame(step);
        }
        leave();
    }
}

} // namespace
} // namespace game
