/*
 * Mixes clips into weighted sums for each part of a figure and writes the result to the
 * transforms. For one pose, add() is called for each clip and then apply() once, which also
 * empties the sums for the next pose. `known` holds indices into `parts`, so entries of `parts`
 * are never removed singly: forget() clears both lists together. The functions for steps work on
 * saved poses and leave the sums alone.
 */
#include "engine/motion/Poser.h"

#include <algorithm>

namespace engine {

void Poser::forget() {
    parts.clear();
    known.clear();
}

void Poser::fetchParts() const {
    for (const Part& part : parts)
        if (const Object* object = part.object.get()) fetch(object, sizeof(Object));
}

void Poser::clear(Part& part) {
    // The rotation starts with four zeros, not with the identity, which would count as one more
    // rotation in the sum.
    part.sum = {{}, {}, {0, 0, 0, 0}};
    part.placed = part.turned = part.scaled = part.faded = part.alpha = 0;
}

// Returns the index of the part, or -1 if the object is not found. A path without a slash gets a
// second search with find(). A new part takes its rest pose from the transform as it is now.
int Poser::partOf(Object& root, const std::string& path) {
    Object* object = path == "." ? &root : root.findPath(path);
    if (!object && path.find('/') == std::string::npos) object = root.find(path);
    if (!object) return -1;
    // Different paths can lead to the same object; they must share one part, so that their weights
    // are added up.
    auto at = std::find_if(parts.begin(), parts.end(), [&](Part& part) { return part.object.get() == object; });
    if (at != parts.end()) return static_cast<int>(at - parts.begin());
    Transform& transform = object->transform();
    Part part{};
    part.object = object;
    part.rest = part.last = {transform.localPosition(), transform.localScale(), transform.localRotation()};
    clear(part);
    parts.push_back(part);
    return static_cast<int>(parts.size()) - 1;
}

const Poser::Known& Poser::know(Object& root, const Clip& clip) {
    // The number of tracks is compared as well, so a clip that has gained or lost tracks is
    // matched to the parts again.
    for (const Known& one : known)
        if (one.clip.get() == &clip && one.parts.size() == clip.tracks.size()) return one;
    // Removes the outdated entry of this clip and those of clips that no longer exist.
    std::erase_if(known, [&](Known& one) { return !one.clip || one.clip.get() == &clip; });
    Known fresh{const_cast<Clip&>(clip), {}};
    for (const Clip::Track& track : clip.tracks) {
        int part = partOf(root, track.part);
        // Both kinds of track set the rotation, so they share one bit and has(Rotation) covers
        // both.
        auto what = track.what == Clip::What::Turn ? Clip::What::Rotation : track.what;
        if (part >= 0) parts[static_cast<size_t>(part)].moves |= static_cast<uint8_t>(1 << static_cast<int>(what));
        fresh.parts.push_back(part);
    }
    // The reference is valid only until `known` changes again.
    return known.emplace_back(std::move(fresh));
}

void Poser::add(Object& root, const Clip& clip, float seconds, float weight) {
    const Known& found = know(root, clip);
    for (size_t i = 0; i < clip.tracks.size(); i++) {
        // Loads the key times of a track further on into the cache while this one is evaluated.
        if (i + 2 < clip.tracks.size()) __builtin_prefetch(clip.tracks[i + 2].times.data());
        if (found.parts[i] < 0) continue;
        const Clip::Track& track = clip.tracks[i];
        Part& part = parts[static_cast<size_t>(found.parts[i])];
        auto value = track.at(seconds);
        Vector3 vector{value[0], value[1], value[2]};
        switch (track.what) {
            case Clip::What::Place:
                part.sum.place += vector * weight;
                part.placed += weight;
                break;
            case Clip::What::Scale:
                part.sum.scale += vector * weight;
                part.scaled += weight;
                break;
            case Clip::What::Rotation:
            case Clip::What::Turn: {
                Quaternion q = track.what == Clip::What::Turn ? Quaternion::euler(vector)
                                                              : Quaternion{value[0], value[1], value[2], value[3]};
                Quaternion& sum = part.sum.rotation;
                // q and -q are the same rotation, but their sum would cancel out. If q points away
                // from the sum, it is subtracted: a sum with w = 0.5 and a q with w = -1 at weight
                // 0.5 give w = 1, not 0.
                float side = sum.x * q.x + sum.y * q.y + sum.z * q.z + sum.w * q.w < 0 ? -weight : weight;
                sum = {sum.x + q.x * side, sum.y + q.y * side, sum.z + q.z * side, sum.w + q.w * side};
                part.turned += weight;
                break;
            }
            case Clip::What::Alpha:
                part.alpha += value[0] * weight;
                part.faded += weight;
                break;
        }
    }
}

static Quaternion unit(Quaternion q) {
    float length = std::sqrt(q.x * q.x + q.y * q.y + q.z * q.z + q.w * q.w);
    // A sum of almost no length has no usable direction, and dividing by it would give huge or
    // infinite values.
    return length > 0.00001f ? Quaternion{q.x / length, q.y / length, q.z / length, q.w / length} : Quaternion();
}

void Poser::apply(float share, bool restOthers) {
    for (size_t i = 0; i < parts.size(); i++) {
        Part& part = parts[i];
        Object* object = part.object.get();
        if (object) {
            Transform& transform = object->transform();
            Pose& last = part.last;
            // The rest pose fills up weights below 1: a sum of 3 with weight 0.5 and a rest value
            // of 2 gives 3 + 2 * 0.5 = 4. The fade starts at `last`, not at the transform, which
            // other code may have changed.
            auto approach = [share](Vector3& last, Vector3 sum, Vector3 rest, float weight) {
                return last = engine::mix(last, sum + rest * std::max(0.0f, 1 - weight), share);
            };
            // Position, scale and rotation are each written only if a clip moves them, so the
            // others stay free for other code.
            if (part.placed > 0 || (restOthers && part.has(Clip::What::Place)))
                transform.setLocalPosition(approach(last.place, part.sum.place, part.rest.place, part.placed));
            if (part.scaled > 0 || (restOthers && part.has(Clip::What::Scale)))
                transform.setLocalScale(approach(last.scale, part.sum.scale, part.rest.scale, part.scaled));
            if (part.turned > 0 || (restOthers && part.has(Clip::What::Rotation))) {
                // unit() takes the weight out of the sum; the weight then serves as the share
                // between the two rotations. With 0.25, the part turns a quarter of the way from
                // its rest pose.
                Quaternion goal = part.turned > 0 ? mix(part.rest.rotation, unit(part.sum.rotation), part.turned)
                                                  : part.rest.rotation;
                transform.setLocalRotation(last.rotation = share < 1 ? mix(last.rotation, goal, share) : goal);
            }
        }
        // Copied because clear() resets them, and `part` may be invalid after send(). Alpha has no
        // rest value and ignores `share`.
        float alpha = part.alpha, faded = part.faded;
        clear(part);
        if (object && faded > 0) object->send("setAlpha", alpha); // comes last, because the receiver may change `parts`
    }
}

// ---- Between steps ----

void Poser::keepStep() {
    for (Part& part : parts) {
        const Object* object = part.object.get();
        if (!object) continue;
        const Moment now{object->transform().localPosition(), object->transform().localRotation()};
        // In the first step after forgetSteps(), both poses become the current one, so no movement
        // is shown. Later, the old `after` moves to `before`, which must happen before `after` is
        // overwritten.
        part.before = std::exchange(part.isKept, true) ? part.after : now;
        part.after = now;
    }
}

// Skips parts without a saved pose and leaves alone what no clip moves. Scale is not smoothed.
void Poser::place(const Part& part, const Moment& moment) {
    Object* object = part.isKept ? part.object.get() : nullptr;
    if (object && part.has(Clip::What::Place)) object->transform().setLocalPosition(moment.place);
    if (object && part.has(Clip::What::Rotation)) object->transform().setLocalRotation(moment.rotation);
}

// Changes only the transforms, not the saved poses, so it can run for any number of frames between
// two steps.
void Poser::showBetween(float share) {
    for (const Part& part : parts)
        place(part, {engine::mix(part.before.place, part.after.place, share),
                     mix(part.before.rotation, part.after.rotation, share)});
}

// Without this, the next step would start from a pose that was only meant for drawing.
void Poser::returnToStep() {
    for (const Part& part : parts) place(part, part.after);
}

void Poser::forgetSteps() {
    for (Part& part : parts) part.isKept = false;
}

} // namespace engine
