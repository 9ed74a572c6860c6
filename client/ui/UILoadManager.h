#pragma once

#include <string>
#include <vector>

#include "client/Hook.h"
#include "engine/core/Object.h"

namespace game {

// The order of the open panels, with the last one on top. Before a panel closes, all panels above it close. The lobby's
// own panels lie at the bottom and stay there.
//
// When a panel closes, the one below it gets the message "OnTopAgain", and so do all objects on that panel: they update
// what they show, since the player may have bought or received something.
class UILoadManager {
public:
    static UILoadManager& Instance();

    void Open(Object& obj, bool IsPopup = false);
    void Close(Object& obj);
    void Pop(Object& obj); // like Close, but leaves it to the caller to hide the panel
    void Withdraw(Object& obj); // closes this panel, and leaves those above it open
    void AllClose(); // closes all panels except for the lobby's own
    Object* Above(const Object& obj) const; // the top panel, if it lies above the open panel `obj`; else null
    // Called when the lobby has loaded. `objects` are the lobby's own panels.
    void OnWorldMapScene(const std::vector<Object*>& objects);
    void SetChangeScene() { UIStack.clear(); }

    // Returns whether a battle shows and hides the panel of this name itself. The UILoadManager then does not list the
    // panel. Set by the battle.
    static inline Hook<bool(const std::string& name)> isIgnore;
    // Returns whether the panel of this name stays open beside the others, as the chat does. The UILoadManager does not
    // list such panels.
    static inline Hook<bool(const std::string& name)> liesBeside;

    std::vector<Ref<Object>> OpenPanels() const; // the lowest first; without the lobby's own panels
    Ref<Object> view; // the story's map while it replaces the town in the lobby; else null. It lies below all panels.
    int Count() const { return static_cast<int>(UIStack.size()); }
    const std::vector<std::string>& History() const { return UIHistory; } // for reports of problems

private:
    struct UILoadInfo {
        Ref<Object> Obj;
        std::string key;
        int depth = 0;
        bool IsBaseUI = false;
        bool IsTopUI = false; // this is the lobby's bar at the top
    };
    void Remove(Object& obj);
    void HideTop(const std::string& how);
    const Object* Top() const { return UIStack.empty() ? nullptr : UIStack.back().Obj.get(); }
    void TellNext(const Object* lastTop) const; // sends "OnTopAgain" to the top panel, unless that is `lastTop`
    void HistoryAdd(std::string str, const std::string& reason = "");
    void ForgetDestroyed(); // removes panels that were destroyed without being closed, for example with their scene

    std::vector<UILoadInfo> UIStack;
    std::vector<std::string> UIHistory;
};

} // namespace game
