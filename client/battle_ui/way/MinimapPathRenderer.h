#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"
#include "engine/draw/Mesh.h"

namespace game {

// Draws a path as a row of tiles, and marks its battles, events and bosses. Its object also needs a LineObject with the
// points of the path, and a MeshRenderer. The marks are copies of the object's sibling "StartPoint".
class MinimapPathRenderer : public Component {
public:
    Vector3 IconSize{1, 1, 1}; // x and y: half the width and height of a tile; z: its offset from the path
    float Density = 0.1f; // distance from tile to tile
    std::vector<Vector3> Positions;
    Mesh mesh{"path"};

    void onCreated() override;
    void onStarted() override;
    void onFrame() override;

private:
    void AddMarks();
    Vector3 PointAt(float distance) const;
    void BuildMesh();
};

} // namespace game
