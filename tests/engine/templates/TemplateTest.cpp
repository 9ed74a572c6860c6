/*
 * Checks how templates are turned from text into objects: values and references, short forms, use
 * of other templates, parameters, faults and reading ahead. Actor has fields of many kinds, and
 * the tests write template files, load them and compare its fields. Two ways in are tested:
 * readObjects throws a FormatError for faulty text, while loadTemplate logs the faults and returns
 * what it could read. Templates are shared originals, so tests that raise events first clone them
 * and act on the copy.
 */
#include "engine/core/Template.h"

#include <gtest/gtest.h>

#include "engine/base/Log.h"
#include "engine/core/Event.h"
#include "engine/core/Task.h"
#include "engine/core/World.h"
#include "engine/motion/Curve.h"
#include "tests/engine/templates/ContentTest.h"

namespace {

using namespace engine;

// The text may write a name in lower case: mood=merry gives Merry.
ENUM(Mood, Calm, Merry, Angry);

// Values without names fill the fields in the order given in RECORD: name, count, box.
struct Gift {
    std::string name;
    int count = 1;
    Ref<Object> box;
};

class Actor : public Component {
public:
    bool brave = false;
    int age = 1;
    int64_t gold = 0;
    float speed = 0.5f;
    std::string line;
    Mood mood = Mood::Calm;
    Vector3 home;
    Color color;
    Ref<Object> hat;
    Ref<Actor> friendActor;
    Ref<Object> pet;
    std::vector<Ref<Actor>> party;
    std::vector<Gift> gifts;
    OrderedMap<std::string, int> marks;
    std::vector<Vector3> route;
    std::vector<std::string> lines;
    Curve jump;
    Gradient blush;
    // Starts with a value so that weight=none can be seen to clear it.
    std::optional<float> weight = 5;
    Event onBow;

