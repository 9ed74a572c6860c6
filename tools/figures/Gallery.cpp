#include "tools/figures/Gallery.h"

#include "engine/base/Error.h"
#include "engine/core/World.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Figure.h"
#include "engine/draw/Graphics.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/motion/Poser.h"
#include "engine/store/Content.h"

using namespace engine;

static constexpr float wide = 1.7f, high = 2.2f; // room for each

static Object& stand(const std::string& name, int column, int row, float yaw, int clip, float share) {
    Object& object = World::make(name);
    object.transform().setPosition({static_cast<float>(column) * wide, -static_cast<float>(row) * high, 0});
    object.transform().setRotation(Quaternion::euler(0, yaw, 0));
    size_t cut = name.find('_'); // a variant
    Figure& figure = object.add<Figure>();
    figure.model = loadAsset<Model>(name.substr(0, cut));
    if (!figure.model) throw Error("there is no figure \"" + name + "\"");
    if (cut != name.npos) figure.colors = loadAsset<Texture>("figures/" + name);
    figure.onCreated();
    const Clip& move = *figure.model->clips.at(static_cast<size_t>(clip));
    Poser poser;
    poser.add(object, move, move.length * share);
    poser.apply();
    return object;
}

void drawGallery(const std::vector<std::string>& figures, const std::string& file, bool moves) {
    int columns = static_cast<int>(figures.size()), rows = 3;
    if (moves) {
        columns = static_cast<int>(loadAsset<Model>(figures.at(0))->clips.size());
        rows = 4;
    }
    if (Graphics::start({.mode = Graphics::Mode::Offscreen, .width = columns * 230, .height = rows * 298}) ==
        Graphics::Mode::None)
        throw Error("there is no graphics to draw with");
    for (int column = 0; column < columns; column++)
        for (int row = 0; row < rows; row++) {
            Object& figure = moves ? stand(figures[0], column, row, 215, column, static_cast<float>(row) / 4 + 0.1f)
                                   : stand(figures[static_cast<size_t>(column)], column, row,
                                           row == 0   ? 180.0f
                                           : row == 1 ? 222.0f
                                                      : 20.0f,
                                           0, 0);
            drawMesh(*loadAsset<Mesh>("disc"), *loadAsset<Material>("shadow"),
                     Matrix::placed(figure.transform().position(), {}, {1, 1, 1}));
        }
    Camera& camera = World::make("Camera").add<Camera>();
    camera.orthographic = true;
    camera.orthographicSize = high * static_cast<float>(rows) / 2;
    camera.background = {0.62f, 0.70f, 0.60f, 1};
    Quaternion down = Quaternion::euler(8, 0, 0);
    Vector3 middle{wide * static_cast<float>(columns - 1) / 2, -high * static_cast<float>(rows - 1) / 2 + 0.85f, 0};
    camera.transform().setPosition(middle + down * Vector3{0, 0, -30});
    camera.transform().setRotation(down);
    World::frame(1.0 / 60);
    if (!Graphics::picture().write(file)) throw Error("\"" + file + "\" cannot be written");
    World::reset();
    Graphics::stop();
}

void drawFace(const std::string& name, const std::string& file, int size) {
    if (Graphics::mode() == Graphics::Mode::None &&
        Graphics::start({.mode = Graphics::Mode::Offscreen, .width = 16, .height = 16}) == Graphics::Mode::None)
        throw Error("there is no graphics to draw with");
    Object& figure = stand(name, 0, 0, 202, 0, 0);
    Transform& head = figure.find("Bip001 Head")->transform();
    RenderTexture picture(name, size * 4, size * 4); // smooth when it is made smaller
    Camera& camera = World::make("Camera").add<Camera>();
    camera.target = picture;
    camera.background = {0, 0, 0, 0};
    camera.fieldOfView = 17.5f;
    float reach = head.scale().y * distance(head.position(), figure.transform().position()) * 0.33f; // half of a head
    Vector3 middle = head.position() + Vector3{0, reach * 0.98f, 0};
    if (Box all = figure.below<SkinRenderer>()->bounds(); all.high.y < middle.y) { // has no neck
        middle = all.centre();
        reach = std::max(all.size().x, all.size().y) * 0.34f;
    }
    camera.transform().setPosition(middle + Vector3{0, 0.3f, -10} * reach);
    camera.transform().lookAt(middle);
    World::frame(1.0 / 60);
    if (!picture.read().scaled(size, size).write(file)) throw Error("\"" + file + "\" cannot be written");
    World::reset();
}
