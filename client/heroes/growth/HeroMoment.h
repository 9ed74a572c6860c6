#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class ValueRow;
} // namespace engine

namespace game {

class CharacterInformation;
struct CharacterStatInfo;
class StatLines;

// The moment in which a hero has grown: on the root of a show that timetables direct. The first touch leads to its last
// moment at once, the next one ends it.
class HeroMoment : public Component {
public:
    // Set by the template.
    float lastMoment = 2.6f; // seconds after which nothing new appears
    Ref<StatLines> gains;
    Ref<ValueRow> mostLevel;

    // Once, with a raised weapon. It then stands ready, and its name is free to read.
    static void Cheer(Object& hero);

    // The new values count up once they appear.
    void ShowGains(const CharacterInformation& before, const CharacterInformation& after);
    void onFrame() override;
    void OnSkip();
    void OnClose();

private:
    Shared<CharacterStatInfo> from, to; // null: nothing counts
    float counted = 0; // seconds
};

} // namespace game
