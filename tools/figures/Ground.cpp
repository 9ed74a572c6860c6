#include "tools/figures/Ground.h"

#include <algorithm>
#include <cmath>

#include "tools/figures/Moves.h"
#include "tools/figures/Skeleton.h"

using namespace engine;

namespace {

class Arm {
public:
    explicit Arm(const Sculptor& figure)
        : skeleton(figure), hand(skeleton.index("Bip001 R Hand")), weapon(skeleton.index("Weapon")) {
        for (const Mesh::Vertex& vertex : figure.vertices)
            if (vertex.bones[0] == weapon && vertex.weights[0] > 0) parts.push_back(vertex.place);
    }
    bool isArmed() const { return !parts.empty(); }

    void pose(const Clip& clip, float time) { skeleton.take(skeleton.poseOf(clip, time)); }

    Vector3 lowest() const {
        Vector3 low{0, 1e9f, 0};
        for (const Vector3 part : parts)
            if (const Vector3 place = skeleton.moved(weapon, part); place.y < low.y) low = place;
        return low;
    }

    // Turns the hand until the weapon is at most `unseen` deep in the ground. Returns false if no turn is needed.
    bool lift() {
        constexpr float unseen = 0.05f;
        if (lowest().y >= -unseen) return false;
        for (int round = 0; round < 8; round++) { // repeated, since another part can be the lowest after a turn
            const Vector3 low = lowest(), offset = low - skeleton.placeOf(hand);
            if (low.y >= -unseen - 0.001f) break;
            const float level = std::hypot(offset.x, offset.z), wanted = -unseen - skeleton.placeOf(hand).y;
            const Vector3 axis = level > 0.001f ? Vector3{offset.z, 0, -offset.x} : Vector3::right();
            const float angle = arcSine(offset.y / offset.length()) - arcSine(wanted / offset.length());
            skeleton.turnBy(hand, Quaternion::around(axis, angle));
        }
        return true;
    }
    Vector3 turnOfHand() const { return skeleton.turnInParent(hand).euler(); }

private:
    Skeleton skeleton;
    size_t hand, weapon;
    std::vector<Vector3> parts; // points on the weapon, in the bind pose
};

} // namespace

void keepWeaponsAboveGround(std::vector<std::unique_ptr<Clip>>& clips, const Sculptor& figure) {
    Arm arm(figure);
    if (!arm.isArmed()) return;
    for (auto& clip : clips) {
        if (clip->name() == firstAtEase) return; // keepWeaponsOutside() adjusts the clips from here on
        // The track has 30 frames per second, like the figure's .glb file.
        const int frames = std::max(1, static_cast<int>(std::lround(clip->length * 30)));
        Clip::Track hand{.part = "Bip001 R Hand", .what = Clip::What::Turn};
        bool isLifted = false;
        for (int frame = 0; frame <= frames; frame++) {
            hand.times.push_back(clip->length * static_cast<float>(frame) / static_cast<float>(frames));
            arm.pose(*clip, hand.times.back());
            isLifted |= arm.lift();
            const Vector3 turn = arm.turnOfHand();
            hand.values.push_back({turn.x, turn.y, turn.z});
        }
        if (!isLifted) continue;
        std::erase_if(clip->tracks, [&](auto& track) { return track.part == hand.part && track.what == hand.what; });
        clip->tracks.push_back(std::move(hand));
    }
}

void keepStaffOnGround(Sculptor& figure, const Clip& ready) {
    Arm arm(figure);
    if (!arm.isArmed()) return;
    float deepest = 0;
    for (const float share : {0.0f, 0.5f}) { // the highest and the lowest pose of a breath
        arm.pose(ready, ready.length * share);
        deepest = std::max(deepest, -arm.lowest().y);
    }
    // The staff points forward in the bind pose, but up in the stance. So moving it forward here lifts it in the
    // stance.
    const Vector3 up = Vector3::forward() * deepest;
    for (Mesh::Vertex& vertex : figure.vertices)
        if (figure.bones[vertex.bones[0]].name == "Weapon" && vertex.weights[0] > 0) vertex.place += up;
    for (Bone& bone : figure.bones)
        if (bone.name == "Shot") bone.at += up, bone.end += up;
}
