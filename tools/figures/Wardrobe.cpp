#include "tools/figures/Wardrobe.h"

#include <cmath>
#include <numbers>

#include "engine/base/Number.h"

using namespace engine;

namespace {

constexpr float pi = std::numbers::pi_v<float>;
using Strip = Recipe::Strips;

float step(float from, float to, float at) {
    float t = clamp01((at - from) / (to - from));
    return t * t * (3 - 2 * t);
}

class Tailor {
public:
    Tailor(Sculptor& sculptor, const Recipe& recipe) : s(sculptor), recipe(recipe), b(recipe.build) {
        headHalf = Vector3{0.287f, 0.283f, 0.262f} * recipe.head;
        headCentre = {0, 0.905f + headHalf.y * 0.98f, 0.01f};
        if (has("slime")) {
            headHalf = Vector3{0.44f, 0.37f, 0.41f} * recipe.head;
            headCentre = {0, headHalf.y * 0.9f, 0};
            headBones = {"Bip001", "Bip001 Spine1", "Bip001 Spine2"};
            s.flatFace = 0;
        }
    }

    void build() {
        makeBones();
        if (has("slime")) { // all head
            head();
            hat();
            return;
        }
        legs();
        torso();
        arms();
        head();
        hair();
        hat();
        extras();
        hands();
    }

private:
    Sculptor& s;
    const Recipe& recipe;
    const float b; // breadth of the body
    Vector3 headHalf, headCentre;
    std::vector<std::string> headBones{"Bip001 Head"};

    bool has(const char* thing) const { return recipe.has(thing); }
    Vector3 wide(float x, float y, float z) const { return {x * b, y, z * (0.4f + 0.6f * b)}; }
    static std::string on(float side, const char* part) {
        return std::string(side > 0 ? "Bip001 R " : "Bip001 L ") + part;
    }

    // ---- Bones ----

    Vector3 shoulder(float side) const { return wide(0.165f * side, 0.815f, 0); }
    Vector3 elbow(float side) const { return wide(0.235f * side, 0.675f, -0.012f); }
    Vector3 wrist(float side) const { return wide(0.285f * side, 0.535f, 0.012f); }
    Vector3 grip(float side) const { return wide(0.302f * side, 0.475f, 0.022f); }
    Vector3 hip(float side) const { return wide(0.082f * side, 0.455f, 0); }
    Vector3 knee(float side) const { return wide(0.092f * side, 0.27f, 0.012f); }
    Vector3 ankle(float side) const { return wide(0.098f * side, 0.085f, -0.005f); }

    void makeBones() {
        auto bone = [&](std::string name, const char* parent, Vector3 at, Vector3 end) {
            s.bones.push_back({std::move(name), parent ? s.bone(parent) : -1, at, end});
        };
        bone("Bip001", nullptr, {0, 0.47f, 0}, {0, 0.55f, 0});
        bone("Bip001 Spine1", "Bip001", {0, 0.56f, 0}, {0, 0.67f, 0});
        bone("Bip001 Spine2", "Bip001 Spine1", {0, 0.69f, 0}, {0, 0.85f, 0});
        bone("Bip001 Neck", "Bip001 Spine2", {0, 0.86f, 0}, {0, 0.90f, 0});
        bone("Bip001 Head", "Bip001 Neck", {0, 0.91f, 0}, headCentre + Vector3{0, headHalf.y, 0});
        for (float side : {1.0f, -1.0f}) {
            bone(on(side, "UpperArm"), "Bip001 Spine2", shoulder(side), elbow(side));
            bone(on(side, "Forearm"), on(side, "UpperArm").c_str(), elbow(side), wrist(side));
            bone(on(side, "Hand"), on(side, "Forearm").c_str(), wrist(side), grip(side));
            bone(on(side, "Thigh"), "Bip001", hip(side), knee(side));
            bone(on(side, "Calf"), on(side, "Thigh").c_str(), knee(side), ankle(side));
            bone(on(side, "Foot"), on(side, "Calf").c_str(), ankle(side), ankle(side) + Vector3{0, -0.05f, 0.09f});
            bone(side > 0 ? "Weapon" : "Shield", on(side, "Hand").c_str(), grip(side),
                 grip(side) + Vector3{0, 0, 0.2f});
        }
        bone("Shot", "Weapon", grip(1) + Vector3{0, 0, has("staff") || has("spear") ? 0.75f : 0.5f},
             grip(1) + Vector3{0, 0, 0.76f});
        if (has("cape")) {
            bone("Cape1", "Bip001 Spine2", {0, 0.82f, -0.10f * b}, {0, 0.58f, -0.17f * b});
            bone("Cape2", "Cape1", {0, 0.56f, -0.17f * b}, {0, 0.25f, -0.22f * b});
        }
        if (has("tail")) {
            bone("Tail1", "Bip001", {0, 0.47f, -0.1f * b}, {0, 0.40f, -0.26f});
            bone("Tail2", "Tail1", {0, 0.39f, -0.27f}, {0, 0.52f, -0.46f});
        }
        if (has("long") || has("tails")) {
            bone("Hair1", "Bip001 Head", headCentre + Vector3{0, 0, -headHalf.z},
                 headCentre + Vector3{0, -headHalf.y, -headHalf.z * 1.15f});
            bone("Hair2", "Hair1", headCentre + Vector3{0, -headHalf.y, -headHalf.z * 1.15f},
                 headCentre + Vector3{0, -headHalf.y * 2.2f, -headHalf.z * 1.1f});
        }
        if (has("wings"))
            for (float side : {1.0f, -1.0f})
                bone(side > 0 ? "Wing R" : "Wing L", "Bip001 Spine2", wide(0.05f * side, 0.78f, -0.1f),
                     wide(0.4f * side, 0.95f, -0.28f));
    }

