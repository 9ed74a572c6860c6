#include "tools/figures/Gallery.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <optional>
#include <utility>

#include "client/presentation/Face.h"
#include "engine/base/Error.h"
#include "engine/base/Text.h"
#include "engine/core/Template.h"
#include "engine/core/World.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Figure.h"
#include "engine/draw/Graphics.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/draw/SkinRenderer.h"
#include "engine/motion/CapsuleCollider.h"
#include "engine/motion/Poser.h"
#include "engine/store/Content.h"
#include "tools/figures/Moves.h"

using namespace engine;

static constexpr float wide = 2.3f, high = 2.4f; // metres for each figure

struct Look {
    Ref<Model> model;
    Ref<Texture> colors;
};

static Look lookOf(const std::string& name) {
    size_t cut = name.find('_'); // as in "Knight_Red", which is a variant of "Knight"
    Look look{loadAsset<Model>(name.substr(0, cut)), nullptr};
    if (!look.model) throw Error("there is no figure \"" + name + "\"");
    if (cut != name.npos) look.colors = loadAsset<Texture>("figures/" + name);
    return look;
}

static Object& stand(const Look& look, int column, int row, float yaw, int clip, float share, bool isArmed = false) {
    Object& object = World::make("Figure");
    object.transform().setPosition({static_cast<float>(column) * wide, -static_cast<float>(row) * high, 0});
    object.transform().setRotation(Quaternion::euler(0, yaw, 0));
    Figure& figure = object.add<Figure>();
    figure.model = look.model;
    figure.colors = look.colors;
    figure.onCreated();
    const auto& clips = figure.model->clips;
    const Clip& move = *clips.at(static_cast<size_t>(clip));
    const auto peaceful = std::ranges::find(clips, firstAtEase, [](auto& each) { return each->name(); });
    if (clip >= peaceful - clips.begin() && !isArmed)
        for (const char* held : {"Weapon", "Shield"})
            if (Object* hand = object.find(held)) hand->transform().setLocalScale({});
    Poser poser;
    poser.add(object, move, move.length * share);
    poser.apply();
    return object;
}

namespace {
struct Pose {
    float yaw;
    int clip = 0;
    float share = 0; // the moment in the clip: 0 is its beginning, 1 its end
    bool isArmed = false; // also shows the weapons in gestures, which usually hide them
};
} // namespace

static void draw(const std::vector<std::vector<std::pair<Look, Pose>>>& rows, const std::string& file) {
    const size_t columns = rows.at(0).size();
    if (Graphics::start({.mode = Graphics::Mode::Offscreen,
                         .width = static_cast<int>(columns) * 286,
                         .height = static_cast<int>(rows.size()) * 298,
                         .samples = 4}) == Graphics::Mode::None)
        throw Error("OpenGL does not start: install the package libgl1-mesa-dri");
    for (size_t row = 0; row < rows.size(); row++)
        for (size_t column = 0; column < rows[row].size(); column++) {
            const auto& [look, pose] = rows[row][column];
            Object& figure = stand(look, static_cast<int>(column), static_cast<int>(row), pose.yaw, pose.clip,
                                   pose.share, pose.isArmed);
            drawMesh(*loadAsset<Mesh>("disc"), *loadAsset<Material>("shadow"),
                     Matrix::placed(figure.transform().position(), {}, {1, 1, 1}));
        }
    Camera& camera = World::make("Camera").add<Camera>();
    camera.orthographic = true;
    camera.orthographicSize = high * static_cast<float>(rows.size()) / 2;
    camera.background = {0.62f, 0.70f, 0.60f, 1};
    Quaternion down = Quaternion::euler(8, 0, 0);
    Vector3 middle{wide * static_cast<float>(columns - 1) / 2, -high * static_cast<float>(rows.size() - 1) / 2 + 0.85f,
                   0};
    camera.transform().setPosition(middle + down * Vector3{0, 0, -30});
    camera.transform().setRotation(down);
    World::frame(1.0 / 60);
    if (!Graphics::picture().write(file)) throw Error("\"" + file + "\" cannot be written");
    World::reset();
    Graphics::stop();
}

void drawFigures(const std::vector<std::string>& figures, const std::string& file) {
    std::vector<std::vector<std::pair<Look, Pose>>> rows(3);
    for (const std::string& figure : figures)
        for (size_t row = 0; row < rows.size(); row++)
            rows[row].push_back({lookOf(figure), {std::array{180.0f, 222.0f, 20.0f}[row]}});
    draw(rows, file);
}

