/*
 * Stretches a finished body to the proportions in its recipe. A Reshaper maps a point of the old
 * body to its new place by the rule of one bone: trunk() for the body, arm() for the arms, and
 * scaling around a fixed point for hands, feet and things held. reshape() blends these results by
 * the weights of each vertex and then moves the bones themselves. The size, head and build of the
 * recipe are not applied here.
 */
#include "tools/figures/Reshape.h"

#include "engine/base/Number.h"

using namespace engine;

namespace {

// Heights in the bind pose that divide the body: `legs` stretches what is below the hip, `chest`
// what lies between hip and neck, and what is above the neck keeps its height.
constexpr float hip = 0.47f, neck = 0.86f;

class Reshaper {
public:
    Reshaper(const Sculptor& figure, const Recipe& recipe) : bones(figure.bones), recipe(recipe) {}

    // Returns the new position of a point that moves with this bone.
    Vector3 moved(const Bone& bone, Vector3 place) const {
        const std::string& name = bone.name;
        const char side = name.find(" L ") != name.npos || name == "Shield" ? 'L' : 'R';
        // The head and hair shift as a whole by as much as the trunk rises at height 0.9, so the
        // head keeps its shape. With legs=1.2 and chest=1, the shift is 0.094.
        if (name == "Bip001 Head" || name.starts_with("Hair")) return place + trunk({0, 0.9f, 0}) - Vector3{0, 0.9f, 0};
        if (name.ends_with("UpperArm") || name.ends_with("Forearm")) return arm(side, place);
        // Hands and weapons scale around the same grip, each by its own factor, so a larger weapon
        // stays in the hand.
        if (name.ends_with("Hand")) return around(gripOf(side), arm(side, gripOf(side)), place, recipe.hands);
        if (name == "Weapon" || name == "Shield" || name == "Shot")
            return around(gripOf(side), arm(side, gripOf(side)), place, recipe.weapon);
        if (name.ends_with("Foot")) {
            // The foot scales around its ankle in x and z only. Its height stays, which keeps the
            // sole on the ground.
            const Vector3 ankle = boneOf(side, "Foot").at, to = trunk(ankle);
            return {to.x + (place.x - ankle.x) * recipe.hands, place.y, to.z + (place.z - ankle.z) * recipe.hands};
        }
        return trunk(place);
    }

private:
    const std::vector<Bone> bones; // a copy, since reshape() changes the figure's own bones
    const Recipe& recipe;

    const Bone& boneOf(char side, const char* part) const {
        const std::string name = std::string("Bip001 ") + side + " " + part;
        for (const Bone& bone : bones)
            if (bone.name == name) return bone;
        // A missing bone falls back to the first one, so the figure needs at least one bone.
        return bones.front();
    }
    Vector3 gripOf(char side) const { return boneOf(side, "Hand").end; }

    // Rises smoothly from 0 at `from` to 1 at `to`, and stays flat beyond them. For example, a
    // quarter of the way gives 0.156.
    static float step(float from, float to, float at) {
        const float t = clamp01((at - from) / (to - from));
        return t * t * (3 - 2 * t);
    }

    Vector3 trunk(Vector3 p) const {
        float y = p.y * recipe.legs;
        // For example, with legs=1.2 and chest=1, a point at 1.0 goes to 0.564 + 0.39 + 0.14 =
        // 1.094.
        if (p.y > hip) y = hip * recipe.legs + (std::min(p.y, neck) - hip) * recipe.chest + std::max(p.y - neck, 0.0f);
        // The width factor changes with height: half the effect of `hips` at the ground, all of it
        // from 0.5 up, then `shoulders`, and at the head only 35% of the shoulders' change. The
        // depth follows with 55% of the change: a factor of 1.2 in width gives 1.11 in depth.
        float wide = mix((1 + recipe.hips) / 2, recipe.hips, clamp01(p.y / 0.5f));
        wide = mix(wide, recipe.shoulders, step(0.52f, 0.76f, p.y));
        wide = mix(wide, 1 + 0.35f * (recipe.shoulders - 1), step(0.82f, 0.88f, p.y));
        return {p.x * wide, y, p.z * (1 + 0.55f * (wide - 1))};
    }

    // Returns the new position of a point of an arm. The arm keeps its direction, and the recipe changes its length and
    // thickness.
    Vector3 arm(char side, Vector3 place) const {
        const Vector3 shoulder = boneOf(side, "UpperArm").at, line = (gripOf(side) - shoulder).normalized();
        // Splits the offset into a part along the arm, which `arms` scales, and a part across it,
        // which follows the shoulders by 60%. The shoulder itself moves with the trunk, so the arm
        // stays attached.
        const Vector3 offset = place - shoulder, along = line * dot(offset, line);
        return trunk(shoulder) + along * recipe.arms + (offset - along) * (1 + 0.6f * (recipe.shoulders - 1));
    }
    static Vector3 around(Vector3 from, Vector3 to, Vector3 place, float size) { return to + (place - from) * size; }
};

} // namespace

void reshape(Sculptor& sculptor, const Recipe& recipe) {
    const Reshaper reshaper(sculptor, recipe);
    const std::vector<Bone> before = sculptor.bones;
    for (Mesh::Vertex& vertex : sculptor.vertices) {
        // The sum starts at zero, so the weights of a vertex must add up to 1; less would pull it
        // towards the origin.
        Vector3 place;
        for (size_t i = 0; i < 4; i++)
            if (vertex.weights[i] > 0)
                place += reshaper.moved(before[vertex.bones[i]], vertex.place) * vertex.weights[i];
        vertex.place = place;
    }
    for (Bone& bone : sculptor.bones) {
        const Bone old = bone;
        bone.at = reshaper.moved(old, old.at);
        bone.end = reshaper.moved(old, old.end);
    }
}
