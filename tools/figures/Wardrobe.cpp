#include "tools/figures/Wardrobe.h"

#include <cmath>

#include "tools/figures/Tailor.h"

static const std::vector<std::string> trunk{"Bip001", "Bip001 Spine1", "Bip001 Spine2"};
static const std::vector<std::string> hem{"Bip001", "Bip001 R Thigh", "Bip001 L Thigh"};

Tailor::Tailor(Sculptor& sculptor, const Recipe& recipe) : s(sculptor), recipe(recipe), b(recipe.build) {
    headHalf = Vector3{0.287f, 0.283f, 0.262f} * recipe.head;
    headCentre = {0, 0.905f + headHalf.y * 0.98f, 0.01f};
    if (has("slime")) {
        headHalf = Vector3{0.44f, 0.37f, 0.41f} * recipe.head;
        headCentre = {0, headHalf.y * 0.9f, 0};
        headBones = {"Bip001", "Bip001 Spine1", "Bip001 Spine2"};
        s.flatFace = 0;
    }
}

void Tailor::build() {
    makeBones();
    if (has("slime")) { // a slime has nothing but a head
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

void Tailor::makeBones() {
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
        bone(side > 0 ? "Weapon" : "Shield", on(side, "Hand").c_str(), grip(side), grip(side) + Vector3{0, 0, 0.2f});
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

void Tailor::legs() {
    bool bare = has("shorts") || has("skirt");
    const Strip cloth = trousers();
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
                   10, {0, 0, 1}, 1);
        } else {
            s.use(has("barefoot") ? Strip::Skin : Strip::Leather, foot);
            shoe(sole, 0.058f * b, 0.043f, 0.095f * b);
        }
    }
}

void Tailor::shoe(Vector3 at, float halfWide, float halfHigh, float halfLong) {
    float ground = 0;
    at.y = ground + halfHigh;
    size_t first = s.vertices.size();
    s.ball(at, {halfWide, halfHigh, halfLong}, 12, {}, 2.5f);
    for (size_t i = first; i < s.vertices.size(); i++) {
        Vector3& place = s.vertices[i].place;
        if (place.y < at.y) place.y = mix(at.y, place.y, 0.98f);
        else place.y += (at.z - place.z) * 0.22f;
    }
}

void Tailor::torso() {
    const Ring waist{{0, 0.555f, 0.002f}, 0.1245f * b, 0.099f * b, 2.3f};
    std::vector<Ring> hips{{{0, 0.43f, 0}, 0.115f * b, 0.095f * b}, {{0, 0.50f, 0}, 0.128f * b, 0.102f * b, 2.3f}};
    std::vector<Ring> body{{{0, 0.59f, 0.004f}, 0.122f * b, 0.098f * b, 2.3f},
                           {{0, 0.69f, 0.006f}, 0.136f * b, 0.105f * b, 2.4f},
                           {{0, 0.775f, 0}, 0.142f * b, 0.1f * b, 2.4f},
                           {{0, 0.835f, -0.004f}, 0.105f * b, 0.082f * b, 2.2f},
                           {{0, 0.875f, -0.004f}, 0.06f * b, 0.058f * b}};
    // With a bare chest or a vest, the trousers reach up to the waist, so that no skin shows between them and the
    // waistcloth when a leg moves.
    if (has("vest") || has("bare")) {
        hips.push_back(waist);
        s.use(trousers(), trunk);
        s.tube(hips, 16, {0, 0, 1}, 2);
        s.use(Strip::Skin, trunk);
        body.insert(body.begin(), waist);
    } else {
        s.use(Strip::Main, trunk);
        body.insert(body.begin(), hips.begin(), hips.end());
    }
    s.tube(body, 16, {0, 0, 1}, 2);
    s.use(Strip::Skin, {"Bip001 Spine2", "Bip001 Neck", "Bip001 Head"});
    s.tube({{{0, 0.85f, -0.004f}, 0.052f}, {{0, 0.93f, 0}, 0.05f}}, 10, {0, 0, 1}, 1);

    if (has("tunic") || has("robe") || has("skirt")) skirt();
    if (has("coat")) coat();
    if (has("plate")) breastplate();
    if (has("vest") || has("bare")) waistcloth();
    if (has("vest")) vest();
    if (has("belt")) belt();
}

