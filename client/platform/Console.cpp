#include "client/platform/Console.h"

#include <algorithm>
#include <vector>

#include "client/model/UserDataManager.h"
#include "client/platform/PlatformScript.h"
#include "client/settings/ServerInfo.h"
#include "engine/base/Format.h"
#include "engine/base/Text.h"
#include "engine/core/Object.h"
#include "engine/core/Time.h"
#include "engine/core/World.h"
#include "engine/widgets/DebugOverlay.h"

namespace game {

static constexpr size_t keptEntries = 100;
static constexpr float quietSeconds = 3; // seconds without another exception before the log is sent

static Ref<Console> instance;

void Console::onCreated() {
    if (instance) return object().destroy();
    instance = this;
    object().keep();
}

void Console::onEnabled() {
    if (instance == this) receiver = log::addReceiver([this](const LogEntry& entry) { HandleLog(entry); });
}
void Console::onDisabled() { log::removeReceiver(receiver); }

static bool isSame(const LogEntry& one, const LogEntry& other) {
    return one.kind == other.kind && one.message == other.message && one.stackTrace == other.stackTrace;
}

void Console::HandleLog(const LogEntry& entry) {
    if (lastLog && isSame(*lastLog, entry)) return;
    lastLog = entry;
    entries.push_back(entry);
    if (const std::string token = PlatformScript::PushToken(); !token.empty())
        entries.back().message = replaced(entry.message, token, "***");
    if (entries.size() > keptEntries) entries.pop_front();
    if (fixendscroll) scrollPosition = 0;
    if (entry.kind != LogKind::Exception) return;
    lastExceptionTime = realTime();
    isReportDue = true;
}

std::string Console::log() {
    static constexpr const char* kinds[] = {"Error", "Assert", "Warning", "Log", "Exception"};
    std::string text;
    if (!instance) return text;
    for (auto& entry : instance->entries) {
        text += format("{0}: {1}\n", kinds[static_cast<int>(entry.kind)], entry.message);
        if (!entry.stackTrace.empty() && entry.kind != LogKind::Log) text += entry.stackTrace + "\n";
    }
    return log::masked(std::move(text)); // hides secrets that were registered after an entry had been logged
}

void Console::OnToggle() {
    if (ServerInfo::Current().DevMode) is_show = show = !show;
}

void Console::onFrame() {
    if (Input::wentDown(toggleKey)) OnToggle();
    if (isReportDue && realTime() - lastExceptionTime > quietSeconds) {
        isReportDue = false;
        if (UserDataManager::Instance) user().WriteLog(log(), "Error");
    }
    if (show) Draw();
}

// ---- The window ----

static constexpr float rowHeight = 17;

static Color colorOf(LogKind kind) {
    switch (kind) {
        case LogKind::Error:
        case LogKind::Exception: return {1, 0.45f, 0.4f, 1};
        case LogKind::Warning: return {1, 0.9f, 0.35f, 1};
        default: return {};
    }
}

void Console::Draw() {
    DebugOverlay::layout(800, 480);
    windowRect = DebugOverlay::window(123456, windowRect, "Console", [this] {
        if (DebugOverlay::button({8, 29, 70, 26}, "Clear")) entries.clear();
        if (DebugOverlay::button({84, 29, 90, 26}, collapse ? "Expand" : "Collapse")) collapse = !collapse;
        if (DebugOverlay::button({180, 29, 90, 26}, fixendscroll ? "Scroll" : "Fix end")) fixendscroll = !fixendscroll;
        const float firstRow = DrawCommands(286, 29) + 31;
        DrawEntries({8, firstRow, windowRect.width - 16, windowRect.height - firstRow - 6});
    });
}

// Draws the buttons of all commands from left to right, in as many rows as they need. Returns the top of the last row.
float Console::DrawCommands(float left, float top) {
    for (const ConsoleCommand* command : ConsoleCommand::all()) {
        if (left + 90 > windowRect.width) {
            left = 8;
            top += 30;
        }
        if (DebugOverlay::button({left, top, 90, 26}, command->name)) {
            OnToggle(); // closes the console, which would cover what the command opens
            command->run();
        }
        left += 96;
    }
    return top;
}

void Console::DrawEntries(const Rect& place) {
    std::vector<const LogEntry*> shown;
    for (auto& entry : entries)
        if (!collapse || std::ranges::none_of(shown, [&](auto* other) { return isSame(*other, entry); }))
            shown.push_back(&entry);
    const int rows = static_cast<int>(place.height / rowHeight), count = static_cast<int>(shown.size());
    scrollPosition = std::clamp(scrollPosition + static_cast<int>(Input::wheel() * 3), 0, std::max(0, count - rows));
    const int first = std::max(0, count - rows - scrollPosition);
    for (int i = first; i < std::min(count, first + rows); i++) {
        const LogEntry& entry = *shown[static_cast<size_t>(i)];
        const std::string line = entry.message.substr(0, entry.message.find('\n'));
        DebugOverlay::label({place.x, place.y + static_cast<float>(i - first) * rowHeight, place.width, rowHeight},
                            line, 13, false, colorOf(entry.kind));
    }
}

REGISTER(Console, Component) {
    FIELDS(toggleKey, collapse, fixendscroll);
    OPERATIONS(OnToggle);
}

} // namespace game
