// Compiles the examples of engine/README.md. The last test checks that none of their lines is missing here.
#include <set>

#include "WorldFixture.h"
#include "engine/base/Format.h"
#include "engine/base/Text.h"
#include "engine/core/Event.h"
#include "engine/core/Routine.h"
#include "engine/core/Scene.h"
#include "engine/core/Task.h"
#include "engine/core/Template.h"
#include "engine/core/World.h"
#include "engine/draw/Brush.h"
#include "engine/draw/TextLayout.h"
#include "engine/draw/Texture.h"
#include "engine/motion/Animator.h"
#include "engine/sound/SoundClip.h"
#include "engine/sound/SoundSource.h"
#include "engine/store/Content.h"
#include "engine/store/Files.h"
#include "engine/store/Json.h"
#include "engine/store/Settings.h"
#include "engine/web/Http.h"
#include "engine/widgets/Widget.h"

namespace engine {
namespace {

// The README's example of a header file, Lantern.h
class Lantern : public engine::Component {
public:
    float seconds = 2;
    engine::Ref<Lantern> next;
    engine::Event onLit;

    void onStarted() override;
    void Light();
    engine::Task<> Glow();

    // Set through the During in Glow, which also tests it first, so a lantern that is already
    // glowing is not lit twice.
    bool lit = false;
};

// The README's example of a source file, Lantern.cpp
void Lantern::onStarted() { callLater("Light", 1); }

void Lantern::Light() { start(Glow()); }

// Marks the lantern as lit before it raises onLit. A listener that calls Light again, or a ring of
// lanterns, then finds it lit and the second Glow ends at once.
Task<> Lantern::Glow() {
    if (lit) co_return;
    const During glowing(lit);
    onLit.raise();
    // The qualification is needed, because inside the class the plain name means the field.
    co_await engine::seconds(seconds);
    with(next, [](Lantern& lantern) { lantern.Light(); });
}

// Light must be listed as an operation, since callLater and send look it up by its text.
REGISTER(Lantern, Component) {
    FIELDS(seconds, next, onLit);
    OPERATIONS(Light);
}

struct Prize {
    std::string name;
    int count = 1;
};
RECORD(Prize) { FIELDS(name, count); }
Shared<Prize> prize = make<Prize>();
// Counting starts at 1, so Silver is 2 and Gold is 3.
ENUM(Tier, Bronze = 1, Silver, Gold);
[[maybe_unused]] // on a line of its own, so that the next line is the same as in README.md
static const Tier PLATINUM = addMember<Tier>("PLATINUM");

TEST(Lantern, LightsTheNextOne) {
    Object& object = World::make("Lantern");
    Lantern& lantern = object.add<Lantern>();
    // 90 frames of 1/60 second are 1.5 seconds: the call delayed by 1 second has lit the lantern,
    // and its 2 seconds of glowing are not over.
    World::run(90, 1.0 / 60);
    EXPECT_TRUE(lantern.lit);
    // These tests use no fixture, so they reset the world themselves.
    World::reset();
}

class Shop : public Component {
public:
    bool ready = true;
    Task<int> Count();
    Task<> Open();
};
Task<int> Shop::Count() {
    co_await nextFrame();
    co_return 3;
}
// Count gives 3 after one frame, so the last wait takes 1.5 seconds once the shop is ready.
Task<> Shop::Open() {
    int count = co_await Count();
    co_await until([this] { return ready; });
    co_await seconds(0.5f * count);
}

class Unit : public Component {
public:
    Routine state;
    Routine Attack();
    Routine Rest() { co_return; }
    Task<> Live();
};
Routine Unit::Attack() {
    co_await nextFrame();
    // Replaces the routine that is running. Live steps whatever this field holds, so it goes on
    // with Rest, which returns without waiting and thereby ends the loop in Live.
    state = Rest();
    co_await nextFrame();
}
Task<> Unit::Live() {
    while (state.step()) co_await state.nextWait();
}

TEST(Unit, LivesByItsState) {
    Unit& unit = World::make("Unit").add<Unit>();
    unit.state = unit.Attack();
    auto life = unit.start(unit.Live());
    World::run(3);
    EXPECT_EQ(unit.state.name(), "Rest");
    EXPECT_FALSE(life.isRunning());
    World::reset();
}

class Badge : public Widget {
public:
    Ref<Atlas> atlas;
    int level = 1;
    // Not a registered field: paint() fills it anew each time, so a changed level or size shows in
    // the next painting.
    TextLayout text;
    void paint(Brush& brush, const Rect& where, Color color) override;
};
void Badge::paint(Brush& brush, const Rect& where, Color color) {
    brush.sprite(*atlas->sprite("badge"), where, {.color = color, .kind = SpriteKind::Sliced});
    text.set(format("[F1CF7F]Lv. {0}[-]", level), {.font = Font::title(), .size = 24}, {where.width, where.height});
    brush.text(text, {where.x, where.top()}, {.color = color, .effect = TextEffect::Outline});
}
REGISTER(Badge, Widget) { FIELDS(atlas, level); }

// Single lines of README.md, each after the declarations that it needs.
class Examples : public Component {
public:
    Ref<SoundSource> music;
    std::string server;
    // Services() writes this one to JSON; in Content() a local variable of the same name hides it.
    Prize box;
    void read(const std::string&) {}

