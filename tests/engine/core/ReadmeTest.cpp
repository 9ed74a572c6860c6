// The examples of engine/README.md, so that they stay true.
#include "WorldFixture.h"

namespace engine {
namespace {

// Lamp.h
class Lamp : public engine::Component {
public:
    float seconds = 2;
    engine::Ref<Lamp> next;
    engine::Event onLit;

    void onStarted() override;
    void Light();
    engine::Task<> Glow();

    bool lit = false;
};

// Lamp.cpp
void Lamp::onStarted() { callLater("Light", 1); }

void Lamp::Light() { start(Glow()); }

Task<> Lamp::Glow() {
    if (lit) co_return;
    lit = true;
    Guard dark([this] { lit = false; });
    onLit.raise();
    co_await engine::seconds(seconds);
    with(next, [](Lamp& lamp) { lamp.Light(); });
}

REGISTER(Lamp, Component) {
    FIELDS(seconds, next, onLit);
    OPERATIONS(Light);
}

struct Prize { std::string name; int count = 1; };
RECORD(Prize) { FIELDS(name, count); }
ENUM(Tier, Bronze = 1, Silver, Gold);

using Readme = WorldTest;

TEST_F(Readme, TheLampLights) {
    Object& object = World::make("Lamp");
    Lamp& lamp = object.add<Lamp>();
    World::run(90, 1.0 / 60);
    EXPECT_TRUE(lamp.lit);
    EXPECT_EQ(enumText(Tier::Gold), "Gold");
    EXPECT_EQ(toEnum<Tier>("Gold"), Tier::Gold);
}

} // namespace
} // namespace engine
