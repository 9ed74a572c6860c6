#pragma once

#include <memory>
#include <vector>

#include "engine/base/Box.h"
#include "engine/core/Component.h"
#include "engine/draw/Material.h"
#include "engine/draw/View.h"

namespace engine {

class Mesh;

// Base of everything that is drawn in the world with materials.
//
// Materials are shared. To change one for this renderer only, write to ownMaterial(): a copy that is made at the first
// call. A clone of the renderer gets its own copies.
class ObjectRenderer : public Component, public Drawable {
public:
    std::vector<Ref<Material>> materials; // parts with a null material are not drawn
    int order = 0;                        // within a queue, renderers with higher values are drawn later
    MEMBER_ENUM(Shadow, BySize, Always, Never);
    Shadow shadow = Shadow::BySize; // BySize: casts a shadow if it is smaller than 6 m and not flat

    Material* material(int index = 0) const; // often shared with other renderers, so do not change it
    Material* ownMaterial(int index = 0);    // the renderer's own copy, for changes; null if there is no material
    std::vector<Material*> ownMaterials();
    void setMaterial(Material* shared, int index = 0); // the caller has to keep the material alive

    virtual Box bounds() const = 0;                                             // in world space
    const Box& drawnBounds(); // caches bounds() for the frame that is being drawn, so call it only while drawing
    virtual void collect(const View& view, DrawList& list, float distance) = 0; // lists what this renderer will draw

    static const std::vector<ObjectRenderer*>& shown(); // all renderers that are active

    ~ObjectRenderer() override;
    void onCreated() override;
    void onEnabled() override;
    void onDisabled() override;

private:
    struct Own {
        Ref<Material> source;
        std::unique_ptr<Material> copy;
    };
    bool isUsed(const Material* material) const;
    Box drawnBounds_;
    uint32_t drawnIn = 0; // Renderer::number when drawnBounds_ was computed
    std::vector<Own> own;
};

// Draws a mesh in this frame only, for all cameras that draw the layer. For shadows, marks on the ground and the like.
void drawMesh(const Mesh& mesh, const Material& material, const Matrix& world, int layer = 0);

} // namespace engine