    // ---- Body ----

    void legs() {
        bool bare = has("shorts") || has("skirt");
        Strip cloth = has("vest") ? Strip::Main : Strip::Second;
        for (float side : {1.0f, -1.0f}) {
            Vector3 h = hip(side), k = knee(side), a = ankle(side);
            std::vector<std::string> leg{"Bip001", on(side, "Thigh"), on(side, "Calf")};
            s.use(bare ? Strip::Skin : cloth, leg);
            s.tube({{h + Vector3{0, 0.01f, 0}, 0.078f * b, 0.082f * b},
                    {mix(h, k, 0.5f), 0.07f * b, 0.073f * b},
                    {k, 0.056f * b, 0.06f * b},
                    {mix(k, a, 0.6f), 0.05f * b},
                    {a, 0.044f * b}},
                   10);
            if (has("shorts")) {
                s.use(cloth, leg);
                s.tube({{h, 0.088f * b, 0.09f * b},
                        {mix(h, k, 0.55f), 0.086f * b, 0.09f * b},
                        {mix(h, k, 0.8f), 0.09f * b, 0.095f * b}},
                       10, {0, 0, 1}, 2);
            }
            std::vector<std::string> foot{on(side, "Calf"), on(side, "Foot")};
            Vector3 sole = a + Vector3{0.004f * side, -0.042f, 0.034f};
            if (has("boots") || has("plate")) {
                Strip boot = has("plate") ? Strip::Metal : Strip::Leather;
                s.use(boot, foot);
                Vector3 top = mix(k, a, 0.12f);
                s.tube({{top, 0.07f * b, 0.072f * b},
                        {mix(k, a, 0.6f), 0.06f * b, 0.063f * b},
                        {a + Vector3{0, -0.01f, 0}, 0.056f * b, 0.06f * b}},
                       10, {0, 0, 1}, 2);
                shoe(sole, 0.066f * b, 0.05f, 0.108f * b);
                s.use(has("plate") ? Strip::Trim : Strip::Leather, foot);
                s.tube({{top + Vector3{0, 0.012f, 0}, 0.079f * b, 0.082f * b},
                        {top + Vector3{0, -0.014f, 0}, 0.077f * b, 0.08f * b}},
                       12, {0, 0, 1}, 1);
            } else {
                s.use(has("barefoot") ? Strip::Skin : Strip::Leather, foot);
                shoe(sole, 0.058f * b, 0.043f, 0.095f * b);
            }
        }
    }
    void shoe(Vector3 at, float halfWide, float halfHigh, float halfLong) {
        float ground = 0;
        at.y = ground + halfHigh;
        size_t first = s.vertices.size();
        s.ball(at, {halfWide, halfHigh, halfLong}, 12, {}, 2.5f);
        for (size_t i = first; i < s.vertices.size(); i++) { // flat below, higher behind
            Vector3& place = s.vertices[i].place;
            if (place.y < at.y) place.y = mix(at.y, place.y, 0.98f);
            else place.y += (at.z - place.z) * 0.22f;
        }
    }

