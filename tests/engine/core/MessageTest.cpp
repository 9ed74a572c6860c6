/*
 * Sends messages by name to components and checks who gets them, which overload the argument
 * selects and what is logged when nobody fits. A message is looked up among the operations that
 * REGISTER lists, and the call returns how many components took it. Receivers write what they got
 * into a field, and some of them destroy, move or add objects while the sending loop runs. Global
 * new is replaced by a counting one for the test that sending allocates nothing.
 */
#include <cstdlib>
#include <new>

#include "WorldFixture.h"

static size_t allocations = 0;
#if !defined(__has_feature) || !(__has_feature(address_sanitizer) || __has_feature(thread_sanitizer))
// Counts the allocations of the whole program. Under an address or thread sanitizer this
// replacement is left out, the counter stays 0 and the comparison of counts holds trivially.
void* operator new(size_t size) {
    allocations++;
    if (void* memory = std::malloc(size)) return memory;
    throw std::bad_alloc();
}
void operator delete(void* memory) noexcept { std::free(memory); }
void operator delete(void* memory, size_t) noexcept { std::free(memory); }
#endif

namespace engine {
namespace {

ENUM(Result, Lose, Win);
struct Hit {
    int damage = 0;
    Ref<Object> from;
};
RECORD(Hit) { FIELDS(damage, from); }

class Fighter : public Component {
public:
    int life = 100;
    std::string last;
    void OnHit(const Hit& hit) { life -= hit.damage; }
    void OnVictory() { last = "victory"; }
    void SetTarget(const Hit&) { last = "hit"; }
    void SetTarget(Vector3) { last = "point"; }
    void SetTarget(Object& target) { last = target.name(); }
    void SetSize(float size) { last = "size " + textOf(size); }
    void Meet(Fighter* other) { last = other ? "met" : "met nobody"; }
    void ShowResult(Result result) { last = enumText(result); }
    void Say(const std::string& text) { last = text; }
    void Die() { object().destroy(); }
    void Grow() { object().add<Fighter>(); }
    void Leave() {
        note(object().name() + " leaves");
        object().setParent(nullptr);
    }
    Task<> Later() {
        co_await nextFrame();
        last = "later";
    }
};
REGISTER(Fighter, Component) {
    FIELDS(life);
    OPERATIONS(OnHit, OnVictory, SetSize, Meet, ShowResult, Say, Die, Grow, Leave, Later);
    // An overloaded name alone does not say which function is meant, so the overloads are
    // registered one by one with their parameter types.
    OVERLOAD(SetTarget, void, const Hit&);
    OVERLOAD(SetTarget, void, Vector3);
    OVERLOAD(SetTarget, void, Object&);
}

class Captain : public Fighter {
public:
    void OnVictory() { last = "captain"; }
};
// OnVictory is not virtual, so it is registered again here. A message to a Captain then runs this
// version instead of the one in Fighter, and counts once.
REGISTER(Captain, Fighter) { OPERATIONS(OnVictory); }

class Messages : public WorldTest {
protected:
    Object& object = World::make("Object");
    Fighter& fighter = object.add<Fighter>();
};

int described = 0;
template <int>
struct Many {};
template <int... N>
void registerMany(std::integer_sequence<int, N...>) {
    const auto add = []<int Number>(std::integral_constant<int, Number>) {
        // The static exists once for each Number, which gives 200 registered classes. The function
        // that describes a class just counts here.
        static const Registration<Many<Number>, NoBase> registration("Many", [](ClassInfo&) { described++; });
    };
    (add(std::integral_constant<int, N>()), ...);
}

// To recognise a misspelt message, the engine lists the operations of all classes. It lists only a few classes in each
// frame, since all at once would delay that frame.
TEST_F(Messages, DescribeFewClassesInAFrame) {
    registerMany(std::make_integer_sequence<int, 200>());
    for (int frame = 0; frame < 30; frame++) {
        const int before = described;
        object.send("Nobody hears this");
        World::frame(0.1);
        EXPECT_LT(described, before + 50);
    }
    EXPECT_EQ(described, 200);
    EXPECT_TRUE(log.contains("\"Nobody hears this\" was sent to \"Object\", but no class has this operation"));
}

TEST_F(Messages, ArgumentsSelectTheOperation) {
    Object& other = World::make("Other");
    Fighter& enemy = other.add<Fighter>();
    // The number is how many receivers must take the message. An empty last means that no
    // operation ran, because the field is cleared before each case.
    struct {
        std::function<int()> send;
        int taken;
        const char* last;
    } cases[] = {
        {[&] { return object.send("OnVictory"); }, 1, "victory"},
        {[&] { return object.send("OnVictory", true); }, 1, "victory"}, // the argument is ignored
        {[&] { return object.send("SetTarget", Hit{}); }, 1, "hit"},
        {[&] { return object.send("SetTarget", Vector3{}); }, 1, "point"},
        {[&] { return object.send("SetTarget", other); }, 1, "Other"},
        {[&] { return object.send("SetTarget", enemy); }, 1, "Other"}, // a component is passed as its object
        {[&] { return object.send("Meet", other); }, 1, "met"}, // an object is passed as its component
        {[&] { return object.send("Meet", Ref<Fighter>()); }, 1, "met nobody"},
        {[&] { return object.send("SetSize", 2); }, 1, "size 2"}, // an integer is passed as a float
        {[&] { return object.send("ShowResult", Result::Win); }, 1, "Win"},
        {[&] { return object.send("ShowResult", 0); }, 1, "Lose"},
        {[&] { return object.send("Say", "hello"); }, 1, "hello"},
        {[&] { return object.send("SetSize", "big"); }, 0, ""},
        {[&] { return object.send("SetSize"); }, 0, ""},
        {[&] { return object.send("Unknown"); }, 0, ""},
    };
    for (auto& c : cases) {
        fighter.last.clear();
        EXPECT_EQ(c.send(), c.taken) << c.last;
        EXPECT_EQ(fighter.last, c.last);
    }
    EXPECT_TRUE(log.contains("takes the argument"));
    object.send("Unknown", Receiver::Required);
    EXPECT_TRUE(log.contains("\"Unknown\" has no receiver"));
    World::run(60); // each frame searches only a part of all classes
    EXPECT_TRUE(log.contains("\"Unknown\" was sent to \"Object\", but no class has this operation"));
    size_t entries = log.entries.size();
    object.send("Unknown"); // is not reported again
    EXPECT_EQ(log.entries.size(), entries);
    // An operation that returns a Task is started by the message and goes on in the following
    // frame.
    object.send("Later");
    World::frame(0.1);
    EXPECT_EQ(fighter.last, "later");
}

TEST_F(Messages, ReachDescendantsAncestorsAndDerivedClasses) {
    Object& child = object.addChild("Child");
    Captain& captain = child.add<Captain>();
    object.addChild("Hidden").hide();
    EXPECT_EQ(object.broadcast("OnVictory"), 2);
    EXPECT_EQ(captain.last, "captain");
    // Goes up from the Captain to the Fighter on the parent, so two take the hit and the Fighter's
    // life falls from 100 to 95.
    EXPECT_EQ(child.sendUp("OnHit", Hit{5}), 2);
    EXPECT_EQ(fighter.life, 95);
    child.hide();
    EXPECT_EQ(object.broadcast("OnVictory"), 1);
}

TEST_F(Messages, ReceiversCanAddAndDestroyComponents) {
    object.add<Fighter>();
    EXPECT_EQ(object.send("Grow"), 2); // components that are added meanwhile get no message
    EXPECT_EQ(object.all<Fighter>().size(), 4u);
    EXPECT_EQ(object.send("Die"), 1); // the first Fighter destroys the object, so the others get no message
    EXPECT_TRUE(object.isGone());
    World::frame(0.1);
}

TEST_F(Messages, ReceiversCanMoveObjects) {
    Object& family = World::make("Family");
    for (const char* name : {"a", "b", "c"}) family.addChild(name).add<Fighter>();
    family.child(1)->addChild("d").add<Fighter>();
    // b leaves its parent with d still below it, and d must get the message nevertheless, before c
    // and exactly once.
    EXPECT_EQ(family.broadcast("Leave"), 4);
    EXPECT_EQ(taken(), (Seen{"a leaves", "b leaves", "d leaves", "c leaves"}));
}

TEST_F(Messages, SendingAndSearchingAllocateNothing) {
    for (int i = 0; i < 5; i++) object.add<Fighter>();
    object.setTag("Player");
    Hit hit{1, object};
    int players = 0;
    size_t before = 0;
    for (int i = 0; i <= 100; i++) {
        object.send("OnHit", hit);
        object.broadcast("OnVictory");
        for ([[maybe_unused]] Object& player : objectsWithTag("Player")) players++;
        if (i == 0) before = allocations; // the first pass allocates names and lists
    }
    EXPECT_EQ(allocations, before);
    EXPECT_EQ(players, 101);
    // 101 passes with a damage of 1 bring life from 100 to -1, which shows that the messages of
    // the measured passes really arrived.
    EXPECT_EQ(fighter.life, -1);
}

TEST_F(Messages, EventsCanChangeWhileRaised) {
    Event event;
    event.add(fighter, "OnVictory");
    // Empties the list in the middle of a raise. The round still calls the functions it began
    // with, so the note of the next one is expected.
    event.add([&] { event.clear(); });
    event.add([&] { note("still called"); });
    event.raise();
    EXPECT_EQ(fighter.last, "victory");
    EXPECT_EQ(taken(), (Seen{"still called"}));
    EXPECT_TRUE(event.empty());
    // A wrong name does not throw; it ends up in the log.
    event.add(fighter, "Misspelt");
    event.raise();
    EXPECT_TRUE(log.contains("no operation \"Misspelt\""));
}

} // namespace
} // namespace engine
