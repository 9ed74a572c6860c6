#pragma once

#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <map>
#include <set>
#include <string>
#include <thread>
#include <vector>

#include "engine/base/Text.h"
#include "engine/draw/Camera.h"
#include "tests/client/journey/Explorer.h"

namespace game {

// Saves a picture of each screen that an Explorer opens, in three window sizes, so that somebody can look at all of
// them after a change:
//
//     PICTURES=FOLDER SPEAKS=Chinese build/client-journey-tests --gtest_filter=*ExplorerTest*
//
// The output names the press that led to each picture.
class Album {
public:
    static bool isWanted() { return std::getenv("PICTURES"); }

    explicit Album(Explorer& explorer)
        : name(replaced(testing::UnitTest::GetInstance()->current_test_info()->name(), "/", "-")) {
        if (const char* speaks = std::getenv("SPEAKS")) changeLanguage(language = speaks);
        Graphics::start({.mode = Graphics::Mode::Offscreen, .width = 1280, .height = 720, .samples = 0});
        follow(explorer);
    }
    ~Album() {
        World::reset();
        Graphics::stop();
        Graphics::resize(1280, 720);
        changeLanguage("English");
    }
    Album(const Album&) = delete;

    void follow(Explorer& explorer) {
        explorer.frame = [this] { pass(1); };
        explorer.arrived = [this](const std::string& press) { keep(press); };
    }

private:
    const std::string name;
    std::string language = "English";
    std::set<std::string> seen;
    std::map<std::string, int> picturesAfter;
    std::vector<Ref<Camera>> covered; // switched off while frames pass, because a software renderer is slow
    int count = 0;

    void pass(int frames) {
        for (; frames > 0; frames--) {
            for (Camera* camera : Camera::all())
                if (!std::ranges::count(covered, camera)) covered.emplace_back(camera), camera->cover();
            World::frame(1.0 / 60);
            std::this_thread::sleep_for(std::chrono::milliseconds(4)); // lets background threads load pictures
        }
    }
    void keep(const std::string& press) {
        // Takes a picture if at least this many widgets are new. A new question in a message box is enough, too.
        constexpr int newScreen = 3;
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
        // Takes at most three pictures after presses of the same button, since they look alike.
        if (unseen < newScreen || ++picturesAfter[press] > 3) return;
        pass(24); // the screen may still be opening
        const std::string page = format("{0}-{1:D3}", name, ++count);
        for (auto [width, height] : {std::pair(1600, 720), {1024, 768}, {1280, 720}}) {
            Graphics::resize(width, height);
            pass(4);
            for (auto& camera : covered)
                if (camera) camera->uncover();
            covered.clear();
            World::run(2);
            const std::string file =
                format("{0}/{1}x{2}-{3}-{4}.png", std::getenv("PICTURES"), width, height, language, page);
            Graphics::picture().write(file);
        }
        std::printf("%s shows what follows %s\n", page.c_str(), press.empty() ? "the start" : press.c_str());
    }
};

} // namespace game
