/*
 * Finds or makes the objects that screens share, handles the object tree and reads numbers out of
 * texts. Boxes and spinners depend on a chain: GetModalParent picks where they go, and falls back
 * on GetUIRoot when no summon result is open. Hints come from the shared PrefabLoadManager, which
 * is made at its first use. Lookups and templates can fail, and the functions then mostly return
 * null, which callers have to check.
 */
#include "client/boot/LoadFaceIcons.h"
#include "client/boot/PrefabLoadManager.h"
#include "client/model/UtilFunctions.h"
#include "client/ui/TooltipBox.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/core/Template.h"
#include "engine/core/World.h"
#include "engine/draw/Camera.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/Tween.h"
#include "engine/widgets/Widget.h"

namespace game {

// ---- Well-known objects ----

Object* UtilFunctions::GetUIRoot() {
    // The names and the tag are tried in turn, and the first hit wins.
    if (Object* root = findObject("UI Root")) return root;
    if (Object* root = objectWithTag("UIRoot")) return root;
    return findObject("UI Root (2D)");
}

Camera* UtilFunctions::GetMainCamera() { return Camera::main(); }

PrefabLoadManager* UtilFunctions::GetPrefabLoadManager() {
    Object* manager = findObject("PrefabLoadingManager");
    if (!manager) {
        Object* prefab = loadTemplate("PrefabLoadingManager");
        if (!prefab) {
            log::error("[UtilFunctions.GetPrefabLoadManager] Fail to load prefabLoadManager.");
            return nullptr;
        }
        manager = &clone(*prefab);
        // Must be the name searched for above, or each call would make another manager.
        manager->setName("PrefabLoadingManager");
        manager->keep();
    }
    return manager->component<PrefabLoadManager>();
}

LoadFaceIcons* UtilFunctions::GetTextureLoader() {
    static LoadFaceIcons loader;
    return &loader;
}

Object* UtilFunctions::GetPageDoor() {
    Object* prefab = loadTemplate("PageDoor/Camera_LoadingPage");
    if (!prefab) return nullptr;
    Object& door = clone(*prefab);
    door.setName("Loading_PageDoor");
    return &door;
}

Object* UtilFunctions::GetModalParent() {
    // Both the hook and its result may be null: no summon is set up, or none is showing.
    Object* above = summonPanel ? summonPanel() : nullptr;
    return above ? above : GetUIRoot();
}

Object* UtilFunctions::GetLoadingProgress(int addDepth) {
    Object* prefab = loadTemplate("LoadingProgress");
    if (!prefab) return nullptr;
    Object* parent = GetModalParent();
    // Without a parent the spinner is still made, at the top of the tree.
    Object& spinner = parent ? clone(*prefab, *parent) : clone(*prefab);
    // Under a summon result the spinner and everything below it take over that layer. Under the UI
    // root it keeps the layers of its template.
    if (parent && parent != GetUIRoot()) spinner.setLayerBelow(parent->layer());
    if (Panel* panel = spinner.component<Panel>()) panel->depth += addDepth;
    return &spinner;
}

Object* UtilFunctions::CreateTooltipBox(Vector3 position, const std::string& text, bool TBreverse, bool LRreverse,
                                        int TBLR, float timeout) {
    PrefabLoadManager* panels = GetPrefabLoadManager();
    Object* hint = panels ? panels->GetAsset("TooltipBoxPanel") : nullptr;
    // The number is cast straight to Side, so the values of that enum have to keep the order 0 to
    // 4 promised for TBLR.
    if (TooltipBox* box = hint ? hint->component<TooltipBox>() : nullptr)
        box->Initialize(position, text, timeout, TBreverse, LRreverse, static_cast<TooltipBox::Side>(TBLR));
    return hint;
}

std::vector<Object*> UtilFunctions::GetPlayers(Name tag) {
    std::vector<Object*> players;
    for (Object& object : objectsWithTag(tag)) players.push_back(&object);
    return players;
}

Object* UtilFunctions::FindRootObject(std::string_view name) {
    for (Object* root : rootObjects())
        if (root->name() == name) return root;
    return nullptr;
}

// ---- The tree ----

Object* UtilFunctions::FindChild(Object* parent, std::string_view Name, bool includeInactive) {
    return parent ? parent->find(Name, includeInactive ? Hidden::Include : Hidden::Skip) : nullptr;
}

void UtilFunctions::SetParent(Object& child, Object& parent) {
    // Read before the change of parent, because the world position and rotation may be different
    // afterwards.
    const Vector3 position = child.transform().position();
    const Quaternion rotation = child.transform().rotation();
    child.setParent(parent);
    child.transform().setLocalPosition(position - parent.transform().position());
    child.transform().setLocalRotation(rotation * parent.transform().rotation().inverse());
    // The child loses the scale it had before.
    child.transform().setLocalScale({1, 1, 1});
}

void UtilFunctions::SetActive(Widget* widget, bool state) {
    if (widget) widget->object().show(state);
}

Object* UtilFunctions::MakeClone(Object* source, bool isPrefab) {
    if (!source) return nullptr;
    // A prefab's copy gets no parent here, while a copy of a scene object is placed beside its
    // source.
    return isPrefab ? &clone(*source) : &cloneBeside(*source);
}

void UtilFunctions::ChangeLayer(Object& go, int layer, bool includeInactive) {
    // Two ways down the tree: this one reaches hidden objects too. The loop below skips a hidden
    // child together with all that lies under it, although the object passed in is changed even
    // when hidden.
    if (includeInactive) return go.setLayerBelow(layer);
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
        // Still needed after tweensBelow, since the other branch collects tweens of all groups.
        // Group -1 lets each one through.
        if (group != -1 && tween->group != group) continue;
        // Puts the tween at the end it starts from, so that one stopped halfway plays its full
        // length again.
        tween->setFactor(bReverse ? 1.0f : 0.0f);
        bReverse ? tween->PlayReverse() : tween->PlayForward();
    }
}

// ---- Values in texts ----

bool UtilFunctions::GetVector3FromString(std::string_view str, Vector3& vector, Vector3 defaultVector) {
    // Set first, so the caller has a usable value even when the text does not have three parts.
    vector = defaultVector;
    auto parts = split(replaced(str, " ", ","), ',');
    if (parts.size() != 3) return false;
    vector = {toFloat(parts[0]), toFloat(parts[1]), toFloat(parts[2])};
    return true;
}

bool UtilFunctions::GetIntegerFromString(std::string_view str, int& number, int defaultNumber) {
    number = defaultNumber;
    // Finds where the digits at the end begin. In "Slot12" the last other character is at 3, so
    // the number starts at 4. When there is no other character, npos + 1 wraps to 0 and the
    // default stays.
    size_t start = str.find_last_not_of("0123456789") + 1;
    if (start == 0) return false;
    number = toInt(str.substr(start));
    return true;
}

} // namespace game
