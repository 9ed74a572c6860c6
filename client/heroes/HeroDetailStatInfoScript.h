#pragma once

#include "client/Game.h"
#include "engine/core/Task.h"

namespace engine {
class TweenScale;
}

namespace game {

class WorldInventoryScript;

// All stats of the hero who is chosen in the hub, and what he has above his own: equipment, runes, costume.
class HeroDetailStatInfoScript : public Component {
public:
    // Set by templates. The rows are the children of `rows`, named like the stats; each has the labels "value" and
    // "increase".
    Ref<Object> rows;
    Ref<TweenScale> Tween;
    bool SpecialMode = false; // with ignored defence and stunning

    void OnOpen(); // or closes it
    void OnSeletedHeroID(int64_t heroID); // another hero is chosen
    void ShowInformation();
    void OnClose();

private:
    Task<> CloseProcess();
    int64_t curHeroID = 0;
};

} // namespace game