void drawMoves(const std::string& figure, const std::string& file, bool isArmed) {
    // The picture shows up to 16 moves side by side, and each move at 4 moments, one below the other.
    constexpr int widest = 16, moments = 4;
    const Look look = lookOf(figure);
    const int count = static_cast<int>(look.model->clips.size());
    std::vector<std::vector<std::pair<Look, Pose>>> rows(static_cast<size_t>((count + widest - 1) / widest * moments));
    for (int clip = 0; clip < count; clip++)
        for (int moment = 0; moment < moments; moment++)
            rows[static_cast<size_t>(clip / widest * moments + moment)].push_back(
                {look, {215, clip, static_cast<float>(moment) / moments + 0.1f, isArmed}});
    draw(rows, file);
}

void drawSides(const std::string& figure, const std::string& file, const std::vector<std::string>& moves) {
    const Look look = lookOf(figure);
    std::vector<std::vector<std::pair<Look, Pose>>> rows;
    for (const std::string& move : moves) {
        const auto& clips = look.model->clips;
        const auto clip = std::ranges::find(clips, move, [](auto& each) { return each->name(); });
        if (clip == clips.end()) throw Error("no figure moves like \"" + move + "\"");
        for (const float share : {0.5f, 0.8f}) {
            auto& row = rows.emplace_back();
            for (int side = 0; side < 8; side++)
                row.push_back(
                    {look, {180 + 45.0f * static_cast<float>(side), static_cast<int>(clip - clips.begin()), share}});
        }
    }
    draw(rows, file);
}

// Draws a light behind the face of an awakened hero: weak for form 1, stronger for form 2, with rays for form 3, the
// transcended one.
static void lightBehind(Image& face, int form) {
    const Color colors[] = {{0.95f, 0.52f, 0.24f, 0.7f}, {1, 0.76f, 0.34f, 0.9f}, {1, 0.93f, 0.7f, 1}};
    Color light = colors[form - 1];
    for (int y = 0; y < face.height; y++)
        for (int x = 0; x < face.width; x++) {
            float right = 2 * (static_cast<float>(x) + 0.5f) / static_cast<float>(face.width) - 1;
            float down = 2 * (static_cast<float>(y) + 0.5f) / static_cast<float>(face.height) - 1;
            float reach = 0.98f;
            if (form == 3) reach += 0.17f * std::cos(12 * std::atan2(down, right)); // rays
            float share = std::clamp((reach - std::hypot(right, down)) * 2.6f, 0.0f, 1.0f);
            float behind = light.a * share * share * (3 - 2 * share);
            Color front = face.color(x, y);
            float alpha = front.a + behind * (1 - front.a);
            if (alpha <= 0) continue;
            auto mixed = [&](float before, float added) {
                return static_cast<uint8_t>(
                    std::lround(255 * (before * front.a + added * behind * (1 - front.a)) / alpha));
            };
            uint8_t* pixel = face.at(x, y);
            pixel[0] = mixed(front.r, light.r);
            pixel[1] = mixed(front.g, light.g);
            pixel[2] = mixed(front.b, light.b);
            pixel[3] = static_cast<uint8_t>(std::lround(255 * alpha));
        }
}

