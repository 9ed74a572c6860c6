#include "client/battle_ui/FaceRow.h"

#include <algorithm>
#include <cmath>

namespace game {

std::vector<Vector2> faceRow(const std::vector<Vector2>& heads, const FaceRoom& room) {
    float height = room.free.y;
    for (const Vector2 head : heads) height = std::max(height, head.y);
    height = std::min(height, std::max(room.free.y, room.free.top() - room.size.y));

    float from = room.free.x, to = room.free.right();
    for (auto& taken : room.taken) {
        if (taken.y >= height + room.size.y || taken.top() <= height) continue;
        if (taken.centre().x < room.free.centre().x) from = std::max(from, taken.right());
        else to = std::min(to, taken.x);
    }
    const auto count = static_cast<float>(heads.size());
    const float step = std::min(room.size.x, (to - from) / count);
    struct Block { // of faces that touch each other
        float first; // mean place of its first face
        float count;
    };
    std::vector<Block> blocks;
    for (const Vector2 head : heads) {
        float before = 0;
        for (auto& block : blocks) before += block.count;
        blocks.push_back({head.x - step * before, 1});
        while (blocks.size() > 1 && blocks.back().first < blocks[blocks.size() - 2].first) {
            const Block last = blocks.back();
            blocks.pop_back();
            Block& joined = blocks.back();
            joined.first = (joined.first * joined.count + last.first * last.count) / (joined.count + last.count);
            joined.count += last.count;
        }
    }
    std::vector<Vector2> places;
    for (auto& block : blocks)
        for (float i = 0; i < block.count; i++) {
            const auto before = static_cast<float>(places.size());
            const float lowest = from + step * (before + 0.5f), highest = to - step * (count - before - 0.5f);
            places.push_back({std::clamp(block.first + step * before, lowest, std::max(lowest, highest)), height});
        }
    return places;
}

static Rect faceAt(Vector2 place, Vector2 size) { return {place.x - size.x / 2, place.y, size.x, size.y}; }

// The shortest way by which a face gets out of what it covers.
static Vector2 wayOut(const Rect& face, const Rect& from) {
    if (!face.meets(from)) return {};
    const float left = from.x - face.right(), right = from.right() - face.x;
    const float down = from.y - face.top(), up = from.top() - face.y;
    const float aside = -left < right ? left : right, along = -down < up ? down : up;
    return std::abs(aside) < std::abs(along) ? Vector2{aside, 0} : Vector2{0, along};
}

std::vector<Vector2> facesOnHeads(const std::vector<Vector2>& heads, const FaceRoom& room) {
    constexpr int rounds = 40; // a crowd spreads from its middle
    std::vector<Vector2> places = heads;
    const auto keepInside = [&](Vector2& place) {
        for (const Rect& taken : room.taken) place = place + wayOut(faceAt(place, room.size), taken);
        place.x = std::clamp(place.x, room.free.x + room.size.x / 2, room.free.right() - room.size.x / 2);
        place.y = std::clamp(place.y, room.free.y, room.free.top() - room.size.y);
    };
    for (int round = 0; round < rounds; round++) {
        for (size_t i = 0; i < places.size(); i++)
            for (size_t other = 0; other < i; other++) {
                const Vector2 way = wayOut(faceAt(places[i], room.size), faceAt(places[other], room.size));
                places[i] = places[i] + way * 0.5f;
                places[other] = places[other] - way * 0.5f;
            }
        for (Vector2& place : places) keepInside(place);
    }
    return places;
}

} // namespace game
