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

// A button of the console, for screens and tools to which nothing in the game leads:
//     static const ConsoleCommand hub("Hub", [] { OpenScreen("Hub"); });
struct ConsoleCommand : Registered<ConsoleCommand> {
    ConsoleCommand(const char* name, void (*run)()) : name(name), run(run) {}
    const char* name;
    void (*run)();
};

// Keeps the last entries of the log and sends them to the server after an exception. In developer mode a key shows them
// over the game. The first one outlives all scenes; later ones vanish.
class Console : public Component {
public:
    static inline bool is_show = false;
    static std::string log(); // the kept entries; empty without a console

    Key toggleKey = Key::BackQuote;
    bool collapse = false; // repeated messages are shown once
    bool fixendscroll = true; // the newest entries stay in sight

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
    int scrollPosition = 0; // entries above the lowest one in sight
    Rect windowRect{0, 0, 800, 480};
    bool lastErrorLog = false; // a report is due
    double lastErrorLogTime = 0;
};

} // namespace game