    // These two are not listed under FIELDS; the operations set them, so the tests can see what an
    // event has called.
    int bows = 0;
    std::string bowedTo;
    void Bow() { bows++; }
    void BowTo(Object& whom) { bowedTo = whom.name(); }
};
RECORD(Gift) { FIELDS(name, count, box); }
REGISTER(Actor, Component) {
    FIELDS(brave, age, gold, speed, line, mood, home, color, hat, friendActor, pet, party, gifts, marks, route, lines,
           jump, blush, weight, onBow);
    // Makes the two methods available by name to events in templates, such as onBow=Second.Bow.
    OPERATIONS(Bow, BowTo);
}

class Templates : public ContentTest {};

TEST_F(Templates, BindAllKindsOfFieldsAndReferences) {
    write("templates/Dog", "[Dog]\n  Actor line=Woof\n");
    write("templates/Stage", R"(
# Two friends on a stage.
[Stage]  tag=Play layer=Front
  Actor  brave=true age=30 gold=9000000000 speed=1.25 mood=merry home=1,2,3 color=FF000080
         line="Hello, \"you\"!\nAgain" hat=Wardrobe/Hat friendActor=Second pet=@Dog
         party=[Stage Second] marks={one=1 two=2}
         gifts=[{name=Apple count=3} {name="Red box" box=Wardrobe}]
         onBow=[Second.Bow Second.BowTo(Wardrobe)]
  [Second]  at=3,4 scale=2 : Actor friendActor=Stage : Actor line="a : b"
  [Wardrobe] hidden
    [Hat] at=0,1,0 turn=0,90,0
)");
    Object* source = loadTemplate("Stage");
    ASSERT_TRUE(source);
    Object& stage = clone(*source);
    Actor& actor = *stage.component<Actor>();
    Actor& second = *stage.find("Second")->component<Actor>();
    EXPECT_EQ(stage.name(), "Stage(Clone)");
    // The tag finds the copy, although the loaded template has the same tag.
    EXPECT_EQ(objectWithTag("Play"), &stage);
    // The gold is beyond the range of 32 bits, so it must be read as a 64-bit value.
    EXPECT_TRUE(actor.brave && actor.age == 30 && actor.gold == 9000000000 && actor.speed == 1.25f);
    EXPECT_EQ(actor.line, "Hello, \"you\"!\nAgain");
    EXPECT_EQ(actor.mood, Mood::Merry);
    EXPECT_EQ(actor.home, (Vector3{1, 2, 3}));
    // The alpha 80 is hexadecimal, 128 of 255, which is about 0.502.
    EXPECT_NEAR(actor.color.a, 0.5f, 0.01f);
    EXPECT_EQ(actor.hat->path(), "Stage(Clone)/Wardrobe/Hat"); // the hat of the copy, not of the template
    EXPECT_EQ(actor.friendActor.get(), &second);
    // Second refers back to the root by its written name Stage, which must lead to the copy even
    // though that is now called Stage(Clone).
    EXPECT_EQ(second.friendActor.get(), &actor);
    // Second has two Actors. component() gives the first, so the other is reached through all().
    EXPECT_EQ(second.object().all<Actor>().at(1)->line, "a : b");
    EXPECT_EQ(actor.party, (std::vector<Ref<Actor>>{&actor, &second}));
    EXPECT_EQ(actor.pet.get(), loadTemplate("Dog")); // a reference to another template is not changed
    EXPECT_EQ(actor.gifts[0].count, 3);
    EXPECT_EQ(actor.gifts[1].name, "Red box");
    EXPECT_EQ(actor.gifts[1].box.get(), stage.find("Wardrobe"));
    EXPECT_EQ(actor.marks.at("two"), 2);
    EXPECT_FALSE(stage.find("Wardrobe")->isShown());
    // The hat has no layer of its own and takes the one set on the root, two levels up.
    EXPECT_EQ(layerName(stage.find("Hat")->layer()), "Front");
    // A single number scales all three axes.
    EXPECT_EQ(stage.find("Second")->transform().localScale(), (Vector3{2, 2, 2}));
    // Raises both bindings in turn: Bow takes nothing, and BowTo gets the Wardrobe object written
    // in its brackets.
    actor.onBow.raise();
    EXPECT_EQ(second.bows, 1);
    EXPECT_EQ(second.bowedTo, "Wardrobe");
    // The event of the copy must not reach the Second of the template.
    EXPECT_EQ(source->find("Second")->component<Actor>()->bows, 0);
}

TEST_F(Templates, AcceptShortForms) {
    write("theme", "# Colours\nink = #102030   # dark\nmargin=12\nhop = [0,0 0.5,1 1,0]\n");
    // The file doesn't exist yet. The failed search must not be remembered, or the second call
    // below would miss the new file.
    Object* source = loadTemplate("Short");
    write("templates/Short", R"(
[Short]  at=margin,-3 scale=2,3 : Actor brave weight=none color=ink age=margin jump=hop
  line=ink                                    # a text stays as it is
  route=[0,0,1 2,0,1,
         3,0,1]
  lines=[one "two, too" "[b]three[/b]"] blush=[0,FFFFFF 1,FF000080]
  gifts=[{Apple 2.6} Pear,2 {Plum box=Short}]
)");
    source = loadTemplate("Short");
    ASSERT_TRUE(source);
    Actor& actor = *source->component<Actor>();
    // The theme's margin supplies x=12, and the z that was left out is 0.
    EXPECT_EQ(source->transform().localPosition(), (Vector3{12, -3, 0}));
    // Two numbers scale x and y and leave z at 1.
    EXPECT_EQ(source->transform().localScale(), (Vector3{2, 3, 1}));
    EXPECT_EQ(themeColor("ink"), actor.color);
    EXPECT_EQ(themeColor("nothing"), Color());
    // A bool named without a value becomes true, and `none` empties the optional. The theme's ink
    // is used for a colour but not for a text field.
    EXPECT_TRUE(actor.brave && !actor.weight && actor.age == 12 && actor.line == "ink");
    // The hexadecimal pairs 10, 20 and 30 are 16, 32 and 48 of 255.
    EXPECT_EQ(actor.color, (Color{16 / 255.0f, 32 / 255.0f, 48 / 255.0f}));
    // Commas join the numbers of one vector and spaces separate the vectors, also across a line
    // break.
    EXPECT_EQ(actor.route, (std::vector<Vector3>{{0, 0, 1}, {2, 0, 1}, {3, 0, 1}}));
    EXPECT_EQ(actor.lines, (std::vector<std::string>{"one", "two, too", "[b]three[/b]"}));
    // The curve runs from 0 at time 0 to 1 at time 0.5, so halfway between them it is at 0.5.
    EXPECT_FLOAT_EQ(actor.jump.at(0.25f), 0.5f);
    EXPECT_NEAR(actor.blush.at(1).a, 0.5f, 0.01f);
    ASSERT_EQ(actor.gifts.size(), 3u);
    // The count 2.6 is rounded to 3. Pear is written without braces, and Plum skips the count by
    // naming the box field.
    EXPECT_TRUE(actor.gifts[0].count == 3 && actor.gifts[1].name == "Pear" && actor.gifts[2].box == source);
}

TEST_F(Templates, UseOtherTemplatesAndOverrideValues) {
    write("templates/Button", R"(
[Button] at=1,2
  Actor line=Press age=5 party=[. Face] gifts=[{Apple 3}] onBow=Bow
  [Face] : Actor line=Smile
)");
    write("templates/Box", R"(
[Box]
  Actor
  [Ok] use=Button at=0,5
    Actor line=Fine gifts=[{name=Pear}] onBow=Box.Bow
    +Actor line=Second
    [Face] : Actor age=7
    [Extra]
    [Extra]
  [No] use=Button
)");
    Object& box = *loadTemplate("Box");
    Object& ok = *box.findPath("Ok");
    Actor& actor = *ok.component<Actor>();
    // Values that Box doesn't mention keep what Button gave them, so the age stays 5.
    EXPECT_TRUE(actor.line == "Fine" && actor.age == 5);
    // The dot stands for the object itself. Both references must lead into this use of Button.
    EXPECT_EQ(actor.party, (std::vector<Ref<Actor>>{&actor, ok.findPath("Face")->component<Actor>()}));
    ASSERT_EQ(actor.gifts.size(), 1u);
    // A list given by the user replaces the old one as a whole: Pear has the default count 1, not
    // the 3 of Apple.
    EXPECT_TRUE(actor.gifts[0].name == "Pear" && actor.gifts[0].count == 1);
    ASSERT_EQ(actor.onBow.bindings.size(), 1u); // the binding in Box replaces that of Button
    EXPECT_EQ(actor.onBow.bindings[0].target.get(), box.component<Actor>());
    // The plus sign adds a second Actor, where a plain Actor line would change the first.
    EXPECT_EQ(ok.all<Actor>().size(), 2u);
    EXPECT_EQ(ok.childCount(), 3); // Face and two new objects
    // Naming Face again changes the existing object: it gets age 7 and keeps its line.
    EXPECT_EQ(ok.findPath("Face")->component<Actor>()->line, "Smile");
    EXPECT_EQ(ok.findPath("Face")->component<Actor>()->age, 7);
    EXPECT_EQ(box.findPath("No")->component<Actor>()->line, "Press");
    // The position given for Ok must not affect the other use of Button.
    EXPECT_EQ(box.findPath("No")->transform().localPosition(), (Vector3{1, 2, 0}));
}

TEST_F(Templates, HaveParametersThatUsersSet) {
    // The plain value before each parameter is its default: line=Press holds unless the user gives
    // a caption.
    write("templates/Button", R"(
[Button] : Actor line=Press line=$caption onBow=$onBow
  [Face] : Actor line=$caption age=3 age=$age
)");
    // Teal sets the age itself and lets its own users set the caption, which it passes on to
    // Button.
    write("templates/Teal", "[Button] use=Button age=4\n  [Face]\n    Actor gold=1\n");
    // Window offers Button's parameters under other names, so `close` ends up as the caption two
    // templates further down.
    write("templates/Window", "[Window]\n  [Close] use=Teal at=5,0 caption=$close onBow=$onClose\n");
    write("templates/Box", R"(
[Box] : Actor
  [Ok] use=Button caption="All right" onBow=Box.Bow age=7
  [No] use=Teal caption=No
  [Plain] use=Button
  [Inner] use=Window close=Shut onClose=Bow
)");
    Object& box = clone(*loadTemplate("Box"));
    auto actor = [&](const char* path) -> Actor& { return *box.findPath(path)->component<Actor>(); };
    // One caption fills every place that names it, here the button and its face.
    EXPECT_EQ(actor("Ok").line + actor("Ok/Face").line, "All rightAll right");
    EXPECT_EQ(actor("Ok/Face").age, 7);
    EXPECT_EQ(actor("No").line + actor("No/Face").line, "NoNo");
    // The 4 comes from Teal and replaces Button's default of 3.
    EXPECT_EQ(actor("No/Face").age, 4);
    EXPECT_EQ(actor("Plain").line, "Press");
    EXPECT_EQ(actor("Plain/Face").age, 3);
    // Shut travels from Box through Window and Teal to the face of Button.
    EXPECT_EQ(actor("Inner/Close/Face").line, "Shut");
    actor("Ok").onBow.raise();
    actor("Inner/Close").onBow.raise(); // "onClose=Bow" names no object, so the nearest Actor bows
    // One bow comes from Ok, whose event names Box; the event of Close must not add another.
    EXPECT_EQ(box.component<Actor>()->bows, 1);
    EXPECT_EQ(actor("Inner/Close").bows, 1);
}

TEST_F(Templates, PreferNamesOfTheirOwnText) {
    write("templates/List", "[List]\n  [Title]\n  [Rows]\n    [Row]\n");
    write("templates/Screen", R"(
[Screen] : Actor hat=Title pet=Rows
  [Title]
  [First] use=List
  [Second] use=List
    [Rows]
)");
    LogCapture log;
    Actor& actor = *loadTemplate("Screen")->component<Actor>();
    // Both lists have a Title too, but the one written in Screen itself is preferred.
    EXPECT_EQ(actor.hat->path(), "Screen/Title");
    // Screen writes Rows below Second, which counts as its own text, although the object comes
    // from List. The Rows of First is not mentioned there.
    EXPECT_EQ(actor.pet->path(), "Screen/Second/Rows");
}

TEST_F(Templates, CanReferToEachOtherButNotContainThemselves) {
    // A reference with @ points to the other template without copying it, so the two can form a
    // circle.
    write("templates/Hen", "[Hen]\n  Actor pet=@Egg\n");
    write("templates/Egg", "[Egg]\n  Actor pet=@Hen\n");
    Object* hen = loadTemplate("Hen");
    Object* egg = loadTemplate("Egg");
    EXPECT_EQ(hen->component<Actor>()->pet.get(), egg);
    EXPECT_EQ(egg->component<Actor>()->pet.get(), hen);

    write("templates/Doll", "[Doll]\n  [Inner] use=Doll\n");
    LogCapture log;
    // The fault is logged and the outer object is still returned.
    EXPECT_TRUE(loadTemplate("Doll"));
    EXPECT_TRUE(log.contains("templates/Doll.txt:2: the template \"Doll\" would hold itself"));
}

TEST_F(Templates, ReportFileAndLineOfEachFault) {
    write("templates/Doll", "[Doll] : Actor\n");
    // A fault inside a theme value must be reported at the line of the template that uses it.
    write("theme", "gifts = [{Apple 3} {Pear many}]\n");
    // Each fault is the beginning of the expected message, so "T:2: " checks the line and leaves
    // the wording open. The T is the name passed to readObjects.
    struct {
        const char *text, *fault;
    } cases[] = {
        {"[A]\n  Actr age=1", "T:2: there is no component \"Actr\""},
        {"[A]\n  Actor\n    age=1\n    height=2", "T:4: Actor has no field \"height\""},
        {"[A]\n  Actor age=old", "T:2: "},
        {"[A]\n  Actor mood=Sleepy", "T:2: \"Sleepy\" is not a Mood"},
        {"[A]\n\n  Actor hat=Nowhere", "T:3: there is no object \"Nowhere\" here (Actor.hat)"},
        {"[A]\n  [B]\n  Actor friendActor=B", "T:3: \"B\" has no Actor"},
        {"[A]\n  Actor onBow=A.Dance", "T:2: nothing here has an operation \"A.Dance\""},
        {"[A]\n  [B]\n  [C]\n    [B]\n  Actor hat=B\n[D]", ""},
        {"[A] use=Missing", "T:1: there is no template \"Missing\""},
        {"[A] use=Doll\n  Actor age=1\n  Actor age=2", "T:3: a second Actor would change the first one; write +Actor"},
        {"[A] use=Doll\n  Actor age=1\n  +Actor age=2", ""},
        {"[A] colour=red", "T:1: an object has no \"colour=red\""},
        {"[A]\n  Actor line=\"open", "T:2: a quote without an end"},
        {"[A]\n  Actor party=[A\n  [B]\n", "T:2: a bracket without its partner"},
        {"[A]\n  Actor gifts=[{Apple 3}\n    {Pear many}]", "T:3: \"many\" is not a number"},
        {"[A]\n  Actor age=1\n    gifts=gifts", "T:3: \"many\" is not a number"}, // the theme's "gifts" contains "many"
        {"[A]\n  Actor age", "T:2: \"age\" has no value"},
        {"[A]\n  Actor gifts=[{a 1 A 2}]", "T:2: Gift has only 3 fields"},
        {"Actor", "T:1: an object in square brackets expected"},
        {"[A]\n  Actor hat=Nowhere\n  Actr", "T:2: there is no object \"Nowhere\" here (Actor.hat)\nT:3: "},
        {"[A]\n  Actor age=old\n  Actr age=1\n  [B] at=1",
         "T:2: \"old\" is not a number\nT:3: there is no component \"Actr\"\nT:4: "},
    };
    for (auto& test : cases) {
        std::string fault;
        try {
            readObjects(test.text, "T");
        } catch (const FormatError& error) {
            // The message holds all faults found in the text, one per line, so a first fault
            // doesn't hide later ones.
            fault = error.what();
        }
        EXPECT_TRUE(fault.starts_with(test.fault)) << test.text << "\n" << fault;
    }
}

TEST_F(Templates, LoadDespiteFaults) {
    write("templates/Box", "[Box]\n  Actor age=3 hat=Nowhere line=Hello\n  Nothing\n  [Rest]\n");
    write("templates/Two", "[A]\n[B]\n");
    LogCapture log;
    Object* box = loadTemplate("Box");
    ASSERT_TRUE(box && box->find("Rest"));
    // Of the Actor's line, just the faulty reference is left out; the values before and after it
    // are set.
    EXPECT_TRUE(box->component<Actor>()->age == 3 && box->component<Actor>()->line == "Hello" &&
                !box->component<Actor>()->hat);
    EXPECT_TRUE(log.contains("templates/Box.txt:2: there is no object \"Nowhere\" here"));
    EXPECT_TRUE(log.contains("templates/Box.txt:3: there is no component \"Nothing\""));
    // A template needs exactly one root object, so the file with two gives none, as does a missing
    // file.
    EXPECT_FALSE(loadTemplate("Two") || loadTemplate("None"));
}

TEST_F(Templates, CanBeReadAhead) {
    write("templates/Farm", "[Farm]\n  Actor pet=@Stable\n  [Gate]  use=Gate\n");
    write("templates/Stable", "[Stable]\n  Actor pet=@Farm\n  [Straw]\n  [Horse]\n    Actor hat=Straw\n");
    write("templates/Gate", "[Gate]\n  [Latch]");
    // Reading Farm ahead must also bring in Stable, which it refers to, and Gate, which it uses.
    const auto reading = World::make("Reader").add<Actor>().start(readAhead("Farm"));
    // The limit keeps the test from hanging if the reading doesn't end.
    for (int frames = 0; frames < 1000 && reading.isRunning(); frames++) World::run(1);
    // The files now hold an object without children, so finding Gate, Latch or Horse below shows
    // that the text read earlier is used.
    for (const char* name : {"Farm", "Stable", "Gate"}) write(std::string("templates/") + name, "[Late]");
    Object* farm = loadTemplate("Farm");
    ASSERT_TRUE(farm && farm->find("Gate") && farm->find("Gate")->find("Latch"));
    Object* stable = loadTemplate("Stable");
    ASSERT_TRUE(stable && stable->find("Horse"));
    EXPECT_EQ(stable->find("Horse")->component<Actor>()->hat, stable->find("Straw"));
    // Farm and Stable refer to each other, and both references must lead to the very objects that
    // loadTemplate returns.
    EXPECT_EQ(farm->component<Actor>()->pet, stable);
    EXPECT_EQ(stable->component<Actor>()->pet, farm);
}

TEST_F(Templates, AreReadAgainWhenWhatTheyUsedHasGone) {
    // Opens a subfolder as a source of its own, so Hat can disappear while the other templates
    // stay.
    const auto openHats = [this] {
        auto hats = std::make_shared<ContentFolder>((folder / "hats").string());
        content::add(hats);
        return hats;
    };
    write("hats/templates/Hat", "[Hat]");
    write("templates/Shop", "[Shop]\n  Actor hat=@Hat");
    // Street reaches Hat through Shop, so it is affected by the loss although it doesn't name Hat
    // itself.
    write("templates/Street", "[Street]\n  Actor pet=@Shop");
    write("templates/Statue", "[Statue]\n  Actor hat=@Hat");
    auto hats = openHats();
    const Ref<Object> street = loadTemplate("Street"), statue = loadTemplate("Statue");
    // This reference from an ordinary object keeps Statue alive, although its hat goes too.
    World::make("Visitor").add<Actor>().pet = statue;
    // std::exchange empties the local pointer, so the test itself doesn't keep the source alive.
    content::remove(std::exchange(hats, nullptr));
    deleteBrokenTemplates();
    EXPECT_FALSE(street);
    EXPECT_TRUE(statue) << "somebody looks at it";

    hats = openHats();
    // Street was deleted, so it is read again, and the whole chain down to the hat must be filled.
    EXPECT_TRUE(loadTemplate("Street")->component<Actor>()->pet->component<Actor>()->hat);
    // The fixture removes just its own source, so this one has to be removed here.
    content::remove(hats);
}

} // namespace
