#include "client/story/scenario/ScenarioActor.h"

#include <algorithm>
#include <cmath>
#include <optional>
#include <string_view>
#include <utility>

#include "engine/base/Number.h"
#include "engine/core/Time.h"
#include "engine/core/World.h"
#include "engine/draw/MeshDrawing.h"
#include "engine/draw/SceneLight.h"
#include "engine/draw/SkinRenderer.h"
#include "engine/widgets/Set.h"

namespace game {

static constexpr const char *stand = "Stand", *sit = "Sit", *ready = "Idle";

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

// Returns the number that a hero's name begins with. In another costume he has another name, but the same number.
static std::string_view numberOf(std::string_view hero) { return hero.substr(0, hero.find('_')); }

ScenarioActor* ScenarioActor::Find(const Ref<Object>& character, const std::string& hero) {
    ScenarioActor* named = Of(character);
    if (!named || numberOf(named->hero) == numberOf(hero)) return named;
    for (ScenarioActor& actor : componentsOf<ScenarioActor>())
        if (numberOf(actor.hero) == numberOf(hero)) return &actor;
    return nullptr;
}

void ScenarioActor::onCreated() {
    actor = object().need<Actor>();
    actor->manner = stand;
    hips.bone = object().find("Bip001");
    shadow = object().find("Shade");
    lastPosition = transform().position();
}

// ---- Lines ----

void ScenarioActor::Rehearse(FACE_MOOD wanted) { actor->Prepare(wanted); }
void ScenarioActor::Rehearse(const std::string& gesture) { Rehearse(Actor::MoodOf(gesture)); }

void ScenarioActor::BeginLine(FACE_MOOD wanted) {
    for (ScenarioActor& each : componentsOf<ScenarioActor>()) each.Hear();
    actor->Speak();
    // A line without a mood of its own keeps the mood of a gesture that still lasts.
    const bool isOwn = wanted != FACE_MOOD::Plain || actor->Doing().empty();
    actor->Feel(isOwn ? wanted : Mood());
    if (isOwn) lastLineOfMood = lines + 1;
    if (actor->Doing().empty() && actor->manner == stand) {
        actor->Do(Actor::GestureFor(Mood()));
        lastLineOfGesture = lines;
    }
}

void ScenarioActor::Hear() {
    lines++;
    if (actor->IsSpeaking()) EndTyping();
    if (lines > lastLineOfGesture) actor->Rest();
    if (lines > lastLineOfMood) actor->Feel(FACE_MOOD::Plain);
}

void ScenarioActor::EndTyping() {
    actor->FallSilent();
    if (actor->Doing() == "Talk") actor->Rest();
}

void ScenarioActor::Play(const std::string& state, float seconds) {
    if (state == stand || state == sit || state == ready) {
        actor->manner = state;
        return actor->Rest();
    }
    const float length = Actor::IsGesture(state) ? seconds : 0; // other states, such as attacks, end by themselves
    actor->Do(state, length);
    actor->Feel(Actor::MoodOf(state), length);
    lastLineOfGesture = lastLineOfMood = lines + 1;
}

// ---- Movement ----

static constexpr float slowest = 0.4f; // metres per second; a slower character counts as standing

bool ScenarioActor::IsOnHisWay() const { return std::abs(speed) > slowest; }

std::optional<ScenarioActor::Span> ScenarioActor::Head() const {
    std::optional<Span> all;
    for (const SkinRenderer* part : object().allBelow<SkinRenderer>())
        for (size_t i = 0; part->mesh && i < part->mesh->bones().size(); i++) {
            const Mesh::Bone& bone = part->mesh->bones()[i];
            const Object* there = bone.name == "Bip001 Head" ? part->bone(static_cast<int>(i)) : nullptr;
            if (!there || bone.reach == Box()) continue;
            const Matrix& world = there->transform().world();
            const Vector3 half = bone.reach.size() / 2; // half axes of an ellipsoid that fills the bone's box
            const float reach = std::hypot(world.at(0, 0) * half.x, world.at(0, 1) * half.y, world.at(0, 2) * half.z);
            const float middle = world.point(bone.reach.centre()).x;
            const Span here{middle - reach, middle + reach};
            all = all ? Span{std::min(all->left, here.left), std::max(all->right, here.right)} : here;
        }
    return all;
}

void ScenarioActor::onFrame() {
    hips.undo();
    const Vector3 now = transform().position();
    if (frameTime() > 0) speed = mix(speed, (now.x - lastPosition.x) / frameTime(), 0.5f);
    lastPosition = now;
    actor->Run(IsOnHisWay() ? speed : 0);
    LightFace();
}

void ScenarioActor::onLateFrame() {
    // The characters' camera looks along the ground, so it would not see a shadow that lies flat. The shadow is tilted
    // towards this camera, and looks as if it lay on the ground of the place.
    if (shadow) shadow->transform().setRotation(Quaternion::euler(70, 0, 0));
    setShown(shadow, actor->manner != sit);
    // Direction of a running character's hips in degrees: 90 would show only his profile, 180 is towards the player.
    constexpr float side = 128;
    const float direction = speed < 0 ? -side : side;
    hips.apply(frameTime(), actor->IsRunning() ? std::remainder(direction - transform().rotation().yaw(), 360.0f) : 0);
}

// Keeps faces clear in the evening and below hats: the darker the place, the more light falls on the characters from
// the camera. The place itself keeps its light. A face in the sun gets less of this light, or it would turn white.
void ScenarioActor::LightFace() {
    constexpr float maximum = 3, white = 1.15f;
    const LightSettings& light = SceneLight::current();
    const auto strength = [](Color color) { return (color.r + color.g + color.b) / 3; };
    const float around = (strength(light.sky) + strength(light.ground)) / 2 * light.brightness;
    const float sun = strength(light.sun) * light.brightness, others = around + sun / 2;
    const float wanted = 0.8f + 0.45f * others;
    const float onFace = around + sun * std::max(dot(transform().forward(), light.towardsSun.normalized()), 0.0f);
    const float lacks = std::min(wanted - others, white - onFace);
    const float fill = std::clamp(lacks / std::max(strength(light.fill), 0.01f), 1.0f, maximum);
    if (std::exchange(fillLight, fill) == fill) return;
    for (MeshDrawing* part : object().allBelow<MeshDrawing>(Hidden::Include))
        for (Material* material : part->ownMaterials()) material->set("_Fill", fill);
}

REGISTER(ScenarioActor, Component) {}

} // namespace game
