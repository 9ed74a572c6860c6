/*
 * Runs components, object trees, references, searches and transforms through small worlds and
 * checks what happens in which order. A Witness writes a note for the hooks it gets, a test
 * changes objects or advances World::frame, and taken() hands over the notes made since its last
 * call, so a bare taken() drops the notes of the setup. Functions that a test attaches to hooks
 * run in the middle of the engine's own loops, which is how changes during a frame or a
 * destruction are tried.
 */
#include "WorldFixture.h"

namespace engine {
namespace {

class Witness : public Component {
public:
    std::string label;
    bool turnsItselfOff = false;
    std::function<void()> inFrame, whenCreated, whenDisabled, whenDestroyed;

    void say(const char* what) { note(label.empty() ? what : label + " " + what); }
    void onCreated() override {
        say("created");
        if (whenCreated) whenCreated();
    }
    void onEnabled() override {
        say("enabled");
        if (turnsItselfOff) setEnabled(false);
    }
    void onStarted() override { say("started"); }
    void onPhysicsStep() override { say("step"); }
    void onFrame() override {
        say("frame");
        if (inFrame) inFrame();
    }
    void onAnimate() override { say("animate"); }
    void onLateFrame() override { say("late"); }
    void onDisabled() override {
        say("disabled");
        if (whenDisabled) whenDisabled();
    }
    void onDestroyed() override {
        say("destroyed");
        if (whenDestroyed) whenDestroyed();
    }
    void onSceneLoaded(const std::string& scene) override { say("scene"); }
    void onPaused(bool paused) override { say(paused ? "paused" : "resumed"); }
    void onFocused(bool focused) override { say(focused ? "in front" : "behind"); }
};
REGISTER(Witness, Component) { FIELDS(label, turnsItselfOff); }

class LifeCycle : public WorldTest {
protected:
    // Sets the label on a template and clones that, because the copy's created hook already needs
    // the label for its note. The copy becomes a new child of the given object, so two calls for
    // one object give two children with a Witness each, and w.object() is that child.
    static Witness& witness(Object& on, std::string label = {}) {
        Object& source = World::makeTemplate("Source");
        source.add<Witness>().label = std::move(label);
        Witness& copy = *clone(source, on).component<Witness>();
        source.destroy();
        return copy;
    }
};

// Gives the text of the Error that f throws. Without a throw the fallback text makes the
// comparison fail; exceptions of other types pass through.
template <class F>
static std::string failureOf(F&& f) {
    try {
        f();
    } catch (const Error& error) {
        return error.what();
    }
    return "nothing failed";
}

TEST_F(LifeCycle, HooksAreCalledOnceAndInOrder) {
    Object& object = World::make("Object");
    object.hide();
    Witness& w = witness(object);
    EXPECT_EQ(taken(), Seen{}); // no hook is called in a hidden tree
    object.show();
    EXPECT_EQ(taken(), (Seen{"created", "enabled"}));
    World::frame(0.02);
    EXPECT_EQ(taken(), (Seen{"started", "step", "frame", "animate", "late"}));
    w.setEnabled(false);
    // This frame must add no note, since the component is disabled. The four notes checked below
    // come from the two setEnabled calls and from hide and show.
    World::frame(0.02);
    EXPECT_EQ(findAny<Witness>(), &w); // a disabled component can still be found
    w.setEnabled(true);
    object.hide();
    object.show();
    EXPECT_EQ(taken(), (Seen{"disabled", "enabled", "disabled", "enabled"}));
    // Destroying disables at once, but the destroyed hook waits for the next frame, where no frame
    // hook comes before it.
    object.destroy();
    EXPECT_EQ(taken(), (Seen{"disabled"}));
    World::frame(0.02);
    EXPECT_EQ(taken(), (Seen{"destroyed"}));
}

// Creating and enabling are two passes over the tree, parent before child, so an enabled hook may
// rely on the created hooks of the whole copy being over.
TEST_F(LifeCycle, WholeTreeIsCreatedBeforeAnyComponentIsEnabled) {
    Object& source = World::makeTemplate("Source");
    source.add<Witness>().label = "a";
    World::makeTemplate("Below", &source).add<Witness>().label = "b";
    clone(source);
    EXPECT_EQ(taken(), (Seen{"a created", "b created", "a enabled", "b enabled"}));
    source.destroy();
}

TEST_F(LifeCycle, ComponentsStartInTheFrameThatMadeThem) {
    Object& object = World::make("Object");
    Witness& w = witness(object, "old");
    World::frame(0);
    taken();
    // The new component is made while the frame hooks are running. It is enabled at once, gets
    // neither a frame nor an animate hook in this frame, and is started just before the late
    // hooks.
    w.inFrame = [&] {
        witness(object, "new");
        w.inFrame = nullptr;
    };
    World::frame(0);
    EXPECT_EQ(taken(),
              (Seen{"old frame", "new created", "new enabled", "old animate", "new started", "old late", "new late"}));
}

TEST_F(LifeCycle, HookCanDisableItsComponent) {
    Object& source = World::makeTemplate("Source");
    source.add<Witness>().turnsItselfOff = true;
    clone(source);
    World::frame(0.02);
    EXPECT_EQ(taken(), (Seen{"created", "enabled", "disabled"}));
    source.destroy();
}

TEST_F(LifeCycle, DestroyingDisablesFirstAndClearsReferences) {
    Object& parent = World::make("Parent");
    Object& object = parent.addChild("Object");
    Witness& w = witness(object);
    Ref<Witness> handle = w;
    Ref<Object> child = w.object();
    w.whenDisabled = [&] { note(handle ? "still there" : "gone"); };
    // In its own destroyed hook a component may still use references to itself, even though the
    // same handle has read as null to the test since destroy().
    w.whenDestroyed = [&] { note(handle && w.object().component<Witness>() == &w ? "works for itself" : "gone"); };
    taken();
    object.destroy();
    object.destroy();
    EXPECT_EQ(taken(), (Seen{"disabled", "still there"}));
    EXPECT_FALSE(handle || child);
    // Comparison goes by what a reference was set to, not by whether that still lives: a cleared
    // handle equals its copy but differs from one that was never set.
    EXPECT_TRUE(handle == Ref<Witness>(handle) && handle != Ref<Witness>());
    EXPECT_EQ(parent.childCount(), 0);
    EXPECT_EQ(parent.find("Object"), nullptr);
    EXPECT_EQ(findObject("Object"), nullptr);
    EXPECT_THROW(handle->say("never"), MissingReferenceError);
    EXPECT_EQ(failureOf([&] { handle->say("never"); }), "A reference to Witness is null");
    World::frame(0);
    EXPECT_EQ(taken(), (Seen{"destroyed", "works for itself"}));
}

TEST_F(LifeCycle, ComponentCanRemoveItselfOrItsObject) {
    Object& object = World::make("Object");
    Witness& first = witness(object, "first");
    Witness& second = witness(object, "second");
    const Ref<Witness> handle = first;
    first.whenDestroyed = [&] { note(handle ? "works for itself" : "gone"); };
    World::frame(0);
    // remove() runs the disabled and destroyed hooks before it returns. The component is then out
    // of the tree and its handle is null, yet its memory must last until the running hook is over,
    // or the last say() would touch freed memory.
    first.inFrame = [&] {
        first.remove();
        note(object.below<Witness>() == &second && !handle ? "unlisted" : "listed");
        first.say("goes on");
    };
    second.inFrame = [&] {
        object.destroyNow();
        second.say("goes on");
    };
    taken();
    World::frame(0);
    World::frame(0);
    EXPECT_EQ(taken(),
              (Seen{"first frame", "first disabled", "first destroyed", "works for itself", "unlisted", "first goes on",
                    "second frame", "second disabled", "second destroyed", "second goes on"}));
}

static Task<> outlive() {
    for (int frames = 0; frames < 2; frames++) co_await nextFrame();
    note("resumed after its end");
}

TEST_F(LifeCycle, TasksThatARemovedComponentHasStartedAtItsEndAreStopped) {
    Witness& first = witness(World::make("Object"));
    World::frame(0);
    first.whenDestroyed = [&] { first.start(outlive()); };
    taken();
    first.remove();
    // outlive() reaches its note after two frames, so four are enough to reveal a task that still
    // runs.
    for (int frames = 0; frames < 4; frames++) World::frame(0);
    EXPECT_EQ(taken(), (Seen{"disabled", "destroyed"}));
}

TEST_F(LifeCycle, DisabledHookCanDestroyItsComponentOrObject) {
    Object& object = World::make("Object");
    Witness& first = witness(object, "first");
    witness(object, "second");
    first.whenDisabled = [&] { first.remove(); };
    taken();
    first.remove();
    EXPECT_EQ(taken(), (Seen{"first disabled", "first destroyed"}));
    // The third one asks for immediate destruction while the tree is being disabled. The fourth
    // must still be disabled, and no destroyed hook may run before all three are disabled.
    witness(object, "third").whenDisabled = [&] { object.destroyNow(); };
    witness(object, "fourth");
    taken();
    object.destroy();
    World::frame(0);
    EXPECT_EQ(taken(), (Seen{"second disabled", "third disabled", "fourth disabled", "second destroyed",
                             "third destroyed", "fourth destroyed"}));
}

TEST_F(LifeCycle, NewChildrenOfADestroyedObjectAreDestroyed) {
    Object& object = World::make("Object");
    Object& child = object.addChild("Child");
    Object& other = World::make("Other");
    witness(other, "other");
    witness(object, "object").whenDestroyed = [&] { other.setParent(object); };
    witness(child, "child");
    taken();
    object.destroyNow();
    child.setParent(nullptr); // does nothing: what is being destroyed stays in its tree
    witness(object, "late"); // gets no hooks, since its object is being destroyed
    object.addChild("Late").add<Witness>();
    World::frame(0);
    World::frame(0);
    // Child was added before the clone that carries the label "object", so it comes first in both
    // passes. The other tree joins during the second pass and gets its own disabled and destroyed
    // afterwards.
    EXPECT_EQ(taken(), (Seen{"child disabled", "object disabled", "child destroyed", "object destroyed",
                             "other disabled", "other destroyed"}));
    EXPECT_TRUE(rootObjects().empty());
}

TEST_F(LifeCycle, ComponentsStartBeforeTheyAreDrawn) {
    class Late : public Component {
    public:
        void onLateFrame() override {
            if (object().childCount() == 0) witness(object(), "new");
        }
    };
    static Seen beforeDrawing;
    // The static initialiser adds the turn once, however often the test runs in this process. The
    // turn copies the notes as they stand at the Draw turn, so a component started later would
    // lack its "started" there.
    static const bool watching = (World::addTurn(World::Turn::Draw, [] { beforeDrawing = notes; }), true);
    World::make("Object").add<Late>();
    World::frame(0);
    EXPECT_TRUE(watching);
    EXPECT_EQ(beforeDrawing, (Seen{"new created", "new enabled", "new started"}));
}

TEST_F(LifeCycle, SceneLoadedReachesListenersThenComponents) {
    witness(World::make("Object"));
    int number = World::onSceneLoaded([](const std::string& scene) { note("listener " + scene); });
    taken();
    World::announceScene("Meadow");
    EXPECT_EQ(taken(), (Seen{"listener Meadow", "scene"}));
    World::removeListener(number);
    World::announceScene("Meadow");
    EXPECT_EQ(taken(), (Seen{"scene"}));
}

TEST_F(LifeCycle, PauseAndFocusAreReportedOnlyWhenTheyChange) {
    witness(World::make("Object"));
    taken();
    // The first false repeats the initial state and brings nothing. The first true gives "behind"
    // and "paused", the second nothing, the next false "in front" and "resumed", the last nothing.
    // Focus is set before pause, which decides the order within each pair.
    for (bool away : {false, true, true, false, false}) {
        World::setFocused(!away);
        World::setPaused(away);
    }
    EXPECT_EQ(taken(), (Seen{"behind", "paused", "in front", "resumed"}));
}

TEST_F(LifeCycle, ExceptionEndsOnlyItsHook) {
    Object& object = World::make("Object");
    witness(object, "a").inFrame = [] { throw FormatError("bad number"); };
    witness(object, "b");
    World::frame(0);
    EXPECT_EQ(taken().back(), "b late");
    EXPECT_TRUE(log.contains("bad number"));
}

TEST_F(LifeCycle, KeptObjectsAndTheirTasksSurviveASceneChange) {
    class Walker : public Component {
    public:
        int steps = 0;
        Task<> Walk() {
            // The counter goes up after each wait, so it counts the frames that resumed the task:
            // three before the scene change and three after it make 6.
            for (;; steps++) co_await nextFrame();
        }
    };
    Object& kept = World::make("Kept");
    kept.keep();
    Walker& walker = kept.addChild("Below").add<Walker>();
    walker.start(walker.Walk());
    World::make("Old").keep();
    Object& old = *findObject("Old");
    Ref<Object> gone = World::make("Gone");
    gone->addChild("Child").keep(); // only root objects can be kept
    EXPECT_TRUE(log.contains("cannot be kept"));
    World::run(3);
    World::clearScene();
    EXPECT_FALSE(gone);
    World::run(3);
    EXPECT_EQ(walker.steps, 6);
    EXPECT_EQ(findObject("Old"), &old);
}

TEST_F(LifeCycle, QuittingDestroysEverything) {
    Object& object = World::make("Object");
    witness(object).whenDestroyed = [] { World::make("Late"); };
    taken();
    World::shutDown();
    EXPECT_EQ(taken(), (Seen{"disabled", "destroyed"}));
    EXPECT_FALSE(World::isRunning());
    EXPECT_TRUE(log.contains("the application is quitting"));
}

TEST_F(LifeCycle, SearchesKeepTheirOrderDuringChanges) {
    for (const char* name : {"a", "b", "c", "d"}) World::make(name).setTag("Player");
    findObject("b")->hide();
    Seen seen;
    // The visit to a destroys c before the loop gets there. With b hidden, a and d remain.
    for (Object& player : objectsWithTag("Player")) {
        seen.push_back(player.name());
        if (player.name() == "a") findObject("c")->destroy();
    }
    EXPECT_EQ(seen, (Seen{"a", "d"}));
    EXPECT_EQ(findObject("b"), nullptr);
    findObject("a")->setName("d");
    EXPECT_EQ(findObjects("d").size(), 2u);
    // The second argument is the previous hit, and the search goes on behind it.
    EXPECT_EQ(findObject("d", findObject("d")), findObjects("d")[1]);
    EXPECT_EQ(findObject("a"), nullptr);
    findObject("d")->setTag("Monster");
    EXPECT_EQ(objectWithTag("Monster"), findObject("d"));
    EXPECT_EQ(objectWithTag("Player"), findObjects("d")[1]);
}

class Animal : public Component {
public:
    Ref<Animal> mother;
    std::vector<Ref<Animal>> young;
};
// Of the two, mother is listed and young is not. A failure below can name the field mother, but
// for an element of young it tells just the class.
REGISTER(Animal, Component) { FIELDS(mother); }
class Cat final : public Animal {};
REGISTER(Cat, Animal) {}

TEST_F(LifeCycle, ComponentsAreFoundByClass) {
    auto names = [] {
        std::string all;
        for (Animal& animal : componentsOf<Animal>()) all += animal.object().name();
        return all;
    };
    Object& hidden = World::make("a");
    hidden.add<Cat>();
    hidden.hide();
    World::make("b").add<Animal>();
    Object& c = World::make("c");
    c.add<Cat>().setEnabled(false);
    // The hidden a is left out, while the disabled Cat on c counts.
    EXPECT_EQ(names(), "bc");
    hidden.show();
    EXPECT_EQ(names(), "abc");
    for (Animal& animal : componentsOf<Animal>()) { // components may be added and removed in the loop
        // In the visit to a, the first Cat found is the one on a itself. With that and b gone, the
        // loop goes on to c. Two visits make two objects named d, which this loop must not visit,
        // or it would never end; c, d and d remain.
        if (animal.object().name() == "a") findAny<Cat>()->remove(), findObject("b")->destroy();
        World::make("d").add<Animal>();
    }
    EXPECT_EQ(names(), "cdd");
    World::frame(0);
    EXPECT_EQ(names(), "cdd");
    clone(c);
    EXPECT_EQ(findAll<Cat>().size(), 2u);

    Object& both = World::make("both");
    Cat& cat = both.add<Cat>();
    // The exact search ignores derived classes, so a Cat is no hit for Animal. component() accepts
    // it and returns the Cat, which was added first.
    EXPECT_EQ(both.exactComponent<Animal>(), nullptr);
    Animal& animal = both.add<Animal>();
    EXPECT_EQ(both.component<Animal>(), &cat);
    EXPECT_EQ(both.exactComponent<Animal>(), &animal);
}

TEST_F(LifeCycle, NullReferencesNameTheirField) {
    Object& object = World::make("Barn").addChild("Box");
    Cat& cat = object.add<Cat>();
    EXPECT_EQ(failureOf([&] { cat.mother->object(); }), "Cat.mother on \"Barn/Box\", a reference to Animal, is null");
    cat.young.resize(1);
    EXPECT_EQ(failureOf([&] { cat.young[0]->object(); }), "A reference to Animal is null");
    object.destroy(); // `cat` exists until the end of the frame
    EXPECT_EQ(failureOf([&] { cat.mother->object(); }), "Cat.mother on \"Barn/Box\", a reference to Animal, is null");
}

TEST_F(LifeCycle, LoopsOverChildrenAllowChanges) {
    Object& older = World::make("Older");
    Object& parent = World::make("Parent");
    for (const char* name : {"a", "b", "c"}) parent.addChild(name).setTag("Player");
    struct {
        const char* what;
        std::function<void(Object&)> step;
    } cases[] = {
        {"copy", [](Object& o) { cloneBeside(o).destroy(); }},
        {"copy to stay", [](Object& o) { clone(o); }},
        {"to the front", [](Object& o) { o.setSiblingIndex(0); }},
        {"to the end", [](Object& o) { o.setSiblingIndex(9); }},
        {"another tag before it", [&](Object& o) { older.setTag(o.name() == "a" ? Name("Player") : Name()); }},
        {"leave",
         [](Object& o) {
             o.setParent(nullptr);
             o.setTag("Monster");
         }},
    };
    // The cases share one parent and run in this order. The case "leave" must be last, because it
    // empties the parent.
    for (auto& c : cases) {
        Seen byTag, byParent;
        for (Object& player : objectsWithTag("Player")) {
            if (player.parent()) byTag.push_back(player.name());
            if (c.what != std::string("leave")) c.step(player);
        }
        for (Object& child : parent.children()) {
            byParent.push_back(child.name());
            c.step(child);
        }
        // Steps may reorder the siblings, so here it matters only that each child is visited
        // exactly once; the order by tag is compared as it comes.
        std::sort(byParent.begin(), byParent.end());
        EXPECT_EQ(byTag, (Seen{"a", "b", "c"})) << c.what;
        EXPECT_EQ(byParent, (Seen{"a", "b", "c"})) << c.what;
    }
    EXPECT_EQ(parent.childCount(), 0);
}

TEST_F(LifeCycle, AnObjectThatTurnsForHoursKeepsItsSize) {
    Transform& wheel = World::make("Wheel").transform();
    // At 60 frames a second this is over nine hours. Rounding errors of two million turns would
    // add up and let the rotation stretch or shrink vectors unless its length is corrected.
    for (int frame = 0; frame < 2'000'000; frame++) wheel.turn(Vector3::up(), 5 / 60.0f);
    EXPECT_NEAR((wheel.rotation() * Vector3::forward()).length(), 1, 0.0001f);
}

TEST_F(LifeCycle, SetParentKeepsWorldOrLocalTransform) {
    Object& parent = World::make("Parent");
    parent.transform().setLocalPosition({10, 0, 0});
    parent.transform().setLocalRotation(Quaternion::euler(0, 90, 0));
    parent.transform().setLocalScale({2, 2, 2});
    Object& child = World::make("Child");
    child.transform().setLocalPosition({12, 0, 0});
    // Without a second argument the world transform is kept. The child is 2 units from the parent
    // along x; divided by the parent's scale of 2 and turned back by 90 degrees, this becomes 1
    // along the local z.
    child.setParent(parent);
    EXPECT_NEAR(child.transform().position().x, 12, 1e-4f);
    EXPECT_NEAR(child.transform().localPosition().z, 1, 1e-4f);
    EXPECT_NEAR(child.transform().scale().x, 1, 1e-4f);
    // This time the local values are kept, so the local z of 1 becomes the world z.
    child.setParent(nullptr, Place::Local);
    EXPECT_NEAR(child.transform().position().z, 1, 1e-4f);
    parent.hide();
    child.setParent(parent);
    EXPECT_TRUE(child.isShown() && !child.isActive());
    EXPECT_THROW(parent.setParent(child), ArgumentError);
}

} // namespace
} // namespace engine