    void torso() {
        std::vector<std::string> trunk{"Bip001", "Bip001 Spine1", "Bip001 Spine2"};
        std::vector<std::string> hem{"Bip001", "Bip001 R Thigh", "Bip001 L Thigh"};
        std::vector<Ring> body{{{0, 0.43f, 0}, 0.115f * b, 0.095f * b},
                               {{0, 0.50f, 0}, 0.128f * b, 0.102f * b, 2.3f},
                               {{0, 0.59f, 0.004f}, 0.122f * b, 0.098f * b, 2.3f},
                               {{0, 0.69f, 0.006f}, 0.136f * b, 0.105f * b, 2.4f},
                               {{0, 0.775f, 0}, 0.142f * b, 0.1f * b, 2.4f},
                               {{0, 0.835f, -0.004f}, 0.105f * b, 0.082f * b, 2.2f},
                               {{0, 0.875f, -0.004f}, 0.06f * b, 0.058f * b}};
        bool plate = has("plate");
        s.use(has("vest") || has("bare") ? Strip::Skin : Strip::Main, trunk);
        s.tube(body, 16, {0, 0, 1}, 2);
        s.use(Strip::Skin, {"Bip001 Spine2", "Bip001 Neck", "Bip001 Head"});
        s.tube({{{0, 0.85f, -0.004f}, 0.052f}, {{0, 0.93f, 0}, 0.05f}}, 10, {0, 0, 1}, 1);

        if (has("tunic") || has("robe") || has("skirt")) {
            float low = has("robe")    ? 0.07f
                        : has("skirt") ? 0.30f
                                       : 0.325f,
                  flare = has("robe")    ? 0.225f
                          : has("skirt") ? 0.225f
                                         : 0.2f;
            s.use(Strip::Main, hem);
            if (has("robe"))
                s.use(Strip::Main, {"Bip001", "Bip001 R Thigh", "Bip001 L Thigh", "Bip001 R Calf", "Bip001 L Calf"});
            s.flatEnds = true;
            s.tube({{{0, 0.575f, 0}, 0.122f * b, 0.1f * b},
                    {{0, 0.50f, 0}, 0.15f * b, 0.13f * b},
                    {{0, mix(0.5f, low, 0.55f), 0}, mix(0.15f, flare, 0.66f) * b, mix(0.13f, flare * 0.94f, 0.66f) * b},
                    {{0, low, 0}, flare * b, flare * 0.94f * b}},
                   20, {0, 0, 1}, 2);
            s.flatEnds = false;
            s.use(has("robe") ? Strip::Trim : Strip::Second,
                  has("robe") ? std::vector<std::string>{"Bip001 R Calf", "Bip001 L Calf"} : hem);
            hoop({0, low + 0.008f, 0}, (flare + 0.004f) * b, (flare * 0.94f + 0.004f) * b, 0.014f);
        }
        if (plate) {
            s.use(Strip::Metal, {"Bip001 Spine1", "Bip001 Spine2"});
            s.tube({{{0, 0.575f, 0.002f}, 0.128f * b, 0.106f * b},
                    {{0, 0.66f, 0.008f}, 0.146f * b, 0.122f * b},
                    {{0, 0.755f, 0.008f}, 0.156f * b, 0.122f * b},
                    {{0, 0.83f, 0}, 0.118f * b, 0.095f * b}},
                   16, {0, 0, 1}, 2);
            s.use(Strip::Trim, {"Bip001 Spine2"});
            s.ball(wide(0, 0.735f, 0.128f), Vector3{0.036f, 0.042f, 0.018f} * b, 8, {}, 1.4f); // a gem on the chest
            s.use(Strip::Metal, hem);
            for (float side : {1.0f, -1.0f}) // tassets
                s.ball(wide(0.108f * side, 0.455f, 0.02f), {0.05f * b, 0.075f, 0.085f * b}, 10,
                       Quaternion::euler(0, 0, 13 * side), 2.8f);
        }
        if (has("vest") || has("bare")) {
            s.use(has("bare") && !has("vest") ? Strip::Second : Strip::Main,
                  {"Bip001", "Bip001 R Thigh", "Bip001 L Thigh"});
            s.tube({{{0, 0.425f, 0}, 0.125f * b, 0.105f * b},
                    {{0, 0.50f, 0}, 0.138f * b, 0.112f * b, 2.3f},
                    {{0, 0.56f, 0.002f}, 0.13f * b, 0.105f * b, 2.3f}},
                   14, {0, 0, 1}, 1);
        }
        if (has("vest")) { // open in front
            s.use(Strip::Main, {"Bip001 Spine1", "Bip001 Spine2"});
            s.sheet(7, 18, [&](float along, float across) {
                float y = mix(0.54f, 0.85f, along), open = mix(0.32f, 0.62f, along),
                      angle = mix(open, 2 * pi - open, across);
                float rx =
                    along < 0.7f ? mix(0.141f, 0.166f, along / 0.7f) : mix(0.166f, 0.122f, (along - 0.7f) / 0.3f);
                return wide(std::sin(angle) * rx, y, std::cos(angle) * rx * 0.8f);
            });
        }
        if (has("belt")) {
            s.use(Strip::Leather, trunk);
            hoop({0, 0.565f, 0.003f}, 0.133f * b, 0.11f * b, 0.024f);
            s.use(Strip::Trim, trunk);
            s.ball(wide(0, 0.565f, 0.135f), Vector3{0.032f, 0.028f, 0.014f}, 8, {}, 4);
            s.use(Strip::Leather, trunk);
            s.ball(wide(0.118f, 0.53f, 0.075f), {0.036f, 0.04f, 0.03f}, 8, Quaternion::euler(0, 45, 0), 3); // a pouch
        }
    }
    // A ring of cloth or metal around the body.
    void hoop(Vector3 at, float halfWide, float halfDeep, float thick) {
        s.sheet(4, 18, [&](float along, float across) {
            float around = -across * 2 * pi, over = along * 2 * pi; // the section is a drop of its own
            Vector3 out{-std::sin(around), 0, -std::cos(around)};
            return at + out * Vector3{halfWide, 0, halfDeep} + out * (std::cos(over) * thick * 0.55f) +
                   Vector3{0, -std::sin(over) * thick, 0};
        });
    }

    void arms() {
        bool bareArms = has("vest") || has("bare"), robe = has("robe");
        for (float side : {1.0f, -1.0f}) {
            Vector3 top = shoulder(side), e = elbow(side), w = wrist(side), g = grip(side);
            std::vector<std::string> arm{"Bip001 Spine2", on(side, "UpperArm"), on(side, "Forearm")};
            s.use(bareArms ? Strip::Skin : has("plate") ? Strip::Second : Strip::Main, arm);
            float thick = 0.6f + 0.4f * b;
            s.tube({{top + Vector3{-0.018f * side, 0.004f, 0}, 0.052f * thick},
                    {mix(top, e, 0.5f), 0.052f * thick},
                    {e, 0.045f * thick},
                    {mix(e, w, 0.5f), 0.043f * thick},
                    {w, 0.036f * thick}},
                   10);
            if (robe) { // wide sleeves
                s.use(Strip::Main, {on(side, "Forearm")});
                s.tube({{mix(e, w, -0.05f), 0.048f}, {mix(e, w, 0.6f), 0.066f}, {mix(e, w, 0.95f), 0.082f}}, 12,
                       {0, 0, 1}, 2);
                s.use(Strip::Trim, {on(side, "Forearm")});
                s.tube({{mix(e, w, 0.9f), 0.085f}, {mix(e, w, 0.98f), 0.087f}}, 12, {0, 0, 1}, 1);
            }
            bool glove = has("gloves") || has("plate");
            Strip hand = has("plate") ? Strip::Metal : glove ? Strip::Leather : Strip::Skin;
            std::vector<std::string> fist{on(side, "Hand"), on(side, "Forearm")};
            if (glove) {
                s.use(hand, {on(side, "Forearm")});
                s.tube({{mix(e, w, 0.42f), 0.058f * thick}, {mix(e, w, 0.95f), 0.045f * thick}}, 10, {0, 0, 1}, 1);
            }
            s.use(hand, {on(side, "Hand")});
            s.ball(g + Vector3{0, 0.006f, 0}, Vector3{0.043f, 0.05f, 0.048f} * thick, 12,
                   Quaternion::euler(0, 0, 18 * side), 2.3f);
            s.ball(g + Vector3{-0.03f * side, 0.008f, 0.03f}, Vector3{0.02f, 0.024f, 0.026f} * thick, 8); // thumb
            if (has("shoulders") || has("plate")) {
                s.use(has("plate") ? Strip::Metal : Strip::Leather, {on(side, "UpperArm"), "Bip001 Spine2"});
                s.ball(top + Vector3{0.022f * side, 0.018f, 0}, {0.085f * thick, 0.066f, 0.088f * thick}, 12,
                       Quaternion::euler(0, 0, -24 * side));
                s.use(Strip::Trim, {on(side, "UpperArm"), "Bip001 Spine2"});
                s.ball(top + Vector3{0.034f * side, -0.004f, 0}, {0.087f * thick, 0.028f, 0.092f * thick}, 12,
                       Quaternion::euler(0, 0, -24 * side));
            }
        }
    }

