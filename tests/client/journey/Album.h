#pragma once

#include <cstdio>
#include <cstdlib>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "engine/draw/Camera.h"
#include "tests/client/journey/Explorer.h"

namespace game {

// Writes a picture of whatever an Explorer has not seen yet, to look at all screens after a change:
//
//     PICTURES=FOLDER SPEAKS=Chinese SHAPE=1600x720 build/client-journey-tests --gtest_filter=ExplorerTest*
//
// The log says which press has led to which picture.
class Album {
public:
    static bool isWanted() { return std::getenv("PICTURES"); }

    explicit Album(Explorer& explorer) : name(testing::UnitTest::GetInstance()->current_test_info()->name()) {
        int width = 1280, height = 720;
        if (const char* shape = std::getenv("SHAPE")) std::sscanf(shape, "%dx%d", &width, &height);
        if (const char* language = std::getenv("SPEAKS")) changeLanguage(language);
        Graphics::start({.mode = Graphics::Mode::Offscreen, .width = width, .height = height, .samples = 4});
        explorer.frame = [this] { pass(1); };
        explorer.arrived = [this](const std::string& press) { keep(press); };
    }
    ~Album() {
        World::reset();
        Graphics::stop();
        Graphics::resize(1280, 720);
        changeLanguage("English");
    }
    Album(const Album&) = delete;

private:
    const std::string name;
    std::set<std::string> seen; // parts of screens
    std::map<std::string, int> followers; // pictures after the same press
    std::vector<Ref<Camera>> covered; // with a software renderer each drawn frame takes long
    int count = 0;

    void pass(int frames) {
        for (; frames > 0; frames--) {
            for (Camera* camera : Camera::all())
                if (!std::ranges::count(covered, camera)) covered.emplace_back(camera), camera->cover();
            World::frame(1.0 / 60);
        }
    }
    void keep(const std::string& press) {
        constexpr int newScreen = 3; // so many new parts are worth a picture
        int unseen = 0;
        for (const Object* object : activeObjects()) {
            if (!object->component<Widget>()) continue;
            std::string part = object->path();
            const Label* label = object->component<Label>();
            const Localized* key = object->component<Localized>();
            const bool isQuestion = label && object->above<MessageBox>();
            if (isQuestion) part += label->text;
            else if (key) part += key->key;
            std::erase_if(part, [](char c) { return c >= '0' && c <= '9'; });
            if (seen.insert(part).second) unseen += isQuestion ? newScreen : 1;
        }
        if (unseen < newScreen || ++followers[press] > 3) return; // questions about each friend are alike
        pass(24); // it may still open
        for (auto& camera : covered)
            if (camera) camera->uncover();
        covered.clear();
        World::run(3);
        const std::string file = format("{0}-{1:D3}.png", name, ++count);
        Graphics::picture().write(std::string(std::getenv("PICTURES")) + "/" + file);
        std::printf("%s shows what follows %s\n", file.c_str(), press.empty() ? "the start" : press.c_str());
    }
};

} // namespace game
