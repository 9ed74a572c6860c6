// Draws twenty figures at 1280 x 720. Prints the processor time of a frame, and how much longer the first frame with a
// new kind of figure takes. Run it in the folder that contains "content".
//
//     SceneBenchmark warm            calls warmUp() first, so that new kinds of figures should cause no delay
//     SceneBenchmark warm last.png   also saves the last picture
#include <algorithm>
#include <cstdio>
#include <ctime>
#include <vector>

#include "engine/core/Template.h"
#include "engine/core/World.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Graphics.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/draw/WarmUp.h"
#include "engine/store/Content.h"

using namespace engine;

namespace {

double processorTime(clockid_t whose) {
    timespec now{};
    clock_gettime(whose, &now);
    return static_cast<double>(now.tv_sec) * 1000 + static_cast<double>(now.tv_nsec) / 1e6;
}

double frame(clockid_t whose) { // returns milliseconds
    double start = processorTime(whose);
    World::frame(1.0 / 60);
    Graphics::picture(); // waits until everything is drawn
    return processorTime(whose) - start;
}

double median(std::vector<double> list) {
    std::sort(list.begin(), list.end());
    return list[list.size() / 2];
}

} // namespace

int main(int, char** arguments) {
    if (Graphics::start({.mode = Graphics::Mode::Offscreen}) != Graphics::Mode::Offscreen) return 1;
    content::add(std::make_shared<ContentFolder>("content"));
    Camera& camera = World::make("Camera").add<Camera>();
    camera.fieldOfView = 36;
    camera.background = {0.6f, 0.7f, 0.8f, 1};
    camera.transform().setPosition({0, 3.1f, -8.8f});
    camera.transform().lookAt({0, 0.9f, 0});
    auto& ground = World::make("Ground").add<MeshRenderer>();
    ground.mesh = loadAsset<Mesh>("disc");
    ground.materials = {loadAsset<Material>("lit")};
    ground.transform().setLocalScale({40, 1, 40});
    for (int i = 0; i < 5; i++) frame(CLOCK_THREAD_CPUTIME_ID);

    const char* names[] = {"Knight", "Ranger", "Sorceress", "Berserker", "Guard", "Troll", "Cleric", "Goblin"};
    std::vector<Object*> templates;
    for (const char* name : names) {
        std::string text = std::string("[") + name + "] : Animator controller=Hero : Figure model=" + name +
                           " extra=[outline]\n  [Sparks] at=0,1,0 : ParticleSystem materials=[spark] rate=40 "
                           "startSize=0.1 sizeOverLife=[0,1 1,0]\n";
        templates.push_back(readObjects(text, name)[0]);
    }
    for (int i = 0; arguments[1] && i < 8; i++) warmUp(*templates[static_cast<size_t>(i)]);
    std::vector<double> first;
    for (int i = 0; i < 20; i++) {
        Object& figure = clone(*templates[static_cast<size_t>(i) % templates.size()]);
        figure.transform().setPosition({static_cast<float>(i % 7) - 3, 0, static_cast<float>(i / 7) * 1.5f - 1});
        figure.transform().setRotation(Quaternion::euler(0, i % 2 ? 125 : -125, 0));
        if (i >= 8) continue;
        double appears = frame(CLOCK_THREAD_CPUTIME_ID);
        first.push_back(appears - frame(CLOCK_THREAD_CPUTIME_ID));
    }
    std::vector<double> times;
    for (int i = 0; i < 40; i++) times.push_back(frame(CLOCK_PROCESS_CPUTIME_ID));
    std::printf("%s: draw calls %d, triangles %d\n", Graphics::cardName().c_str(), Graphics::figures().drawCalls,
                Graphics::figures().triangles);
    std::printf(
        "a frame takes %.1f ms of all cores; the main thread's first frame with a new kind of figure takes up to %.1f, "
        "usually %.1f ms more\n",
        median(times), *std::max_element(first.begin(), first.end()), median(first));
    if (arguments[1] && arguments[2]) Graphics::picture().write(arguments[2]);
    World::reset();
    Graphics::stop();
}