namespace {
struct View {
    Vector3 middle;
    float reach; // about half the height of the head
};
constexpr float half = 1.5f; // about half the height of the picture, as a multiple of `reach`

// Copies to the head what the hero's template attaches there, for example a candle. Such things distinguish heroes with
// the same figure. Returns the height of their upper end, or 0 if there are none.
float wearOnHead(const Figure& own, Object& head) {
    constexpr float flame = 0.2f; // metres
    const Object* worn = own.object().findPath(head.name());
    if (!worn) return 0;
    for (Object& thing : worn->children()) clone(thing, head);
    World::run(60); // one second, until the flames of a candle burn
    float top = 0;
    for (auto* part : head.allBelow<MeshRenderer>()) top = std::max(top, part->bounds().high.y);
    return head.below<ParticleSystem>() ? top + flame : top;
}

// Returns the camera's view of the figure's face. If `mood` is set, the face is for a speech box: it is shown from
// nearer, and a hat may be cut off.
View viewOfFigure(const Figure& own, std::optional<game::FACE_MOOD> mood) {
    Object& figure = stand({own.model, own.colors}, 0, 0, 202, 0, 0);
    if (mood) {
        auto& face = figure.add<game::Face>();
        face.Show(*mood);
        while (!face.IsReady()) World::frame(1.0 / 60);
    }
    Transform& head = figure.find("Bip001 Head")->transform();
    // In any stance, the figure looks a little past the viewer, and its hands are empty, so that nothing hides the
    // face.
    constexpr float yaw = 202;
    const Vector3 ahead = head.forward();
    figure.transform().setRotation(Quaternion::euler(0, 2 * yaw - std::atan2(ahead.x, ahead.z) * 57.29578f, 0));
    head.setRotation(Quaternion::euler(-2, yaw, 0));
    for (const char* held : {"Weapon", "Shield"})
        if (Object* hand = figure.find(held)) hand->transform().setLocalScale({0, 0, 0});
    Box all = figure.below<SkinRenderer>()->bounds();
    all.high.y = std::max(all.high.y, wearOnHead(own, *figure.find("Bip001 Head")));
    float reach = head.scale().y * distance(head.position(), figure.transform().position()) * 0.33f;
    const float tall = all.high.y - head.position().y;
    // `reach` grows with the figure. But large figures have small heads, so the height above the neck limits it.
    reach = mood ? std::min(reach * 0.9f, tall * 0.5f) : std::min(reach, tall * 0.48f);
    Vector3 middle = head.position() + Vector3{0, reach * 0.98f, 0};
    const float cut = all.high.y - middle.y - half * reach;
    if (!mood && cut > 0) { // shows a larger part of the figure, since the hat would be cut off
        reach += cut / (2 * half);
        middle.y += cut / 2;
    }
    if (all.high.y >= middle.y) return {middle, reach};
    return {all.centre(), std::max(all.size().x, all.size().y) * 0.34f}; // a slime, whose head bone is above its body
}

// Returns the part of an object that the picture shows, for example the upper part of a lantern.
View viewOfThing(const Object& source) {
    Object& thing = clone(source);
    thing.show();
    thing.transform().setRotation(Quaternion::euler(0, 202, 0));
    World::run(60); // one second, until the flames of a lantern burn
    if (const auto* body = thing.component<CapsuleCollider>(); body && body->height <= 1) // shows small things whole
        return {thing.transform().toWorld(body->centre + Vector3{0, 0.08f, 0}), 0.42f * body->height};
    std::optional<Box> all;
    for (auto* part : thing.allBelow<MeshRenderer>()) all = all ? all->with(part->bounds()) : part->bounds();
    if (!all) throw Error("the template \"" + source.name() + "\" has nothing to draw");
    const float width = all->size().x;
    return {{all->centre().x, all->high.y - 0.34f * width, all->centre().z}, 0.25f * width};
}
} // namespace

void drawFace(const std::string& wish, const std::string& file, int size) {
    const size_t colon = wish.find(':');
    const std::string hero = wish.substr(0, colon);
    std::optional<game::FACE_MOOD> mood;
    if (colon != wish.npos) mood = toEnum<game::FACE_MOOD>(wish.substr(colon + 1));
    if (Graphics::mode() == Graphics::Mode::None &&
        Graphics::start({.mode = Graphics::Mode::Offscreen, .width = 16, .height = 16}) == Graphics::Mode::None)
        throw Error("OpenGL does not start: install the package libgl1-mesa-dri");
    Object* made = loadTemplate(hero);
    if (!made) throw Error("there is no template \"" + hero + "\"");
    const Figure* own = made->component<Figure>();
    const auto [middle, reach] = own ? viewOfFigure(*own, mood) : viewOfThing(*made);
    RenderTexture picture(hero, size * 4, size * 4); // larger, so that scaling it down smooths its edges
    Camera& camera = World::make("Camera").add<Camera>();
    camera.target = picture;
    camera.background = {0, 0, 0, 0};
    camera.fieldOfView = 17.5f;
    camera.transform().setPosition(middle + Vector3{0, 0.3f, -10} * reach);
    camera.transform().lookAt(middle);
    World::frame(1.0 / 60);
    Image face = picture.read().scaled(size, size);
    int form = hero.starts_with("H") ? toInt(hero.substr(1, hero.find('_') - 1)) % 10 : 0;
    if (form > 0 && form <= 3) lightBehind(face, form);
    if (!face.write(file)) throw Error("\"" + file + "\" cannot be written");
    World::reset();
}
