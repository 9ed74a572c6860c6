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
    std::string stackTrace; // not filled at present
    LogKind kind = LogKind::Log;
};

// Entries go to the log file and standard error (see setFile) and to the receivers, all on the main thread. Entries of
// other threads wait until the main loop calls deliverLogFromThreads.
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

// Logs the exception that the surrounding catch block handles. `where` names its origin, for example "onFrame".
void exception(std::string_view where = {});

using Receiver = std::function<void(const LogEntry&)>;
int addReceiver(Receiver receiver); // returns a number for removeReceiver
void removeReceiver(int number);

// Hides the values of a key in all entries: for the key "new_key", "new_key":"abc" becomes "new_key":"***".
void maskValueOf(std::string key);
void maskText(std::string secret); // replaces this text by "***" in all entries, if it has at least 6 bytes
std::string masked(std::string text);

void setConsole(bool on); // turns output to standard error on or off; on by default
// Writes all further lines to this file, and only errors, asserts and exceptions to standard error. An earlier file is
// kept as `path`.old. If the path is empty or cannot be opened, all lines go to standard error.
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
