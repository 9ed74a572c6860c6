#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Format.h"

namespace engine {

enum class LogKind { Error = 0, Assert = 1, Warning = 2, Log = 3, Exception = 4 };

struct LogEntry {
    std::string message;
    std::string stackTrace; // may be empty
    LogKind kind = LogKind::Log;
};

// Masks hide secrets in each line. Then it goes to the console and to the receivers, in order and on the main thread.
// Lines of other threads wait until the main loop calls deliverLogFromThreads.
namespace log {

void write(LogKind kind, std::string message);

template <class... Args>
void info(std::string_view pattern, const Args&... args) {
    write(LogKind::Log, formatForLog(pattern, args...));
}
template <class... Args>
void warning(std::string_view pattern, const Args&... args) {
    write(LogKind::Warning, formatForLog(pattern, args...));
}
template <class... Args>
void error(std::string_view pattern, const Args&... args) {
    write(LogKind::Error, formatForLog(pattern, args...));
}

// Logs the exception that is being handled, after a text that names its origin.
void exception(std::string_view where = {});

using Receiver = std::function<void(const LogEntry&)>;
int addReceiver(Receiver receiver); // returns a number for removeReceiver
void removeReceiver(int number);

// Hides values by name: for "new_key" also the value of "new_key":"..." in any logged text.
void maskValueOf(std::string key);
void maskText(std::string secret); // hides this text wherever it occurs
std::string masked(std::string text);

void setConsole(bool on); // whether lines are also written to standard error; on by default
// From now on this file, made anew, gets all lines, and standard error only errors and exceptions. What it held before stays
// in `path`.old. Without a file, or if it cannot be written, everything goes to standard error.
void setFile(const std::string& path);
void deliverLogFromThreads();

} // namespace log

// Collects log entries while it exists, for tests.
class LogCapture {
public:
    LogCapture();
    ~LogCapture();
    LogCapture(const LogCapture&) = delete;
    LogCapture& operator=(const LogCapture&) = delete;

    std::vector<LogEntry> entries;
    bool contains(std::string_view part) const;
    int count(LogKind kind) const;

private:
    int receiver;
};

} // namespace engine
