#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/base/Enum.h"
#include "engine/base/OrderedMap.h"
#include "engine/core/Component.h"

namespace game {

class Battle;
class PlayerController;

// Moves the walking units of a battle around each other, and knows the blocked parts of the ground. A unit sets where
// it wants to go (moveTargetPos) and how far its animation has walked (MoveAccumulate). Heights are ignored. The
// component is on the object of Battle.
class MoveManager : public Component {
public:
    MEMBER_ENUM(eBlockRectLimit, UP, DOWN, LEFT, RIGHT); // blocked side: UP is towards larger z, RIGHT towards larger x
    struct BlockRect {
        eBlockRectLimit eLimit{};
        float limitValue = 0; // the limit for z (UP, DOWN) or x (LEFT, RIGHT)
    };
    struct BlockInfo { // a circle that no unit enters; with `bRect`, lines that no unit crosses
        Vector3 center;
        float radius = 0;
        bool bRect = false;
        std::vector<BlockRect> listRect;
        bool Holds(Vector3 point) const { return !bRect && distance(point, center) < radius; } // inside the circle
    };
    struct MoverInfo {
        Ref<PlayerController> mover;
        Vector3 last_direction{0, 0, 1};
    };
    struct Obstacle { // what a unit has to walk around: another unit, or a place that it avoids
        // The unit in the way or, if the obstacle is a place, the walking unit itself. Null: the obstacle is ignored.
        const PlayerController* unit = nullptr;
        Vector3 place;
        float reach = 0; // distance from `place` at which the walking unit would touch the obstacle
    };
    using Obstacles = std::vector<Obstacle>;

    std::vector<BlockInfo> BlockInfos; // set by the scene

    void RegistMoveActor(PlayerController& actor);
    void UnRegistMoveActor(PlayerController& actor);
    void onPhysicsStep() override; // defined in MoveSteps.cpp
    static Battle* battleScript();

    // ---- Where a unit may stand ----

    Vector3 LimitPosition(Vector3 position, bool includeCharacters) const; // the nearest point where a unit may stand
    Vector3 LimitPosition(Vector3 _targetPos, Vector3 _attackerPos) const; // where a jump to _targetPos lands
    Vector3 LimitBlocks(Vector3 oldPosition, Vector3 newPosition) const; // newPosition, moved out of blocked areas
    static Vector3 LimitBlock_Radius(Vector3 oldPosition, Vector3 newPosition, Vector3 center, float radius,
                                     bool bDirection);
    static Vector3 LimitBlock_Rect(Vector3 newPosition, const std::vector<BlockRect>& _listBlock);

    // ---- Steering (MoveSteering.cpp) ----

    struct WaysAround {
        Vector3 chosen, left, right;
    };
    static Vector3 FindMoveDirection(const PlayerController& unit, Vector3 start, Vector3 end, Obstacles& others);
    static int GetNearestCollider(const PlayerController& unit, Vector3 start, Vector3 end, Obstacles& others);
    static bool GetDistIntersectMover(Vector3 start, Vector3 end, Vector3 centre, float radius, float& distance);
    static bool CheckIntersectLineCircle(Vector3 start, Vector3 end, Vector3 centre, float radius, float& t1,
                                         float& t2);
    static WaysAround GetOutsideDir(Vector3 start, Vector3 end, Vector3 centre, float radius);

    // ---- Paths as lists of points (MoveSteering.cpp) ----

    bool GetDecisionLeft(const PlayerController& unit); // whether the path to the left of the obstacles is shorter
    bool IsNeedPath(const PlayerController& unit);
    void GetWayPoints(const MoverInfo& mover, Vector3 start, Vector3 end, std::vector<Vector3>& points, bool bLeft,
                      Obstacles* others = nullptr);
    static void GetOutsidePoint(Vector3 start, Vector3 centre, float radius, Vector3& left, Vector3& right);
    static float GetPathLength(const std::vector<Vector3>& list_of_path, bool bDrawDebugLine = false);
    static void DrawLines(const std::vector<Vector3>& points, Color color); // draws a path on the ground for one frame
    static bool CheckObstacle(Vector3 centre1, float radius1, Vector3 centre2, float radius2);

private:
    void Move(MoverInfo& info);
    void FindObstacles(const PlayerController& unit, Obstacles& others) const;

    OrderedMap<uint32_t, MoverInfo> moveActors; // by the id() of the unit, in the order of registration
    Obstacles tempMovers;
};

} // namespace game
