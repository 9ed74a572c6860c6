#pragma once

#include <optional>
#include <string>

#include "engine/core/Event.h"
#include "engine/core/Object.h"

namespace engine {

// A switch, or one of several choices. It raises onChange inside the call that changes it, for on and for off, also while
// it is hidden. If nothing has changed it before its started hook, it raises onChange there once to report its state.
//
// Toggles with the same group name in the same panel form a group, of which one is on. Switching one on switches the
// others off first; the one that is on cannot be switched off. A screen that opens chooses its first tab:
//
//     tab->choose(); // raises onChange, which fills the page
class Toggle : public Component {
public:
    std::string group;
    EventWith<Toggle> onChange; // with the toggle
    Ref<Object> whenOn, whenOff; // shown and hidden at each change

    bool isOn() const { return on; }
    void set(bool on);
    void setQuietly(bool on); // raises no event, not even at its start
    void choose(); // switches it on and raises onChange once, also if it is on already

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
    std::optional<bool> told; // the last state that onChange reported
};

} // namespace engine
