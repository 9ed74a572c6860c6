#pragma once

#include "client/Game.h"
#include "engine/core/Task.h"

namespace engine {
class TweenScale;
}

namespace game {

class WorldInventoryScript;

// All stats of the hero who is chosen on the heroes' screen, and how much his equipment, runes and costume add to each.
class HeroDetailStatInfoScript : public Component {
public:
    // Set by templates. The rows are the children of `rows`, named like the stats; each has the labels "value" and
    // "increase".
    Ref<Object> rows;
    Ref<TweenScale> Tween;
    bool SpecialMode = false; // also shows IGNORE_DEF and STUN_RATE

    void OnOpen(); // opens the panel, or closes it if it is open
    void OnSeletedHeroID(int64_t heroID); // shows this hero if the panel is open
    void ShowInformation();
    void OnClose();

private:
    Task<> CloseProcess();
    int64_t curHeroID = 0;
};

} // namespace game