    // ---- Head ----

    // A place on the skull: up -1 to 1, round 0 (behind) over 0.5 (in front) to 1.
    Vector3 skull(float along, float across, float out = 1) const {
        float height = (along - 0.5f) * pi, angle = across * 2 * pi;
        float y = std::sin(height), flat = std::cos(height);
        float jaw = 1 + 0.075f * std::exp(-(y + 0.38f) * (y + 0.38f) * 9) -
                    0.13f * step(-0.45f, -1, y); // full cheeks, small chin
        float ahead = std::cos(angle) < 0 ? 1 - 0.05f * step(0.2f, 1, -std::cos(angle)) * (1 - std::abs(y))
                                          : 1.04f; // a flat face
        if (has("slime")) {                        // spreads on the ground
            float spread = 1 + 0.22f * step(0.25f, -0.75f, y) + 0.1f * std::sin(angle * 5) * step(0, -0.7f, y);
            Vector3 place = headCentre + Vector3{flat * std::sin(angle) * spread, y, -flat * std::cos(angle) * spread} *
                                             headHalf * out;
            return {place.x, std::max(place.y, 0.0f), place.z};
        }
        return headCentre +
               Vector3{flat * std::sin(angle) * jaw, y, -flat * std::cos(angle) * jaw * ahead} * headHalf * out;
    }

    void head() {
        s.use(Strip::Skin, headBones);
        s.face(
            14, 22, [&](float along, float across) { return skull(along, across); }, headCentre,
            headHalf * Vector3{1.06f, 1, 1});
        s.use(Strip::Skin, headBones);
        if (has("slime")) return;
        Vector3 nose = headCentre + Vector3{0, -0.11f * recipe.head, headHalf.z * 0.96f};
        if (has("bignose"))
            s.tube({{nose + Vector3{0, 0.035f, -0.02f}, 0.024f},
                    {nose + Vector3{0, 0.005f, 0.05f}, 0.036f},
                    {nose + Vector3{0, -0.03f, 0.085f}, 0.034f}},
                   8);
        else s.ball(nose + Vector3{0, 0, 0.006f}, {0.017f, 0.014f, 0.018f}, 8);
        for (float side : {1.0f, -1.0f}) {
            Vector3 at = headCentre + Vector3{headHalf.x * 1.0f * side, -0.05f, 0.0f};
            if (has("longears"))
                s.tube({{at, 0.045f, 0.024f},
                        {at + Vector3{0.09f * side, 0.05f, -0.03f}, 0.05f, 0.018f},
                        {at + Vector3{0.22f * side, 0.12f, -0.08f}, 0}},
                       8, {0, 0, 1}, 3);
            else s.ball(at, {0.03f, 0.05f, 0.038f}, 8);
        }
    }

    // A strand or a spike: from its root over a bend to its tip.
    void lock(Vector3 root, Vector3 bend, Vector3 tip, float width, float depth, Vector3 front) {
        s.tube({{root, width * 0.7f, depth * 0.8f},
                {bend, width, depth},
                {mix(bend, tip, 0.6f), width * 0.62f, depth * 0.62f},
                {tip, 0, 0}},
               6, front, 2);
    }
    Vector3 onHead(float turn, float up,
                   float out = 1) const { // degrees from the front to its right hand, and above the eyes
        float a = turn * pi / 180, h = up * pi / 180;
        return headCentre + Vector3{std::cos(h) * std::sin(a), std::sin(h), std::cos(h) * std::cos(a)} * headHalf * out;
    }

