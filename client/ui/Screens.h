#pragma once

#include <string>

#include "client/Game.h"
#include "engine/core/Object.h"

// Opens and closes screens. docs/screens.md shows how one is built.
//
//     if (MailBox* box = OpenScreen<MailBox>()) box->Initialize(mails);
//     CloseScreen(box->object());
//
// A screen is a template in content/templates/screens/FOLDER with the component on its root object. There is one of
// each at a time: opening an open screen brings it to the top.
namespace game {

// By the name of the template. If the screen has an operation "Initialize" without argument, it is called. Null, and an
// error in the log, if there is no such screen.
Object* OpenScreen(const std::string& name);
Object* OpenPopup(const std::string& name); // beside the screen below it, not in its place

Object* GetScreen(const std::string& name); // to fill it before it is opened

// Plays the tweens of the screen's root object backwards, then removes the screen. Does nothing while another screen
// lies above it.
void CloseScreen(Object& screen);
void CloseScreen(const std::string& name);

// By its component; the template has the same name unless another one is given. The caller fills the screen.
Component* OpenScreen(const std::string& name, const ClassInfo& component, bool IsPopup);
template <class T>
T* OpenScreen(const std::string& name = registered<T>->name()) {
    return static_cast<T*>(OpenScreen(name, *registered<T>, false));
}
template <class T>
T* OpenPopup(const std::string& name = registered<T>->name()) {
    return static_cast<T*>(OpenScreen(name, *registered<T>, true));
}

} // namespace game
