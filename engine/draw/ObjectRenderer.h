#pragma once

#include <memory>
#include <vector>

#include "engine/base/Box.h"
#include "engine/core/Component.h"
#include "engine/draw/Material.h"
#include "engine/draw/View.h"

namespace engine {

class Mesh;

// Something of the world that is drawn with materials where its object stands.
//
// Materials are shared and are never changed for one of their users. Who wants to change one here alone takes
// ownMaterial(): a copy, made when it is first asked for. A clone of this renderer gets copies of its own.
class ObjectRenderer : public Component, public Drawable {
public:
    std::vector<Ref<Material>> materials; // none, or one that is gone: nothing is drawn
    int order = 0;                        // among see-through things of the same queue the higher one lies above

    Material* material(int index = 0) const; // as it is, to read
    Material* ownMaterial(int index = 0);    // to write; none where there is none
    std::vector<Material*> ownMaterials();
    void setMaterial(Material* shared, int index = 0); // one that somebody else keeps

    virtual Box bounds() const = 0;                                             // in the world
    virtual void collect(const View& view, DrawList& list, float distance) = 0; // adds its parts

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
    std::vector<Own> own;
};

// Draws it in this frame only, for all cameras that see the layer.
void drawMesh(const Mesh& mesh, const Material& material, const Matrix& world, int layer = 0);

} // namespace engine
