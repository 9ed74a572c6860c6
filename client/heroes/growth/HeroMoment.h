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

// On the root object of a scene in which a hero awakens, is promoted or transcends. The first touch skips to
// `lastMoment`, the next one closes the scene.
class HeroMoment : public Component {
public:
    // Set by the template.
    float lastMoment = 2.6f; // seconds after which nothing new appears
    Ref<StatLines> gains;
    Ref<ValueRow> mostLevel; // the highest level, before and after

    // Lets the hero jump once with a raised weapon. Then he lowers it, so that it doesn't cover his name.
    static void Cheer(Object& hero);

    // Shows the old and the new stats. As soon as they are visible, the new stats count up from the old ones.
    void ShowGains(const CharacterInformation& before, const CharacterInformation& after);
    void onFrame() override;
    void OnSkip();
    void OnClose();

private:
    Shared<CharacterStatInfo> from, to; // stats before and after; null: the new stats have finished counting up
    float counted = 0; // seconds since the new stats began to count up
};

} // namespace game
