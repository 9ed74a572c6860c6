#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/base/Vector.h"
#include "engine/core/Object.h"

namespace game {

class UIBattleHUD;

// Lets the player choose the target of the aimed skill by a touch. The unit below his finger is highlighted, and chosen
// when he lifts the finger. Until then he can move it to another unit, or away from all.
class TargetTouch {
public:
    explicit TargetTouch(UIBattleHUD& hud) : hud(hud) {}

    void Update(); // called in each frame, also while no skill is aimed
    void End(); // the next choice needs a touch of its own
    void Refresh(); // called when the candidates have changed
    bool IsLeftOut(const Object* unit) const; // the skill would strike others, where the finger is now

private:
    enum class State {
        None, // the finger isn't down, or went down for something else
        Choosing,
        // The same, but the choice has opened by itself, maybe just before the finger went down. If the finger moves,
        // the player wants to drag a hero instead.
        MaybeDrag
    };

    UIBattleHUD& hud;
    State state{};
    Vector2 pressedAt; // in pixels
    Ref<Object> pointedAt; // the player chooses this unit if he lifts his finger now
    std::vector<Ref<Object>> struckWith; // pointedAt, and whom the skill would strike together with it

    void Begin();
    Object* UnitUnder(Vector2 point) const;
    void PointAt(Object* unit); // highlights whom the finger would choose; null: nobody
};

} // namespace game
