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

// Finds well-known objects of a scene, and changes the tree of objects. Searches return null if they find nothing.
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
// Moves the child to this parent. Its local position becomes the difference of both world positions, and its local
// scale 1.
void SetParent(Object& child, Object& parent);
void SetActive(Widget* widget, bool state);
// Copies an object. The copy gets the same parent as `source`, or no parent if isPrefab is true.
Object* MakeClone(Object* source, bool isPrefab = false);
void ChangeLayer(Object& go, int layer, bool includeInactive = true);
Object* PushToGroup(const std::string& groupName, Object& obj);
std::string ToObjectPath(const Object& go); // returns "UI Root/Box/", for example, for the object Box

// Keeps an object when another scene is loaded, until the title screen calls EndSession.
void KeepInSession(Object& object);
// Destroys the objects of KeepInSession and cancels scenes that are being loaded. The title screen calls this function
// before the next login.
void EndSession();

void PlayUITweens(Object& game_obj, bool bReverse, bool bPlayChilds, int group = -1);

} // namespace game::UtilFunctions
