#pragma once

#include <optional>
#include <string>

#include "engine/core/Event.h"
#include "engine/core/Object.h"

namespace engine {

// A switch, or one of several choices. Raises onChange inside the call that switches it on or off, also while it is
// hidden. If nothing has switched it before, onStarted() raises onChange once to report the first state.
//
// Toggles with the same group name in the same panel form a group, in which one is on. Switching a toggle on switches
// the others off first; the one that is on cannot be switched off. A screen that opens chooses its first tab:
//
//     tab->choose(); // raises onChange, which fills the page
class Toggle : public Component {
public:
    std::string group;
    EventWith<Toggle> onChange; // passes the toggle
    Ref<Object> whenOn, whenOff; // objects that are shown while the toggle is on, or while it is off

    bool isOn() const { return on; }
    void set(bool on);
    void setQuietly(bool on); // never raises onChange, not even later in onStarted()
    void choose(); // switches the toggle on, and raises onChange once even if it was on already

    void OnClick();
    void onCreated() override { show(); }
    void onStarted() override;

    struct Fields;

private:
    void change(bool to);
    void report();
    void show();
    bool on = false;
    bool hasReported = false;
    std::optional<bool> reported; // the last state that onChange reported
};

} // namespace engine
