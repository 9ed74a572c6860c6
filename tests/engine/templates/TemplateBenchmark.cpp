// Measures reading and cloning the template of a screen with many widgets.
#include <benchmark/benchmark.h>

#include "engine/core/Template.h"
#include "engine/core/World.h"

using namespace engine;

// Each of the 200 rows has a text and a button below it, which makes 601 objects with the root.
static std::string screen() {
    std::string text = "[Screen] : Panel depth=10\n";
    for (int i = 0; i < 200; i++) {
        std::string n = std::to_string(i);
        text += "  [Row" + n + "] at=0," + n +
                " tag=Row\n"
                "    Sprite name=frame.box width=640 height=38 color=F1CF7F80\n"
                "    [Text] at=1,2 : Label text=\"Some words\" size=24 : Localized key=Text_Hello\n"
                "    [Ok" +
                n + "] at=90,0 : Button onClick=Ok" + n + ".OnLocalize : Localized key=Text_Ok\n";
    }
    return text;
}

static void readScreen(benchmark::State& state) {
    std::string text = screen();
    for (auto _ : state) {
        // Destroying the objects and running a frame are part of the measured time, and keep
        // objects from piling up between rounds.
        for (Object* root : readObjects(text, "screen")) root->destroyNow();
        World::frame(0);
    }
    // Lets the result also be shown as bytes of text read per second.
    state.SetBytesProcessed(state.iterations() * static_cast<int64_t>(text.size()));
}
BENCHMARK(readScreen)->Unit(benchmark::kMillisecond);

static void cloneScreen(benchmark::State& state) {
    // The text is read once before the loop, so the time covers cloning and destroying, not
    // reading.
    Object& root = *readObjects(screen(), "screen")[0];
    for (auto _ : state) {
        clone(root).destroyNow();
        World::frame(0);
    }
}
BENCHMARK(cloneScreen)->Unit(benchmark::kMillisecond);

BENCHMARK_MAIN();
