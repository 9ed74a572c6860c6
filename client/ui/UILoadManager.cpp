/*
 * Keeps the list of open panels, UIStack, whose last entry is the top one. Open appends to it,
 * while Close, Pop, Withdraw and AllClose take entries out. These four note the top panel first
 * and pass it to TellNext afterwards, so that "OnTopAgain" is sent only if another panel has come
 * to the top. Entries with IsBaseUI come from OnWorldMapScene and survive all of these calls.
 */
#include "client/ui/UILoadManager.h"

#include <algorithm>
#include <iterator>

#include "client/model/UserDataManager.h"
#include "engine/core/World.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/Widget.h"

namespace game {

UILoadManager& UILoadManager::Instance() {
    static UILoadManager instance;
    // Being static, this registers the reset once. The reset assigns a fresh value to the same
    // object, so references to the instance stay valid.
    static const bool forgets = (World::addReset([] { instance = UILoadManager(); }), true);
    (void)forgets;
    return instance;
}

static int depthOf(const Object& obj) {
    if (Panel* panel = obj.component<Panel>()) return panel->depth;
    if (Widget* widget = obj.component<Widget>()) return widget->depth;
    return 0;
}

void UILoadManager::HistoryAdd(std::string str, const std::string& reason) {
    // Drops the older half at 100 entries, so the history never grows beyond that.
    if (UIHistory.size() >= 100) UIHistory.erase(UIHistory.begin(), UIHistory.begin() + 50);
    if (!reason.empty()) str += "_" + reason;
    UIHistory.push_back(str + "-" + UserDataManager::Now().text());
}

void UILoadManager::ForgetDestroyed() {
    std::erase_if(UIStack, [](const UILoadInfo& info) { return !info.Obj; });
}

void UILoadManager::Open(Object& obj, bool IsPopup) {
    ForgetDestroyed();
    if (isIgnore(obj.name()) || liesBeside(obj.name())) {
        HistoryAdd("[Open]" + obj.name() + "_Ignore");
        obj.show();
        return;
    }
    if (!UIStack.empty() && UIStack.back().Obj == &obj) {
        obj.show(); // needed for the lobby's own panels, which stay in the list while they are hidden
        return;
    }
    // A panel that is opened again moves to the top. Its older entry is removed, since closing removes only one entry.
    std::erase_if(UIStack, [&](const UILoadInfo& info) { return info.Obj == &obj && !info.IsBaseUI; });
    UILoadInfo info{obj, obj.name(), depthOf(obj)};
    bool misplaced = false;
    if (!UIStack.empty()) {
        const UILoadInfo& top = UIStack.back();
        // A normal panel belongs below the lobby's top bar, anything else above the current top.
        // With the bar at depth 50, a panel at 50 or more is marked. The mark only goes to the
        // history; the panel opens anyway.
        misplaced = top.IsTopUI && !IsPopup ? info.depth >= top.depth : info.depth <= top.depth;
    }
    HistoryAdd("[Open] " + obj.name(), misplaced ? "DEPTH" : "");
    UIStack.push_back(std::move(info));
    obj.show();
}

void UILoadManager::HideTop(const std::string& how) {
    // The entry leaves the list before the object is hidden, so code that reacts to hiding finds
    // the list already updated.
    const UILoadInfo top = std::move(UIStack.back());
    UIStack.pop_back();
    HistoryAdd(how + top.key);
    with(top.Obj, [](Object& obj) { obj.hide(); });
}

void UILoadManager::Remove(Object& obj) {
    ForgetDestroyed();
    if (isIgnore(obj.name()) || liesBeside(obj.name())) return HistoryAdd("[Close]" + obj.name(), "IGNORE");
    if (UIStack.empty()) return HistoryAdd("[Close] " + obj.name(), "STACK0");
    const auto closed = std::ranges::find(UIStack, &obj, [](const UILoadInfo& info) { return info.Obj.get(); });
    if (closed == UIStack.end()) return;
    // A screen that was still loading when a box opened comes after the box in UIStack, but lies below it, since its
    // depth is lower. Such screens stay open when the box closes.
    const int depth = closed->depth;
    std::vector<UILoadInfo> beneath;
    // Stopping at a base entry keeps the lobby's own panels listed when one of them is the object
    // to be closed.
    while (UIStack.back().Obj != &obj && !UIStack.back().IsBaseUI) {
        // Example: above a box of depth 30 lie a screen of depth 20 and a panel of depth 40.
        // Closing the box hides the panel, while the screen is set aside and put back afterwards.
        if (UIStack.back().depth >= depth) {
            HideTop("[CloseAbove]");
            continue;
        }
        // Inserting at the front keeps the original order, as the entries are taken from the top
        // down.
        beneath.insert(beneath.begin(), std::move(UIStack.back()));
        UIStack.pop_back();
    }
    HistoryAdd("[Close]" + obj.name());
    if (!UIStack.back().IsBaseUI) UIStack.pop_back();
    std::ranges::move(beneath, std::back_inserter(UIStack));
}

void UILoadManager::TellNext(const Object* lastTop) const {
    if (UIStack.empty() || Top() == lastTop) return;
    // Copied before the broadcast, because a listener may open or close panels and so change
    // UIStack. The view is told only when one of the lobby's own panels is on top.
    const Ref<Object> next = UIStack.back().Obj, below = UIStack.back().IsBaseUI ? view : nullptr;
    for (auto& each : {next, below})
        if (each) each->broadcast("OnTopAgain");
}

void UILoadManager::Pop(Object& obj) {
    const Object* top = Top();
    Remove(obj);
    TellNext(top);
}

void UILoadManager::Close(Object& obj) {
    const Object* top = Top();
    Remove(obj);
    // Also hides panels that Remove did not find in the list, such as those that isIgnore or
    // liesBeside names.
    obj.hide();
    TellNext(top);
}

void UILoadManager::Withdraw(Object& obj) {
    const Object* top = Top();
    if (std::erase_if(UIStack, [&](const UILoadInfo& info) { return info.Obj == &obj && !info.IsBaseUI; }))
        HistoryAdd("[Withdraw]" + obj.name());
    obj.hide();
    TellNext(top);
}

// Walks from the bottom and keeps the last living object after `obj`. For A, B, C, the result is C
// for A and null for C.
Object* UILoadManager::Above(const Object& obj) const {
    bool isBelow = false;
    Object* top = nullptr;
    for (auto& info : UIStack) {
        if (isBelow && info.Obj) top = info.Obj.get();
        isBelow |= info.Obj == &obj;
    }
    return top;
}

std::vector<Ref<Object>> UILoadManager::OpenPanels() const {
    std::vector<Ref<Object>> panels;
    for (auto& info : UIStack)
        if (info.Obj && !info.IsBaseUI) panels.push_back(info.Obj);
    return panels;
}

void UILoadManager::AllClose() {
    // The panels in between get no "OnTopAgain"; it is sent once, after all have closed.
    const Object* top = Top();
    while (!UIStack.empty() && !UIStack.back().IsBaseUI) HideTop("[AllClose]");
    TellNext(top);
}

// The order of `objects` becomes the order in the list, so the last one counts as the top. The
// pointers must not be null.
void UILoadManager::OnWorldMapScene(const std::vector<Object*>& objects) {
    UIStack.clear();
    for (Object* obj : objects) {
        UILoadInfo info{obj, obj->name(), depthOf(*obj), true};
        for (Component& component : obj->components())
            info.IsTopUI |= std::string_view(component.className()) == "MyInfoScript";
        UIStack.push_back(std::move(info));
    }
}

} // namespace game
