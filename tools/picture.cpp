// Draws a screen, a scene, a battle or any other template into a file:
//
//     ./play picture MailPanel out.png                  a screen of content/templates/screens
//     ./play picture WorldMap out.png                   a scene: the town
//     ./play picture DUNGEON-1-3 out.png --at 12        a battle after 12 seconds; also DUNGEON-1-3-HARD
//     ./play picture STORY-1-1-PRE out.png --row 7      row 7 of a scene of the story; also STORY-1-1-PRE-HARD
//     ./play picture theme/Window out.png               any other template, shown alone
//
// The picture
//     --size 1600x720 --language Korean --quality 0     quality: 0 to 2
//     --at 0.5                seconds to wait before the first step, or before the picture
//     --film 8,0.1            eight pictures, one every 0.1 seconds after the last touch: out1.png to out8.png
//     --from 2,1,3            position of the camera, for a template that is shown alone
//
// The player
//     --new 1-2               a new player who has won the stages up to 1-2 (0-0: none); by default, everything is open
//     --party 1100,3100       IDs of the heroes who stand in the town or fight
//     --visit 5               visits the town of friend 5
//     --guild 1               the player is a member of a guild
//
// Steps before the picture, in the order in which they are written
//     --tap 944,600           taps this place: pixels from the upper left corner of the picture
//     --drag 900,300:200,300  drags from the first place to the second one
//     --hold 900,300:200,300  drags in the same way, but keeps the finger on the screen
//     --press List/Go         taps the object whose path ends with "List/Go"
//     --tell OpenCulvert      calls a handler of the lobby; many of them open a screen
//     --type "Night Owls"     writes into the text field that was tapped before
//     --wait 1.5              waits 1.5 seconds; after each other step, the pause is half a second or more
//     --resize 720x960        changes the size of the window
//     --tutorial Tutor_4:2    shows the second step of the tutorial Tutor_4
//
// Battles. By default, new heroes fight, who are as strong as the monsters. The heroes of the account fight in
// WORLDBOSS-1-1, against other players (FRIEND_BATTLE-0-0, ARENA_OFFENSE-1-1, ARENATWO-1-1, GUILDARENA-1-1), and with
// --result.
//     --stage CULVERT-1-3     opens the screen EnterGamePanel or PartySetupPanel for this stage; also CULVERT-1-3-HARD
//     --place 001_Forest/ForestBrook    fights in this scene
//     --zone 3                begins in the third part of the stage; the boss is in the last one
//     --cast 3100,0,1.5       hero or monster 3100 casts its first skill 1.5 seconds before the picture
//     --status Stun,Sleep     a second before the picture, one unit is stunned and another one falls asleep
//     --result WIN            wins after --at seconds and shows the result, before the steps; LOSE loses
//     --result BLOW           stops at the blow that wins the battle; --film 8,0.2 shows it
//     --runs 3                pretends that the battle has been repeated automatically three times before
//     --dice 2                seed of the random numbers, by default 1: changes the battle or, for screens, the account
//     --measure 20            lets at least 20 units fight, and prints how long frames take
//     --seen 30               fights on for 30 seconds, and prints how much of the characters and texts can be seen
//
// Sounds. Templates that are shown alone have none. "./play sounds --measure fight.wav" measures the recording.
//     --sound fight.wav       records all sounds, and prints which were played most often
//     --hear music,ui         only sounds with one of these words in their names
//
// The game begins on the same Friday morning for every picture. For an offer of the shop, the clock moves on to the
// next day on which the shop makes this offer. The terminal shows only errors; build/picture.log has the whole log.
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

// Moves the camera of a template that is shown alone, so that the whole template is in the picture. Screens, scenes and
// battles have no object "Stage", and keep their camera.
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

// Returns the path of a screen or scene, which can be shown only in the running game. Empty for all other templates.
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
    Graphics::resize(wish.width, wish.height); // screens read the size when they open
    auto content = std::make_shared<ContentFolder>(wish.content);
    if (!wish.language.empty()) Localization::setLanguage(wish.language);
    const std::string path = pathInGame(*content, wish.name);
    if (wish.name == "Title") showTitle(wish);
    else if (!path.empty()) showInGame(wish, path);
    else if (!showStory(wish) && !showBattle(wish)) showAlone(wish, content);
    run(wish.at);
    if (wish.pictures > 1 && !wish.steps.empty() && !wish.steps.back().touches.empty())
        wish.steps.back().seconds = 0; // the first picture is taken right after the last touch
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
            if (i > 1 && wish.between > 0.2) run(wish.between); // draws only the last frames, to save time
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
