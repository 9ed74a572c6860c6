// Everybody does anything to anybody at any moment. Each creature watches over the promises that were made to it.
#include "WorldFixture.h"
#include "engine/base/Random.h"

namespace engine {
namespace {

Random chance(1);
int oneOf(int n) { return chance.range(0, n); }
// The first counts living Watch locals and the last living creatures; both must be back at 0 when
// a storm is over. The middle one counts failed promises across all storms.
int guards = 0, broken = 0, alive = 0;
int depth = 0, deeds = 0; // in this frame
std::vector<Ref<Component>> all;

// Reports the first five failures and just counts the rest.
void expect(bool held, const char* promise) {
    if (held) return;
    if (broken++ < 5) ADD_FAILURE() << promise;
}

class Creature : public Component {
public:
    // Goes from Made to Resting, then to and fro between Resting and Active, and from Resting to
    // Gone. Each hook checks the old state and sets the new one before it calls act(), because
    // act() can hide, disable or destroy this very creature and so run the next hook inside the
    // current one.
    enum State { Made, Resting, Active, Gone } state = Made;
    bool started = false;
    Ref<Creature> friendOfIt;
    std::vector<Ref<Object>> seen;
    Running<> task;

    Creature() { alive++; }
    ~Creature() override {
        alive--;
        // Made is allowed too: a creature in a hidden tree may be freed without ever having been
        // created.
        expect(state == Made || state == Gone, "what was created is destroyed before it is freed");
    }

    void onCreated() override {
        expect(state == Made, "created once, first of all");
        state = Resting;
        act();
    }
    void onEnabled() override {
        expect(state == Resting, "enabled and disabled come in pairs");
        state = Active;
        act();
    }
    void onDisabled() override {
        expect(state == Active, "disabled only after enabled");
        state = Resting;
        act();
    }
    void onStarted() override {
        expect(state == Active && !started, "started once, while active");
        started = true;
        act();
    }
    void onPhysicsStep() override { hook(); }
    void onFrame() override { hook(); }
    void onLateFrame() override { hook(); }
    void onDestroyed() override {
        expect(state == Resting, "destroyed once, after disabled");
        state = Gone;
        act();
    }
    void hook() {
        expect(state == Active && started, "hooks of a frame only while active, after the started hook");
        if (oneOf(4) == 0) act();
    }
    // With 0 the message is received without a further deed.
    void Hear(int n) {
        if (n > 0) act();
    }
    void Later() {
        expect(!isGone(), "delayed calls die with their component");
        act();
    }

    Task<> Wander(int steps) {
        struct Watch { // a local that must be cleared however the task ends
            Watch() { guards++; }
            ~Watch() { guards--; }
        } watch;
        // Declared after the Watch, so it is destroyed before it. One time in eight it acts while
        // the task is being cleaned up.
        Guard last([this] { if (oneOf(8) == 0) act(); });
        for (int i = 0; i < steps; i++) {
            act();
            switch (oneOf(9)) {
                case 0: co_await physicsStep(); break;
                case 1: co_await seconds(0.05); break;
                case 2: co_await endOfFrame(); break;
                case 3: co_await until([this] { act(); return oneOf(2) == 0; }); break;
                case 4: co_await Wander(oneOf(3)); break;
                case 5: if (friendOfIt) co_await friendOfIt->Wander(oneOf(3)); break;
                // The friend's task may be the one that runs here, and a task that waited for its
                // own outcome would never end.
                case 6: if (friendOfIt && friendOfIt->task.state.get() != Tasks::current()) co_await outcomeOf(friendOfIt->task); break;
                case 7: if (oneOf(5) == 0) throw Error("lost its way"); break;
                default: co_await nextFrame();
            }
        }
    }

    void act();
};
REGISTER(Creature, Component) {
    FIELDS(friendOfIt, seen);
    OPERATIONS(Hear, Later, Wander);
}

// Null if the list is empty or the chosen one is gone. The cast relies on the list holding nothing
// but creatures.
Creature* anybody() {
    const Ref<Component>* one = chance.pick(all);
    return one ? static_cast<Creature*>(one->get()) : nullptr;
}

void Creature::act() {
    Creature* other = oneOf(3) == 0 ? this : anybody();
    // Deeds run hooks and messages that act again, so both limits are needed for a frame to end:
    // at most five deeds nested, and 500 per frame.
    if (!other || depth > 4 || ++deeds > 500) return;
    depth++;
    Guard done([] { depth--; });
    Object& o = other->object();
    switch (oneOf(24)) {
        case 0: o.hide(); break;
        case 1: case 2: o.show(); break;
        case 3: o.destroy(); break;
        case 4: if (oneOf(2) == 0) o.destroyNow(); break;
        case 5: other->remove(); break;
        case 6: other->setEnabled(false); break;
        case 7: other->setEnabled(true); break;
        case 8: case 9: if (alive < 150) all.push_back(clone(o, object()).component<Component>()); break;
        case 10: if (alive < 150) all.push_back(o.add<Creature>()); break;
        // Without the check this could put an object below its own descendant, which setParent
        // refuses with an exception.
        case 11: if (!object().isBelow(o)) o.setParent(object()); break;
        case 12: o.setParent(nullptr, Place::Local); break;
        case 13: o.send("Hear", oneOf(2)); break;
        case 14: o.broadcast("Hear", oneOf(2)); break;
        case 15: o.sendUp("Hear", 0); break;
        case 16: other->task = other->start(other->Wander(oneOf(5))); break;
        case 17: other->stopTasks(); break;
        case 18: other->task.stop(); break;
        case 19: other->callLater("Later", static_cast<float>(oneOf(3)) / 10); break;
        case 20: o.setTag(oneOf(2) ? Name("Player") : Name("Monster")); break;
        case 21: for (Object& player : objectsWithTag("Player")) player.send("Hear", 0); break;
        case 22: friendOfIt = other; break;
        default: for (Object& child : o.children()) child.setSiblingIndex(0);
    }
}

const unsigned storms = std::getenv("STORMS") ? static_cast<unsigned>(std::atoi(std::getenv("STORMS"))) : 60; // more for a long look
TEST(Storm, BreaksNoPromise) {
    for (unsigned seed = 1; seed <= storms; seed++) {
        chance.seed(seed);
        LogCapture log;
        Object& ground = World::make("Ground");
        // Lets the ground outlive clearScene() in the middle of the storm. No creature sits on it
        // directly, so no deed destroys it and the reference holds for all 120 frames.
        ground.keep();
        for (int frame = 0; frame < 120; frame++) {
            deeds = 0;
            // References to destroyed creatures have become null. They are dropped, and new
            // creatures fill the list up to 20.
            std::erase_if(all, [](auto& one) { return !one; });
            while (all.size() < 20) all.push_back(ground.addChild("Creature").add<Creature>());
            if (frame == 60) World::clearScene();
            World::frame(0.02);
        }
        World::reset(); 
        all.clear();
        EXPECT_EQ(alive, 0) << "seed " << seed;
        EXPECT_EQ(guards, 0) << "seed " << seed;
        EXPECT_EQ(Tasks::count(), 0) << "seed " << seed;
        // Stops at the first bad seed; seeding anew for each storm makes its course independent of
        // the number of storms before it.
        if (HasFailure()) break;
    }
}

} // namespace
} // namespace engine
