#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/base/Vector.h"
#include "engine/draw/Rect.h"

namespace engine {
class Camera;
}

// Whom a finger means. In a heap figures overlap, and a thumb is wider than most of them.
namespace game {

class PlayerController;
class Skill;

Rect figureRect(const Camera& camera, const PlayerController& unit); // about where it is seen, in pixels

bool isInPicture(const PlayerController& unit);

// The player would choose among foes, or provoke them, while all of them still walk in, or one is just coming down.
bool isTooEarly(const Skill& skill);

// The player would choose among foes, but the last group has fallen or runs home, and the next one is not to be seen yet.
bool isBetweenGroups(const Skill& skill);

// Who stands before it, so that a good part of it is not seen.
std::vector<PlayerController*> hidersOf(const Camera& camera, const PlayerController& unit);

// Whoever is seen below the fingertip. Beside all figures, the nearest one within a thumb's width: there, one who has to
// leave a danger comes before those in front of him.
PlayerController* figureUnder(const Camera& camera, Vector2 point, const std::vector<PlayerController*>& units);

// On its silhouette, or on somebody so small that a fingertip hardly hits it. Beside it figureUnder still finds it.
bool isOnFigure(const Camera& camera, Vector2 point, PlayerController& unit);

// Beyond doubt.
bool isAtMiddle(const Camera& camera, Vector2 point, PlayerController& unit);

// For a skill or an order: whoever is seen below the fingertip, or else the nearest one whose body ends less than so many units
// beside it.
constexpr float onlySeen = -1;
PlayerController* targetUnder(const Camera& camera, Vector2 point, const std::vector<PlayerController*>& units,
                              float beside = 30);

} // namespace game
