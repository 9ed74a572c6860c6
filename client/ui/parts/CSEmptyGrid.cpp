/*
 * Computes where the cells of a grid lie and which of them a panel shows, without creating
 * anything. Everything derives from the fields at each call, so no result is stored. An index
 * splits into a line and a place in it, and the arrangement decides which of them runs along x.
 */
#include "client/ui/parts/CSEmptyGrid.h"

#include <algorithm>

#include "engine/core/Object.h"
#include "engine/widgets/Panel.h"

namespace game {

// Counts lines, rounded up: 501 cells by 4 make 126.
int CSEmptyGrid::MAX_ROW() const { return maxPerLine > 0 ? (maxCount + maxPerLine - 1) / maxPerLine : 1; }

std::optional<Vector3> CSEmptyGrid::GetViewPos(int index) const {
    if (index < 0 || index >= maxCount) return std::nullopt;
    const int perLine = maxPerLine > 0 ? maxPerLine : maxCount;
    const bool rows = arrangement == Arrangement::Horizontal;
    auto place = [&](int inLine, int line) {
        return Vector3{static_cast<float>(rows ? inLine : line) * cellWidth,
                       -static_cast<float>(rows ? line : inLine) * cellHeight, 0};
    };
    // The last cell's offset spans the block. For 8 cells by 4 it is (315, -108), so a pivot share
    // of 0.5 each puts cell 0 at (-157.5, 54).
    const Vector3 furthest = place(std::min(perLine, maxCount) - 1, (maxCount - 1) / perLine);
    const Vector2 share = pivotShare(pivot);
    return place(index % perLine, index / perLine) - Vector3{furthest.x * share.x, furthest.y * (1 - share.y), 0};
}

std::array<Vector3, 4> CSEmptyGrid::GetViewLocalCorner() const {
    std::array<Vector3, 4> corners{};
    if (viewPanel) corners = viewPanel->worldCorners();
    for (Vector3& corner : corners) corner = transform().toLocal(corner);
    return corners;
}

CSEmptyGrid::Range CSEmptyGrid::GetViewIndicesRange() const {
    if (!viewPanel || maxCount <= 0) return {};
    const auto corners = GetViewLocalCorner();
    const Vector3 upperLeft = corners[1], lowerRight = corners[3];
    const bool rows = arrangement == Arrangement::Horizontal;
    const float pitch = rows ? cellHeight : cellWidth;
    const float from = std::max(0.0f, rows ? -upperLeft.y : upperLeft.x),
                to = std::max(0.0f, rows ? -lowerRight.y : lowerRight.x);
    return {maxPerLine * static_cast<int>(from / pitch), maxPerLine * (static_cast<int>(to / pitch) + 2) - 1};
}

REGISTER(CSEmptyGrid, Component) { FIELDS(arrangement, pivot, maxPerLine, cellWidth, cellHeight, maxCount, viewPanel); }

} // namespace game
