#include "engine/draw/MeshRenderer.h"

#include "engine/store/Content.h"
#include "tests/engine/draw/Screen.h"

using namespace engine;

namespace {

struct Meshes : Screen {
    Camera* camera = nullptr;
    void SetUp() override {
        Screen::SetUp();
        if (HasFatalFailure()) return;
        camera = &World::make("Camera").add<Camera>();
        camera->fieldOfView = 35;
        camera->background = {0.55f, 0.66f, 0.62f, 1};
        camera->transform().setPosition({0, 2.2f, -6});
        camera->transform().lookAt({0, 0.6f, 0});
    }
    static MeshRenderer& shape(const char* mesh, std::vector<const char*> materials, Vector3 at, Vector3 scale = {1, 1, 1}) {
        auto& renderer = World::make(mesh).add<MeshRenderer>();
        renderer.mesh = loadAsset<Mesh>(mesh);
        for (auto* name : materials) renderer.materials.push_back(loadAsset<Material>(name));
        renderer.transform().setPosition(at);
        renderer.transform().setLocalScale(scale);
        return renderer;
    }
};

TEST_F(Meshes, StandInWarmLight) {
    shape("disc", {"lit"}, {}, {9, 1, 9}).ownMaterial()->setColor({0.72f, 0.62f, 0.45f, 1});
    shape("ball", {"lit", "outline"}, {-1.6f, 0.5f, 0}).ownMaterial()->setColor({0.85f, 0.32f, 0.25f, 1});
    auto& cube = shape("cube", {"lit"}, {0, 0.5f, 0});
    cube.transform().setRotation(Quaternion::euler(0, 30, 0));
    cube.ownMaterial()->setColor({0.35f, 0.55f, 0.8f, 1});
    shape("tube", {"glass"}, {1.6f, 0.5f, 0}).ownMaterial()->setColor({0.4f, 0.8f, 0.5f, 0.5f});
    for (float x : {-1.6f, 0.0f, 1.6f})
        drawMesh(*loadAsset<Mesh>("disc"), *loadAsset<Material>("shadow"), Matrix::placed({x, 0.01f, 0}, {}, {1.5f, 1, 1.5f}));
    shown();
}

} // namespace
