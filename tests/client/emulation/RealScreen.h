#pragma once

#include <gtest/gtest.h>

#include <string_view>
#include <utility>

#include "client/lobby/Greetings.h"
#include "client/lobby/WorldMapScript.h"
#include "client/model/requests/AccountRequests.h"
#include "client/ui/MessageBox.h"
#include "client/ui/Screens.h"
#include "engine/core/Template.h"
#include "tests/Tap.h"
#include "tests/client/emulation/Emulation.h"

namespace game {

// Opens screens of the real game for a logged-in player. The game runs without a server:
//
//     TEST_F(RealScreen, SellsAHero) {
//         HeroShop& shop = open<HeroShop>("HeroShop");
//         tap(part("Sell"));
//         EXPECT_EQ(boxes.shown.size(), 1u);
//     }
struct RealScreen : testing::Test {
    Emulation device;
    UserDataManagerStandalone& player = device.player;
    BoxScript boxes; // agrees to every question; set boxes.confirms for another reply
    Object* root = nullptr;

    RealScreen() {
        Greetings::areOn = Lessons::areOn = false; // else windows and tutorial steps would cover the screen
        device.run(player.account().Login("", true, "", {}));
        root = &clone(*loadTemplate("theme/Root"));
        root->add<WorldMapScript>();
        for (int frame = 0; frame < 600 && !lobby().IsReady(); frame++) World::frame(1.0 / 60);
        device.complaints();
    }
    ~RealScreen() override { Greetings::areOn = Lessons::areOn = true; }
    WorldMapScript& lobby() { return *root->component<WorldMapScript>(); }

    // Opens a screen, calls its Initialize with the arguments, and waits until it has settled.
    template <class T, class... A>
    T& open(const std::string& name, A&&... arguments) {
        T* opened = OpenScreen<T>(name);
        if (!opened) throw Error("There is no screen " + name);
        screen = opened->object();
        detail::filled(opened, std::forward<A>(arguments)...);
        wait(0.5);
        return *opened;
    }
    // Returns a visible object of the screen that was opened last.
    Object& part(std::string_view name) {
        Object* found = screen ? screen->find(name) : nullptr;
        if (!found) throw Error("The screen has no visible " + std::string(name));
        return *found;
    }
    static void wait(double seconds) { World::run(static_cast<int>(seconds * 60)); }

private:
    Ref<Object> screen;
};

} // namespace game
