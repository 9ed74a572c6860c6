#pragma once

#include <deque>
#include <optional>
#include <string>

#include "client/Game.h"
#include "engine/base/Log.h"
#include "engine/base/Registered.h"
#include "engine/base/Vector.h"
#include "engine/core/Component.h"
#include "engine/draw/Rect.h"
#include "engine/input/Input.h"

namespace game {

// Adds a button to the console, for a screen or tool that no other button opens:
//     static const ConsoleCommand hub("Hub", [] { OpenScreen("Hub"); });
struct ConsoleCommand : Registered<ConsoleCommand> {
    ConsoleCommand(const char* name, void (*run)()) : name(name), run(run) {}
    const char* name;
    void (*run)();
};

// Keeps the last entries of the log and sends them to the server after an exception. In developer mode a key shows them
// over the game. The first Console outlives all scenes; any further Console destroys its own object.
class Console : public Component {
public:
    static inline bool is_show = false;
    static std::string log(); // the kept entries as one text; empty if the game has no Console

    Key toggleKey = Key::BackQuote;
    bool collapse = false; // repeated messages are shown once
    bool fixendscroll = true; // a new entry scrolls the list to its end

    const std::deque<LogEntry>& logs() const { return entries; } // the oldest first
    void OnToggle();

    void onCreated() override;
    void onEnabled() override;
    void onDisabled() override;
    void onFrame() override;

private:
    void HandleLog(const LogEntry& entry);
    void Draw();
    float DrawCommands(float left, float top);
    void DrawEntries(const Rect& place);

    std::deque<LogEntry> entries;
    std::optional<LogEntry> lastLog;
    int receiver = 0;
    bool show = false;
    int scrollPosition = 0; // number of newer entries below the visible part of the list
    Rect windowRect{0, 0, 800, 480};
    bool isReportDue = false; // an exception has been logged, and the log is not sent yet
    double lastExceptionTime = 0;
};

} // namespace game
