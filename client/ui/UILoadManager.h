#pragma once

#include <string>
#include <vector>

#include "client/Hook.h"
#include "engine/core/Object.h"

namespace game {

// The open panels in the order in which they opened. Panels close from the top: if one closes below others, these close
// first. Later panels of a lower depth lie beneath it and stay. The lobby's own panels lie at the bottom and stay there.
//
// When a panel closes, the next one gets the message "OnTopAgain", and so does all that is shown on it: meanwhile the
// player may have bought or received something.
class UILoadManager {
public:
    static UILoadManager& Instance();

    void Open(Object& obj, bool IsPopup = false);
    void Close(Object& obj);
    void Pop(Object& obj); // the same, but leaves hiding this panel to the caller
    void Withdraw(Object& obj); // closes it, and leaves those above it open
    void AllClose(); // down to the lobby's own
    Object* Above(const Object& obj) const; // the top panel, if it lies above this open one; else null
    void OnWorldMapScene(const std::vector<Object*>& objects); // the lobby has loaded: these are its own
    void SetChangeScene() { UIStack.clear(); }

    // Panels that a battle shows without this order. The battle answers.
    static inline Hook<bool(const std::string& name)> isIgnore;
    // Panels beside which the others stay in use, and can close. They have no place in this order either.
    static inline Hook<bool(const std::string& name)> liesBeside;

    std::vector<Ref<Object>> OpenPanels() const; // without the lobby's own
    Ref<Object> view; // what the lobby shows in place of the town, below them: the panel of the story's map, or null
    int Count() const { return static_cast<int>(UIStack.size()); }
    const std::vector<std::string>& History() const { return UIHistory; } // for reports of problems

private:
    struct UILoadInfo {
        Ref<Object> Obj;
        std::string key;
        int depth = 0;
        bool IsBaseUI = false;
        bool IsTopUI = false; // the lobby's bar at the top
    };
    void Remove(Object& obj);
    void HideTop(const std::string& how);
    const Object* Top() const { return UIStack.empty() ? nullptr : UIStack.back().Obj.get(); }
    void TellNext(const Object* lastTop) const; // if it is no longer on top
    void HistoryAdd(std::string str, const std::string& reason = "");
    void ForgetDestroyed(); // at scene changes, and by owners that destroy their panel without closing it

    std::vector<UILoadInfo> UIStack;
    std::vector<std::string> UIHistory;
};

} // namespace game
