// Does random things in hooks, tasks, messages and guards. Whatever happens, the hooks of each component must be called
// in order, all local variables must be destroyed and no task may be left.
#include "WorldFixture.h"
#include "engine/base/Random.h"

namespace engine {
namespace {

// Every random choice comes from this one generator, which the test seeds anew for each world, so
// the seed in a failure's trace leads to the same choices again.
Random chance(0);
// Entries stay here after their objects are destroyed, so users must check get() for null.
std::vector<Ref<Object>> objects;
std::vector<Running<>> tasks;
// `depth` counts nested calls of actSometimes(), `made` the attempts to create objects in this
// world, `alive` the Creatures constructed but not yet freed, and `locals` the Wander() bodies
// entered but not yet left.
int depth = 0, made = 0, alive = 0, locals = 0;

bool oneIn(int n) { return chance.range(0, n) == 0; }
template <class T>
T some(const std::vector<T>& list) {
    return list.empty() ? T() : *chance.pick(list);
}

void act();
void actSometimes(int most) {
    // Actions run hooks, and hooks act again. The check lets depths 0 to 4 in, so at most five
    // calls nest and the recursion ends.
    if (depth > 4 || !World::isRunning()) return;
    depth++;
    for (int i = chance.range(0, most + 1); i > 0; i--) act();
    depth--;
}

class Creature : public Component {
public:
    // The allowed path is Unborn, Resting, then any number of changes between Awake and Resting,
    // then Dead. Dead is reached from Resting, so an enabled Creature must get its disabled hook
    // before its destroyed hook.
    enum { Unborn, Resting, Awake, Dead } life = Unborn;
    // Stays true when the Creature is disabled, so a second started hook after enabling it again
    // counts as an error.
    bool started = false;

    Creature() { alive++; }
    ~Creature() override {
        alive--;
        EXPECT_TRUE(life == Unborn || life == Dead) << "freed before its destroyed hook";
    }
    // The hooks change `life` while computing `isDue`, thus before this body runs. Hooks that are
    // triggered by the actions below therefore already see the new state.
    void checkAndAct(bool isDue, const char* hook) {
        EXPECT_TRUE(isDue) << hook << " at the wrong time";
        actSometimes(1);
    }
    void onCreated() override { checkAndAct(std::exchange(life, Resting) == Unborn, "created"); }
    void onEnabled() override { checkAndAct(std::exchange(life, Awake) == Resting, "enabled"); }
    // The exchange comes first in the condition, so `started` is set even if `life` turns out
    // wrong.
    void onStarted() override { checkAndAct(!std::exchange(started, true) && life == Awake, "started"); }
    void onPhysicsStep() override { checkAndAct(started && life == Awake, "physics step"); }
    void onFrame() override { checkAndAct(started && life == Awake, "frame"); }
    void onLateFrame() override { checkAndAct(started && life == Awake, "late"); }
    void onDisabled() override { checkAndAct(std::exchange(life, Resting) == Awake, "disabled"); }
    void onDestroyed() override { checkAndAct(std::exchange(life, Dead) == Resting, "destroyed"); }

