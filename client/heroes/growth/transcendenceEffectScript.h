#pragma once

#include "client/Game.h"
#include "engine/core/Task.h"

namespace engine {
class Label;
}

namespace game {

class CharacterInformation;
class PlayerAnimationPlay;

// The show of a transcendence: the hero, and what he can do from now on. The player closes it.
class transcendenceEffectScript : public Component {
public:
    // Set by the template.
    Ref<Label> MaxLv_Before, MaxLv_Now, MaxLv_Now_Splash, Beyond_Desc, Beyond_Desc_Splash, NameLabel;
    Ref<Object> HeroParent; // where he stands
    Ref<PlayerAnimationPlay> TranscendenceAnimationPlayer;
    Ref<Object> mainContainer; // shown when all is there

    void Initialize(const Shared<CharacterInformation>& trans_hero);
    void OnVictory(); // he cheers

private:
    Task<> InitializeTrans(Shared<CharacterInformation> trans_hero);
    Ref<Object> heroInst;
};

} // namespace game