void Tailor::skirt() {
    float low = has("robe")    ? 0.07f
                : has("skirt") ? 0.30f
                               : 0.325f,
          flare = has("robe")    ? 0.225f
                  : has("skirt") ? 0.225f
                                 : 0.2f;
    std::vector<std::string> cloth = hem;
    if (has("robe")) cloth.insert(cloth.end(), {"Bip001 R Calf", "Bip001 L Calf"});
    s.use(Strip::Main, cloth);
    s.flatEnds = true;
    s.tube({{{0, 0.575f, 0}, 0.122f * b, 0.1f * b},
            {{0, 0.50f, 0}, 0.15f * b, 0.13f * b},
            {{0, mix(0.5f, low, 0.55f), 0}, mix(0.15f, flare, 0.66f) * b, mix(0.13f, flare * 0.94f, 0.66f) * b},
            {{0, low, 0}, flare * b, flare * 0.94f * b}},
           20, {0, 0, 1}, 2);
    s.flatEnds = false;
    // The hem moves with the same bones as the cloth, or it would come off when the figure sits.
    s.use(has("robe") ? Strip::Trim : Strip::Second, cloth);
    hoop({0, low + 0.008f, 0}, (flare + 0.004f) * b, (flare * 0.94f + 0.004f) * b, 0.014f);
}

void Tailor::coat() { // down to the boots, open over the legs, with two rows of buttons
    auto cloth = [&](float along, float across, float out) {
        const float low = 1 - along, open = mix(0.12f, 0.5f, low), angle = mix(2 * pi - open, open, across);
        return wide(std::sin(angle) * (mix(0.128f, 0.2f, low) + out), mix(0.57f, 0.2f, low),
                    std::cos(angle) * (mix(0.106f, 0.19f, low) + out));
    };
    s.use(Strip::Main, hem);
    s.sheet(6, 40, [&](float along, float across) { // the outer and the inner side as one surface
        return across <= 0.5f ? cloth(along, across * 2, 0) : cloth(along, 2 - across * 2, 0.012f);
    });
    s.use(Strip::Trim, trunk);
    for (float side : {1.0f, -1.0f})
        for (float y : {0.63f, 0.7f, 0.77f}) s.ball(wide(0.048f * side, y, 0.1f), Vector3::one() * 0.015f, 6);
}

void Tailor::breastplate() {
    s.use(Strip::Metal, {"Bip001 Spine1", "Bip001 Spine2"});
    s.tube({{{0, 0.575f, 0.002f}, 0.128f * b, 0.106f * b, 2.3f},
            {{0, 0.66f, 0.008f}, 0.146f * b, 0.122f * b, 2.4f},
            {{0, 0.755f, 0.008f}, 0.156f * b, 0.122f * b, 2.4f},
            {{0, 0.83f, 0}, 0.118f * b, 0.095f * b, 2.2f}},
           16, {0, 0, 1}, 2);
    s.use(Strip::Trim, {"Bip001 Spine2"});
    s.ball(wide(0, 0.735f, 0.128f), Vector3{0.036f, 0.042f, 0.018f} * b, 8, {}, 1.4f); // a gem on the chest
    s.use(Strip::Metal, hem);
    const float beside = has("tunic") ? 0.142f : 0.108f;
    for (float side : {1.0f, -1.0f}) // tassets, plates over the thighs
        s.ball(wide(beside * side, 0.455f, 0.02f), {0.05f * b, 0.075f, 0.085f * b}, 10,
               Quaternion::euler(0, 0, 13 * side), 2.8f);
}

void Tailor::waistcloth() {
    s.use(trousers(), hem);
    s.tube({{{0, 0.425f, 0}, 0.125f * b, 0.105f * b},
            {{0, 0.50f, 0}, 0.138f * b, 0.112f * b, 2.3f},
            {{0, 0.56f, 0.002f}, 0.13f * b, 0.105f * b, 2.3f}},
           14, {0, 0, 1}, 1);
}

void Tailor::vest() {
    s.use(Strip::Main, trunk); // on the same bones as the skin below it, so that both bend alike
    s.sheet(7, 18, [&](float along, float across) {
        float y = mix(0.54f, 0.85f, along), open = mix(0.32f, 0.62f, along), angle = mix(open, 2 * pi - open, across);
        float rx = along < 0.7f ? mix(0.141f, 0.166f, along / 0.7f) : mix(0.166f, 0.122f, (along - 0.7f) / 0.3f);
        return Vector3{std::sin(angle) * rx * b, y, std::cos(angle) * rx * 0.8f * b};
    });
}

void Tailor::belt() {
    s.use(Strip::Leather, trunk);
    const Vector3 around = has("vest") ? Vector3{0.147f, 0, 0.119f} : Vector3{0.133f, 0, 0.11f};
    hoop({0, 0.565f, 0.003f}, around.x * b, around.z * b, 0.024f);
    s.use(Strip::Trim, trunk);
    s.ball({0, 0.565f, around.z * b + 0.025f}, Vector3{0.032f, 0.028f, 0.014f}, 8, {}, 4);
    s.use(Strip::Leather, trunk);
    s.ball(wide(0.118f, 0.53f, 0.075f), {0.036f, 0.04f, 0.03f}, 8, Quaternion::euler(0, 45, 0), 3); // a pouch
}

