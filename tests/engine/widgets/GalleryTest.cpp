#include "engine/core/Scene.h"
#include "engine/draw/CanvasPaint.h"
#include "engine/input/Input.h"
#include "engine/store/Settings.h"
#include "engine/widgets/Touches.h"
#include "tests/engine/draw/Screen.h"
#include "tools/gallery/Gallery.h"

using namespace engine;

namespace {

struct GalleryTest : Screen {
    static void SetUpTestSuite() { gallery::openContent("content"); }
    void SetUp() override {
        Screen::SetUp();
        CanvasPaint::texturesPerCall = 8; // as on a GPU
    }
    void TearDown() override {
        CanvasPaint::texturesPerCall = 0;
        Screen::TearDown();
    }
    static Image show(int width, int height, const char* language) {
        Graphics::resize(width, height);
        Localization::setLanguage(language);
        auto load = loadScene("Gallery");
        while (!load->isDone()) World::frame(1.0 / 60);
        gallery::bringToLife();
        World::run(9); // until glyphs have their final size
        return Graphics::picture();
    }
};

TEST_F(GalleryTest, ShowsAllWidgetsInEachLanguageAndScreenShape) {
    const char* folder = std::getenv("PICTURES");
    int divisor = folder ? 1 : 2; // half the size is faster, and enough if no pictures are written
    for (auto [wide, high] : {std::pair(1600, 720), std::pair(1024, 768)}) {
        int width = wide / divisor, height = high / divisor;
        std::vector<Image> pictures;
        for (const char* language : {"English", "Korean", "Chinese"}) {
            auto check = [&](const std::string& page) {
                if (folder)
                    pictures.back().write(std::string(folder) + "/" + page + "-" + language + "-" +
                                          std::to_string(width) + ".png");
                EXPECT_LE(Graphics::figures().drawCalls, 40);

                // Every label has its text and enough room for it.
                for (Label* label : findObject("UI Root")->allBelow<Label>()) {
                    EXPECT_FALSE(label->text.empty() || label->text.starts_with("Text_")) << label->object().path();
                    EXPECT_GE(label->layout().shrunk(), 0.7f) << label->object().path() << ": " << label->text;
                }
            };
            pictures.push_back(show(width, height, language));
            check("Gallery");
            Toggle& second = *findObject("More")->component<Toggle>();
            second.set(true);
            World::run(30);
            pictures.back() = Graphics::picture();
            check("Second");
            second.set(false);
            for (const char* name : {"Top", "Window", "List", "Card1", "Card4", "Tip"}) {
                Rect place = Touches::screenRect(*findObject(name)->component<Widget>());
                EXPECT_TRUE(place.x >= -1 && place.right() <= static_cast<float>(width) + 1 && place.y >= -1 &&
                            place.top() <= static_cast<float>(height) + 1)
                    << name << " on " << width << " by " << height;
            }
        }
        EXPECT_NE(pictures[0].pixels, pictures[1].pixels);
        EXPECT_NE(pictures[1].pixels, pictures[2].pixels);
    }
    Graphics::resize(1280, 720);
    Settings::remove("Language");
}

TEST_F(GalleryTest, ReactsToTouches) {
    show(640, 360, "English");
    auto middle = [](const char* path) { return Touches::screenRect(*findPath(path)->component<Widget>()).centre(); };
    Input::feedTouch(0, TouchPhase::Began, middle("UI Root/Cards/Card2"));
    World::run(70);
    EXPECT_EQ(findPath("UI Root/Tip/Text")->component<Label>()->text, "Bow, level 25");
    Input::feedTouch(0, TouchPhase::Ended, middle("UI Root/Cards/Card2"));
    World::run(2);
    Vector2 button = middle("UI Root/Window/Buttons/Set");
    Input::tap(middle("UI Root/Window/Close"));
    World::run(25);
    EXPECT_EQ(Touches::at(button), nullptr); // the window is closed
    Input::tap(middle("UI Root/Top/Mail"));
    World::run(25);
    EXPECT_EQ(Touches::at(button), findPath("UI Root/Window/Buttons/Set"));

    // The button "Small" shows a spotlight, which leaves only this button to press.
    Input::tap(middle("UI Root/Top/More"));
    World::run(3);
    Object* tile = findPath("UI Root/Second/Menu/Friends");
    Object* small = findPath("UI Root/Second/Small");
    EXPECT_EQ(Touches::at(middle("UI Root/Second/Menu/Friends")), tile);
    Input::tap(middle("UI Root/Second/Small"));
    World::run(3);
    EXPECT_NE(Touches::at(middle("UI Root/Second/Menu/Friends")), tile);
    EXPECT_EQ(Touches::at(middle("UI Root/Second/Small")), small);
    Graphics::resize(1280, 720);
    Settings::remove("Language");
}

} // namespace
