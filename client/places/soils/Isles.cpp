#include <algorithm>
#include <cmath>

#include "client/places/PlaceShapes.h"
#include "client/places/Soil.h"
#include "engine/base/Number.h"

namespace game {
namespace {

// Positions of an island's stages, from the first to the last. All islands on the story's map have the same shape.
constexpr Vector2 isleStages[] = {{-4.35f, -0.35f}, {-3.2f, -1.75f}, {-1.95f, -0.55f}, {-0.75f, 1.1f},
                                  {0.35f, -0.65f},  {1.6f, -1.75f},  {2.85f, -0.45f},  {3.75f, 1.15f}};

// Returns the distance from the shore in metres, below 0 on land. content/shaders/Sea.glsl computes the same shore.
float fromShore(float x, float z) {
    const float ragged =
        0.035f * std::sin(2.9f * x + 1.4f * std::sin(2.1f * z)) + 0.025f * std::sin(5.3f * z + 1.7f * x);
    return (std::hypot(x / 5.6f, z / 3.5f) + ragged - 1) * 4;
}

float fromPath(float x, float z) { // metres from the path between the island's stages
    float nearest = 1e9f;
    for (size_t i = 0; i + 1 < std::size(isleStages); i++) {
        const Vector2 a = isleStages[i], along = isleStages[i + 1] - a;
        const float share =
            clamp01(((x - a.x) * along.x + (z - a.y) * along.y) / (along.x * along.x + along.y * along.y));
        nearest = std::min(nearest, std::hypot(x - a.x - along.x * share, z - a.y - along.y * share));
    }
    return nearest;
}

float fromStage(float x, float z) {
    float nearest = 1e9f;
    for (Vector2 stage : isleStages) nearest = std::min(nearest, std::hypot(x - stage.x, z - stage.y));
    return nearest;
}

struct IsleLook {
    const char *sand, *wet, *ground, *light, *dark, *way;
};

Color isle(const IsleLook& look, float x, float z) {
    const float coarse = cloud(1.5f * x + 30, 1.5f * z), fine = cloud(6 * x, 6 * z), shore = fromShore(x, z);
    Color green = mixed(tinted(look.ground), tinted(look.light), 1.7f * coarse - 0.35f);
    green = mixed(green, tinted(look.dark), 0.6f * smooth(0.52f, 0.8f, fine));
    Color sand = mixed(tinted(look.wet), tinted(look.sand), smooth(0.05f, -0.35f, shore));
    sand = dimmed(sand, 0.94f + 0.12f * fine);
    Color seen = mixed(sand, green, smooth(-0.5f, -0.72f, shore + 0.5f * (fine - 0.5f)));
    const float way = fromPath(x, z) + 0.16f * (fine - 0.5f);
    seen = mixed(seen, dimmed(tinted(look.way), 0.92f + 0.16f * coarse), smooth(0.3f, 0.2f, way));
    seen = mixed(seen, dimmed(seen, 0.78f), 0.7f * std::exp(-260 * (way - 0.3f) * (way - 0.3f)));
    const float stone = fromStage(x, z); // metres from the nearest stage, which is drawn as a flat, round stone
    seen = mixed(seen, dimmed(tinted("D8D0C0"), 0.9f + 0.2f * fine), smooth(0.53f, 0.48f, stone));
    return mixed(seen, dimmed(seen, 0.62f), 0.8f * std::exp(-900 * (stone - 0.52f) * (stone - 0.52f)));
}

Color isleWood(float x, float z) { return isle({"E4CF9A", "B59A6C", "4C8A3E", "8CB84E", "3A7038", "DCC48C"}, x, z); }

Color isleRuins(float x, float z) { return isle({"E0C79A", "AC9068", "7E8E4A", "B9AE5E", "5E7444", "D8BE92"}, x, z); }

Color isleCastle(float x, float z) { return isle({"C9C2B4", "8E8A8C", "5E7A66", "8EA07A", "485E5A", "CFC4B0"}, x, z); }

Color isleSnow(float x, float z) { return isle({"BFC6D2", "8A94A8", "D2DEEC", "F6FAFE", "AEC0D8", "A8A2A8"}, x, z); }

float isleHeight(float x, float z) { // a beach, and a hill at the far right
    const float shore = fromShore(x, z), hill = std::hypot(x - 3.4f, 1.3f * (z - 2)) / 2.4f;
    return 0.4f * smooth(0.1f, -0.7f, shore) - 0.5f * smooth(-0.1f, 1.2f, shore) +
           0.75f * smooth(1, 0.1f, hill) * smooth(-0.3f, -0.9f, shore) + 0.06f * (cloud(x, z) - 0.5f);
}

const Soils soils{
    {.name = "IsleWood", .color = isleWood, .height = isleHeight},
    {.name = "IsleRuins", .color = isleRuins, .height = isleHeight},
    {.name = "IsleCastle", .color = isleCastle, .height = isleHeight},
    {.name = "IsleSnow", .color = isleSnow, .height = isleHeight},
};

} // namespace
} // namespace game
