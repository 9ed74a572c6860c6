#include "client/presentation/Actor.h"

#include <algorithm>
#include <cmath>
#include <string>
#include <utility>

#include "client/presentation/Face.h"
#include "engine/base/Number.h"
#include "engine/base/Random.h"
#include "engine/core/Time.h"
#include "engine/core/World.h"
#include "engine/draw/Camera.h"
#include "engine/motion/Animator.h"

namespace game {

static constexpr Name ready = "Idle", run = "Run", talk = "Talk";

static constexpr struct {
    Name name;
    FACE_MOOD mood = FACE_MOOD::Plain;
    bool isSpeech = false;
} knownGestures[] = {
    {talk, FACE_MOOD::Plain, true},
    {"Present", FACE_MOOD::Plain, true},
    {"Scold", FACE_MOOD::Angry, true},
    {"Plead", FACE_MOOD::Worried, true},
    {"Think", FACE_MOOD::Worried},
    {"Startle", FACE_MOOD::Startled},
    {"Sneeze", FACE_MOOD::Sneezing},
    {"Laugh", FACE_MOOD::Laughing},
    {"Cheer", FACE_MOOD::Laughing},
    {"Victory01", FACE_MOOD::Laughing},
    {"Clap", FACE_MOOD::Laughing},
    {"Hug", FACE_MOOD::Content},
    {"Relief", FACE_MOOD::Content},
    {"Wave"},
    {"Look"},
    {"Shrug"},
    {"Warm"},
};

static const auto* find(Name gesture) {
    const auto found = std::ranges::find(knownGestures, gesture, [](auto& known) { return known.name; });
    return found == std::end(knownGestures) ? nullptr : found;
}

static Random& luck() { // separate random numbers, so that gestures don't change battles
    static Random random{1};
    return random;
}

bool Actor::IsGesture(Name state) { return find(state); }

FACE_MOOD Actor::MoodOf(Name gesture) {
    const auto* known = find(gesture);
    return known ? known->mood : FACE_MOOD::Plain;
}

Name Actor::GestureFor(FACE_MOOD mood) {
    const bool isGlad = mood == FACE_MOOD::Laughing || mood == FACE_MOOD::Content;
    const auto found = std::ranges::find(knownGestures, mood, [](auto& known) { return known.mood; });
    return found == std::end(knownGestures) || isGlad ? talk : found->name;
}

double Actor::Now() const { return inRealTime ? realTime() : gameTime(); }

Object* Actor::Figure() const { return animator ? &animator->object() : nullptr; }

// ---- What other code tells the character to do ----

void Actor::Do(Name wanted, float seconds) {
    gesture = wanted;
    gestureEnds = seconds > 0 ? Now() + seconds : 0;
    entered = {}; // makes Enter() start the animation again if it is playing already
}
void Actor::Rest() { gesture = {}; }

float Actor::Greet() {
    constexpr float length = 1.4f;
    Do("Victory01", length);
    Feel(FACE_MOOD::Laughing, length + 0.6f);
    LookAtPlayer(length + 1);
    for (auto& other : Others().others) {
        other->LookAt(object(), length);
        if (!other->isSpeaking) other->Feel(FACE_MOOD::Laughing, length * luck().range(0.6f, 1.2f));
    }
    return length;
}

void Actor::Feel(FACE_MOOD wanted, float seconds) {
    feeling = wanted;
    feelingEnds = seconds > 0 ? Now() + seconds : 0;
    ShowFace();
}
void Actor::Calm() {
    feeling.reset();
    ShowFace();
}

void Actor::LookAt(const Ref<Object>& what, float seconds) {
    seen = what;
    seenPoint.reset();
    sightEnds = seconds > 0 ? Now() + seconds : 0;
    nextSight = Now() + seconds + luck().range(0.2f, 2.0f);
}
void Actor::LookAtPoint(Vector3 point, float seconds) {
    LookAt(nullptr, seconds);
    seenPoint = point;
}
void Actor::LookAtPlayer(float seconds) {
    const Vector3 from = PlaceOfHead();
    const Camera* nearest = nullptr;
    const auto distance = [&](const Camera* camera) { return (camera->transform().position() - from).length(); };
    for (const Camera* camera : Camera::all())
        if (!camera->orthographic && (!nearest || distance(camera) < distance(nearest))) nearest = camera;
    if (nearest) LookAt(nearest->object(), seconds);
    else LookAtPoint(from + Vector3{0, 0, -6}, seconds); // the usual position of the camera
}

void Actor::Speak(float seconds) {
    isSpeaking = true;
    speechEnds = seconds > 0 ? Now() + seconds : 0;
    nextFace = 0;
    for (auto& other : Others().others) other->LookAt(object(), seconds > 0 ? seconds + luck().range(0.3f, 1.5f) : 0);
}
void Actor::FallSilent() {
    if (std::exchange(isSpeaking, false)) MoveFace(false);
}

void Actor::Run(float speed) { runSpeed = std::abs(speed); }
bool Actor::IsRunning() const { return entered == run; }

// ---- The character and its neighbours ----

void Actor::Find() {
    Animator* there = object().below<Animator>(Hidden::Include);
    if (!there) return;
    animator = there;
    if (inRealTime) animator->inRealTime = true;
    Object& figure = there->object();
    face = figure.need<Face>();
    shownMood = face->mood;
    // The random delay keeps characters from blinking together.
    if (nextFace == 0 && !isSpeaking) nextFace = Now() + luck().range(0.0f, 3.0f);
    head = {};
    head.bone = figure.find("Bip001 Head");
    weapons.clear();
    for (const char* name : {"Weapon", "Shield"})
        if (Object* part = figure.find(name)) weapons.push_back({part, part->transform().localScale()});
    entered = {};
    if (!manner.empty()) animator->speed = tempo;
    ShowFace();
}

Actor::Company Actor::Others() const {
    constexpr float earshot = 7; // metres
    Company company;
    for (Actor& other : componentsOf<Actor>()) {
        const Vector3 between = other.transform().position() - transform().position();
        if (&other == this || !other.animator || between.length() > earshot) continue;
        // Characters in another layer belong to another screen.
        if (animator && other.animator->object().layer() != animator->object().layer()) continue;
        company.others.emplace_back(other);
        company.speaks |= other.isSpeaking;
        if (!other.gesture.empty()) company.gestures.push_back(other.gesture);
    }
    return company;
}

void Actor::onEnabled() {
    tempo = luck().range(0.9f, 1.1f);
    opened = 0;
    nextGesture = 0; // onFrame() chooses the time, since `pause` may not be set yet
    nextSight = Now() + luck().range(0.5f, 3.0f);
    entered = {}; // makes Enter() start the animation again
}
void Actor::onDisabled() {
    head.undo();
    isSpeaking = false;
    gesture = {};
    LookAt(nullptr);
}

// ---- What the character does by itself ----

void Actor::Open() {
    constexpr float each = 1.6f; // seconds for each gesture
    const Name next = opening[opened++];
    Do(next, each);
    if (next == "Wave" || next == "Victory01") LookAtPlayer(each + 1);
}

void Actor::ChooseGesture() {
    nextGesture = Now() + luck().range(0.5f, 1.5f) * pause;
    const Company company = Others();
    std::vector<Name> possible;
    for (const std::string& name : gestures) {
        const Name each = name;
        const auto* known = find(each);
        const bool interrupts = known && known->isSpeech && company.speaks;
        if (!interrupts && std::ranges::find(company.gestures, each) == company.gestures.end())
            possible.push_back(each);
    }
    if (possible.empty()) return;
    const Name chosen = *luck().pick(possible);
    const float seconds = luck().range(1.8f, 3.6f);
    Do(chosen, seconds);
    nextGesture += seconds;
    if (chosen == "Wave") LookAtPlayer(seconds);
    if (const auto* known = find(chosen); known && known->isSpeech) {
        Speak(seconds);
        if (company.others.empty()) LookAtPlayer(seconds);
        else LookAt((*luck().pick(company.others))->object(), seconds);
    }
}

void Actor::ChooseSight() {
    const Company company = Others();
    const float seconds = luck().range(1.2f, 3.5f), what = luck().unit();
    if (what < 0.25f) LookAtPlayer(seconds);
    else if (what < 0.6f && !company.others.empty()) LookAt((*luck().pick(company.others))->object(), seconds);
    else LookAt(watches, seconds);
}

void Actor::EndWhatIsOver() {
    const auto isOver = [now = Now()](double& end) { return end > 0 && now >= end && (end = 0, true); };
    if (isOver(gestureEnds)) gesture = {};
    if (isOver(feelingEnds)) feeling.reset();
    if (isOver(speechEnds)) FallSilent();
    if (isOver(sightEnds)) LookAt(nullptr);
}

void Actor::onFrame() {
    head.undo();
    if (!animator) Find();
    if (!animator) return;
    EndWhatIsOver();
    if (!manner.empty()) {
        // The Animator returns to "Idle" by itself after an attack, for example. Then the gesture has ended.
        if (!entered.empty() && entered != ready && animator->isIn(ready)) gesture = entered = {};
        if (gesture.empty() && runSpeed == 0 && opened < opening.size()) Open();
        if (nextGesture == 0) nextGesture = Now() + luck().range(0.1f, 1.0f) * pause;
        if (!gestures.empty() && gesture.empty() && Now() >= nextGesture) ChooseGesture();
        if (!seen && !seenPoint && nextSight > 0 && Now() >= nextSight) ChooseSight();
        Enter(!gesture.empty() ? gesture : runSpeed > 0 ? run : Name(manner));
    }
    ShowFace();
    if (Now() >= nextFace) MoveFace(!isFaceMoving);
}

void Actor::Enter(Name state) {
    constexpr float blend = 0.25f, pace = 2.5f; // `pace`: metres per second at which "Run" plays at normal speed
    if (animator->speed != 0) // 0: other code has stopped the animation
        animator->speed = state == run && runSpeed > 0 ? std::clamp(runSpeed / pace, 0.5f, 1.4f) : tempo;
    if (state == entered) return;
    entered = state;
    const Name usual = manner;
    const bool isPeaceful = state == usual || state == run || find(state);
    ShowWeapons(armed || usual == ready || !isPeaceful);
    animator->set("Move", state == run); // without this flag, the Animator would leave "Run" at once
    animator->crossFade(StateOf(state), blend);
}

Name Actor::StateOf(Name wanted) const {
    const Name own = manner + std::string(wanted.text());
    return animator->hasState(own) ? own : wanted;
}

void Actor::ShowWeapons(bool on) {
    for (auto& [bone, scale] : weapons)
        if (bone) bone->transform().setLocalScale(on ? scale : Vector3());
}

// ---- The face ----

FACE_MOOD Actor::Mood() const {
    if (feeling) return *feeling;
    const FACE_MOOD brought = MoodOf(gesture);
    return brought != FACE_MOOD::Plain ? brought : mood;
}

void Actor::Prepare(FACE_MOOD coming) {
    if (!animator) Find();
    if (face) face->Prepare(coming);
}

void Actor::ShowFace() {
    const FACE_MOOD wanted = Mood();
    if (face && std::exchange(shownMood, wanted) != wanted) face->Show(wanted);
}

void Actor::MoveFace(bool on) {
    isFaceMoving = on;
    if (face) face->Move(!on ? FACE_MOVE::None : isSpeaking ? FACE_MOVE::Speaks : FACE_MOVE::Blinks);
    nextFace = Now() + (isSpeaking ? luck().range(0.07f, 0.16f) : on ? 0.12f : luck().range(1.5f, 5.0f));
}

// ---- Where the character looks ----

Vector3 Actor::PlaceOfHead() const {
    constexpr Vector3 usual{0, 1.2f, 0};
    return head.bone ? head.bone->transform().position() : transform().position() + usual;
}

void Actor::onLateFrame() {
    constexpr float farthest = 32; // degrees by which a head can turn
    constexpr float profile = 52; // degrees by which a face can turn away from the player
    constexpr float up = -16, down = 14;
    constexpr float degrees = 57.29578f;
    // A character that has appeared after onFrame is drawn in this frame already, so it needs its pose now.
    if (!animator) onFrame();
    if (!animator) return;
    const float passed = inRealTime ? realFrameTime() : frameTime();
    std::optional<Vector3> target = seenPoint;
    if (seen && seen->isActive()) {
        const Actor* other = seen->component<Actor>();
        target = other ? other->PlaceOfHead() : seen->transform().position();
    }
    if (!target || IsRunning()) return head.apply(passed, 0);
    const Vector3 way = *target - PlaceOfHead();
    const float fromPlayer = std::remainder(std::atan2(way.x, way.z) * degrees - 180, 360.0f);
    const float wanted = 180 + std::clamp(fromPlayer, -profile, profile);
    const float side = std::remainder(wanted - animator->transform().rotation().yaw(), 360.0f);
    head.apply(passed, std::clamp(side, -farthest, farthest),
               std::clamp(-std::atan2(way.y, std::hypot(way.x, way.z)) * degrees, up, down));
}

void Actor::Twist::apply(float seconds, float sideWanted, float downWanted) {
    constexpr float pace = 7; // rate per second at which the remaining angle shrinks
    constexpr float least = 0.05f;
    if (!bone) return;
    const float share = std::min(seconds * pace, 1.0f);
    side = mix(side, sideWanted, share);
    down = mix(down, downWanted, share);
    if (std::abs(side) < least && std::abs(down) < least) return;
    Transform& at = bone->transform();
    own = at.localRotation();
    const Quaternion turned = Quaternion::euler(0, side, 0) * at.rotation();
    at.setRotation(Quaternion::around(turned * Vector3::right(), down) * turned);
    isApplied = true;
}

void Actor::Twist::undo() {
    if (std::exchange(isApplied, false) && bone) bone->transform().setLocalRotation(own);
}

REGISTER(Actor, Component) { FIELDS(manner, gestures, opening, pause, mood, watches, armed, inRealTime); }

} // namespace game
