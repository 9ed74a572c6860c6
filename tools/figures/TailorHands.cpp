// What a figure holds in its hands.
#include <cmath>

#include "tools/figures/Tailor.h"

static const std::vector<std::string> weaponBone{"Weapon"}, shieldBone{"Shield"};

static Vector3 ahead(Vector3 from, float far, float up = 0, float aside = 0) { return from + Vector3{aside, up, far}; }

// Adds weapons and shields to the figure in its bind pose: the arms hang down, and a weapon points forward. So the
// weapon stands upright when the forearm is raised to the front.
void Tailor::hands() {
    s.sharp = 35;
    if (has("sword") || has("greatsword") || has("dagger")) sword();
    else if (has("axe")) axe();
    else if (has("hammer") || has("club")) hammer();
    else if (has("ladle")) ladle();
    else if (has("spear")) spear();
    else if (has("staff") || has("wand")) staff();
    if (has("bow")) bow();
    else if (has("slingshot")) slingshot();
    s.sharp = 50;
    if (has("shield")) shield();
    else if (has("book")) book();
    else if (has("orb")) orb();
}

void Tailor::handle(float from, float to, float thick, Strip strip) {
    const Vector3 g = grip(1);
    s.use(strip, weaponBone);
    s.tube({{ahead(g, from), thick}, {ahead(g, to), thick}}, 8, {0, 1, 0}, 1);
}

void Tailor::sword() {
    const Vector3 g = grip(1);
    float large = has("greatsword") ? 1.55f : has("dagger") ? 0.55f : 1;
    handle(-0.075f, 0.055f, 0.017f, Strip::Leather);
    s.use(Strip::Trim, weaponBone);
    s.ball(ahead(g, -0.095f), {0.027f, 0.027f, 0.027f}, 8);
    s.tube({{ahead(g, 0.07f, 0.11f * std::sqrt(large)), 0.016f},
            {ahead(g, 0.06f), 0.026f},
            {ahead(g, 0.07f, -0.11f * std::sqrt(large)), 0.016f}},
           8, {0, 0, 1}, 2);
    s.use(Strip::Metal, weaponBone);
    float width = 0.05f * std::sqrt(large) * (has("greatsword") ? 1.35f : 1);
    s.tube({{ahead(g, 0.065f), width * 0.85f, 0.013f, 1.1f},
            {ahead(g, 0.3f * large), width, 0.014f, 1.1f},
            {ahead(g, 0.52f * large), width * 0.92f, 0.012f, 1.1f},
            {ahead(g, 0.66f * large), 0}},
           8, {1, 0, 0}, 1);
}

void Tailor::axe() {
    const Vector3 g = grip(1);
    handle(-0.16f, 0.46f, 0.019f, Strip::Wood);
    s.use(Strip::Metal, weaponBone);
    s.tube({{ahead(g, 0.37f, 0.0f), 0.045f, 0.024f, 4},
            {ahead(g, 0.37f, -0.09f), 0.075f, 0.018f, 4},
            {ahead(g, 0.37f, -0.19f), 0.145f, 0.006f, 4}},
           8, {1, 0, 0}, 1);
    s.use(Strip::Trim, weaponBone);
    s.ball(ahead(g, 0.37f), {0.032f, 0.04f, 0.05f}, 8, {}, 3);
}

void Tailor::ladle() {
    const Vector3 g = grip(1);
    handle(-0.14f, 0.42f, 0.02f, Strip::Metal);
    s.use(Strip::Metal, weaponBone);
    s.ball(ahead(g, 0.52f), {0.15f, 0.1f, 0.15f}, 16);
    s.use(Strip::Dark, weaponBone);
    s.ball(ahead(g, 0.52f, 0.075f), {0.118f, 0.03f, 0.118f}, 16);
}

void Tailor::hammer() {
    const Vector3 g = grip(1);
    handle(-0.14f, 0.4f, 0.02f, Strip::Wood);
    if (has("hammer")) {
        s.use(Strip::Metal, weaponBone);
        s.ball(ahead(g, 0.43f), {0.085f, 0.15f, 0.085f}, 12, {}, 5);
        s.use(Strip::Trim, weaponBone);
        for (float end : {1.0f, -1.0f}) s.ball(ahead(g, 0.43f, 0.115f * end), {0.093f, 0.022f, 0.093f}, 12, {}, 5);
    } else {
        s.use(Strip::Wood, weaponBone);
        s.tube(
            {{ahead(g, 0.05f), 0.026f}, {ahead(g, 0.25f), 0.055f}, {ahead(g, 0.45f), 0.082f}, {ahead(g, 0.5f), 0.07f}},
            10, {0, 1, 0}, 2);
        s.use(Strip::White, weaponBone);
        for (int i = 0; i < 5; i++) {
            float a = static_cast<float>(i) * 2.4f;
            Vector3 out{std::cos(a), std::sin(a), 0};
            Vector3 at = ahead(g, 0.3f + static_cast<float>(i) * 0.045f);
            s.tube({{at + out * 0.05f, 0.02f}, {at + out * 0.125f, 0}}, 6, {0, 0, 1}, 1);
        }
    }
}

