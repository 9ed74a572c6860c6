#include "tools/figures/Ground.h"

#include <algorithm>
#include <cmath>

#include "tools/figures/Moves.h"

using namespace engine;

namespace {

class Skeleton {
public:
    explicit Skeleton(const Sculptor& figure)
        : bones(figure.bones),
          hand(index("Bip001 R Hand")),
          weapon(index("Weapon")),
          turns(bones.size()),
          places(bones.size()) {
        for (const Mesh::Vertex& vertex : figure.vertices)
            if (vertex.bones[0] == weapon && vertex.weights[0] > 0) parts.push_back(vertex.place - bones[weapon].at);
    }
    bool isArmed() const { return !parts.empty(); }

    void pose(const Clip& clip, float time) {
        for (size_t i = 0; i < bones.size(); i++) {
            const Bone& bone = bones[i];
            const bool isRoot = bone.parent < 0;
            const auto parent = static_cast<size_t>(std::max(bone.parent, 0));
            Vector3 place = isRoot ? bone.at : bone.at - bones[parent].at;
            Quaternion turn;
            for (const Clip::Track& track : clip.tracks) {
                if (track.part != bone.name) continue;
                const auto value = track.at(time);
                if (track.what == Clip::What::Place) place = {value[0], value[1], value[2]};
                if (track.what == Clip::What::Turn) turn = Quaternion::euler(value[0], value[1], value[2]);
            }
            turns[i] = isRoot ? turn : turns[parent] * turn;
            places[i] = isRoot ? place : places[parent] + turns[parent] * place;
        }
    }

    Vector3 lowest() const {
        Vector3 low{0, 1e9f, 0};
        for (const Vector3 part : parts)
            if (const Vector3 place = places[weapon] + turns[weapon] * part; place.y < low.y) low = place;
        return low;
    }

    // Turns the hand until the weapon lies on the ground. Returns false if it does so already.
    bool lift() {
        constexpr float unseen = 0.05f;
        if (lowest().y >= -unseen) return false;
        for (int round = 0; round < 8; round++) { // another part can be the lowest afterwards
            const Vector3 low = lowest(), way = low - places[hand];
            if (low.y >= -unseen - 0.001f) break;
            const float level = std::hypot(way.x, way.z), wanted = -unseen - places[hand].y;
            const Vector3 axis = level > 0.001f ? Vector3{way.z, 0, -way.x} : Vector3::right();
            turnHand(Quaternion::around(axis, arcSine(way.y / way.length()) - arcSine(wanted / way.length())));
        }
        return true;
    }
    Vector3 turnOfHand() const {
        return (turns[static_cast<size_t>(bones[hand].parent)].inverse() * turns[hand]).euler();
    }

private:
    size_t index(const char* name) const {
        return static_cast<size_t>(std::ranges::find(bones, name, &Bone::name) - bones.begin());
    }
    void turnHand(Quaternion by) {
        turns[hand] = by * turns[hand];
        turns[weapon] = by * turns[weapon];
        places[weapon] = places[hand] + by * (places[weapon] - places[hand]);
    }

    const std::vector<Bone>& bones;
    size_t hand, weapon;
    std::vector<Quaternion> turns; // in the figure
    std::vector<Vector3> places, parts;
};

} // namespace

void keepWeaponsAboveGround(std::vector<std::unique_ptr<Clip>>& clips, const Sculptor& figure) {
    Skeleton skeleton(figure);
    if (!skeleton.isArmed()) return;
    for (auto& clip : clips) {
        if (clip->name() == firstAtEase) return; // weapons are put away
        const int frames = std::max(1, static_cast<int>(std::lround(clip->length * 30))); // as in the model
        Clip::Track hand{.part = "Bip001 R Hand", .what = Clip::What::Turn};
        bool isLifted = false;
        for (int frame = 0; frame <= frames; frame++) {
            hand.times.push_back(clip->length * static_cast<float>(frame) / static_cast<float>(frames));
            skeleton.pose(*clip, hand.times.back());
            isLifted |= skeleton.lift();
            const Vector3 turn = skeleton.turnOfHand();
            hand.values.push_back({turn.x, turn.y, turn.z});
        }
        if (!isLifted) continue;
        std::erase_if(clip->tracks, [&](auto& track) { return track.part == hand.part && track.what == hand.what; });
        clip->tracks.push_back(std::move(hand));
    }
}
