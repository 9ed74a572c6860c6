/*
 * Loads scenes from small text files and checks when old objects go, when new ones are created and
 * started, and how far a load reports to have come. World::run moves the frames on by hand, so the
 * tests can look at a load between its steps. Small components record what happens to them:
 * Lantern writes its life into a shared list, Traveller counts frames and waits for loads, and
 * Oven delays being ready. The fixture marks its Traveller as kept, so it lives on when the scene
 * changes.
 */
#include "engine/core/Scene.h"

#include "engine/base/Log.h"
#include "tests/engine/templates/ContentTest.h"

using namespace engine;

namespace {

class Lantern : public Component {
public:
    Ref<Lantern> next;
    static inline std::vector<std::string> told;
    void onCreated() override { told.push_back(object().name() + " created"); }
    void onStarted() override { told.push_back(object().name() + " started"); }
    void onDestroyed() override { told.push_back(object().name() + " destroyed"); }
};
REGISTER(Lantern, Component) { FIELDS(next); }

class Traveller : public Component {
public:
    int steps = 0;
    std::string seen;
    // Adds one step per frame until its object is gone, so `steps` shows whether the object still
    // runs.
    Task<> Walk() {
        for (;;) {
            steps++;
            co_await nextFrame();
        }
    }
    // The name is taken by value because the task can outlive the caller's text while it waits.
    Task<> Go(std::string scene) {
        auto load = loadScene(scene);
        co_await load->done();
        seen = load->hasFailed() ? load->error() : currentScene();
    }
};
REGISTER(Traveller, Component) {}

class Oven : public Component, public Preparable {
public:
    int heat = 0; // number of calls until prepare() returns true
    // With heat=4 the first three calls return false and the fourth returns true; with heat=1 the
    // first call does.
    bool prepare() override { return --heat <= 0; }
};
REGISTER(Oven, Component) { FIELDS(heat); }

class Scenes : public ContentTest {
protected:
    Scenes() {
        // The list is static, so it may still hold entries of an earlier test.
        Lantern::told.clear();
        kept.object().keep();
    }
    Traveller& kept = World::make("Traveller").add<Traveller>();
};

TEST_F(Scenes, StartOnlyWhenAllowed) {
    write("scenes/Hills/Meadow", "[Gate] : Lantern next=Far\n[Wood]\n  [Far] : Lantern next=Gate\n");
    World::make("Old").add<Lantern>();
    // The reference becomes empty once the object is destroyed, which is checked after the change
    // of scene.
    Ref<Object> before = findObject("Old");
    kept.start(kept.Walk());
    World::onSceneLoaded([&](const std::string& scene) { Lantern::told.push_back(scene + " loaded"); });

    auto load = loadScene("Meadow", SceneStart::Held);
    EXPECT_TRUE(load->progress() < 0.9f && !load->isReady());
    World::run(5);
    // A held load stops at 0.9 until allow() is called, and the old scene stays in place until
    // then.
    EXPECT_FLOAT_EQ(load->progress(), 0.9f);
    EXPECT_TRUE(isSceneLoading() && before && !findObject("Gate"));
    int steps = kept.steps;
    load->allow();
    World::run(3);
    EXPECT_TRUE(load->isDone() && !load->hasFailed() && !isSceneLoading());
    EXPECT_FALSE(before);
    EXPECT_EQ(kept.steps, steps + 3); // kept objects run in every frame
    EXPECT_EQ(currentScene(), "Meadow");
    // The old scene goes before the new one is created, and all new objects exist before the
    // callback runs and the first of them starts.
    EXPECT_EQ(Lantern::told, (std::vector<std::string>{"Old created", "Old started", "Old destroyed", "Gate created",
                                                       "Far created", "Meadow loaded", "Gate started", "Far started"}));
    auto* gate = findObject("Gate")->component<Lantern>();
    EXPECT_EQ(gate->next->next, gate); // objects in different root objects can refer to each other
}

TEST_F(Scenes, AreReadyWhenTheirPartsArePrepared) {
    // The slower oven is in a hidden object, so the load must wait for hidden parts too.
    write("scenes/Meadow", "[House]\n  [Oven] : Oven heat=1\n  [Other]  hidden : Oven heat=4\n");
    auto load = loadScene("Meadow", SceneStart::Held);
    World::run(4);
    EXPECT_LT(load->progress(), 0.9f);
    World::run(4);
    EXPECT_FLOAT_EQ(load->progress(), 0.9f);
}

TEST_F(Scenes, AreDroppedWhenNobodyCanLetThemIn) {
    write("scenes/Meadow", "[Gate]\n");
    // The returned load is not stored, so nobody could ever call allow() on it.
    loadScene("Meadow", SceneStart::Held);
    EXPECT_TRUE(isSceneLoading());
    World::run(3);
    EXPECT_FALSE(isSceneLoading());
}

TEST_F(Scenes, LoadByNumberAndCanBeAwaited) {
    write("scenes/Title", "[Logo]\n");
    // The numbers are positions in this list: Title is 1, and Splash at 0 has no file, so loading
    // it fails.
    setSceneList({"Splash", "Title"});
    kept.start(kept.Go("Title"));
    World::run(5);
    EXPECT_EQ(kept.seen, "Title");
    EXPECT_EQ(currentSceneNumber(), 1);

    LogCapture log;
    EXPECT_TRUE(loadScene(0)->hasFailed());
    EXPECT_TRUE(log.contains("There is no scene \"Splash\""));
    kept.start(kept.Go("Nowhere"));
    // No frame has run since the start: a failed load is already done, so the task doesn't have to
    // wait.
    EXPECT_EQ(kept.seen, "There is no scene \"Nowhere\"");
    World::run(2);
    EXPECT_TRUE(findObject("Logo") && !isSceneLoading());
    setSceneList({});
}

TEST_F(Scenes, LoadOverSeveralFramesAndCanBeReplaced) {
    std::string text = "[All]\n";
    // So many objects can't be created within the five frames below, so progress must grow in each
    // of them.
    for (int i = 0; i < 14000; i++) text += "  [Thing" + std::to_string(i) + "]\n";
    write("scenes/Large", text);
    auto load = loadScene("Large", SceneStart::Held);
    float last = 0;
    for (int frames = 0; frames < 5; frames++) {
        World::run(1);
        EXPECT_GT(load->progress(), last);
        last = load->progress();
    }
    EXPECT_LT(last, 0.9f);
    // `load` is still held here, so it is the reset that must end the loading; otherwise the large
    // scene could later replace Next.
    World::reset();
    World::make("Next");
    World::run(20);
    EXPECT_TRUE(findObject("Next") && !isSceneLoading());
}

} // namespace
