// The head of a figure, its hair, and what it wears on its head.
#include <cmath>

#include "tools/figures/Tailor.h"

// Returns a point on the skull. `along` rises from 0 at the chin to 1 at the top; `across` goes around the head from
// the back (0) over the face (0.5) to the back (1). With `out` above 1 the point lies outside the skin.
Vector3 Tailor::skull(float along, float across, float out) const {
    float height = (along - 0.5f) * pi, angle = across * 2 * pi;
    float y = std::sin(height), flat = std::cos(height);
    float jaw =
        1 + 0.075f * std::exp(-(y + 0.38f) * (y + 0.38f) * 9) - 0.13f * step(-0.45f, -1, y); // full cheeks, small chin
    // The face is a little flatter than the back of the head.
    float ahead = std::cos(angle) < 0 ? 1 - 0.05f * step(0.2f, 1, -std::cos(angle)) * (1 - std::abs(y)) : 1.04f;
    if (has("slime")) { // spreads on the ground
        float spread = 1 + 0.22f * step(0.25f, -0.75f, y) + 0.1f * std::sin(angle * 5) * step(0, -0.7f, y);
        Vector3 place =
            headCentre + Vector3{flat * std::sin(angle) * spread, y, -flat * std::cos(angle) * spread} * headHalf * out;
        return {place.x, std::max(place.y, 0.0f), place.z};
    }
    return headCentre +
           Vector3{flat * std::sin(angle) * jaw, y, -flat * std::cos(angle) * jaw * ahead} * headHalf * out;
}

void Tailor::head() {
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
        else if (isBald()) s.ball(at, {0.03f, 0.05f, 0.038f}, 8); // otherwise hair covers the ears
    }
}

// Adds a strand of hair or a spike, from its root over a bend to its tip.
void Tailor::lock(Vector3 root, Vector3 bend, Vector3 tip, float width, float depth, Vector3 front) {
    s.tube({{root, width * 0.7f, depth * 0.8f},
            {bend, width, depth},
            {mix(bend, tip, 0.6f), width * 0.62f, depth * 0.62f},
            {tip, 0, 0}},
           6, front, 2);
}

Vector3 Tailor::onHead(float turn, float up, float out) const {
    float a = turn * pi / 180, h = up * pi / 180;
    return headCentre + Vector3{std::cos(h) * std::sin(a), std::sin(h), std::cos(h) * std::cos(a)} * headHalf * out;
}

void Tailor::hair() {
    if (isBald()) return;
    s.use(Strip::Hair, {"Bip001 Head"});
    bool low = has("bob") || has("long"), covered = isCovered();
    // A cap whose edge runs over the forehead, in front of the ears and down to the neck.
    s.sheet(7, 22, [&](float along, float across) {
        float front = (1 - std::cos(across * 2 * pi)) / 2;
        float edge = mix(low ? -0.92f : -0.62f, 0.46f, step(0.42f, 0.86f, front));
        float share = std::max(0.0f, (along - 0.12f) / 0.88f);
        float up = mix(std::asin(edge), pi / 2, share);
        float out = along < 0.05f ? 0.97f : 1.07f + (covered ? 0 : 0.04f) * std::sin(share * pi);
        return skull(up / pi + 0.5f, across, out);
    });
    if (has("spiky")) spikes();
    else if (has("short")) shortHair();
    else looseHair();
    if (has("long")) longHair();
    if (has("tails")) tails();
    if (has("bun")) s.ball(onHead(180, 52, 1.35f), {0.12f, 0.11f, 0.11f}, 12);
    if (has("bob")) bob();
}

void Tailor::fringe(std::initializer_list<std::array<float, 4>> strands) {
    const bool covered = isCovered();
    for (auto& [from, to, down, width] : strands)
        lock(onHead(from, covered ? 34 : 62, covered ? 1.0f : 1.06f),
             onHead(mix(from, to, 0.6f), covered ? 20 : 36, covered ? 1.07f : 1.17f),
             onHead(to, std::min(down, covered ? 4.0f : 90.0f), 1.09f), width, 0.035f, onHead(from, 20) - headCentre);
}

