#pragma once

#include "client/Game.h"
#include "engine/core/Task.h"

namespace engine {
class Label;
}

namespace game {

class CharacterInformation;
class PlayerAnimationPlay;

// The scene of a transcendence: shows the hero, his new highest level and what he has learned, until the player closes
// it.
class transcendenceEffectScript : public Component {
public:
    // Set by the template.
    Ref<Label> MaxLv_Before, MaxLv_Now, MaxLv_Now_Splash, Beyond_Desc, Beyond_Desc_Splash, NameLabel;
    Ref<Object> HeroParent; // the hero's figure becomes its child
    Ref<PlayerAnimationPlay> TranscendenceAnimationPlayer;
    Ref<Object> mainContainer; // shown when the hero has loaded

    void Initialize(const Shared<CharacterInformation>& trans_hero);
    void OnVictory(); // the hero cheers

private:
    Task<> InitializeTrans(Shared<CharacterInformation> trans_hero);
    Ref<Object> heroInst;
};

} // namespace game
