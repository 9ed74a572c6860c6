/*
 * Gathers the corners of ground marks that share a material, so that one draw call shows them
 * together. For each camera, collect() fills the material's vertex list, and the mark that finds
 * this list empty enters itself in the draw list for the whole group. Its draw() then draws the
 * gathered vertices and empties the list.
 */
#include "client/presentation/GroundMark.h"

#include <map>

#include "engine/base/Number.h"
#include "engine/core/Object.h"
#include "engine/core/Time.h"
#include "engine/core/World.h"
#include "engine/draw/Graphics.h"
#include "engine/draw/Ribbon.h"

namespace game {

static constexpr Vector2 corners[] = {{0, 0}, {0, 1}, {1, 1}, {1, 0}};

struct Marks { // all marks with one material, gathered for the camera that draws next
    Geometry geometry{RibbonVertex::parts(), Geometry::Shape::Triangles, true};
    std::vector<RibbonVertex> vertices;
    uint32_t frame = 0;
};
static std::map<const Material*, Marks>& all() {
    static auto* marks = new std::map<const Material*, Marks>;
    return *marks;
}
// The keys are plain pointers, which don't keep their materials alive, so a reset drops them.
[[maybe_unused]] static const bool forgets = (World::addReset([] { all().clear(); }), true);

static Vector3 corner(const GroundMark& mark, Vector2 at) {
    return mark.transform().toWorld({at.x - 0.5f, at.y - 0.5f, 0});
}

// The square makes the mark fade quickly at first: with fadesWithin 2 and the parent 1 metre above
// the mark, 0.5 becomes 0.25. A parent below the mark gives full strength.
static float strengthOf(const GroundMark& mark) {
    const Object* figure = mark.object().parent();
    if (!figure || mark.fadesWithin <= 0) return 1;
    const float height = figure->transform().position().y - mark.transform().position().y;
    const float near = clamp01(1 - height / mark.fadesWithin);
    return near * near;
}

Box GroundMark::bounds() const {
    Box box{corner(*this, corners[0]), corner(*this, corners[0])};
    for (const Vector2 at : corners) box = box.with(corner(*this, at));
    return box;
}

void GroundMark::collect(const View&, DrawList& list, float distance) {
    if (!material()) return;
    Marks& marks = all()[material()];
    // Drops vertices of an earlier frame that were gathered but not drawn.
    if (std::exchange(marks.frame, frameNumber()) != frameNumber()) marks.vertices.clear();
    if (marks.vertices.empty()) list.add(*this, 0, material()->queue(), distance, order);
    const Color color = Color().withAlpha(strengthOf(*this));
    for (const Vector2 at : corners) marks.vertices.emplace_back(corner(*this, at), at, color);
}

void GroundMark::draw(const View& view, int) {
    Marks& marks = all()[material()];
    marks.geometry.setVertices(marks.vertices);
    marks.geometry.useQuadIndices();
    // Makes the first mark collected for the next camera enter itself again, even within the same
    // frame.
    marks.vertices.clear();
    Graphics::draw(view, marks.geometry, *material(), {});
}

REGISTER(GroundMark, ObjectRenderer) { FIELDS(fadesWithin); }

} // namespace game