void Tailor::spikes() {
    if (!isCovered())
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
            // The low spikes, over the neck, point down.
            lock(onHead(turn, up, 0.8f), onHead(turn, up - 3, 1.14f), onHead(turn, up + (up > 20 ? 12 : -24), reach),
                 0.088f, 0.078f, {0, 0, 1});
    fringe({{-40, -52, 6, 0.07f}, {-14, -26, 12, 0.08f}, {16, 4, 8, 0.08f}, {42, 38, 14, 0.07f}});
}

void Tailor::shortHair() {
    const bool covered = isCovered();
    fringe(
        {{-46, -62, 2, 0.07f}, {-22, -44, 12, 0.085f}, {6, -14, 17, 0.09f}, {34, 20, 14, 0.085f}, {56, 58, 4, 0.07f}});
    if (!covered)
        lock(onHead(170, 66, 1.0f), onHead(150, 84, 1.2f), onHead(20, 76, 1.36f), 0.06f, 0.045f,
             {0, 0, 1}); // a cowlick
    if (has("hood")) return; // a hood covers the neck
    for (float turn : {108.0f, 138.0f, 168.0f, -162.0f, -132.0f, -104.0f}) // strands over the neck
        lock(onHead(turn, covered ? -10 : 24, 1.02f), onHead(turn, covered ? -26 : -12, covered ? 1.08f : 1.14f),
             onHead(turn + 8, -46, 1.2f), 0.075f, 0.04f, onHead(turn, 0) - headCentre);
}

void Tailor::looseHair() {
    fringe({{-50, -66, -14, 0.075f},
            {-26, -40, 8, 0.085f},
            {-2, -10, 15, 0.085f},
            {24, 24, 11, 0.085f},
            {50, 64, -14, 0.075f}});
    const float turn = has("hood") ? 58 : 72;
    for (float side : {1.0f, -1.0f}) // strands beside the face
        lock(onHead((turn + 2) * side, 30, 1.08f), onHead(turn * side, -14, has("hood") ? 1.1f : 1.17f),
             onHead((turn - 10) * side, -62, has("hood") ? 1.12f : 1.22f), 0.06f, 0.04f,
             onHead((turn + 2) * side, 0) - headCentre);
}

void Tailor::longHair() {
    s.use(Strip::Hair, {"Bip001 Head", "Hair1", "Hair2"});
    Vector3 behind = headCentre + Vector3{0, 0, -headHalf.z * 0.72f};
    s.tube({{behind + Vector3{0, 0.12f, 0}, 0.22f, 0.1f},
            {behind + Vector3{0, -0.12f, -0.07f}, 0.27f, 0.11f},
            {behind + Vector3{0, -0.38f, -0.09f}, 0.24f, 0.085f},
            {behind + Vector3{0, -0.62f, -0.08f}, 0.13f, 0.05f},
            {behind + Vector3{0.02f, -0.74f, -0.06f}, 0}},
           14, {0, 0, 1}, 2);
}

void Tailor::tails() {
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
}

void Tailor::bob() { // chin-length hair, only at the back: beside the chin, it would look like a beard
    s.tube({{headCentre + Vector3{0, 0.05f, -0.09f}, 0.25f, 0.19f},
            {headCentre + Vector3{0, -0.14f, -0.14f}, 0.305f, 0.165f},
            {headCentre + Vector3{0, -0.27f, -0.15f}, 0.27f, 0.115f}},
           18, {0, 0, 1}, 2);
    const bool hooded = has("hood"); // below a hood, only the ends of the strands show
    for (float side : {1.0f, -1.0f}) {
        for (auto [root, tip, down, out, width] : {std::array{98.0f, 98.0f, -60.0f, 1.5f, 0.085f},
                                                   {122, 126, -68, 1.72f, 0.09f},
                                                   {146, 152, -60, 1.5f, 0.09f},
                                                   {168, 166, -68, 1.7f, 0.08f}}) // strands of unequal length
            lock(onHead(root * side, hooded ? -34 : 12, 1.0f),
                 onHead(mix(root, tip, 0.5f) * side, hooded ? -46 : -20, hooded ? 1.36f : 1.33f),
                 onHead(tip * side, down, out), width, 0.055f, onHead(root * side, 0) - headCentre);
        if (hooded) continue;
        for (auto [root, up] : {std::array{96.0f, 46.0f}, {118, 62}, {150, 76}}) // strands combed back to the plait
            lock(onHead(root * side, up, 1.04f), onHead(mix(root, 172, 0.5f) * side, mix(up, 30, 0.35f), 1.12f),
                 onHead(176 * side, 22, 1.1f), 0.07f, 0.03f, onHead(mix(root, 172, 0.5f) * side, up) - headCentre);
    }
    if (!hooded) plait();
}

