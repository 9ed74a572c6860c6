/*
 * Places the bones of a figure for a moment of a clip. poseOf() reads a pose relative to the
 * parents, between() can mix two of them, and take() works out from it where each bone stands in
 * the figure. turnBy() then adjusts that result, and moved() and atRest() carry points between the
 * bind pose and the current one. Call take() before asking for places or turns.
 */
#include "tools/figures/Skeleton.h"

#include <algorithm>

using namespace engine;

// `bones` refers to the figure's own list, so the figure must outlive the skeleton and keep its
// number of bones.
Skeleton::Skeleton(const Sculptor& figure) : bones(figure.bones), turns(bones.size()), places(bones.size()) {}

size_t Skeleton::index(std::string_view bone) const {
    return static_cast<size_t>(std::ranges::find(bones, bone, &Bone::name) - bones.begin());
}

Skeleton::Pose Skeleton::poseOf(const Clip& clip, float time) const {
    Pose pose{{}, std::vector<Quaternion>(bones.size())};
    // Starts from the bind pose, so a bone without a track for its place keeps its distance from
    // the parent. Tracks for unknown bones are skipped.
    for (const Bone& bone : bones)
        pose.places.push_back(bone.parent < 0 ? bone.at : bone.at - bones[static_cast<size_t>(bone.parent)].at);
    for (const Clip::Track& track : clip.tracks) {
        const size_t bone = index(track.part);
        if (bone == bones.size()) continue;
        const auto value = track.at(time);
        if (track.what == Clip::What::Place) pose.places[bone] = {value[0], value[1], value[2]};
        if (track.what == Clip::What::Turn) pose.turns[bone] = Quaternion::euler(value[0], value[1], value[2]);
    }
    return pose;
}

Skeleton::Pose Skeleton::between(const Pose& from, const Pose& to, float share) {
    Pose pose = from;
    for (size_t i = 0; i < pose.turns.size(); i++) {
        pose.places[i] = mix(from.places[i], to.places[i], share);
        pose.turns[i] = mix(from.turns[i], to.turns[i], share);
    }
    return pose;
}

void Skeleton::take(const Pose& pose) {
    // Goes through the list once, so a parent must stand before its children: its turn and place
    // have to be new already.
    for (size_t i = 0; i < bones.size(); i++) {
        const bool isRoot = bones[i].parent < 0;
        const auto parent = static_cast<size_t>(std::max(bones[i].parent, 0));
        turns[i] = isRoot ? pose.turns[i] : turns[parent] * pose.turns[i];
        places[i] = isRoot ? pose.places[i] : places[parent] + turns[parent] * pose.places[i];
    }
}

void Skeleton::turnBy(size_t bone, Quaternion turn) {
    const Vector3 middle = places[bone];
    std::vector<bool> follows(bones.size());
    for (size_t i = bone; i < bones.size(); i++) { // parents stand before their children
        follows[i] = i == bone || (bones[i].parent >= 0 && follows[static_cast<size_t>(bones[i].parent)]);
        if (!follows[i]) continue;
        // The turn is multiplied from the left, so its axes are those of the figure, not of the
        // bone.
        turns[i] = turn * turns[i];
        places[i] = middle + turn * (places[i] - middle);
    }
}

Quaternion Skeleton::turnInParent(size_t bone) const {
    // The bone must have a parent; the -1 of a root would become a huge index.
    return turns[static_cast<size_t>(bones[bone].parent)].inverse() * turns[bone];
}

Vector3 Skeleton::moved(size_t bone, Vector3 atRest) const {
    return places[bone] + turns[bone] * (atRest - bones[bone].at);
}
Vector3 Skeleton::atRest(size_t bone, Vector3 moved) const {
    return bones[bone].at + turns[bone].inverse() * (moved - places[bone]);
}
