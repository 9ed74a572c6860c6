#include "client/battle_ui/FaceRows.h"

#include <algorithm>

#include "client/battle_ui/SharedArea.h"

namespace game {

namespace {

struct Row {
    std::vector<size_t> members; // owners, from left to right
    std::vector<float> places;
    float height = 0;
};

class Rows {
public:
    Rows(const std::vector<FaceOwner>& owners, const FaceRoom& room) : owners(owners), room(room) {
        for (size_t i = 0; i < owners.size(); i++) rows.push_back(rowOf({i}));
        while (joinTwo()) {}
    }

    std::vector<Vector2> places() const {
        std::vector<Vector2> all(owners.size());
        for (auto& row : rows)
            for (size_t i = 0; i < row.members.size(); i++) all[row.members[i]] = {row.places[i], row.height};
        return all;
    }

private:
    Rect faceAt(Vector2 foot) const { return {foot.x - room.size.x / 2, foot.y, room.size.x, room.size.y}; }

    bool joinTwo() {
        for (auto first = rows.begin(); first != rows.end(); ++first)
            for (auto second = std::next(first); second != rows.end(); ++second) {
                if (!disturbs(*first, *second) && !disturbs(*second, *first)) continue;
                auto members = first->members;
                members.insert(members.end(), second->members.begin(), second->members.end());
                rows.erase(second);
                *first = rowOf(members);
                return true;
            }
        return false;
    }

    // The faces of one row hide somebody of the other, or a face of his. Most of a boss is seen behind them.
    bool disturbs(const Row& row, const Row& other) const {
        constexpr float much = 0.2f; // of a body
        constexpr float enough = 2; // faces: so large is what is seen beside one
        constexpr float huge = 8; // the same: there, nobody aims at the middle
        for (const float place : row.places) {
            const Rect face = faceAt({place, row.height});
            for (size_t i = 0; i < other.members.size(); i++) {
                const Rect& body = owners[other.members[i]].body;
                const float size = body.width * body.height, hidden = sharedArea(face, body);
                const bool hides = hidden > much * size && size - hidden < enough * face.width * face.height;
                const bool isInTheMiddle = size < huge * face.width * face.height && face.contains(body.centre());
                if (hides || isInTheMiddle || face.meets(faceAt({other.places[i], other.height}))) return true;
            }
        }
        return false;
    }

    Row rowOf(std::vector<size_t> members) const {
        const auto left = [this](size_t i) { return owners[i].head.x; };
        std::ranges::stable_sort(members, {}, left);
        Row row{.members = std::move(members)};
        for (const size_t i : row.members) row.height = std::max(row.height, owners[i].head.y);
        row.height = std::clamp(row.height, room.free.y, std::max(room.free.y, room.free.top() - room.size.y));
        spread(row);
        for (size_t tries = 0; tries < row.members.size() && uncross(row); tries++) spread(row);
        return row;
    }

    // As close to their owners as they can be side by side.
    void spread(Row& row) const {
        float from = room.free.x, to = room.free.right();
        for (auto& taken : room.taken) {
            if (taken.y >= row.height + room.size.y || taken.top() <= row.height) continue;
            if (taken.centre().x < room.free.centre().x) from = std::max(from, taken.right());
            else to = std::min(to, taken.x);
        }
        const auto count = static_cast<float>(row.members.size());
        const float step = std::min(room.size.x, (to - from) / count);
        struct Block { // of faces that touch each other
            float first; // mean place of its first face
            size_t count;
        };
        std::vector<Block> blocks;
        for (size_t i = 0; i < row.members.size(); i++) {
            blocks.push_back({owners[row.members[i]].head.x - step * static_cast<float>(i), 1});
            while (blocks.size() > 1 && blocks.back().first < blocks[blocks.size() - 2].first) {
                const Block last = blocks.back();
                blocks.pop_back();
                Block& before = blocks.back();
                const size_t sum = before.count + last.count;
                before.first =
                    (before.first * static_cast<float>(before.count) + last.first * static_cast<float>(last.count)) /
                    static_cast<float>(sum);
                before.count = sum;
            }
        }
        row.places.clear();
        for (auto& block : blocks)
            for (size_t i = 0; i < block.count; i++) {
                const auto before = static_cast<float>(row.places.size());
                const float lowest = from + step * (before + 0.5f), highest = to - step * (count - before - 0.5f);
                row.places.push_back(std::clamp(block.first + step * before, lowest, std::max(lowest, highest)));
            }
    }

    // A face that was pushed aside may stand on the wrong side of the line to a lower head.
    bool uncross(Row& row) const {
        bool changed = false;
        for (size_t i = 0; i + 1 < row.members.size(); i++) {
            const Vector2 left{row.places[i], row.height}, right{row.places[i + 1], row.height};
            const Vector2 own = owners[row.members[i]].head, next = owners[row.members[i + 1]].head;
            const float now = distance(left, own) + distance(right, next),
                        swapped = distance(left, next) + distance(right, own);
            if (swapped >= now - 1) continue;
            std::swap(row.members[i], row.members[i + 1]);
            changed = true;
        }
        return changed;
    }

    const std::vector<FaceOwner>& owners;
    const FaceRoom& room;
    std::vector<Row> rows;
};

} // namespace

std::vector<Vector2> faceRows(const std::vector<FaceOwner>& owners, const FaceRoom& room) {
    return Rows(owners, room).places();
}

} // namespace game