    void hair() {
        if (has("none") || recipe.hair.empty()) return;
        s.use(Strip::Hair, {"Bip001 Head"});
        bool low = has("bob") || has("long"), covered = has("helmet") || has("horned") || has("hood") || has("wizard");
        // A cap whose edge runs over the forehead, in front of the ears and down to the neck.
        s.sheet(7, 22, [&](float along, float across) {
            float front = (1 - std::cos(across * 2 * pi)) / 2;
            float edge = mix(low ? -0.92f : -0.62f, 0.46f, step(0.42f, 0.86f, front));
            float share = std::max(0.0f, (along - 0.12f) / 0.88f), h = mix(edge, 1.0f, share);
            float out = along < 0.05f ? 0.97f : 1.07f + (covered ? 0 : 0.04f) * std::sin(share * pi);
            return skull(std::asin(std::clamp(h, -1.0f, 1.0f)) / pi + 0.5f, across, out);
        });
        auto fringe =
            [&](std::initializer_list<std::array<float, 4>> strands) { // root turn, tip turn, tip height, width
                for (auto& [from, to, down, width] : strands)
                    lock(onHead(from, covered ? 34 : 62, covered ? 1.0f : 1.06f),
                         onHead(mix(from, to, 0.6f), covered ? 20 : 36, covered ? 1.07f : 1.17f),
                         onHead(to, std::min(down, covered ? 4.0f : 90.0f), 1.09f), width, 0.035f,
                         onHead(from, 20) - headCentre);
            };
        if (has("spiky")) {
            if (!covered)
                for (auto [turn, up, reach] : {std::array{10.0f, 74.0f, 1.75f},
                                               {64, 58, 1.72f},
                                               {-48, 60, 1.78f},
                                               {108, 36, 1.7f},
                                               {-104, 38, 1.7f},
                                               {150, 62, 1.95f},
                                               {-140, 60, 1.9f},
                                               {180, 36, 1.9f},
                                               {150, 8, 1.6f},
                                               {-150, 8, 1.6f},
                                               {180, -14, 1.5f}})
                    lock(onHead(turn, up, 0.8f), onHead(turn, up - 3, 1.14f), onHead(turn, up + 12, reach), 0.088f,
                         0.078f, {0, 0, 1});
            fringe({{-40, -52, 6, 0.07f}, {-14, -26, 12, 0.08f}, {16, 4, 8, 0.08f}, {42, 38, 14, 0.07f}});
        } else if (has("short")) {
            fringe({{-46, -62, 2, 0.07f},
                    {-22, -44, 12, 0.085f},
                    {6, -14, 17, 0.09f},
                    {34, 20, 14, 0.085f},
                    {56, 58, 4, 0.07f}});
            if (!covered)
                lock(onHead(170, 66, 1.0f), onHead(150, 84, 1.2f), onHead(20, 76, 1.36f), 0.06f, 0.045f,
                     {0, 0, 1});                                                   // a cowlick
            for (float turn : {108.0f, 138.0f, 168.0f, -162.0f, -132.0f, -104.0f}) // over the neck
                lock(onHead(turn, covered ? -10 : 24, 1.02f),
                     onHead(turn, covered ? -26 : -12, covered ? 1.08f : 1.14f), onHead(turn + 8, -46, 1.2f), 0.075f,
                     0.04f, onHead(turn, 0) - headCentre);
        } else {
            fringe({{-50, -66, -14, 0.075f},
                    {-26, -40, 8, 0.085f},
                    {-2, -10, 15, 0.085f},
                    {24, 24, 11, 0.085f},
                    {50, 64, -14, 0.075f}});
            for (float side : {1.0f, -1.0f}) // beside the face
                lock(onHead(74 * side, 30, 1.08f), onHead(72 * side, -14, 1.17f), onHead(62 * side, -62, 1.22f), 0.06f,
                     0.04f, onHead(74 * side, 0) - headCentre);
        }
        if (has("long")) {
            s.use(Strip::Hair, {"Bip001 Head", "Hair1", "Hair2"});
            Vector3 behind = headCentre + Vector3{0, 0, -headHalf.z * 0.72f};
            s.tube({{behind + Vector3{0, 0.12f, 0}, 0.22f, 0.1f},
                    {behind + Vector3{0, -0.12f, -0.07f}, 0.27f, 0.11f},
                    {behind + Vector3{0, -0.38f, -0.09f}, 0.24f, 0.085f},
                    {behind + Vector3{0, -0.62f, -0.08f}, 0.13f, 0.05f},
                    {behind + Vector3{0.02f, -0.74f, -0.06f}, 0}},
                   14, {0, 0, 1}, 2);
        }
        if (has("tails"))
            for (float side : {1.0f, -1.0f}) {
                Vector3 root = onHead(128 * side, 24, 1.05f);
                s.use(Strip::Trim, {"Bip001 Head"});
                s.ball(root + Vector3{0.02f * side, 0, -0.01f}, {0.05f, 0.05f, 0.05f}, 8);
                s.use(Strip::Hair, {"Bip001 Head", "Hair1", "Hair2"});
                s.tube({{root, 0.05f},
                        {root + Vector3{0.12f * side, 0.0f, -0.05f}, 0.095f},
                        {root + Vector3{0.16f * side, -0.2f, -0.06f}, 0.09f},
                        {root + Vector3{0.1f * side, -0.42f, -0.04f}, 0}},
                       10, {0, 0, 1}, 3);
            }
        if (has("bun")) s.ball(onHead(180, 52, 1.35f), {0.12f, 0.11f, 0.11f}, 12);
        if (has("bob")) {
            s.tube({{headCentre + Vector3{0, 0.05f, -0.09f}, 0.25f, 0.19f},
                    {headCentre + Vector3{0, -0.14f, -0.09f}, 0.305f, 0.215f},
                    {headCentre + Vector3{0, -0.27f, -0.075f}, 0.27f, 0.19f}},
                   18, {0, 0, 1}, 2);
        }
    }

