#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "client/Game.h"
#include "engine/core/Object.h"

namespace engine {
class Camera;
class Widget;
} // namespace engine

// Well-known objects of a scene, and the object tree. Null is returned where something is missing.
namespace game::UtilFunctions {

Object* GetUIRoot();
Camera* GetMainCamera();
std::vector<Object*> GetPlayers(Name tag);
Object* FindRootObject(std::string_view name);

Object* FindChild(Object* parent, std::string_view Name, bool includeInactive = true);
inline Object* GetChildObjectByName(Object* parent, std::string_view name, bool includeInactive = true) {
    return FindChild(parent, name, includeInactive);
}
template <class T>
bool GetChildComponentByName(Object* parent, std::string_view name, T*& component, bool includeInactive = true) {
    const Object* child = FindChild(parent, name, includeInactive);
    component = child ? child->component<T>() : nullptr;
    return component;
}
void SetParent(Object& child, Object& parent); // the local position becomes the difference of both world positions
void SetActive(Widget* widget, bool state);
Object* MakeClone(Object* source,
                  bool isPrefab = false); // isPrefab false: the copy becomes the last sibling of the source
void ChangeLayer(Object& go, int layer, bool includeInactive = true);
Object* PushToGroup(const std::string& groupName, Object& obj);
std::string ToObjectPath(const Object& go); // "UI Root/Box/"

// Keeps an object when another scene is loaded, but not when the title begins: EndSession destroys it.
void KeepInSession(Object& object);
// Ends what the last player has under way, the loading of scenes too. Called by the title.
void EndSession();

void PlayUITweens(Object& game_obj, bool bReverse, bool bPlayChilds, int group = -1);

} // namespace game::UtilFunctions