    static Creature* someCreature() {
        Object* object = some(objects).get();
        return object ? object->component<Creature>() : nullptr;
    }
    void Hit() { actSometimes(2); }
    Task<> Wander(int deeper) {
        locals++;
        // Guards run in reverse order: `done` acts while the body still counts as alive, then
        // `last` lowers the count. This also happens when the task is stopped or throws, and a
        // body that never began has not raised the count.
        Guard last([] { locals--; });
        Guard done([] { actSometimes(1); });
        for (int i = chance.range(0, 4); i > 0; i--) {
            actSometimes(1);
            switch (chance.range(0, 9)) {
                case 0: co_await physicsStep(); break;
                case 1: co_await seconds(0.03); break;
                case 2: co_await endOfFrame(); break;
                case 3:
                    // Each nested wait passes on one less. From Wander(3) the values go 3, 2, 1,
                    // 0, so at most four bodies wait for each other.
                    if (deeper > 0) co_await Wander(deeper - 1);
                    break;
                case 7:
                    if (Creature* other = someCreature(); other && deeper > 0) co_await other->Wander(deeper - 1);
                    break;
                // The picked task may be empty, already ended, or the very one that waits here.
                case 4: co_await outcomeOf(some(tasks)); break;
                case 5: co_await some(tasks); break;
                case 6:
                    // The condition acts too, so the waiting Creature may be disabled or destroyed
                    // while its own condition is being evaluated.
                    co_await until([] {
                        actSometimes(1);
                        return oneIn(3);
                    });
                    break;
                default: co_await nextFrame();
            }
        }
        if (oneIn(4)) throw Error("lost its way");
    }
};
REGISTER(Creature, Component) { OPERATIONS(Hit); }

void act() {
    Object* object = some(objects).get();
    if (!object || oneIn(8)) {
        // Refused attempts count as well. Values 0 to 200 pass, so at most 201 objects are made
        // here in one world, and the clones below stop at about the same count. A clone counts
        // once, however many children it has.
        if (made++ > 200) return;
        object = &World::make("Creature", oneIn(2) ? object : nullptr);
        // Listed before the Creature is added, so that the actions of its first hooks can already
        // pick this object.
        objects.push_back(object);
        object->add<Creature>();
    }
    Object* other = some(objects).get();
    Creature* creature = object->component<Creature>();
    switch (chance.range(0, 21)) {
        case 0: object->destroy(); break;
        case 1: object->destroyNow(); break;
        case 2: object->destroyAfter(0.03f); break;
        case 3: object->hide(); break;
        case 4:
        case 5: object->show(); break;
        case 6:
            // An object must not move below one of its own descendants, as that would close the
            // tree into a ring.
            if (!other || !other->isBelow(*object)) object->setParent(other);
            break;
        case 7:
            if (made++ < 200) objects.push_back(cloneBeside(*object));
            break;
        case 8: object->send("Hit"); break;
        case 9: object->broadcast("Hit"); break;
        case 10: object->sendUp("Hit"); break;
        case 11:
            // The actions may add, move or destroy children while this loop walks over them.
            for (Object& child : object->children())
                if (child.isShown()) actSometimes(1);
            break;
        case 12:
            if (creature) creature->remove();
            break;
        case 13:
            if (creature) creature->setEnabled(oneIn(2));
            break;
        case 14:
            if (creature) creature->callLater("Hit", 0.02f);
            break;
        case 15:
            if (creature) creature->stopTasks();
            break;
        case 16: some(tasks).stop(); break;
        case 17: object->setTag(oneIn(2) ? Name("Player") : Name("Monster")); break;
        case 18:
            for (Object& player : objectsWithTag("Player")) player.send("Hit");
            break;
        case 19:
            // Reorders the same list that the loop is walking over.
            for (Object& child : object->children()) child.setSiblingIndex(chance.range(0, 4));
            break;
        default:
            if (creature) tasks.push_back(creature->start(creature->Wander(3)));
    }
}

TEST(Chaos, KeepsTheLifeCycle) {
    log::setConsole(false);
    // Ends at the first seed that fails, so the trace names that seed and later worlds do not bury
    // its messages.
    for (uint64_t seed = 0; seed < 3000 && !testing::Test::HasFailure(); seed++) {
        SCOPED_TRACE(seed);
        chance.seed(seed);
        made = 0;
        for (int frame = 0; frame < 20; frame++) {
            actSometimes(8);
            // Frame times are multiples of 0.02 s and may be 0, so a frame can also pass without
            // any physics step.
            World::frame(0.02 * chance.range(0, 3));
            if (oneIn(12)) World::clearScene();
        }
        // Dropped before the reset, so that no reference or task handle of the test is left when
        // the counts are checked.
        objects.clear();
        tasks.clear();
        World::reset();
        EXPECT_EQ(Tasks::count(), 0);
        EXPECT_EQ(locals, 0);
        EXPECT_EQ(alive, 0);
    }
    log::setConsole(true);
}

} // namespace
} // namespace engine
