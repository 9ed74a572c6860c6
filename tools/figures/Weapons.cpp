#include "tools/figures/Weapons.h"

#include <algorithm>
#include <cmath>
#include <future>
#include <limits>
#include <numbers>
#include <set>
#include <tuple>

#include "tools/figures/Body.h"
#include "tools/figures/Moves.h"

using namespace engine;

namespace {

constexpr float pi = std::numbers::pi_v<float>, degrees = 180 / pi, centimetre = 0.01f;

// Returns points on the surface of the weapon or shield that hangs on `bone`, relative to the grip. Neighbouring points
// are about `apart` from each other.
std::vector<Vector3> placesOn(const Sculptor& figure, size_t bone, float apart) {
    std::set<std::tuple<int, int, int>> known;
    std::vector<Vector3> all;
    for (size_t i = 0; i + 2 < figure.triangles.size(); i += 3) {
        const Mesh::Vertex& first = figure.vertices[figure.triangles[i]];
        if (first.bones[0] != bone || first.weights[0] <= 0) continue;
        const Vector3 a = first.place, b = figure.vertices[figure.triangles[i + 1]].place,
                      c = figure.vertices[figure.triangles[i + 2]].place;
        const float longest = std::max({distance(a, b), distance(b, c), distance(c, a)});
        const int steps = static_cast<int>(longest / apart * 2) + 1;
        const auto part = [steps](int step) { return static_cast<float>(step) / static_cast<float>(steps); };
        const auto cell = [apart](float along) { return static_cast<int>(std::floor(along / apart)); };
        for (int u = 0; u <= steps; u++)
            for (int v = 0; u + v <= steps; v++) {
                const Vector3 at = a + (b - a) * part(u) + (c - a) * part(v);
                if (known.emplace(cell(at.x), cell(at.y), cell(at.z)).second) all.push_back(at - figure.bones[bone].at);
            }
    }
    return all;
}

Quaternion shortestTurn(Vector3 from, Vector3 to) {
    const Vector3 axis = cross(from, to);
    if (axis.length() < 0.0001f) return dot(from, to) > 0 ? Quaternion() : Quaternion::around(Vector3::up(), 180);
    return Quaternion::around(axis, angleBetween(from, to));
}

float angleOf(Quaternion turn) { return 2 * std::acos(std::min(std::abs(turn.w), 1.0f)) * degrees; }

// A weapon or shield in one hand.
class Grip {
public:
    Grip(const Sculptor& figure, const Body& body, const char* held);
    bool isEmpty() const { return places.empty(); }

    float deepestInHead(const Clip& clip) const;
    // Turns the weapon or shield in the hand during the clip, so that it stays out of the body and the ground. `ready`
    // is the stance from which the game fades into the clip.
    void fit(Clip& clip, const Skeleton::Pose& ready, bool isAtEase) const;

private:
    void addTurns();
    float effortOf(Quaternion turn, bool isAtEase) const;
    float costOf(const Skeleton& pose, const Body::Posed& posed, Quaternion turn, bool isAtEase) const;
    std::vector<Quaternion> bestTurns(const std::vector<std::vector<float>>& costs, bool loops) const;

