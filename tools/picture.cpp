// Draws a template, a screen or a scene into a file:
//
//     ./play picture MailBox out.png --size 1600x720 --language Korean --tap 944,600 --wait 1
//
// For a screen (a template in content/templates/screens) or a scene in a folder of content/scenes the game is started
// first, without a server, and taken to the lobby; the screen is opened there. Then the steps follow in their order:
//
//     --tap 944,600           pixels from the upper left corner of the picture
//     --drag 900,300:200,300
//     --hold 900,300:200,300  the same, but the finger stays down
//     --press List/Go         the same for the middle of an object that can be touched, by the end of its path
//     --tell OpenCulvert      an operation of the lobby: the way by which players get to a screen
//     --type "Night Owls"     into the field that was tapped
//     --wait 1.5              seconds; each tap and drag is followed by half a second
//     --at 0.5                seconds before the first step
//     --tutorial Tutor_4:2    shows the second step of this lesson
//     --stage CULVERT-1-3     which stage EnterGamePanel or PartySetupPanel is opened for; -HARD behind it: how hard
//
// --new 1-2 shows the game of a new player who has won the stages up to 1-2, and --new 0-0 that of one who has just come.
// A stage is fought by a party of heroes of its level: ./play picture DUNGEON-1-3 out.png --party 1100,3100 --at 12
// In the lobby the same words choose which of the player's heroes are in the town; --visit 5 shows that of friend 5.
// With --place 001_Forest/ForestBrook it is fought there, to judge a place that a later zone leads to.
// The account's own heroes fight in WORLDBOSS-1-1, FRIEND_BATTLE-0-0 and ARENA_OFFENSE-1-1.
// With --runs 3 it repeats itself, for the fourth time.
// A scene of the story is ./play picture STORY-1-1-PRE out.png: --row 7 touches the screen until its seventh row is played.
// With --cast 3100,0,1.5 hero or monster 3100 casts its first skill 1.5 seconds before the picture. With --status
// Stun,Sleep the units have got these effects a second before it, one each. With --result WIN or LOSE the player's own heroes
// fight for --at seconds, then the result is shown and the steps follow. With --measure 20 as many units fight at least,
// and the time that frames take is printed. --quality 0 to 2 chooses the graphics quality. --film 8,0.1 takes eight
// pictures, a tenth of a second apart, from the last touch on: out.png becomes out1.png to out8.png. --sound fight.wav records all that can be heard from the
// way into the battle on, or with --hear music,ui only the sounds whose names contain one of these words.
// "./play sounds --measure fight.wav" measures it. The sounds that were played most often are printed.
// The same fight is fought each time; --dice 2 shows another one.
//
// Other templates are shown alone. A template without a camera gets one: flat things stand on a screen that is 720 units
// high, others are looked in the face and fill the picture, or are seen from the place that --from x,y,z names.
#include <algorithm>
#include <cmath>
#include <cstdio>
#include <filesystem>
#include <numbers>
#include <optional>
#include <string>

#include "engine/base/Error.h"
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
#include "tools/picture/Fight.h"
#include "tools/picture/Game.h"
#include "tools/picture/Sounds.h"
#include "tools/picture/Steps.h"
#include "tools/picture/Story.h"

using namespace engine;
using namespace picture;

// Turns the camera of the stage to what stands there now.
static void aim(const Wish& wish) {
    Object* stage = findObject("Stage");
    if (!stage || !stage->below<Camera>()) return;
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

static void showTemplate(const Wish& wish) {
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

// The file of a screen or scene that needs the game, or nothing.
static std::string pathInGame(const ContentFolder& content, const std::string& name) {
    for (auto& path : content.paths())
        if (path.ends_with("/" + name + ".txt"))
            for (const char* folder : {"templates/screens/", "templates/preui/", "scenes/"})
                if (path.starts_with(folder) && path != "scenes/" + name + ".txt") return path;
    return {};
}

static void showAlone(const Wish& wish, const std::shared_ptr<ContentFolder>& content) {
    startGraphics(wish);
    content::add(content);
    for (const std::string& path : content->paths())
        if (path.starts_with("texts/") && path.ends_with(".csv")) Localization::merge(content->read(path).value_or(""));
    if (content->read("scenes/" + wish.name + ".txt")) {
        auto load = loadScene(wish.name);
        while (!load->isDone()) World::frame(1.0 / 60);
        if (load->hasFailed()) throw Error("the scene is broken");
    } else {
        showTemplate(wish);
    }
}

static void show(Wish wish) {
    Graphics::resize(wish.width, wish.height); // screens look at their size before anything is drawn
    auto content = std::make_shared<ContentFolder>(wish.content);
    if (!wish.language.empty()) Localization::setLanguage(wish.language);
    const std::string path = pathInGame(*content, wish.name);
    if (!path.empty()) showInGame(wish, path);
    else if (!showStory(wish) && !showBattle(wish)) showAlone(wish, content);
    run(wish.at);
    if (wish.pictures > 1 && !wish.steps.empty() && !wish.steps.back().way.empty())
        wish.steps.back().seconds = 0; // the film shows what the last touch begins
    for (auto& step : wish.steps) take(step);
    aim(wish);
}

int main(int count, char** words) {
    try {
        Wish wish = readWish({words + 1, words + count});
        show(wish);
        for (int i = 1; i <= wish.pictures; i++) {
            const std::string number = wish.pictures > 1 ? std::to_string(i) : "";
            const std::string file = std::filesystem::path(wish.file).replace_extension().string() + number + ".png";
            if (i > 1) World::run(std::max(1.0, wish.between * 60));
            if (!Graphics::picture().write(file)) throw Error("\"" + file + "\" cannot be written");
        }
        writeSound(wish.sound);
        printSounds();
        World::reset();
        Graphics::stop();
        return 0;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "No picture: %s\n", error.what());
        return 1;
    }
}
