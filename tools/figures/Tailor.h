#pragma once

#include <array>
#include <initializer_list>
#include <numbers>
#include <string>
#include <vector>

#include "engine/base/Number.h"
#include "tools/figures/Recipe.h"
#include "tools/figures/Sculptor.h"

using namespace engine;

constexpr float pi = std::numbers::pi_v<float>;
using Strip = Recipe::Strips;

inline float step(float from, float to, float at) {
    float t = clamp01((at - from) / (to - from));
    return t * t * (3 - 2 * t);
}

// Makes a figure part by part. Recipes name the parts: see Wardrobe.h.
class Tailor {
public:
    Tailor(Sculptor& sculptor, const Recipe& recipe);
    void build();

private:
    Sculptor& s;
    const Recipe& recipe;
    const float b; // the width of the body: Recipe::build
    Vector3 headHalf, headCentre;
    std::vector<std::string> headBones{"Bip001 Head"};

    bool has(const char* thing) const { return recipe.has(thing); }
    Vector3 wide(float x, float y, float z) const { return {x * b, y, z * (0.4f + 0.6f * b)}; }
    static std::string on(float side, const char* part) {
        return std::string(side > 0 ? "Bip001 R " : "Bip001 L ") + part;
    }

    Vector3 shoulder(float side) const { return wide(0.165f * side, 0.815f, 0); }
    Vector3 elbow(float side) const { return wide(0.235f * side, 0.675f, -0.012f); }
    Vector3 wrist(float side) const { return wide(0.285f * side, 0.535f, 0.012f); }
    Vector3 grip(float side) const { return wide(0.302f * side, 0.475f, 0.022f); }
    Vector3 hip(float side) const { return wide(0.082f * side, 0.455f, 0); }
    Vector3 knee(float side) const { return wide(0.092f * side, 0.27f, 0.012f); }
    Vector3 ankle(float side) const { return wide(0.098f * side, 0.085f, -0.005f); }

    // ---- The body and its clothes (Wardrobe.cpp) ----

    // Trousers have the colour of the vest or robe above them, since they show below it when the figure moves.
    Strip trousers() const { return has("vest") || has("robe") ? Strip::Main : Strip::Second; }
    void makeBones();
    void legs();
    void shoe(Vector3 at, float halfWide, float halfHigh, float halfLong);
    void torso();
    void skirt();
    void coat();
    void breastplate();
    void waistcloth();
    void vest();
    void belt();
    void hoop(Vector3 at, float halfWide, float halfDeep, float thick);
    void arms();
    void scarf();
    void beard();
    void cape();
    void tail();
    void wings();
    void extras();

    // ---- The head (TailorHead.cpp) ----

    Vector3 skull(float along, float across, float out = 1) const;
    void head();
    void lock(Vector3 root, Vector3 bend, Vector3 tip, float width, float depth, Vector3 front);
    // Returns a point on the head: `turn` degrees from the front towards the figure's right hand, and `up` degrees
    // above the middle of the head. With `out` above 1, the point lies outside the skin.
    Vector3 onHead(float turn, float up, float out = 1) const;
    void hair();
    void fringe(std::initializer_list<std::array<float, 4>> strands);
    void spikes();
    void shortHair();
    void looseHair();
    void longHair();
    void tails();
    void bob();
    void plait();
    void helmet();
    void hood();
    void wizardHat();
    void crown();
    void band();
    void horns();
    void catEars();
    void hat();
    void dome(float low, float out, float frontLift);
    bool isBald() const { return recipe.hair.empty() || has("none"); }
    bool isCovered() const { return has("helmet") || has("horned") || has("hood") || has("wizard"); }

    // ---- What the hands hold (TailorHands.cpp) ----

    void hands();
    void handle(float from, float to, float thick, Strip strip);
    void sword();
    void axe();
    void hammer();
    void ladle();
    void spear();
    void staff();
    void bow();
    void slingshot();
    void shield();
    void book();
    void orb();
};