    const Skeleton skeleton;
    const Body& body;
    const size_t bone, head;
    const bool isRight;
    const std::vector<Vector3> places;
    const Vector3 axis; // in the bind pose: direction of a weapon, or normal of a shield or bow
    std::vector<Quaternion> turns; // possible turns in the hand; the first one changes nothing
};

Grip::Grip(const Sculptor& figure, const Body& body, const char* held)
    : skeleton(figure),
      body(body),
      bone(skeleton.index(held)),
      head(skeleton.index("Bip001 Head")),
      isRight(bone == skeleton.index("Weapon")),
      places(placesOn(figure, bone, 0.06f)),
      axis(isRight ? Vector3::forward() : Vector3::right()) {
    if (!isEmpty()) addTurns();
}

void Grip::addTurns() {
    const auto [low, high] = std::ranges::minmax(places, {}, &Vector3::y);
    const auto [back, front] = std::ranges::minmax(places, {}, &Vector3::z);
    // Only bows are also turned around `axis`, since such a turn hardly changes other weapons and shields.
    const bool isBow = !isRight && front.z - back.z > 2 * (high.y - low.y);
    const int count = isBow ? 70 : 140;
    turns.emplace_back();
    for (int i = 0; i < count; i++) { // directions, spread evenly over a sphere
        const float up = 1 - 2 * (static_cast<float>(i) + 0.5f) / static_cast<float>(count);
        const float level = std::sqrt(1 - up * up), around = static_cast<float>(i) * pi * (3 - std::sqrt(5.0f));
        const Quaternion turn = shortestTurn(axis, {level * std::cos(around), up, level * std::sin(around)});
        turns.push_back(turn);
        if (isBow)
            for (const float lean : {60.0f, -60.0f}) turns.push_back(turn * Quaternion::around(axis, lean));
    }
}

// Returns by how many degrees the hand has to bend to turn the weapon or shield like this.
float Grip::effortOf(Quaternion turn, bool isAtEase) const {
    constexpr float highest = 45, lowest = -90; // degrees to which a relaxed hand tilts a weapon without effort
    if (!isAtEase || !isRight) return angleOf(turn);
    const Vector3 along = turn * axis;
    const float up = std::clamp(std::atan2(along.y, along.z), lowest / degrees, highest / degrees);
    return angleBetween(along, {0, std::sin(up), std::cos(up)});
}

// Returns a cost that is high if the weapon or shield, turned like this, pierces the body or hides the face.
float Grip::costOf(const Skeleton& pose, const Body::Posed& posed, Quaternion turn, bool isAtEase) const {
    const Vector3 grip = pose.placeOf(bone);
    const Quaternion whole = pose.turnOf(bone) * turn;
    const Vector3 right = whole * Vector3::right(), up = whole * Vector3::up(), forward = whole * Vector3::forward();
    const Bone& skull = pose.bones[head];
    const Vector3 face = pose.moved(head, (skull.at + skull.end) / 2);
    const float halfFace = distance(skull.at, skull.end) / 2;
    const Body::Part own = isRight ? Body::RightArm : Body::LeftArm, other = isRight ? Body::LeftArm : Body::RightArm;

    float inHead = 0, inBody = 0, inArms = 0, inGround = 0, aside = 0, covering = 0;
    for (const Vector3 place : places) {
        const Vector3 at = grip + right * place.x + up * place.y + forward * place.z, fromFace = at - face;
        const auto depths = posed.depths(at);
        inHead = std::max(inHead, depths[Body::Head] + 2.5f * centimetre);
        inBody = std::max({inBody, depths[Body::Trunk] + centimetre, depths[Body::Legs]});
        inArms = std::max(inArms, depths[other]);
        if (place.length() > 0.1f) inArms = std::max(inArms, depths[own]);
        if (isRight) inArms = std::max(inArms, depths[Body::InLeftHand]);
        inGround = std::max(inGround, -at.y);
        if (at.y > (isRight ? 0.2f : 0.8f)) aside = std::max(aside, std::abs(at.x) - std::max(0.4f, std::abs(grip.x)));
        if (fromFace.z > 0 &&
            std::abs(fromFace.x) < halfFace + fromFace.z * 0.25f && // in front of the face, as seen by the player
            std::abs(fromFace.y) < 0.8f * halfFace)
            covering += 1;
    }
    float cost = (30 * inHead + 12 * inBody + 6 * inArms + 12 * inGround) / centimetre + 8 * covering;
    if (isAtEase) cost += aside / centimetre;
    if (isAtEase && isRight) { // weapons stand upright, or hang straight down from a low hand
        const Vector3 along = whole * axis;
        const float tilt = angleBetween(along, Vector3::up());
        cost += 80 * std::max(std::abs(along.z) - 0.65f, 0.0f); // a weapon that points at the camera shows only its end
        cost += grip.y > 0.62f ? 0.4f * tilt : 0.25f * (90 - std::abs(90 - tilt));
    }
    return cost;
}

float Grip::deepestInHead(const Clip& clip) const {
    constexpr int moments = 8;
    float most = 0;
    Skeleton pose = skeleton;
    for (int i = 0; i <= moments; i++) {
        pose.take(pose.poseOf(clip, clip.length * static_cast<float>(i) / moments));
        const Body::Posed posed(body, pose);
        for (const Vector3 place : places)
            most = std::max(most, posed.depths(pose.placeOf(bone) + pose.turnOf(bone) * place)[Body::Head]);
    }
    return most;
}

// Returns how to turn the weapon in the hand at each moment: a compromise between the results of costOf and little
// movement.
std::vector<Quaternion> Grip::bestTurns(const std::vector<std::vector<float>>& costs, bool loops) const {
    constexpr float farthest = 60; // largest turn in degrees from one moment to the next
    const size_t count = turns.size();
    std::vector<std::vector<std::pair<size_t, float>>> changes(count);
    for (size_t i = 0; i < count; i++)
        for (size_t k = 0; k < count; k++)
            if (const float angle = angleOf(turns[i].inverse() * turns[k]); angle < farthest)
                changes[i].push_back({k, 0.06f * angle * angle});

    std::vector<float> sums = costs[0];
    if (!loops) std::fill(sums.begin() + 1, sums.end(), 1e9f); // clips that don't loop begin with turns[0]: no turn
    // A loop is planned three times in a row. The second time is returned, since its end fits its beginning.
    const size_t steps = loops ? 3 * costs.size() : costs.size();
    std::vector<std::vector<size_t>> from(steps, std::vector<size_t>(count));
    for (size_t step = 1; step < steps; step++) {
        std::vector<float> next(count, std::numeric_limits<float>::max());
        for (size_t i = 0; i < count; i++) {
            for (const auto& [k, effort] : changes[i]) {
                if (sums[k] + effort >= next[i]) continue;
                next[i] = sums[k] + effort;
                from[step][i] = k;
            }
            next[i] += costs[step % costs.size()][i];
        }
        sums = std::move(next);
    }
    auto at = static_cast<size_t>(std::ranges::min_element(sums) - sums.begin());
    std::vector<Quaternion> path(steps);
    for (size_t step = steps; step-- > 0; at = from[step][at]) path[step] = turns[at];
    if (!loops) return path;
    const auto round = static_cast<std::ptrdiff_t>(costs.size());
    return {path.begin() + round, path.begin() + 2 * round};
}

void Grip::fit(Clip& clip, const Skeleton::Pose& ready, bool isAtEase) const {
    const int moments = std::clamp(static_cast<int>(std::lround(clip.length * 12)), 6, 30);
    const auto last = static_cast<float>(clip.loops ? moments : moments - 1);
    std::vector<std::vector<float>> costs;
    for (int moment = 0; moment < moments; moment++) {
        const auto pose = skeleton.poseOf(clip, clip.length * static_cast<float>(moment) / last);
        auto& each = costs.emplace_back();
        for (const Quaternion turn : turns) each.push_back(0.5f * effortOf(turn, isAtEase));
        for (const float share : {1.0f, 0.5f}) { // 0.5: a pose while the game fades from `ready` into the clip
            if (share < 1 && moment % 2 != 0) continue;
            Skeleton figure = skeleton;
            figure.take(Skeleton::between(ready, pose, share));
            const Body::Posed posed(body, figure);
            for (size_t i = 0; i < turns.size(); i++)
                each[i] +=
                    (share < 1 ? 0.75f : 1) * costOf(figure, posed, mix(Quaternion(), turns[i], share), isAtEase);
        }
    }
    const std::vector<Quaternion> path = bestTurns(costs, clip.loops);
    if (std::ranges::all_of(path, [](Quaternion turn) { return angleOf(turn) < 1; })) return;

    Clip::Track track{.part = skeleton.bones[bone].name, .what = Clip::What::Turn};
    // The track has 30 frames per second, like the figure's .glb file.
    const int frames = std::max(1, static_cast<int>(std::lround(clip.length * 30)));
    for (int frame = 0; frame <= frames; frame++) {
        const float share = static_cast<float>(frame) / static_cast<float>(frames), exact = share * last;
        const auto before = static_cast<size_t>(exact);
        const float since = exact - static_cast<float>(before);
        const Vector3 turn =
            slerp(path[before % path.size()], path[(before + 1) % path.size()], since * since * (3 - 2 * since))
                .euler();
        track.times.push_back(clip.length * share);
        track.values.push_back({turn.x, turn.y, turn.z});
    }
    clip.tracks.push_back(std::move(track));
}

} // namespace

void keepWeaponsOutside(std::vector<std::unique_ptr<Clip>>& clips, const Sculptor& figure) {
    constexpr float unseen = 2 * centimetre;
    const Body body(figure);
    const Skeleton::Pose ready = Skeleton(figure).poseOf(*clips.front(), 0);
    for (const char* held : {"Shield", "Weapon"}) { // the shield first, since the weapon then keeps away from it
        const Grip grip(figure, body, held);
        if (grip.isEmpty()) continue;
        std::vector<std::future<void>> fits;
        bool isPeaceful = false;
        for (auto& clip : clips) {
            isPeaceful |= clip->name() == firstAtEase;
            const bool isAtEase = isPeaceful || clip->name() == "Victory01";
            // Attacks are too short for anybody to notice a weapon that pierces the head.
            const bool lasts = clip->loops || clip->name() == "Die01";
            if (isAtEase || (lasts && grip.deepestInHead(*clip) > unseen))
                fits.push_back(std::async(std::launch::async, [&, isAtEase] { grip.fit(*clip, ready, isAtEase); }));
        }
        for (auto& each : fits) each.get();
    }
}