    Task<> Content() {
        Object& screen = object();
        Ref<Texture> gold = loadAsset<Texture>("gold");
        Object* popup = loadTemplate("MessagePopup");
        Object& box = clone(*popup, screen);
        co_await loadScene("Meadow")->done();
        if (gold) box.destroy();
    }
    void Searches(Object& object) {
        object.send("Light");
        object.broadcast("Light");
        callLater("Light", 0.5f);
        Object* door = findObject("Door");
        Lantern* lantern = door->component<Lantern>();
        for (Object& hero : objectsWithTag("Player")) hero.show();
        for (Lantern& each : componentsOf<Lantern>()) each.Light();
        if (lantern) lantern->Light();
    }
    void Motion(Animator& animator) {
        animator.trigger("Attack");
        animator.play("Hit");
        bool over = animator.isIn("Idle") || animator.time() >= 1;
        if (over) animator.play("Idle");
    }
    Task<> Services() {
        Settings::setInteger("AutoBattle", 1);
        Files::write(Files::dataFolder() + "/mail.json", toJson(box));
        HttpReply reply({.address = server, .fields = {{"act", "login"}}, .connectTimeout = 5, .timeout = 15});
        co_await reply.done();
        if (reply.succeeded()) read(reply.body());
        music->clip = loadAsset<SoundClip>("lobby");
        music->looping = true;
        music->Play();
    }
};

// Reduces a line to what is compared: the comment goes first, then the spaces, then the word
// override. Thus "void onStarted() override;" and "void onStarted();" are equal, and indentation
// does not matter.
std::string codeOf(std::string line) {
    line = line.substr(0, line.find("//"));
    std::erase(line, ' ');
    return replaced(line, "override", "");
}

TEST(Readme, ExamplesCompile) {
    std::set<std::string> compiled;
    // The paths are relative, so the test must run in the folder that holds both tests and engine.
    for (auto& line : split(Files::read("tests/engine/core/ReadmeTest.cpp"), '\n')) compiled.insert(codeOf(line));
    bool inside = false;
    for (auto& line : split(Files::read("engine/README.md"), '\n')) {
        // A fence with cpp opens a block to be checked; any other fence ends it or opens one that
        // is skipped. Blank lines pass, as this source has some too.
        if (line.starts_with("```")) inside = line == "```cpp";
        else if (inside) EXPECT_TRUE(compiled.contains(codeOf(line))) << line;
    }
}

} // namespace
} // namespace engine
