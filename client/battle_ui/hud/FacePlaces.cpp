#include "client/battle_ui/hud/FacePlaces.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <numeric>

#include "client/battle_ui/hud/SharedArea.h"

namespace game {

static Rect movedBy(const Rect& rect, Vector2 way) { return {rect.x + way.x, rect.y + way.y, rect.width, rect.height}; }

static float gapBetween(const Rect& a, const Rect& b) {
    const float aside = std::max({0.0f, a.x - b.right(), b.x - a.right()});
    const float above = std::max({0.0f, a.y - b.top(), b.y - a.top()});
    return std::hypot(aside, above);
}

// Returns the place with the lowest cost for the owner's portrait. Tries the owner's head, and places right next to
// panels, units and other portraits.
static Vector2 placeOf(const FaceOwner& owner, const std::vector<FaceOwner>& owners, const Rect& free,
                       const std::vector<Rect>& taken) {
    const Rect& face = owner.face;
    std::vector<float> columns{owner.head.x}, rows{owner.head.y};
    const auto addEdges = [&](const Rect& other) {
        columns.insert(columns.end(), {other.x - face.right(), other.right() - face.x});
        rows.insert(rows.end(), {other.y - face.top(), other.top() - face.y});
    };
    for (const Rect& other : taken) addEdges(other);
    for (const FaceOwner& other : owners) addEdges(other.body);

    const float usualGap = gapBetween(movedBy(face, owner.head), owner.body);
    Vector2 best = owner.head;
    float least = std::numeric_limits<float>::max();
    for (const float column : columns)
        for (const float row : rows) {
            const Vector2 place{std::clamp(column, free.x - face.x,
                                           std::max(free.x - face.x, free.right() - face.right())),
                                std::clamp(row, free.y - face.y, std::max(free.y - face.y, free.top() - face.top()))};
            // The cost is the distance from the head, plus `apart` times the gap between the portrait and its owner,
            // plus `hidden` for each unit that would be covered completely. Distances are in widths of a portrait.
            constexpr float hidden = 5, apart = 2;
            constexpr float corner = 0.15f; // share of a unit that a portrait may hide without a cost
            const Rect there = movedBy(face, place);
            const float gap = std::max(0.0f, gapBetween(there, owner.body) - usualGap);
            float cost = (distance(place, owner.head) + apart * gap) / face.width;
            for (const FaceOwner& other : owners)
                cost += hidden *
                        std::max(0.0f, sharedArea(there, other.body) / (other.body.width * other.body.height) - corner);
            if (cost >= least) continue;
            constexpr float touching = 0.5f; // pixels by which portraits may overlap, because of rounding errors
            const Rect core = there.grown(-touching);
            if (std::ranges::any_of(taken, [&](const Rect& other) { return core.meets(other); })) continue;
            best = place;
            least = cost;
        }
    return best;
}

std::vector<Vector2> facePlaces(const std::vector<FaceOwner>& owners, const FaceRoom& room) {
    std::vector<size_t> order(owners.size()); // units at the back come first: above them, the screen is free
    std::iota(order.begin(), order.end(), 0);
    std::ranges::stable_sort(order, std::greater(), [&](size_t i) { return owners[i].body.y; });
    std::vector<Vector2> places(owners.size());
    std::vector<Rect> taken = room.taken;
    for (const size_t i : order) {
        places[i] = placeOf(owners[i], owners, room.free, taken);
        taken.push_back(movedBy(owners[i].face, places[i]));
    }
    return places;
}

} // namespace game
