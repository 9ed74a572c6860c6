#include "tools/picture/Steps.h"

#include <algorithm>

#include "client/data/GameDataTable.h"
#include "client/data/Story.h"
#include "client/lobby/Greetings.h"
#include "client/lobby/LobbyWay.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/settings/StoredKeys.h"
#include "client/story/tutorial/TutorialScript.h"
#include "engine/base/Error.h"
#include "engine/base/Text.h"
#include "engine/core/World.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Graphics.h"
#include "engine/input/Input.h"
#include "engine/widgets/Area.h"
#include "engine/widgets/ReadingTime.h"
#include "engine/widgets/Touches.h"

using namespace engine;

namespace picture {

// Runs frames without drawing them, until `isOver` returns true or `frames` have passed. Drawing a whole battle would
// take minutes with a software renderer.
template <class F>
static void runUnseen(double frames, F isOver) {
    std::vector<Ref<Camera>> covered;
    for (double left = frames; left > 0 && !isOver(); left--) {
        for (Camera* camera : Camera::all()) // in each frame, since new cameras can appear
            if (!std::ranges::count(covered, camera)) covered.emplace_back(camera), camera->cover();
        World::run(std::min(left, 1.0));
    }
    for (auto& camera : covered)
        if (camera) camera->uncover();
}

void run(double seconds) {
    constexpr double drawn = 8; // frames that are drawn at the end, since letters need a moment to become sharp
    runUnseen(seconds * 60 - drawn, [] { return false; });
    World::run(drawn);
}

static void showTutorial(const std::string& wish) {
    using namespace game;
    const auto parts = split(wish, ':');
    const auto* steps = GameDataTable::Instance().GetTutorialData().find(parts[0]);
    const auto number = static_cast<size_t>(parts.size() > 1 ? toInt(parts[1]) : 1);
    if (!steps || number == 0 || number > steps->size()) throw ArgumentError("there is no step " + wish);
    const auto& step = *(*steps)[number - 1];
    Lessons::areOn = true;
    if (TutorialScript::IsDanger(step)) { // this tutorial begins when a certain danger appears in the battle
        for (auto& [key, others] : GameDataTable::Instance().GetTutorialData())
            if (key != parts[0]) PlayerPrefsScript::SetInt(StoredKeys::Saw(key), 1);
        return runUnseen(120 * 60, [&] {
            const Object* there = findObject("Tutorial");
            const auto* overlay = there ? there->component<TutorialScript>() : nullptr;
            return overlay && overlay->ShownStep() && overlay->ShownStep()->Condition == parts[0];
        });
    }
    if (TutorialScript* overlay = TutorialScript::Overlay()) overlay->ApplyTutorial(parts[0], step.ID);
    TutorialScript::DoTutorial(step.TriggerEvent);
}

static void press(const std::string& path) {
    for (Object* object : findObjects(path.substr(path.rfind('/') + 1))) {
        const Area* area = ("/" + object->path()).ends_with("/" + path) ? object->below<Area>() : nullptr;
        if (!area) continue;
        const Vector2 middle = Touches::screenRect(*area).centre();
        const Object* touched = Touches::at(middle);
        if (touched && touched->isBelow(*object)) return Input::tap(middle);
    }
    throw Error("no \"" + path + "\" can be touched");
}

void take(const Step& step) {
    auto point = [](Vector2 place) { return Vector2(place.x, static_cast<float>(Graphics::height()) - place.y); };
    while (!ReadingTime::isOverForAll()) run(0.1);
    if (step.width) Graphics::resize(step.width, step.height);
    if (!step.text.empty()) Input::feedText(step.text);
    if (!step.tutorial.empty()) showTutorial(step.tutorial);
    if (!step.pressed.empty()) press(step.pressed);
    if (!step.told.empty() && !game::TellLobby(step.told)) throw Error("only the lobby can be told something");
    if (step.touches.size() == 1) Input::tap(point(step.touches[0]));
    if (step.touches.size() == 2) {
        constexpr int frames = 15;
        for (int i = 0; i <= frames; i++) {
            const float share = static_cast<float>(i) / frames;
            Input::feedPointer(point(step.touches[0] + (step.touches[1] - step.touches[0]) * share));
            if (i == 0) Input::feedButton(true);
            World::frame(1.0 / 60);
        }
        if (step.lifts) Input::feedButton(false);
    }
    if (step.seconds > 0) run(step.seconds);
}

} // namespace picture