void Tailor::plait() { // without a plait, the smooth back of the head would look bare
    const Vector3 top = onHead(180, 12, 1.24f), end = top + Vector3{0, -0.4f, 0.035f};
    for (int i = 0; i < 7; i++) {
        const float share = static_cast<float>(i) / 6, side = i % 2 ? 1.0f : -1.0f, thick = mix(0.086f, 0.056f, share);
        Vector3 at = mix(top, end, share) + Vector3{0.028f * side, 0, -0.035f * std::sin(share * pi)};
        s.ball(at, {thick, thick * 0.94f, thick * 0.8f}, 12, Quaternion::euler(0, 0, 32 * side));
    }
    lock(end, end + Vector3{0, -0.05f, 0}, end + Vector3{0, -0.14f, 0.01f}, 0.045f, 0.04f, {0, 0, 1});
    s.use(Strip::Trim, headBones);
    s.ball(end + Vector3{0, -0.025f, 0}, {0.042f, 0.022f, 0.042f}, 8);
}

void Tailor::helmet() {
    const float top = headCentre.y + headHalf.y;
    s.use(Strip::Metal, headBones);
    dome(-0.42f, 1.19f, 0.76f);
    s.use(Strip::Trim, headBones);
    s.tube({{onHead(0, 20, 1.22f), 0.03f, 0.02f},
            {onHead(0, 50, 1.25f), 0.03f, 0.02f},
            {onHead(0, 88, 1.24f), 0.03f, 0.022f},
            {onHead(180, 50, 1.25f), 0.03f, 0.02f},
            {onHead(180, 0, 1.23f), 0.026f, 0.018f}},
           8, {1, 0, 0}, 4);
    if (has("helmet")) { // a plume
        s.use(Strip::Main, headBones);
        s.tube({{onHead(0, 74, 1.28f), 0.03f, 0.02f},
                {{0, top + 0.19f, 0.04f}, 0.09f, 0.05f},
                {{0, top + 0.17f, -0.16f}, 0.1f, 0.055f},
                {{0, top - 0.06f, -0.36f}, 0.06f, 0.04f},
                {{0, top - 0.2f, -0.4f}, 0}},
               10, {1, 0, 0}, 3);
    }
}

void Tailor::hood() {
    s.use(Strip::Main, headBones);
    dome(-0.85f, 1.2f, 1.28f);
    s.tube({{onHead(180, 46, 0.85f), 0.17f},
            {onHead(180, 46, 1.22f), 0.12f},
            {onHead(180, 40, 1.5f), 0.062f},
            {onHead(180, 29, 1.72f), 0}},
           12, {1, 0, 0}, 3);
    s.use(Strip::Trim, {"Bip001 Spine2", "Bip001 Neck"});
    hoop({0, 0.875f, 0}, 0.115f, 0.105f, 0.03f);
}

void Tailor::wizardHat() {
    s.use(Strip::Main, headBones);
    float rim = headCentre.y + headHalf.y * 0.52f;
    s.ball({0, rim, -0.02f}, {0.50f, 0.032f, 0.48f}, 24, Quaternion::euler(-7, 0, 0));
    s.tube({{{0, rim, -0.02f}, 0.3f, 0.29f},
            {{0, rim + 0.17f, -0.03f}, 0.235f, 0.225f},
            {{0.01f, rim + 0.37f, -0.07f}, 0.14f},
            {{0.05f, rim + 0.52f, -0.16f}, 0.075f},
            {{0.12f, rim + 0.55f, -0.29f}, 0}},
           18, {0, 0, 1}, 3);
    s.use(Strip::Trim, headBones);
    hoop({0, rim + 0.045f, -0.022f}, 0.287f, 0.277f, 0.03f);
    s.ball({0, rim + 0.082f, 0.262f}, {0.046f, 0.042f, 0.028f}, 8, {}, 1.2f); // a clasp above the brim
}