    void hat() {
        const float top = headCentre.y + headHalf.y;
        const std::vector<std::string>& bones = headBones;
        auto dome = [&](float low, float out, float frontLift) {
            s.sheet(8, 24, [=, this](float along, float across) {
                float front = (1 - std::cos(across * 2 * pi)) / 2, edge = low + frontLift * step(0.45f, 0.8f, front);
                float share = std::max(0.0f, (along - 0.12f) / 0.88f), h = mix(edge, 1.0f, share);
                return skull(std::asin(std::clamp(h, -1.0f, 1.0f)) / pi + 0.5f, across, along < 0.05f ? 1.0f : out);
            });
        };
        if (has("helmet") || has("horned")) {
            s.use(Strip::Metal, bones);
            dome(-0.42f, 1.19f, 0.76f);
            s.use(Strip::Trim, bones);
            s.tube({{onHead(0, 20, 1.22f), 0.03f, 0.02f},
                    {onHead(0, 50, 1.25f), 0.03f, 0.02f},
                    {onHead(0, 88, 1.24f), 0.03f, 0.022f},
                    {onHead(180, 50, 1.25f), 0.03f, 0.02f},
                    {onHead(180, 0, 1.23f), 0.026f, 0.018f}},
                   8, {1, 0, 0}, 4);
            if (has("helmet")) { // a plume
                s.use(Strip::Main, bones);
                s.tube({{onHead(0, 74, 1.28f), 0.03f, 0.02f},
                        {{0, top + 0.19f, 0.04f}, 0.09f, 0.05f},
                        {{0, top + 0.17f, -0.16f}, 0.1f, 0.055f},
                        {{0, top - 0.06f, -0.36f}, 0.06f, 0.04f},
                        {{0, top - 0.2f, -0.4f}, 0}},
                       10, {1, 0, 0}, 3);
            }
        }
        if (has("horned") || has("horns"))
            for (float side : {1.0f, -1.0f}) {
                s.use(has("horned") ? Strip::White : Strip::Dark, bones);
                float out = has("horned") ? 1.12f : 0.98f;
                Vector3 root = onHead(78 * side, 34, out);
                s.tube({{root, 0.058f},
                        {root + Vector3{0.1f * side, 0.05f, 0}, 0.052f},
                        {root + Vector3{0.15f * side, 0.17f, 0.01f}, 0.036f},
                        {root + Vector3{0.11f * side, 0.3f, 0.03f}, 0}},
                       10, {0, 0, 1}, 3);
            }
        if (has("hood")) {
            s.use(Strip::Main, bones);
            dome(-0.85f, 1.2f, 1.28f);
            lock(onHead(180, 40, 1.05f), onHead(180, 48, 1.35f), onHead(180, 34, 1.75f), 0.13f, 0.11f, {1, 0, 0});
            s.use(Strip::Trim, {"Bip001 Spine2", "Bip001 Neck"});
            hoop({0, 0.875f, 0}, 0.115f, 0.105f, 0.03f);
        }
        if (has("wizard")) {
            s.use(Strip::Main, bones);
            float rim = headCentre.y + headHalf.y * 0.52f;
            s.ball({0, rim, -0.02f}, {0.50f, 0.032f, 0.48f}, 24, Quaternion::euler(-7, 0, 0));
            s.tube({{{0, rim, -0.02f}, 0.3f, 0.29f},
                    {{0, rim + 0.17f, -0.03f}, 0.235f, 0.225f},
                    {{0.01f, rim + 0.37f, -0.07f}, 0.14f},
                    {{0.05f, rim + 0.52f, -0.16f}, 0.075f},
                    {{0.12f, rim + 0.55f, -0.29f}, 0}},
                   18, {0, 0, 1}, 3);
            s.use(Strip::Trim, bones);
            hoop({0, rim + 0.045f, -0.022f}, 0.287f, 0.277f, 0.03f);
            s.ball({0, rim + 0.05f, 0.275f}, {0.05f, 0.05f, 0.022f}, 8, {}, 1.2f);
        }
        if (has("crown")) {
            s.use(Strip::Trim, bones);
            bool bald = recipe.hair.empty() || has("none");
            float rim = headCentre.y + headHalf.y * (bald ? 0.72f : 0.92f);
            const Vector3 edge = headHalf * (has("slime") ? 0.82f : bald ? 0.76f : 0.74f);
            hoop({0, rim, 0}, edge.x, edge.z, 0.028f);
            for (int i = 0; i < 5; i++) {
                float a = static_cast<float>(i) * 2 * pi / 5;
                Vector3 out{std::sin(a) * edge.x, 0, std::cos(a) * edge.z};
                s.use(Strip::Trim, bones);
                s.tube({{Vector3{0, rim, 0} + out, 0.042f, 0.014f}, {Vector3{0, rim + 0.11f, 0} + out * 1.12f, 0}}, 8,
                       out, 1);
                s.use(Strip::Glow, bones);
                s.ball(Vector3{0, rim + 0.002f, 0} + out * 1.07f, {0.02f, 0.02f, 0.02f}, 6);
            }
        }
        if (has("band")) {
            s.use(Strip::Trim, bones);
            s.sheet(5, 26, [&](float along, float across) {
                float over = along * 2 * pi, y = 0.40f - 0.075f * std::sin(over);
                return skull(std::asin(y) / pi + 0.5f, across, 1.115f + 0.02f * std::cos(over));
            });
            if (has("feather")) {
                s.use(Strip::White, bones);
                lock(onHead(96, 22, 1.1f), onHead(104, 52, 1.36f), onHead(124, 64, 1.95f), 0.06f, 0.016f, {1, 0, 0});
            }
        }
        if (has("catears"))
            for (float side : {1.0f, -1.0f}) {
                Vector3 root = onHead(48 * side, 58, 1.0f);
                s.use(Strip::Hair, bones);
                s.tube({{root, 0.1f, 0.05f},
                        {root + Vector3{0.05f * side, 0.12f, 0}, 0.075f, 0.04f},
                        {root + Vector3{0.1f * side, 0.25f, 0}, 0}},
                       10, {0, 0, 1}, 2);
                s.use(Strip::Skin, bones);
                s.tube({{root + Vector3{0, 0.04f, 0.035f}, 0.05f, 0.02f},
                        {root + Vector3{0.07f * side, 0.19f, 0.018f}, 0}},
                       8, {0, 0, 1}, 2);
            }
    }

