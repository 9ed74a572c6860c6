#include "client/ui/Screens.h"

#include <algorithm>

#include "client/assets/PrefabLoadManager.h"
#include "client/assets/UtilAssets.h"
#include "client/presentation/UtilScene.h"
#include "client/ui/BackBtnComponent.h"
#include "client/ui/UILoadManager.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/base/TypeName.h"
#include "engine/widgets/Tween.h"

namespace game {

Object* GetScreen(const std::string& name) {
    PrefabLoadManager* panels = UtilFunctions::GetPrefabLoadManager();
    Object* screen = panels ? panels->GetAsset(name) : nullptr;
    if (screen && !screen->isTemplate()) return screen;
    if (screen) log::error("The screen \"{0}\" opens only by its function in client/ui/UtilPanels.h", name);
    else
        log::error("The screen \"{0}\" cannot be opened: there is no template {0}.txt in content/templates/screens/*",
                   name);
    return nullptr;
}

namespace {

void removeScreen(Object& screen) {
    screen.hide();
    PrefabLoadManager* panels = UtilFunctions::GetPrefabLoadManager();
    const std::string& name = screen.name();
    if (panels && panels->IsInstantiate(name) && panels->GetAsset(name) == &screen) panels->Release(name);
}

// Component of a closing screen. Plays the tweens of the screen backwards, then removes the screen.
class ClosingScreen : public Component {
public:
    Task<> Run() {
        float longest = 0;
        for (Tween* tween : object().all<Tween>()) longest = std::max(longest, tween->delay + tween->duration);
        UtilFunctions::PlayUITweens(object(), true, false);
        if (longest > 0) co_await realSeconds(longest);
        removeScreen(object());
        remove(); // removes this component: while it exists, CloseScreen does nothing
    }
};

void show(Object& screen, bool IsPopup) {
    if (ClosingScreen* closing = screen.component<ClosingScreen>()) {
        closing->remove();
        UtilFunctions::PlayUITweens(screen, false, false);
        // The button that has closed the screen must react to the back key again.
        for (auto* button : screen.allBelow<BackBtnComponent>()) button->Again();
    }
    if (Object* parent = screen.parent()) screen.setSiblingIndex(parent->childCount() - 1);
    UILoadManager::Instance().Open(screen, IsPopup);
}

// Calls the component's operation with the argument. Returns false if no operation of this name takes such an argument.
// Operations without a parameter are left out, since they would ignore the argument.
bool callWith(Component& component, Name operation, const Argument& argument) {
    size_t count = 0;
    const ClassInfo* info = component.kind().info;
    const Operation* candidate = info ? info->operations(operation, count) : nullptr;
    for (; count > 0; candidate++, count--)
        if (candidate->parameter && candidate->tryCall(component, argument)) return true;
    return false;
}

Object* openByName(const std::string& name, bool IsPopup) {
    Object* screen = GetScreen(name);
    if (!screen) return nullptr;
    show(*screen, IsPopup);
    if (screen->send("Initialize") == 0)
        log::error("The screen \"{0}\" stays as it is: its OPERATIONS have no Initialize without argument", name);
    return screen;
}

} // namespace

Object* OpenScreen(const std::string& name) { return openByName(name, false); }
Object* OpenPopup(const std::string& name) { return openByName(name, true); }

Object* detail::openWith(const std::string& name, bool IsPopup, const Argument& argument, const std::type_info& type) {
    Ref<Object> screen = GetScreen(name);
    if (!screen) return nullptr;
    show(*screen, IsPopup);
    bool isFilled = false;
    try {
        for (Component& component : screen->components()) isFilled |= callWith(component, "Initialize", argument);
    } catch (...) {
        log::exception(format("\"Initialize\" of the screen \"{0}\"", name));
        return screen.get();
    }
    if (isFilled) return screen.get(); // null if the screen has closed itself
    log::error("The screen \"{0}\" cannot be opened: its Initialize takes no {1}", name, readableName(type));
    UILoadManager::Instance().Pop(*screen);
    removeScreen(*screen);
    return nullptr;
}

Component* OpenScreen(const std::string& name, const ClassInfo& component, bool IsPopup) {
    Object* screen = GetScreen(name);
    if (!screen) return nullptr;
    for (Component& candidate : screen->components())
        if (candidate.kind().info && candidate.kind().info->isA(&component)) {
            show(*screen, IsPopup);
            return &candidate;
        }
    log::error("The screen \"{0}\" cannot be opened: its root object has no component {1}", name, component.name());
    UtilFunctions::GetPrefabLoadManager()->Release(name);
    return nullptr;
}

void CloseScreen(Object& screen) {
    if (screen.component<ClosingScreen>()) return;
    UILoadManager::Instance().Pop(screen);
    ClosingScreen& closing = screen.add<ClosingScreen>();
    if (screen.isActive()) closing.start(closing.Run());
    else removeScreen(screen);
}

void CloseScreen(const std::string& name) {
    PrefabLoadManager* panels = UtilFunctions::GetPrefabLoadManager();
    if (panels && panels->IsActive(name)) CloseScreen(*panels->GetAsset(name));
}

} // namespace game
