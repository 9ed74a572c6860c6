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

// Shows how a hero's stats change in the scene of an awakening, a promotion or a transcendence. The first touch skips
// to `lastMoment`, the next one closes the scene.
class HeroMoment : public Component {
public:
    // Set by the template.
    float lastMoment = 2.6f; // seconds from the scene's beginning until all its parts are visible
    Ref<StatLines> gains;
    Ref<ValueRow> mostLevel; // the hero's highest possible level, old and new

    // Lets the hero jump once with a raised weapon. Then he lowers it, so that it doesn't cover his name.
    static void Cheer(Object& hero);

    // Shows the old and the new stats. As soon as they are visible, the new stats count up from the old ones.
    void ShowGains(const CharacterInformation& before, const CharacterInformation& after);
    void onFrame() override;
    void OnSkip();
    void OnClose();

private:
    Shared<CharacterStatInfo> from, to; // old and new stats; null after the numbers' animation
    float counted = 0; // seconds since the numbers' animation began
};

} // namespace game