    // ---- What else there is ----

    void extras() {
        if (has("scarf")) {
            s.use(Strip::Second, {"Bip001 Spine2", "Bip001 Neck"});
            hoop({0, 0.872f, 0}, 0.098f * b, 0.088f * b, 0.042f);
            lock(wide(0.05f, 0.87f, -0.09f), wide(0.1f, 0.78f, -0.17f), wide(0.16f, 0.62f, -0.3f), 0.05f, 0.018f,
                 {0, 0, 1});
        }
        if (has("beard")) {
            s.use(Strip::Hair, {"Bip001 Head"});
            for (float turn : {-58.0f, -30.0f, 0.0f, 30.0f, 58.0f})
                lock(onHead(turn, -34, 0.96f), onHead(turn * 0.9f, -52, 1.1f),
                     onHead(turn * 0.55f, -70, 1.45f - std::abs(turn) * 0.004f), 0.085f, 0.05f, {0, 0, 1});
            for (float side : {1.0f, -1.0f})
                lock(onHead(4 * side, -26, 1.0f), onHead(20 * side, -26, 1.07f), onHead(42 * side, -34, 1.1f), 0.035f,
                     0.03f, {0, 0, 1});
        }
        if (has("cape")) {
            s.use(Strip::Second, {"Bip001 Spine2", "Cape1", "Cape2"});
            auto cloth = [&](float along, float across, float out) {
                float x = across * 2 - 1, y = mix(0.24f, 0.835f, along), spread = mix(0.215f, 0.125f, along) * b;
                float fold = std::cos(x * pi * 2.5f) * 0.014f * (1 - along);
                return Vector3{x * spread, y, (-0.105f - 0.115f * (1 - along) + 0.055f * x * x) * b + fold - out};
            };
            s.sheet(6, 20, [&](float along, float across) { // both sides in one go
                return across <= 0.5f ? cloth(along, across * 2, 0.012f) : cloth(along, 2 - across * 2, 0);
            });
            s.use(Strip::Trim, {"Bip001 Spine2"});
            for (float side : {1.0f, -1.0f}) s.ball(wide(0.088f * side, 0.836f, 0.07f), {0.027f, 0.027f, 0.02f}, 8);
        }
        if (has("tail")) {
            s.use(has("catears") ? Strip::Hair : Strip::Skin, {"Bip001", "Tail1", "Tail2"});
            s.tube({{{0, 0.47f, -0.08f * b}, 0.035f},
                    {{0, 0.41f, -0.2f}, 0.032f},
                    {{0, 0.41f, -0.34f}, 0.03f},
                    {{0, 0.53f, -0.46f}, 0.036f},
                    {{0, 0.64f, -0.45f}, 0.012f}},
                   8, {1, 0, 0}, 3);
        }
        if (has("wings"))
            for (float side : {1.0f, -1.0f}) {
                s.use(has("horns") ? Strip::Dark : Strip::White, {side > 0 ? "Wing R" : "Wing L"});
                Vector3 root = wide(0.05f * side, 0.78f, -0.1f);
                for (int i = 0; i < 4; i++) {
                    float turn = static_cast<float>(i) * 0.42f;
                    Vector3 out{std::cos(0.9f - turn) * side, std::sin(0.9f - turn), -0.42f};
                    lock(root, root + out * 0.22f, root + out * (0.5f - static_cast<float>(i) * 0.06f), 0.075f, 0.014f,
                         {0, 0, 1});
                }
            }
    }

