#pragma once

#include "client/Game.h"
#include "engine/core/Task.h"

namespace engine {
class Label;
class Sprite;
} // namespace engine

namespace game {

class CharacterInformation;
class HeroSlot;

// Shows on a hero's card how the hero gains experience: a bar that fills once for each new level.
class HeroLevelupSlot : public Component {
public:
    Ref<Sprite> expGauge;
    Ref<Label> PluseExp;
    Ref<Object> levelObject; // the words "Level up!" and their tweens
    Ref<Object> gain; // covers levelObject after a moment; its label shows by how much the health has risen
    Ref<HeroSlot> targetHeroSlot;
    float gaugeSpeed = 0.5f; // seconds for a full bar

    void Initialize(int star_rate, int from_level, int fromExp, int getExp, int transcendence);
    void Play();
    void Refresh(const Shared<CharacterInformation>& hero); // shows the hero's present level and experience
    bool COMPLETED() const { return bEnd; }

private:
    Task<> PlayExpProcess();
    Task<> TellGain(int newLevel);
    float ShareOfLevel(int ofLevel, int gathered) const;

    int star = 1, level = 1, exp = 0, toExp = 0, trans = 0; // the hero before the gain, and the gained experience
    bool bEnd = false;
};

} // namespace game
