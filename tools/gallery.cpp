// Shows every widget at work: ./play gallery
#include <cstdio>

#include "engine/core/Scene.h"
#include "engine/draw/Graphics.h"
#include "tools/gallery/Gallery.h"

using namespace engine;

int main() {
    if (Graphics::start({.title = "Gallery"}) != Graphics::Mode::Window) {
        std::fprintf(stderr,
                     "There is no screen to open a window on. ./play picture Gallery out.png draws it into a file.\n");
        return 1;
    }
    gallery::openContent("content");
    auto load = loadScene("Gallery");
    while (!load->isDone()) World::measuredFrame();
    if (load->hasFailed()) return 1;
    gallery::bringToLife();
    while (!World::wantsToQuit()) World::measuredFrame();
    World::shutDown();
    Graphics::stop();
}
