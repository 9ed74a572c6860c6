/*
 * Plays each animation of each model with bones and measures how deep its weapon or shield gets
 * into its head. The edges of the held thing and the box of the skull are computed once, each
 * relative to its own bone. For each moment of a clip, the figure is posed, and a single matrix
 * then brings the edges into the space of the head. What counts is the longest unbroken stay
 * inside the skull.
 */
#include <algorithm>
#include <string>
#include <vector>

#include "client/presentation/Actor.h"
#include "client/presentation/FacePainting.h"
#include "engine/motion/Poser.h"
#include "tests/client/presentation/Knights.h"

namespace game {
namespace {

struct Weapons : Knights {
    // Returns the first mesh that has bones, or null. Models without one cannot be posed, and the
    // test skips them.
    static const Mesh* meshOf(const Model& model) {
        for (const Model::Part& part : model.parts)
            if (part.mesh && !part.mesh->bones().empty()) return part.mesh.get();
        return nullptr;
    }
    // Looks only at the first bone of the vertex. A weight of 0 there means that the bone's index
    // says nothing.
    static bool follows(const Mesh& mesh, uint32_t corner, std::string_view bone) {
        const Mesh::Vertex& vertex = mesh.vertices()[corner];
        return vertex.weights[0] > 0 && mesh.bones()[vertex.bones[0]].name == bone;
    }
    // Returns points along the edges of the mesh parts that follow a bone, relative to that bone.
    static std::vector<Vector3> edgesOf(const Mesh& mesh, std::string_view bone) {
        constexpr int steps = 12;
        std::vector<Vector3> places;
        const auto& corners = mesh.triangles();
        // Takes three indices at a time, one triangle, and judges it by its first corner. Only the
        // edge from the first to the second corner is sampled, at 0/12 to 11/12 of its length.
        for (size_t i = 0; i + 1 < corners.size(); i += 3) {
            if (!follows(mesh, corners[i], bone)) continue;
            const Matrix& toBone = mesh.bones()[mesh.vertices()[corners[i]].bones[0]].toBone;
            for (int step = 0; step < steps; step++)
                places.push_back(
                    toBone.point(mix(mesh.vertices()[corners[i]].place, mesh.vertices()[corners[i + 1]].place,
                                     static_cast<float>(step) / steps)));
        }
        return places;
    }
    // Returns the box around the skull, relative to the bone of the head. The skull is what the painted face covers.
    static Box skullOf(const Mesh& mesh) {
        constexpr float face = static_cast<float>(FigurePicture::Face) / FigurePicture::Size;
        // Starts inside out, so that the first vertex found sets both corners.
        Vector3 low{1e9f, 1e9f, 1e9f}, high = -low;
        for (uint32_t i = 0; i < mesh.vertices().size(); i++) {
            const Mesh::Vertex& vertex = mesh.vertices()[i];
            if (!follows(mesh, i, "Bip001 Head") || vertex.uv.x > face || vertex.uv.y > face) continue;
            const Vector3 at = mesh.bones()[vertex.bones[0]].toBone.point(vertex.place);
            low = {std::min(low.x, at.x), std::min(low.y, at.y), std::min(low.z, at.z)};
            high = {std::max(high.x, at.x), std::max(high.y, at.y), std::max(high.z, at.z)};
        }
        return {low, high};
    }
};

// In fights, a weapon may pass through the face for a tenth of a second: nobody sees that.
TEST_F(Weapons, StayOutOfTheFace) {
    constexpr int perSecond = 40, glimpse = perSecond / 10;
    int armed = 0;
    for (const std::string& path : folder->paths()) {
        if (!path.starts_with("models/") || !path.ends_with(".glb")) continue;
        // Cuts off the 7 characters of "models/" and the 4 of ".glb": "models/Knight.glb" has 17,
        // and the 6 from position 7 on are "Knight".
        const Ref<Model> model = loadAsset<Model>(path.substr(7, path.size() - 11));
        const Mesh* mesh = meshOf(*model);
        if (!mesh) continue;
        Object& figure = World::make(model->name());
        Figure& look = figure.add<Figure>();
        look.model = model;
        look.onCreated();
        Object* head = figure.find("Bip001 Head");
        const Box skull = skullOf(*mesh);
        Poser poser;
        for (const char* held : {"Weapon", "Shield"}) {
            const std::vector<Vector3> edges = edgesOf(*mesh, held);
            if (edges.empty() || !head) continue;
            armed++;
            const Transform& grip = figure.find(held)->transform();
            for (const auto& clip : model->clips) {
                const int moments = static_cast<int>(clip->length * perSecond);
                const bool isPeaceful = Actor::IsGesture(clip->name()) || clip->name().starts_with("Sit");
                const float surface = isPeaceful ? 0.75f : 0.9f;
                int inside = 0, longest = 0;
                for (int moment = 0; moment < moments; moment++) {
                    poser.add(figure, *clip, static_cast<float>(moment) / perSecond);
                    poser.apply();
                    // The starting value lies outside any surface used here, so a moment without a
                    // near edge counts as free.
                    float deepest = 2; // 0: the middle of the skull, 1: its surface
                    // Leads from the space of the held bone through the world into that of the
                    // head. It must be computed after apply(), which moves both bones.
                    const Matrix toHead = head->transform().world().inverse() * grip.world();
                    for (const Vector3 edge : edges) {
                        // Dividing by half the box's size on each axis turns the skull into a ball
                        // of radius 1. A point halfway from the centre to the side has length 0.5
                        // and is inside.
                        const Vector3 way = toHead.point(edge) - skull.centre(), half = skull.size() / 2;
                        deepest = std::min(deepest, Vector3{way.x / half.x, way.y / half.y, way.z / half.z}.length());
                    }
                    // `surface` is less than 1, so that a hand with a weapon may touch the forehead.
                    inside = deepest < surface ? inside + 1 : 0;
                    // `inside` falls back to 0 at each free moment, so separate short touches do
                    // not add up.
                    longest = std::max(longest, inside);
                }
                // At 40 moments a second, a tenth of a second is 4 moments in a row. Gestures and
                // sitting allow none, but their surface is smaller.
                EXPECT_LE(longest, isPeaceful ? 0 : glimpse)
                    << held << " of " << model->name() << " in " << clip->name();
            }
        }
        figure.destroy();
    }
    // Fails if the loops skipped nearly everything, for example because bones were renamed.
    // Otherwise the test would pass without checking anything.
    EXPECT_GT(armed, 30);
}

} // namespace
} // namespace game
