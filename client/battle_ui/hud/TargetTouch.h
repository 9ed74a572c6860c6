#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/base/Vector.h"
#include "engine/core/Object.h"

namespace game {

class UIBattleHUD;

// Lets the player choose the target of a skill by a touch. The unit below his finger is highlighted, and chosen
// when he lifts the finger. Until then he can move it to another unit, or away from all.
//
// A tap on a portrait chooses only once: the portrait's button gets it first, and UIBattleHUD::OnPressPortrait ends the
// choice. This also calls End(), so that Update() ignores the rest of the tap.
class TargetTouch {
public:
    explicit TargetTouch(UIBattleHUD& hud) : hud(hud) {}

    void Offer(std::vector<Ref<Object>> units); // begins the choice among these units
    void LeaveOutFallen(); // removes dead units from the candidates, and darkens them on the screen
    void Update(); // called in each frame, also while the player doesn't aim
    void End(); // ends the choice; a finger that is still down chooses nothing more
    const std::vector<Ref<Object>>& Candidates() const { return candidates; }
    bool IsLeftOut(const Object* unit) const; // whether the skill would miss this unit

private:
    enum class State {
        None, // the finger isn't down, or went down for something else
        Choosing,
        // Like Choosing, but if the finger moves, the player wants to drag a hero instead.
        MaybeDrag
    };

    UIBattleHUD& hud;
    State state{};
    std::vector<Ref<Object>> candidates; // the units that the player can choose; empty while he doesn't aim
    Vector2 pressedAt; // in pixels
    Ref<Object> pointedAt; // the player chooses this unit if he lifts his finger now
    std::vector<Ref<Object>> struckWith; // the units that the skill would strike if it were aimed at pointedAt

    void Begin();
    Object* UnitUnder(Vector2 point) const;
    // Highlights the unit that the finger would choose, and the other units that the skill would strike. Null:
    // highlights all candidates.
    void PointAt(Object* unit);
};

} // namespace game