// Adds a ring of cloth or metal around the body.
void Tailor::hoop(Vector3 at, float halfWide, float halfDeep, float thick) {
    s.sheet(4, 18, [&](float along, float across) {
        float around = -across * 2 * pi; // angle around the body
        float over = along * 2 * pi; // angle around the cross section of the ring
        Vector3 out{-std::sin(around), 0, -std::cos(around)};
        return at + out * Vector3{halfWide, 0, halfDeep} + out * (std::cos(over) * thick * 0.55f) +
               Vector3{0, -std::sin(over) * thick, 0};
    });
}

void Tailor::arms() {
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
            s.tube({{mix(e, w, -0.05f), 0.048f}, {mix(e, w, 0.6f), 0.066f}, {mix(e, w, 0.95f), 0.082f}}, 12, {0, 0, 1},
                   2);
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

void Tailor::scarf() {
    s.use(Strip::Second, {"Bip001 Spine2", "Bip001 Neck"});
    hoop({0, 0.872f, 0}, 0.098f * b, 0.088f * b, 0.042f);
    lock(wide(0.05f, 0.87f, -0.09f), wide(0.1f, 0.78f, -0.17f), wide(0.16f, 0.62f, -0.3f), 0.05f, 0.018f, {0, 0, 1});
}

void Tailor::beard() {
    s.use(Strip::Hair, {"Bip001 Head"});
    for (float turn : {-58.0f, -30.0f, 0.0f, 30.0f, 58.0f})
        lock(onHead(turn, -34, 0.96f), onHead(turn * 0.9f, -52, 1.1f),
             onHead(turn * 0.55f, -70, 1.45f - std::abs(turn) * 0.004f), 0.085f, 0.05f, {0, 0, 1});
    for (float side : {1.0f, -1.0f})
        lock(onHead(4 * side, -26, 1.0f), onHead(20 * side, -26, 1.07f), onHead(42 * side, -34, 1.1f), 0.035f, 0.03f,
             {0, 0, 1});
}

void Tailor::cape() {
    s.use(Strip::Second, {"Bip001 Spine2", "Cape1", "Cape2"});
    const float low = has("tail") ? 0.5f : 0.24f; // shorter above a tail, so that the tail hangs out
    auto cloth = [&](float along, float across, float out) {
        float x = across * 2 - 1, y = mix(low, 0.835f, along), spread = mix(0.215f, 0.125f, along) * b;
        float fold = std::cos(x * pi * 2.5f) * 0.014f * (1 - along);
        float over = has("vest") ? 0.035f * step(1, 0.8f, along) : 0; // a vest is thicker than other clothes
        return Vector3{x * spread, y, (-0.105f - 0.115f * (1 - along) - over + 0.055f * x * x) * b + fold - out};
    };
    s.sheet(6, 20, [&](float along, float across) { // the outer and the inner side as one surface
        return across <= 0.5f ? cloth(along, across * 2, 0.012f) : cloth(along, 2 - across * 2, 0);
    });
    s.use(Strip::Trim, {"Bip001 Spine2"});
    for (float side : {1.0f, -1.0f}) s.ball(wide(0.088f * side, 0.836f, 0.07f), {0.027f, 0.027f, 0.02f}, 8);
}

void Tailor::tail() {
    s.use(has("catears") ? Strip::Hair : Strip::Skin, {"Bip001", "Tail1", "Tail2"});
    s.tube({{{0, 0.47f, -0.08f * b}, 0.035f},
            {{0, 0.41f, -0.2f}, 0.032f},
            {{0, 0.41f, -0.34f}, 0.03f},
            {{0, 0.53f, -0.46f}, 0.036f},
            {{0, 0.64f, -0.45f}, 0.012f}},
           8, {1, 0, 0}, 3);
}

void Tailor::wings() {
    // Imps, the figures with horns, throw back their heads, so their wings must be lower.
    const float highest = has("horns") ? 0.35f : 0.9f;
    for (float side : {1.0f, -1.0f}) {
        s.use(has("horns") ? Strip::Dark : Strip::White, {side > 0 ? "Wing R" : "Wing L"});
        Vector3 root = wide(0.05f * side, 0.78f, -0.1f);
        for (int i = 0; i < 4; i++) {
            float up = highest - static_cast<float>(i) * 0.42f;
            Vector3 out{std::cos(up) * side, std::sin(up), -0.42f};
            lock(root, root + out * 0.22f, root + out * (0.5f - static_cast<float>(i) * 0.06f), 0.075f, 0.014f,
                 {0, 0, 1});
        }
    }
}

void Tailor::extras() {
    if (has("scarf")) scarf();
    if (has("beard")) beard();
    if (has("cape")) cape();
    if (has("tail")) tail();
    if (has("wings")) wings();
}

void build(Sculptor& sculptor, const Recipe& recipe) { Tailor(sculptor, recipe).build(); }
