// "./play gallery" opens a window in which every widget of the engine can be tried.
#include <cstdio>

#include "engine/core/Scene.h"
#include "engine/draw/Graphics.h"
#include "tools/gallery/Gallery.h"

using namespace engine;

int main() {
    if (Graphics::start({.title = "Gallery"}) != Graphics::Mode::Window) {
        std::fprintf(stderr,
                     "Cannot open a window: %s. ./play picture Gallery out.png draws the gallery into a file.\n",
                     Graphics::whyNoWindow().c_str());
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