void Tailor::spear() {
    const Vector3 g = grip(1);
    handle(-0.42f, 0.62f, 0.016f, Strip::Wood);
    s.use(Strip::Metal, weaponBone);
    s.tube({{ahead(g, 0.6f), 0.022f, 0.012f, 1.1f}, {ahead(g, 0.68f), 0.052f, 0.013f, 1.1f}, {ahead(g, 0.88f), 0}}, 8,
           {1, 0, 0}, 1);
    s.use(Strip::Main, weaponBone);
    s.tube({{ahead(g, 0.56f), 0.03f}, {ahead(g, 0.6f), 0.026f}}, 8, {0, 1, 0}, 1);
}

void Tailor::staff() {
    const Vector3 g = grip(1);
    float large = has("staff") ? 1 : 0.45f;
    handle(-0.62f * large, 0.55f * large, 0.02f, Strip::Wood);
    s.use(Strip::Wood, weaponBone);
    if (has("staff"))
        s.tube({{ahead(g, 0.52f), 0.02f},
                {ahead(g, 0.62f, 0.07f), 0.024f},
                {ahead(g, 0.74f, 0.075f), 0.024f},
                {ahead(g, 0.80f, 0.0f), 0.02f},
                {ahead(g, 0.75f, -0.06f), 0}},
               8, {1, 0, 0}, 3);
    s.use(Strip::Glow, weaponBone);
    s.ball(ahead(g, 0.66f * large + 0.01f, 0.0f), Vector3{0.066f, 0.066f, 0.066f} * (has("staff") ? 1 : 0.8f), 12);
}

void Tailor::bow() {
    const Vector3 left = grip(-1);
    s.use(Strip::Wood, shieldBone);
    s.tube({{ahead(left, 0.44f, 0.13f), 0.008f},
            {ahead(left, 0.3f, 0.03f), 0.018f},
            {ahead(left, 0.0f, -0.035f), 0.024f},
            {ahead(left, -0.3f, 0.03f), 0.018f},
            {ahead(left, -0.44f, 0.13f), 0.008f}},
           8, {1, 0, 0}, 4);
    s.use(Strip::White, shieldBone);
    s.tube({{ahead(left, 0.43f, 0.125f), 0.004f}, {ahead(left, -0.43f, 0.125f), 0.004f}}, 4, {1, 0, 0}, 1);
}

void Tailor::slingshot() { // held and drawn like a bow
    const Vector3 left = grip(-1);
    s.use(Strip::Wood, shieldBone);
    s.tube({{ahead(left, -0.13f), 0.026f}, {ahead(left, 0.1f), 0.03f}}, 8, {1, 0, 0}, 2);
    for (float side : {-1.0f, 1.0f})
        s.tube({{ahead(left, 0.07f), 0.024f},
                {ahead(left, 0.15f, 0, 0.085f * side), 0.026f},
                {ahead(left, 0.3f, 0, 0.115f * side), 0.026f}},
               8, {0, 1, 0}, 3);
    s.use(Strip::Second, shieldBone);
    for (float side : {-1.0f, 1.0f})
        s.tube({{ahead(left, 0.28f, 0, 0.115f * side), 0.011f}, {ahead(left, 0.24f, 0.17f, 0.02f * side), 0.009f}}, 6,
               {0, 0, 1}, 1);
    s.use(Strip::Leather, shieldBone);
    s.ball(ahead(left, 0.24f, 0.175f), {0.042f, 0.018f, 0.03f}, 8);
}

void Tailor::shield() {
    const Vector3 left = grip(-1);
    Vector3 at = left + Vector3{-0.075f, 0.04f, 0.0f};
    Quaternion out = Quaternion::euler(0, -90, 0); // the front of the shield looks away from the body
    s.use(Strip::Main, shieldBone);
    s.ball(at, {0.185f, 0.205f, 0.045f}, 18, out);
    s.use(Strip::Metal, shieldBone);
    s.sheet(6, 22, [&](float along, float across) {
        float around = across * 2 * pi, over = along * 2 * pi;
        Vector3 edge{std::sin(around), std::cos(around), 0};
        return at + out * (edge * Vector3{0.188f, 0.208f, 0} + edge * (std::cos(over) * 0.018f) +
                           Vector3{0, 0, std::sin(over) * 0.026f});
    });
    s.use(Strip::Trim, shieldBone);
    s.ball(at + Vector3{-0.04f, 0, 0}, {0.025f, 0.062f, 0.055f}, 10, {}, 1.5f);
}

void Tailor::book() { // with visible pages; small, so that it does not hide the face
    const Vector3 middle = grip(-1) + Vector3{-0.03f, 0, 0.05f};
    s.use(Strip::Main, shieldBone);
    for (float side : {-1.0f, 1.0f}) s.ball(middle + Vector3{0.026f * side, 0, 0}, {0.006f, 0.078f, 0.08f}, 8, {}, 8);
    s.ball(middle + Vector3{0, 0, -0.074f}, {0.03f, 0.078f, 0.007f}, 8, {}, 8);
    s.use(Strip::White, shieldBone);
    s.ball(middle, {0.022f, 0.07f, 0.074f}, 8, {}, 8);
    s.use(Strip::Trim, shieldBone);
    for (float side : {-1.0f, 1.0f}) s.ball(middle + Vector3{0.031f * side, 0, 0}, {0.005f, 0.028f, 0.028f}, 8);
}

void Tailor::orb() {
    const Vector3 left = grip(-1);
    s.use(Strip::Glow, shieldBone);
    s.ball(left + Vector3{0, 0, 0.1f}, {0.07f, 0.07f, 0.07f}, 14);
}
