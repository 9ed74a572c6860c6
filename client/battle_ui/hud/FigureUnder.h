#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/base/Vector.h"
#include "engine/draw/Rect.h"

namespace engine {
class Camera;
}

// Finds the unit that the player wants to touch. In a crowd, figures overlap, and a thumb is wider than most of them.
namespace game {

class PlayerController;

Rect figureRect(const Camera& camera, const PlayerController& unit); // where the unit is seen, roughly, in pixels

bool isInPicture(const PlayerController& unit);

// Returns the units that stand in front of this unit and hide more than a small part of it.
std::vector<PlayerController*> hidersOf(const Camera& camera, const PlayerController& unit);

// Returns the hero whom the player grabs at this point, or null. This is the hero under the fingertip, or else the
// nearest hero within a thumb's width.
PlayerController* figureUnder(const Camera& camera, Vector2 point, const std::vector<PlayerController*>& units);

// Whether the finger is on the unit's figure. Small figures are hard to hit, so a fingertip's width around their middle
// counts, too. figureUnder is less strict, and also finds units beside the finger.
bool isOnFigure(const Camera& camera, Vector2 point, PlayerController& unit);

// Whether the finger is so near to the middle of the unit that the player can't mean another one.
bool isAtMiddle(const Camera& camera, Vector2 point, PlayerController& unit);

// Returns the target of an order or a skill at this point, or null. This is the unit under the fingertip, or else the
// nearest unit within `beside` screen units. With `onlySeen`, only units under the fingertip count.
constexpr float onlySeen = -1;
PlayerController* targetUnder(const Camera& camera, Vector2 point, const std::vector<PlayerController*>& units,
                              float beside = 30);

} // namespace game