    // At rest hands hang down and what they hold points forward: with a bent arm it stands upright.
    void hands() {
        Vector3 g = grip(1), left = grip(-1);
        auto ahead = [](Vector3 from, float far, float up = 0, float aside = 0) {
            return from + Vector3{aside, up, far};
        };
        std::vector<std::string> weapon{"Weapon"}, shield{"Shield"};
        auto handle = [&](float from, float to, float thick, Strip strip) {
            s.use(strip, weapon);
            s.tube({{ahead(g, from), thick}, {ahead(g, to), thick}}, 8, {0, 1, 0}, 1);
        };
        s.sharp = 35;
        if (has("sword") || has("greatsword") || has("dagger")) {
            float large = has("greatsword") ? 1.55f : has("dagger") ? 0.55f : 1;
            handle(-0.075f, 0.055f, 0.017f, Strip::Leather);
            s.use(Strip::Trim, weapon);
            s.ball(ahead(g, -0.095f), {0.027f, 0.027f, 0.027f}, 8);
            s.tube({{ahead(g, 0.07f, 0.11f * std::sqrt(large)), 0.016f},
                    {ahead(g, 0.06f), 0.026f},
                    {ahead(g, 0.07f, -0.11f * std::sqrt(large)), 0.016f}},
                   8, {0, 0, 1}, 2);
            s.use(Strip::Metal, weapon);
            float width = 0.05f * std::sqrt(large) * (has("greatsword") ? 1.35f : 1);
            s.tube({{ahead(g, 0.065f), width * 0.85f, 0.013f, 1.1f},
                    {ahead(g, 0.3f * large), width, 0.014f, 1.1f},
                    {ahead(g, 0.52f * large), width * 0.92f, 0.012f, 1.1f},
                    {ahead(g, 0.66f * large), 0}},
                   8, {1, 0, 0}, 1);
        } else if (has("axe")) {
            handle(-0.16f, 0.46f, 0.019f, Strip::Wood);
            s.use(Strip::Metal, weapon);
            s.tube({{ahead(g, 0.37f, 0.0f), 0.045f, 0.024f, 4},
                    {ahead(g, 0.37f, -0.09f), 0.075f, 0.018f, 4},
                    {ahead(g, 0.37f, -0.19f), 0.145f, 0.006f, 4}},
                   8, {1, 0, 0}, 1);
            s.use(Strip::Trim, weapon);
            s.ball(ahead(g, 0.37f), {0.032f, 0.04f, 0.05f}, 8, {}, 3);
        } else if (has("hammer") || has("club")) {
            handle(-0.14f, 0.4f, 0.02f, Strip::Wood);
            if (has("hammer")) {
                s.use(Strip::Metal, weapon);
                s.ball(ahead(g, 0.43f), {0.085f, 0.15f, 0.085f}, 12, {}, 5);
                s.use(Strip::Trim, weapon);
                for (float end : {1.0f, -1.0f})
                    s.ball(ahead(g, 0.43f, 0.115f * end), {0.093f, 0.022f, 0.093f}, 12, {}, 5);
            } else {
                s.use(Strip::Wood, weapon);
                s.tube({{ahead(g, 0.05f), 0.026f},
                        {ahead(g, 0.25f), 0.055f},
                        {ahead(g, 0.45f), 0.082f},
                        {ahead(g, 0.5f), 0.07f}},
                       10, {0, 1, 0}, 2);
                s.use(Strip::White, weapon);
                for (int i = 0; i < 5; i++) {
                    float a = static_cast<float>(i) * 2.4f;
                    Vector3 out{std::cos(a), std::sin(a), 0};
                    Vector3 at = ahead(g, 0.3f + static_cast<float>(i) * 0.045f);
                    s.tube({{at + out * 0.05f, 0.02f}, {at + out * 0.125f, 0}}, 6, {0, 0, 1}, 1);
                }
            }
        } else if (has("spear")) {
            handle(-0.42f, 0.62f, 0.016f, Strip::Wood);
            s.use(Strip::Metal, weapon);
            s.tube({{ahead(g, 0.6f), 0.022f, 0.012f, 1.1f},
                    {ahead(g, 0.68f), 0.052f, 0.013f, 1.1f},
                    {ahead(g, 0.88f), 0}},
                   8, {1, 0, 0}, 1);
            s.use(Strip::Main, weapon);
            s.tube({{ahead(g, 0.56f), 0.03f}, {ahead(g, 0.6f), 0.026f}}, 8, {0, 1, 0}, 1);
        } else if (has("staff") || has("wand")) {
            float large = has("staff") ? 1 : 0.45f;
            handle(-0.62f * large, 0.55f * large, 0.02f, Strip::Wood);
            s.use(Strip::Wood, weapon);
            if (has("staff"))
                s.tube({{ahead(g, 0.52f), 0.02f},
                        {ahead(g, 0.62f, 0.07f), 0.024f},
                        {ahead(g, 0.74f, 0.075f), 0.024f},
                        {ahead(g, 0.80f, 0.0f), 0.02f},
                        {ahead(g, 0.75f, -0.06f), 0}},
                       8, {1, 0, 0}, 3);
            s.use(Strip::Glow, weapon);
            s.ball(ahead(g, 0.66f * large + 0.01f, 0.0f), Vector3{0.066f, 0.066f, 0.066f} * (has("staff") ? 1 : 0.8f),
                   12);
        }
        if (has("bow")) {
            s.use(Strip::Wood, shield);
            s.tube({{ahead(left, 0.44f, 0.13f), 0.008f},
                    {ahead(left, 0.3f, 0.03f), 0.018f},
                    {ahead(left, 0.0f, -0.035f), 0.024f},
                    {ahead(left, -0.3f, 0.03f), 0.018f},
                    {ahead(left, -0.44f, 0.13f), 0.008f}},
                   8, {1, 0, 0}, 4);
            s.use(Strip::White, shield);
            s.tube({{ahead(left, 0.43f, 0.125f), 0.004f}, {ahead(left, -0.43f, 0.125f), 0.004f}}, 4, {1, 0, 0}, 1);
        }
        s.sharp = 50;
        if (has("shield")) {
            Vector3 at = left + Vector3{-0.075f, 0.04f, 0.0f};
            Quaternion out = Quaternion::euler(0, -90, 0); // its front looks away from the body
            s.use(Strip::Main, shield);
            s.ball(at, {0.185f, 0.205f, 0.045f}, 18, out);
            s.use(Strip::Metal, shield);
            s.sheet(6, 22, [&](float along, float across) {
                float around = across * 2 * pi, over = along * 2 * pi;
                Vector3 edge{std::sin(around), std::cos(around), 0};
                return at + out * (edge * Vector3{0.188f, 0.208f, 0} + edge * (std::cos(over) * 0.018f) +
                                   Vector3{0, 0, std::sin(over) * 0.026f});
            });
            s.use(Strip::Trim, shield);
            s.ball(at + Vector3{-0.04f, 0, 0}, {0.025f, 0.062f, 0.055f}, 10, {}, 1.5f);
        } else if (has("book")) {
            s.use(Strip::Main, shield);
            s.ball(left + Vector3{-0.03f, 0.0f, 0.07f}, {0.03f, 0.085f, 0.11f}, 8, {}, 8);
            s.use(Strip::White, shield);
            s.ball(left + Vector3{-0.03f, 0.005f, 0.078f}, {0.022f, 0.086f, 0.106f}, 8, {}, 8);
        } else if (has("orb")) {
            s.use(Strip::Glow, shield);
            s.ball(left + Vector3{0, 0, 0.1f}, {0.07f, 0.07f, 0.07f}, 14);
        }
    }
};

} // namespace

void build(Sculptor& sculptor, const Recipe& recipe) { Tailor(sculptor, recipe).build(); }
