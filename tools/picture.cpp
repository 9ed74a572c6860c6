// Draws a screen, a scene, a battle or any other template into a file:
//
//     ./play picture MailPanel out.png                  a screen of content/templates/screens
//     ./play picture WorldMap out.png                   a scene: the town
//     ./play picture DUNGEON-1-3 out.png --at 12        a battle, 12 seconds after it has begun; -HARD behind it
//     ./play picture STORY-1-1-PRE out.png --row 7      a scene of the story, whose seventh row is played; -HARD behind it
//     ./play picture theme/Window out.png               other templates are shown alone
//
// The picture
//     --size 1600x720 --language Korean --quality 0     quality: 0 to 2
//     --at 0.5                seconds before the first step
//     --film 8,0.1            eight pictures, a tenth of a second apart, from the last touch on: out1.png to out8.png
//     --from 2,1,3            the place of the camera before a template that is shown alone
//
// The player
//     --new 1-2               a new one who has won the stages up to 1-2; 0-0: who has just come
//     --party 1100,3100       the heroes in the town, or in a battle
//     --visit 5               the town of friend 5
//     --guild 1               he is a member of a guild
//
// Steps, in their order
//     --tap 944,600           pixels from the upper left corner of the picture
//     --drag 900,300:200,300
//     --hold 900,300:200,300  the same, but the finger stays down
//     --press List/Go         the middle of an object that can be touched, by the end of its path
//     --tell OpenCulvert      an operation of the lobby: the way by which players get to a screen
//     --type "Night Owls"     into the field that was tapped
//     --wait 1.5              seconds; each touch is followed by half a second
//     --resize 720x960        the window gets another size
//     --tutorial Tutor_4:2    the second step of this lesson
//
// Battles. The account's own heroes fight in WORLDBOSS-1-1, against players
// (FRIEND_BATTLE-0-0, ARENA_OFFENSE-1-1, ARENATWO-1-1, GUILDARENA-1-1), and with --result.
//     --stage CULVERT-1-3     opens EnterGamePanel or PartySetupPanel for it; -HARD behind it: how hard
//     --place 001_Forest/ForestBrook    fights there
//     --zone 3                the third part of a stage, where its chief waits
//     --cast 3100,0,1.5       hero or monster 3100 casts its first skill 1.5 seconds before the picture
//     --status Stun,Sleep     the units have got these effects a second before it, one each
//     --result WIN            ends it after --at seconds, also with LOSE; the steps follow
//     --result BLOW           fights on to the last blow, which is seen with --film 8,0.2
//     --runs 3                it repeats itself, for the fourth time
//     --dice 2                another fight than the usual one; of screens, another account
//     --measure 20            lets at least so many units fight, and prints what frames take
//     --seen 30               lets it go on for 30 seconds, and prints how much of the figures and numbers can be seen
//
// Sounds, of everything but templates that are shown alone. "./play sounds --measure fight.wav" measures the file.
//     --sound fight.wav       records all that can be heard, and prints what was played most often
//     --hear music,ui         only sounds with one of these words in their names
//
// All pictures are taken on the same Friday morning, offers on the next day on which the shop makes them. The terminal
// shows only errors. The whole log is in build/picture.log.
#include <algorithm>
#include <cmath>
#include <cstdio>
#include <filesystem>
#include <numbers>
#include <optional>
#include <string>

#include "engine/base/Error.h"
#include "engine/base/Log.h"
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
                if (path.starts_with(folder) && std::ranges::count(path, '/') > 1) return path;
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
    if (wish.name == "Title") showTitle(wish);
    else if (!path.empty()) showInGame(wish, path);
    else if (!showStory(wish) && !showBattle(wish)) showAlone(wish, content);
    run(wish.at);
    if (wish.pictures > 1 && !wish.steps.empty() && !wish.steps.back().way.empty())
        wish.steps.back().seconds = 0; // the film shows what the last touch begins
    for (auto& step : wish.steps) take(step);
    aim(wish);
}

int main(int count, char** words) {
    log::setFile((std::filesystem::read_symlink("/proc/self/exe").parent_path() / "picture.log").string());
    try {
        Wish wish = readWish({words + 1, words + count});
        show(wish);
        for (int i = 1; i <= wish.pictures; i++) {
            const std::string number = wish.pictures > 1 ? std::to_string(i) : "";
            const std::string file = std::filesystem::path(wish.file).replace_extension().string() + number + ".png";
            if (i > 1 && wish.between > 0.2) run(wish.between); // draws only its last frames
            else if (i > 1) World::run(std::max(1.0, wish.between * 60));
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
