#pragma once

#include <optional>
#include <string>

#include "engine/core/Event.h"
#include "engine/core/Object.h"

namespace engine {

// A switch, or one of a group of which one is on. Its event comes inside the call that changes it, for on and
// off, also while it is hidden, and only for a real change. One that has told nothing by its started hook
// tells its state there.
//
// A group are the toggles with the same group name in the same panel. Switching one on first switches the
// other off, whose event comes first; the one that is on cannot be switched off. Hence the idiom of tabbed
// screens:
//
//     if (tab->isOn()) OnTab(*tab);
//     else tab->set(true);
class Toggle : public Component {
public:
    std::string group;
    Event onChange; // with the toggle
    // Shown as the state says; code may show them otherwise until the next change.
    Ref<Object> whenOn, whenOff;

    bool isOn() const { return on; }
    void set(bool on);
    void setQuietly(bool on); // tells nobody, also not at its start

    void OnClick();
    void onCreated() override { show(); }
    void onStarted() override;

    struct Fields;

private:
    void change(bool to);
    void tell();
    void show();
    bool on = false;
    bool hasTold = false;
    std::optional<bool> told; // what others know of it; none: it has never changed
};

} // namespace engine
