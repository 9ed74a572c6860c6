#pragma once

#include <optional>
#include <string>

#include "engine/core/Event.h"
#include "engine/core/Object.h"

namespace engine {

// A switch, or one of several choices. set() and clicks raise onChange at once if they change the state. If nothing has
// switched the toggle before, onStarted() raises onChange once for the initial state.
//
// Toggles with the same group name in the same panel form a group. Switching on one toggle switches the others off; a
// click on the toggle that is on does nothing. A screen that opens chooses its first tab:
//
//     tab->choose(); // raises onChange, which fills the page
class Toggle : public Component {
public:
    std::string group;
    EventWith<Toggle> onChange;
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
    std::optional<bool> reported; // the last state that listeners know; empty: report() always raises onChange
};

} // namespace engine
