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

// Every line passes through the masks, then to the console and to the receivers, in order and on the main
// thread. Lines of other threads wait until the frame loop calls deliverLogFromThreads.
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

// Logs the error that is being handled as kind Exception, after the text that says where it left.
void exception(std::string_view where = {});

using Receiver = std::function<void(const LogEntry&)>;
int addReceiver(Receiver receiver); // answers a number for removeReceiver
void removeReceiver(int number);

// Replaces what a secret stands for: the value of "new_key":"..." in any text that is logged, for example.
void maskValueOf(std::string key);
void maskText(std::string secret); // this very text is never shown
std::string masked(std::string text);

void setConsole(bool on); // lines also go to standard error; on at first
void deliverLogFromThreads();

} // namespace log

// Collects what is logged while it lives. For tests.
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
