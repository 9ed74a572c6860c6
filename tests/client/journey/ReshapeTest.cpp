// A window can change its shape at any moment. Afterwards everything must stand where it would stand if the window had
// always had this shape.
#include "client/battle_ui/hud/UIBattleHUD.h"
#include "client/ui/Screens.h"
#include "engine/widgets/ScrollView.h"
#include "tests/client/journey/Explorer.h"
#include "tests/client/journey/UnfairFight.h"

namespace game {
namespace {

struct Reshape : testing::Test {
    using Places = std::map<std::string, Rect>;

    ~Reshape() override {
        World::reset();
        Graphics::resize(1280, 720);
    }

    // Returns the places of all widgets that stand still. Leaves out widgets in lists, which may be scrolled, and
    // widgets over units, which follow the camera.
    static Places places() {
        const auto now = [] {
            Places found;
            std::map<std::string, int> count;
            for (const Widget& widget : componentsOf<Widget>()) {
                const std::string path = widget.object().path();
                if (widget.finalAlpha() > 0.05f && !widget.object().above<ScrollView>() && !contains(path, "/Units/"))
                    found[format("{0} {1}", path, ++count[path])] = Touches::screenRect(widget);
            }
            return found;
        };
        World::run(90);
        Places first = now();
        World::run(37);
        const Places second = now();
        std::erase_if(first, [&](auto& one) {
            return !second.contains(one.first) || !isSame(one.second, second.at(one.first));
        });
        return first;
    }
    static bool isSame(const Rect& a, const Rect& b) {
        constexpr float small = 6; // pixels
        return std::abs(a.x - b.x) < small && std::abs(a.y - b.y) < small && std::abs(a.right() - b.right()) < small &&
               std::abs(a.top() - b.top()) < small;
    }
    static bool contains(const std::string& text, const char* part) { return text.find(part) != std::string::npos; }

    template <class Open, class Close>
    static void expectToFollow(const std::string& name, Open open, Close close) {
        constexpr std::pair<int, int> shapes[] = {{1600, 720}, {960, 1280}};
        const auto resize = [&](int shape) { Graphics::resize(shapes[shape].first, shapes[shape].second); };
        Places fresh[2], changed[2];
        for (const int shape : {0, 1}) {
            resize(shape);
            World::run(30);
            open();
            fresh[shape] = places();
            resize(1 - shape);
            changed[1 - shape] = places();
            close();
        }
        for (const int shape : {0, 1}) {
            EXPECT_FALSE(changed[shape].empty()) << name;
            for (auto& [path, place] : changed[shape])
                if (const auto right = fresh[shape].find(path); right != fresh[shape].end())
                    EXPECT_TRUE(isSame(place, right->second))
                        << format("{0}: {1} is at {2:F0},{3:F0} instead of {4:F0},{5:F0}", name, path, place.x, place.y,
                                  right->second.x, right->second.y);
        }
    }
};

TEST_F(Reshape, MovesTheScreensOfTheLobby) {
    const Journey player;
    Explorer explorer;
    for (const std::string& way : Explorer::ways())
        expectToFollow(way, [&] { TellLobby(Name(way)); }, [&] { explorer.leave(); });
}

TEST_F(Reshape, MovesPopups) {
    const Journey player;
    OpenScreen("PopupGallery");
    World::run(60);
    std::vector<Ref<Object>> buttons;
    for (Object& button : Journey::shown("PopupGallery")->find("Popups")->children()) buttons.emplace_back(button);
    for (auto& button : buttons)
        expectToFollow(
            button->name(), [&] { tap(*button); },
            [&] {
                for (int i = 0; i < 10 && !Journey::reaches(*button); i++) {
                    Input::feedKey(Key::Back, true);
                    World::frame(0);
                    Input::feedKey(Key::Back, false);
                    World::run(40);
                }
            });
}

TEST_F(Reshape, MovesWhatLiesOverFightsAndTheirResults) {
    for (const WORLD_TYPE world : {WORLD_TYPE::DUNGEON, WORLD_TYPE::ARENA_OFFENSE})
        for (const bool isOver : {false, true}) {
            std::optional<Journey> player;
            expectToFollow(
                enumText(world) + (isOver ? " result" : " pause"),
                [&] {
                    player.emplace();
                    UnfairFight::enter(world);
                    World::run(200);
                    if (!isOver) return UIBattleHUD::Current()->OpenPauseMenu();
                    for (int i = 0; i < 400 && UnfairFight::goesOn(true); i++) World::run(30);
                    World::run(600);
                },
                [&] { player.reset(); });
        }
}

} // namespace
} // namespace game
