// Shows a template or scene as a picture, so that whoever builds a screen can look at it:
//
//     ./play picture MessagePopup out.png --size 1280x720 --language Korean --at 1.5
//
// A template without a camera gets one: flat things stand on a screen that is 720 units high, others are looked
// in the face and fill the picture, or are seen from the place that --from x,y,z names.
#include <cmath>
#include <cstdio>
#include <numbers>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/Error.h"
#include "engine/base/Text.h"
#include "engine/core/Scene.h"
#include "engine/core/Template.h"
#include "engine/core/World.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Graphics.h"
#include "engine/draw/ObjectRenderer.h"
#include "engine/store/Content.h"
#include "engine/widgets/Area.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/UIRoot.h"

using namespace engine;

namespace {

struct Wish {
    std::string name, file;
    std::string content = "content";
    std::string language;
    int width = 1280, height = 720;
    double at = 0.5; // seconds after it has appeared
    std::optional<Vector3> from;
};

Wish read(const std::vector<std::string>& words) {
    Wish wish;
    for (size_t i = 0; i < words.size(); i++) {
        const std::string& word = words[i];
        if (!word.starts_with("--")) {
            (wish.name.empty() ? wish.name : wish.file) = word;
            continue;
        }
        if (++i == words.size()) throw ArgumentError(word + " needs a value");
        const std::string& value = words[i];
        if (word == "--size") {
            auto sides = split(value, 'x');
            if (sides.size() != 2) throw ArgumentError("a size is written 1280x720");
            wish.width = toInt(sides[0]);
            wish.height = toInt(sides[1]);
        } else if (word == "--from") {
            setFromText(typeOf<Vector3>(), &wish.from.emplace(), value);
        } else if (word == "--language") {
            wish.language = value;
        } else if (word == "--at") {
            wish.at = toDouble(value);
        } else if (word == "--content") {
            wish.content = value;
        } else {
            throw ArgumentError("there is no " + word);
        }
    }
    if (wish.file.empty()) throw ArgumentError("a name and a file are needed");
    return wish;
}

// Turns the camera of the stage to what stands there now.
void aim(const Wish& wish) {
    Object* stage = findObject("Stage");
    if (!stage) return;
    std::optional<Box> all;
    for (ObjectRenderer* renderer : stage->allBelow<ObjectRenderer>())
        all = all ? all->with(renderer->bounds()) : renderer->bounds();
    Vector3 centre = all ? all->centre() : Vector3(), size = all ? all->size() : Vector3::one();
    Camera& camera = *stage->below<Camera>();
    float wide = std::max(size.x, size.z), high = std::max({size.y, wide / camera.aspect(), 0.2f}) * 1.1f;
    float distance = wide / 2 + high / 2 / std::tan(camera.fieldOfView / 2 * std::numbers::pi_v<float> / 180);
    camera.transform().setPosition(wish.from.value_or(centre + Vector3{0.25f, 0.15f, 1}.normalized() * distance));
    camera.transform().lookAt(centre);
    World::run(2);
}

void showTemplate(const Wish& wish) {
    Object* source = loadTemplate(wish.name);
    if (!source) throw Error("there is neither a template nor a scene \"" + wish.name + "\"");
    if (source->below<Camera>(Hidden::Include)) {
        clone(*source).show();
        return;
    }
    bool flat = source->below<Area>(Hidden::Include) != nullptr;
    Object& root = World::make(flat ? "UI Root" : "Stage");
    Camera& camera = root.addChild("Camera").add<Camera>();
    camera.background = {0.29f, 0.24f, 0.2f, 1};
    if (flat) {
        root.setTag("UIRoot");
        root.add<UIRoot>();
        camera.orthographic = true;
        camera.nearPlane = -10;
    } else {
        camera.object().setTag("MainCamera");
        camera.fieldOfView = 35;
    }
    clone(*source, root).show();
}

void show(const Wish& wish) {
    auto content = std::make_shared<ContentFolder>(wish.content);
    content::add(content);
    for (const std::string& path : content->paths())
        if (path.starts_with("texts/") && path.ends_with(".csv")) Localization::merge(content->read(path).value_or(""));
    if (!wish.language.empty()) Localization::setLanguage(wish.language);

    if (content->read("scenes/" + wish.name + ".txt")) {
        auto load = loadScene(wish.name);
        while (!load->isDone()) World::frame(1.0 / 60);
        if (load->hasFailed()) throw Error("the scene is broken");
    } else {
        showTemplate(wish);
    }
    constexpr int untilSteady = 8; // letters take the size in which they stand still
    World::run(std::max(wish.at * 60, static_cast<double>(untilSteady)));
    aim(wish);
}

} // namespace

int main(int count, char** words) {
    try {
        Wish wish = read({words + 1, words + count});
        if (Graphics::start(
                {.mode = Graphics::Mode::Offscreen, .width = wish.width, .height = wish.height, .samples = 4}) ==
            Graphics::Mode::None)
            throw Error("there is no graphics to draw with");
        show(wish);
        if (!Graphics::picture().write(wish.file)) throw Error("\"" + wish.file + "\" cannot be written");
        World::reset();
        Graphics::stop();
        return 0;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "No picture: %s\n", error.what());
        return 1;
    }
}
