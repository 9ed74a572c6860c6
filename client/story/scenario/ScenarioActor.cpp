#include "client/story/scenario/ScenarioActor.h"

#include <algorithm>
#include <cmath>
#include <optional>
#include <string_view>
#include <utility>

#include "client/presentation/Face.h"
#include "engine/base/Number.h"
#include "engine/base/Random.h"
#include "engine/core/Time.h"
#include "engine/core/World.h"
#include "engine/draw/MeshDrawing.h"
#include "engine/draw/SceneLight.h"
#include "engine/motion/Animator.h"

namespace game {

static constexpr Name stand = "Stand", sit = "Sit", ready = "Idle", run = "Run", talk = "Talk";

static constexpr struct {
    Name gesture;
    FACE_MOOD mood;
} pairs[] = {{"Scold", FACE_MOOD::Angry},   {"Sneeze", FACE_MOOD::Sneezing}, {"Startle", FACE_MOOD::Startled},
             {"Plead", FACE_MOOD::Worried}, {"Think", FACE_MOOD::Worried},   {talk, FACE_MOOD::Plain},
             {"Present", FACE_MOOD::Plain}};

static FACE_MOOD moodOf(Name gesture) {
    const auto found = std::ranges::find(pairs, gesture, [](auto& pair) { return pair.gesture; });
    return found == std::end(pairs) ? FACE_MOOD::Plain : found->mood;
}
static Name gestureFor(FACE_MOOD mood) {
    const auto found = std::ranges::find(pairs, mood, [](auto& pair) { return pair.mood; });
    return found == std::end(pairs) ? talk : found->gesture;
}
static bool isPeaceful(Name state) {
    return state == stand || state == sit || state == run ||
           std::ranges::any_of(pairs, [&](auto& pair) { return pair.gesture == state; });
}

ScenarioPortrait::ScenarioPortrait(const std::string& name) : hero(name) {
    const size_t end = name.rfind('_');
    const auto known = end == name.npos ? std::nullopt : tryEnum<FACE_MOOD>(name.substr(end + 1));
    if (!known) return;
    hero = name.substr(0, end);
    mood = *known;
}

ScenarioActor* ScenarioActor::Of(const Ref<Object>& character) {
    return character ? character->component<ScenarioActor>() : nullptr;
}

static std::string_view numberOf(std::string_view hero) { // he is the same in another dress
    return hero.substr(0, hero.find('_'));
}

ScenarioActor* ScenarioActor::Find(const Ref<Object>& character, const std::string& hero) {
    ScenarioActor* named = Of(character);
    if (!named || numberOf(named->hero) == numberOf(hero)) return named;
    for (ScenarioActor& actor : componentsOf<ScenarioActor>())
        if (numberOf(actor.hero) == numberOf(hero)) return &actor;
    return nullptr;
}

void ScenarioActor::onCreated() {
    animator = object().below<Animator>(Hidden::Include);
    tempo = gameRandom().range(0.9f, 1.1f); // nobody breathes together with the others
    if (animator) animator->speed = tempo;
    face = object().need<Face>();
    head.bone = object().find("Bip001 Head");
    hips.bone = object().find("Bip001");
    for (const char* name : {"Weapon", "Shield"})
        if (Object* part = object().find(name)) weapons.push_back({part, part->transform().localScale()});
    ShowWeapons(false);
    manner = stand;
    place = transform().position();
}

// ---- Lines ----

void ScenarioActor::Rehearse(FACE_MOOD wanted) {
    if (face) face->Prepare(wanted);
}
void ScenarioActor::Rehearse(const std::string& gesture) { Rehearse(moodOf(gesture)); }

void ScenarioActor::BeginLine(FACE_MOOD wanted) {
    for (ScenarioActor& actor : componentsOf<ScenarioActor>()) actor.Hear(*this);
    isSpeaking = true;
    nextFace = 0;
    if (wanted != FACE_MOOD::Plain || gesture.empty()) { // else the gesture has brought a mood
        Show(wanted);
        lastLineOfMood = lines + 1;
    }
    if (gesture.empty() && manner == stand) {
        gesture = gestureFor(mood);
        gestureEnds = 0;
        lastLineOfGesture = lines;
    }
}

void ScenarioActor::Hear(const ScenarioActor& who) {
    speaker = who.object();
    lines++;
    if (isSpeaking) EndTyping();
    if (lines > lastLineOfGesture) gesture = {};
    if (lines > lastLineOfMood) Show(FACE_MOOD::Plain);
}

void ScenarioActor::EndTyping() {
    isSpeaking = false;
    MoveFace(false);
    if (gesture == talk) gesture = {};
}

void ScenarioActor::Play(const std::string& state, float seconds) {
    const Name wanted = state;
    gesture = {};
    if (wanted == stand || wanted == sit || wanted == ready) {
        manner = wanted;
    } else {
        gesture = wanted;
        gestureEnds = seconds > 0 && isPeaceful(wanted) ? gameTime() + seconds : 0;
        lastLineOfGesture = lastLineOfMood = lines + 1;
        Show(moodOf(wanted));
    }
    entered = {}; // again, if he does it already
    Enter(Wanted());
}

// ---- What he does ----

Name ScenarioActor::Wanted() const {
    constexpr float slowest = 0.4f; // metres per second
    if (!gesture.empty()) return gesture;
    return std::abs(speed) > slowest ? run : manner;
}

void ScenarioActor::Enter(Name state) {
    constexpr float blend = 0.2f; // seconds
    if (!animator || state == entered) return;
    entered = state;
    ShowWeapons(!isPeaceful(state));
    animator->set("Move", state == run); // or his controller stops him
    animator->crossFade(state, blend);
}

void ScenarioActor::KeepStep() {
    constexpr float usual = 2.5f; // metres per second of the clip "Run"
    if (!animator || animator->speed == 0) return; // a row has stopped him
    animator->speed = entered == run ? std::clamp(std::abs(speed) / usual, 0.5f, 1.4f) : tempo;
}

void ScenarioActor::ShowWeapons(bool on) {
    for (auto& [bone, scale] : weapons)
        if (bone) bone->transform().setLocalScale(on ? scale : Vector3());
}

void ScenarioActor::onFrame() {
    head.undo();
    hips.undo();
    const Vector3 now = transform().position();
    if (frameTime() > 0) speed = mix(speed, (now.x - place.x) / frameTime(), 0.5f);
    place = now;

    if (gestureEnds > 0 && gameTime() >= gestureEnds) {
        gestureEnds = 0;
        gesture = {};
        if (!isSpeaking) Show(FACE_MOOD::Plain);
    }
    // His controller leads every blow back to "Idle".
    if (animator && !entered.empty() && entered != ready && animator->isIn(ready)) gesture = entered = {};
    Enter(Wanted());
    KeepStep();
    LightFace();
    if (gameTime() >= nextFace) MoveFace(!isFaceMoving);
}

// ---- His face ----

// Faces stay clear in the evening and below a hat: the darker a place is, the more light comes from the player. The place
// itself keeps its light.
void ScenarioActor::LightFace() {
    constexpr float most = 3;
    const LightSettings& light = SceneLight::current();
    const auto strength = [](Color color) { return (color.r + color.g + color.b) / 3; };
    const float others = (strength(light.sky) + strength(light.ground) + strength(light.sun)) / 2 * light.brightness;
    const float wanted = 0.8f + 0.45f * others;
    const float fill = std::clamp((wanted - others) / std::max(strength(light.fill), 0.01f), 1.0f, most);
    if (std::exchange(fillLight, fill) == fill) return;
    for (MeshDrawing* part : object().allBelow<MeshDrawing>(Hidden::Include))
        for (Material* material : part->ownMaterials()) material->set("_Fill", fill);
}

void ScenarioActor::Show(FACE_MOOD wanted) {
    if (std::exchange(mood, wanted) != wanted && face) face->Show(wanted);
}

void ScenarioActor::MoveFace(bool on) {
    Random& random = gameRandom();
    isFaceMoving = on;
    if (face) face->Move(!on ? FACE_MOVE::None : isSpeaking ? FACE_MOVE::Speaks : FACE_MOVE::Blinks);
    nextFace = gameTime() + (isSpeaking ? random.range(0.07f, 0.16f) : on ? 0.12f : random.range(1.5f, 5.0f));
}

// ---- Where he looks ----

void ScenarioActor::Twist::apply(float wanted) {
    constexpr float pace = 9; // of the rest in each second
    if (!bone) return;
    degrees = mix(degrees, wanted, std::min(frameTime() * pace, 1.0f));
    own = bone->transform().localRotation();
    bone->transform().setRotation(Quaternion::euler(0, degrees, 0) * bone->transform().rotation());
    isApplied = true;
}

void ScenarioActor::Twist::undo() {
    if (std::exchange(isApplied, false) && bone) bone->transform().setLocalRotation(own);
}

void ScenarioActor::onLateFrame() {
    constexpr float side = 128; // degrees: to the right, but the player still sees the face
    constexpr float farthest = 30; // that a head turns
    const auto turnTo = [facing = transform().rotation().yaw()](float x) { // the shorter way round
        return std::remainder((x < 0 ? -side : side) - facing, 360.0f);
    };
    const bool isRunning = entered == run;
    const bool listens = speaker && speaker.get() != &object() && speaker->isActive() && !isRunning;
    hips.apply(isRunning ? turnTo(speed) : 0);
    head.apply(listens ? std::clamp(turnTo(speaker->transform().position().x - place.x), -farthest, farthest) : 0);
}

REGISTER(ScenarioActor, Component) {}

} // namespace game
