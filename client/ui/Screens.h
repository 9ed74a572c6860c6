#pragma once

#include <string>
#include <type_traits>
#include <typeinfo>
#include <utility>

#include "client/Game.h"
#include "engine/core/Object.h"
#include "engine/core/Task.h"

// Opens and closes screens. docs/screens.md shows how one is built.
//
//     OpenScreen<MailBox>(mails);      // the class is known: the compiler checks the argument of its Initialize
//     OpenScreen("MailBox", mails);    // by name
//     CloseScreen(box->object());
//
// A screen is a template in content/templates/screens/FOLDER. Each screen exists only once: opening an open screen
// brings it to the top.
namespace game {

// Opens a screen by the name of its template, and calls its operation "Initialize"; if it has none, an error is logged.
// Returns null, and logs an error, if there is no such screen.
Object* OpenScreen(const std::string& name);
// Does the same as OpenScreen, apart from a remark in UILoadManager::History().
Object* OpenPopup(const std::string& name);

// Passes the argument to "Initialize". Returns null, logs an error and opens nothing if the screen has no "Initialize"
// that takes a value of this type.
template <class A>
Object* OpenScreen(const std::string& name, const A& argument);
template <class A>
Object* OpenPopup(const std::string& name, const A& argument);

Object* GetScreen(const std::string& name); // returns the screen without opening it, for example to fill it first

// Plays the tweens of the screen's root object backwards, then removes the screen. Screens that lie above it close
// first.
void CloseScreen(Object& screen);
void CloseScreen(const std::string& name);

// Opens the screen with this template name, and returns its component. Calls Initialize only if there are arguments for
// it, as in OpenScreen<MailBox>(mails).
Component* OpenScreen(const std::string& name, const ClassInfo& component, bool IsPopup);
template <class T>
T* OpenScreen(const std::string& name = registered<T>->name()) {
    return static_cast<T*>(OpenScreen(name, *registered<T>, false));
}
template <class T>
T* OpenPopup(const std::string& name = registered<T>->name()) {
    return static_cast<T*>(OpenScreen(name, *registered<T>, true));
}

namespace detail {

Object* openWith(const std::string& name, bool IsPopup, const Argument& argument, const std::type_info& type);

template <class A>
Object* openWith(const std::string& name, bool IsPopup, const A& argument) {
    auto open = [&](const auto& value) { return openWith(name, IsPopup, Argument::of(value), typeid(A)); };
    if constexpr (std::is_convertible_v<const A&, std::string>) return open(std::string(argument));
    else if constexpr (std::is_pointer_v<A>) return open(Ref<std::remove_cv_t<std::remove_pointer_t<A>>>(argument));
    else if constexpr (std::is_base_of_v<Tracked, A>) return open(Ref<A>(const_cast<A&>(argument)));
    else return open(argument);
}

template <class T, class... A>
T* filled(T* screen, A&&... arguments) {
    if (!screen) return nullptr;
    if constexpr (requires { typename decltype(screen->Initialize(std::forward<A>(arguments)...))::IsTask; })
        screen->start(screen->Initialize(std::forward<A>(arguments)...));
    else screen->Initialize(std::forward<A>(arguments)...);
    return screen;
}

template <class A>
concept NoName = !std::is_convertible_v<A, std::string>;

} // namespace detail

template <class A>
Object* OpenScreen(const std::string& name, const A& argument) {
    return detail::openWith(name, false, argument);
}
template <class A>
Object* OpenPopup(const std::string& name, const A& argument) {
    return detail::openWith(name, true, argument);
}
template <class T, class First, class... A>
T* OpenScreen(const std::string& name, First&& first, A&&... more) {
    return detail::filled(OpenScreen<T>(name), std::forward<First>(first), std::forward<A>(more)...);
}
template <class T, class First, class... A>
T* OpenPopup(const std::string& name, First&& first, A&&... more) {
    return detail::filled(OpenPopup<T>(name), std::forward<First>(first), std::forward<A>(more)...);
}
// For calls without a name. The first argument must not be a text, which would be taken for the name.
template <class T, detail::NoName First, class... A>
T* OpenScreen(First&& first, A&&... more) {
    return detail::filled(OpenScreen<T>(), std::forward<First>(first), std::forward<A>(more)...);
}
template <class T, detail::NoName First, class... A>
T* OpenPopup(First&& first, A&&... more) {
    return detail::filled(OpenPopup<T>(), std::forward<First>(first), std::forward<A>(more)...);
}

} // namespace game
