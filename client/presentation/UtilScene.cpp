/*
 * Helpers that look up scene objects and change their parents, layers, visibility and tweens. They
 * work directly on the objects passed in; the one shared state is the inSession list, which
 * KeepInSession fills and EndSession empties.
 */
#include "client/presentation/UtilScene.h"

#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/core/Scene.h"
#include "engine/core/Template.h"
#include "engine/core/World.h"
#include "engine/draw/Camera.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/Tween.h"
#include "engine/widgets/Widget.h"

namespace game {

// ---- Well-known objects ----

Object* UtilFunctions::GetUIRoot() {
    // The first hit wins: the tag is tried only if no object has the first name, and the 2D name
    // comes last.
    if (Object* root = findObject("UI Root")) return root;
    if (Object* root = objectWithTag("UIRoot")) return root;
    return findObject("UI Root (2D)");
}

Camera* UtilFunctions::GetMainCamera() { return Camera::main(); }

std::vector<Object*> UtilFunctions::GetPlayers(Name tag) {
    std::vector<Object*> players;
    for (Object& object : objectsWithTag(tag)) players.push_back(&object);
    return players;
}

// Compares only objects without a parent, so a child with this name is not found.
Object* UtilFunctions::FindRootObject(std::string_view name) {
    for (Object* root : rootObjects())
        if (root->name() == name) return root;
    return nullptr;
}

// ---- The player's session ----

static std::vector<Ref<Object>> inSession;

void UtilFunctions::KeepInSession(Object& object) {
    object.keep();
    // Drops destroyed objects and an earlier entry of the same object, so the list holds a living
    // object once however often it is kept.
    std::erase_if(inSession, [&](auto& known) { return !known || known.get() == &object; });
    inSession.emplace_back(object);
}

void UtilFunctions::EndSession() {
    dropSceneLoads();
    // The exchange empties the list before the first object is destroyed. A KeepInSession call
    // during the loop would therefore go into the new list and not disturb the iteration.
    for (auto& object : std::exchange(inSession, {}))
        if (object) object->destroy();
}

// ---- The tree ----

Object* UtilFunctions::FindChild(Object* parent, std::string_view Name, bool includeInactive) {
    return parent ? parent->find(Name, includeInactive ? Hidden::Include : Hidden::Skip) : nullptr;
}

void UtilFunctions::SetParent(Object& child, Object& parent) {
    // Both world values are read before setParent, since a new parent can change them.
    const Vector3 position = child.transform().position();
    const Quaternion rotation = child.transform().rotation();
    child.setParent(parent);
    // A child at (5, 0, 0) under a parent at (2, 0, 0) gets the local position (3, 0, 0). The
    // parent's rotation and scale do not enter this difference.
    child.transform().setLocalPosition(position - parent.transform().position());
    child.transform().setLocalRotation(rotation * parent.transform().rotation().inverse());
    child.transform().setLocalScale({1, 1, 1});
}

void UtilFunctions::SetActive(Widget* widget, bool state) {
    if (widget) widget->object().show(state);
}

Object* UtilFunctions::MakeClone(Object* source, bool isPrefab) {
    if (!source) return nullptr;
    return isPrefab ? &clone(*source) : &cloneBeside(*source);
}

void UtilFunctions::ChangeLayer(Object& go, int layer, bool includeInactive) {
    if (includeInactive) return go.setLayerBelow(layer);
    // The object itself gets the layer even if it is hidden. Below it, a hidden child ends the
    // descent, so its whole branch keeps its old layers.
    go.setLayer(layer);
    for (Object& child : go.children())
        if (child.isShown()) ChangeLayer(child, layer, false);
}

Object* UtilFunctions::PushToGroup(const std::string& groupName, Object& obj) {
    if (Object* group = findObject(groupName)) return group;
    Object& group = World::make("Group" + groupName);
    obj.setParent(group);
    return &group;
}

std::string UtilFunctions::ToObjectPath(const Object& go) { return go.path() + "/"; }

void UtilFunctions::PlayUITweens(Object& game_obj, bool bReverse, bool bPlayChilds, int group) {
    auto tweens = bPlayChilds ? tweensBelow(game_obj, group) : game_obj.all<Tween>();
    for (Tween* tween : tweens) {
        // A group of -1 accepts all tweens. The test is needed here because the list of the
        // object's own tweens is not filtered by group.
        if (group != -1 && tween->group != group) continue;
        tween->setEnabled(false); // makes a running tween restart with its delay
        // Starting at the far end makes the tween run its full length: from 1 down to 0 in
        // reverse, from 0 up to 1 forwards.
        tween->setFactor(bReverse ? 1.0f : 0.0f);
        bReverse ? tween->PlayReverse() : tween->PlayForward();
    }
}

} // namespace game