void Tailor::crown() {
    s.use(Strip::Trim, headBones);
    const bool isSlime = has("slime"); // a slime wears its crown on top, like a hat
    const float rim = headCentre.y + headHalf.y * (isSlime ? 0.85f : isBald() ? 0.72f : 0.92f);
    const Vector3 edge = headHalf * (isSlime ? 0.6f : isBald() ? 0.76f : 0.74f);
    const float bold = isSlime ? 1.7f : 1, tall = isSlime ? 0.15f : 0.11f;
    hoop({0, rim, 0}, edge.x, edge.z, 0.028f * bold);
    for (int i = 0; i < 5; i++) {
        float a = static_cast<float>(i) * 2 * pi / 5;
        Vector3 out{std::sin(a) * edge.x, 0, std::cos(a) * edge.z};
        s.use(Strip::Trim, headBones);
        s.tube({{Vector3{0, rim, 0} + out, 0.042f * bold, 0.014f * bold}, {Vector3{0, rim + tall, 0} + out * 1.12f, 0}},
               8, out, 1);
        s.use(Strip::Glow, headBones);
        s.ball(Vector3{0, rim + 0.002f, 0} + out * 1.07f, {0.02f, 0.02f, 0.02f}, 6);
    }
}

void Tailor::band() {
    s.use(Strip::Trim, headBones);
    s.sheet(5, 26, [&](float along, float across) {
        float over = along * 2 * pi, y = 0.40f - 0.075f * std::sin(over);
        return skull(std::asin(y) / pi + 0.5f, across, 1.115f + 0.02f * std::cos(over));
    });
    if (has("feather")) {
        s.use(Strip::White, headBones);
        lock(onHead(96, 22, 1.1f), onHead(104, 52, 1.36f), onHead(124, 64, 1.95f), 0.06f, 0.016f, {1, 0, 0});
    }
}

void Tailor::horns() {
    for (float side : {1.0f, -1.0f}) {
        s.use(has("horned") ? Strip::White : Strip::Dark, headBones);
        float out = has("horned") ? 1.12f : 0.98f;
        Vector3 root = onHead(78 * side, 34, out);
        s.tube({{root, 0.058f},
                {root + Vector3{0.1f * side, 0.05f, 0}, 0.052f},
                {root + Vector3{0.15f * side, 0.17f, 0.01f}, 0.036f},
                {root + Vector3{0.11f * side, 0.3f, 0.03f}, 0}},
               10, {0, 0, 1}, 3);
    }
}

void Tailor::catEars() {
    for (float side : {1.0f, -1.0f}) {
        Vector3 root = onHead(48 * side, 58, 1.0f);
        s.use(Strip::Hair, headBones);
        s.tube({{root, 0.1f, 0.05f},
                {root + Vector3{0.05f * side, 0.12f, 0}, 0.075f, 0.04f},
                {root + Vector3{0.1f * side, 0.25f, 0}, 0}},
               10, {0, 0, 1}, 2);
        s.use(Strip::Skin, headBones);
        s.tube({{root + Vector3{0.016f * side, 0.06f, 0.042f}, 0.05f, 0.02f},
                {root + Vector3{0.078f * side, 0.2f, 0.024f}, 0}},
               8, {0, 0, 1}, 2);
    }
}

void Tailor::hat() {
    if (has("helmet") || has("horned")) helmet();
    if (has("horned") || has("horns")) horns();
    if (has("hood")) hood();
    if (has("wizard")) wizardHat();
    if (has("crown")) crown();
    if (has("band")) band();
    if (has("catears")) catEars();
}

void Tailor::dome(float low, float out, float frontLift) {
    s.sheet(8, 32, [&](float along, float across) {
        float front = (1 - std::cos(across * 2 * pi)) / 2, edge = low + frontLift * step(0.45f, 0.8f, front);
        float share = std::max(0.0f, (along - 0.12f) / 0.88f), h = mix(edge, 1.0f, share);
        return skull(std::asin(std::clamp(h, -1.0f, 1.0f)) / pi + 0.5f, across, along < 0.05f ? 1.0f : out);
    });
}
