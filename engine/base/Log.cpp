#include "engine/base/Log.h"

#include <algorithm>
#include <cstdio>
#include <deque>
#include <filesystem>
#include <memory>
#include <mutex>

#include "engine/base/Error.h"
#include "engine/base/MainThread.h"
#include "engine/base/Text.h"

namespace engine {
namespace log {

namespace {

struct AddedReceiver {
    int number;
    Receiver call;
    bool removed = false;
};

struct Waiting {
    LogEntry entry;
    std::vector<int> excluded; // receivers that do not get this entry, because they wrote or caused it
};

struct State {
    // Only the main thread uses these members.
    std::vector<std::shared_ptr<AddedReceiver>> receivers;
    int lastNumber = 0;
    std::deque<Waiting> waiting;
    // A receiver that writes to the log must not get its own entry, or it could write forever. So while a receiver
    // runs, its number is in this list.
    std::vector<int> excludedNow;
    bool delivering = false;
    bool console = true;
    std::FILE* file = nullptr;
    size_t room = 0; // bytes that may still be written to the file

    // Any thread can use these members while it holds the mutex.
    std::mutex lock;
    std::vector<LogEntry> fromThreads;
    std::vector<std::string> maskedKeys;
    std::vector<std::string> maskedTexts; // the longest first, as one secret can contain another
};

// Never destroyed, because destructors after main may still log.
State& state() {
    static State& only = *new State;
    return only;
}

void print(const LogEntry& entry) {
    static constexpr const char* names[] = {"Error: ", "Assert: ", "Warning: ", "", "Exception: "};
    std::string line = names[static_cast<int>(entry.kind)] + entry.message + "\n";
    if (!entry.stackTrace.empty()) line += entry.stackTrace + "\n";
    State& all = state();
    if (all.file && line.size() <= all.room) { // a limit, since an error in every frame could fill the disk
        std::fwrite(line.data(), 1, line.size(), all.file);
        std::fflush(all.file); // at once, because the last lines before a crash matter most
        all.room -= line.size();
    }
    const bool isQuiet = all.file && (entry.kind == LogKind::Warning || entry.kind == LogKind::Log);
    if (all.console && !isQuiet) std::fwrite(line.data(), 1, line.size(), stderr);
}

void deliver(LogEntry entry) {
    State& all = state();
    entry.message = masked(std::move(entry.message));
    if (all.console || all.file) print(entry);
    all.waiting.push_back({std::move(entry), all.excludedNow});
    // If a receiver has written this entry, the outer call of deliver() will deliver it.
    if (all.delivering) return;
    all.delivering = true;
    while (!all.waiting.empty()) {
        Waiting next = std::move(all.waiting.front());
        all.waiting.pop_front();
        auto receivers = all.receivers; // a copy, since a receiver may add or remove receivers
        for (auto& receiver : receivers) {
            if (receiver->removed || std::ranges::count(next.excluded, receiver->number)) continue;
            all.excludedNow = next.excluded;
            all.excludedNow.push_back(receiver->number);
            try {
                receiver->call(next.entry);
            } catch (...) {
                exception("A receiver of the log failed");
            }
        }
    }
    all.excludedNow.clear();
    all.delivering = false;
}

bool isWordCharacter(char c) {
    return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') || c == '_';
}

// Returns the end of the quoted value that begins at `from`. `backslashes` is the number of backslashes before the
// opening quote: 0 in plain JSON, 1 if the JSON is itself in a JSON text.
size_t endOfQuoted(std::string_view text, size_t from, char quote, size_t backslashes) {
    size_t run = 0;
    for (size_t i = from; i < text.size(); i++) {
        if (text[i] == '\\') {
            run++;
            continue;
        }
        // In plain JSON, a quote closes the value after 0, 2, 4... backslashes; in JSON within a JSON text, after 1, 5,
        // 9... A quote with fewer than `backslashes` ends the surrounding text.
        bool closes = run < backslashes || (run - backslashes) % (2 * (backslashes + 1)) == 0;
        if (text[i] == quote && closes) return i - std::min(run, backslashes);
        run = 0;
    }
    return text.size(); // without a closing quote, the value goes on to the end of the text
}

void maskValues(std::string& text, const std::string& key) {
    for (size_t at = text.find(key); at != std::string::npos; at = text.find(key, at)) {
        bool partOfWord = at > 0 && isWordCharacter(text[at - 1]);
        at += key.size();
        if (partOfWord || (at < text.size() && isWordCharacter(text[at]))) continue;
        size_t separator = text.find_first_not_of("\\\"' \t", at);
        if (separator == std::string::npos || (text[separator] != ':' && text[separator] != '=')) continue;
        size_t value = std::min(text.find_first_not_of(" \t", separator + 1), text.size());
        size_t quote = std::min(text.find_first_not_of('\\', value), text.size());
        size_t end;
        if (quote < text.size() && (text[quote] == '"' || text[quote] == '\'')) {
            end = endOfQuoted(text, quote + 1, text[quote], quote - value);
            value = quote + 1;
        } else {
            end = std::min(text.find_first_of(" \t\r\n,;&}])\"'<", value), text.size());
        }
        text.replace(value, end - value, "***");
        at = value + 3;
    }
}

} // namespace

void write(LogKind kind, std::string message) {
    LogEntry entry{std::move(message), {}, kind};
    if (isMainThread()) return deliver(std::move(entry));
    std::lock_guard guard(state().lock);
    state().fromThreads.push_back(std::move(entry));
}

void exception(std::string_view where) {
    std::string text(where);
    if (!text.empty()) text += ": ";
    write(LogKind::Exception, text + describeCurrentError());
}

int addReceiver(Receiver receiver) {
    State& all = state();
    all.receivers.push_back(std::make_shared<AddedReceiver>(AddedReceiver{++all.lastNumber, std::move(receiver)}));
    return all.lastNumber;
}

void removeReceiver(int number) {
    std::erase_if(state().receivers, [&](auto& receiver) {
        if (receiver->number != number) return false;
        receiver->removed = true;
        return true;
    });
}

void maskValueOf(std::string key) {
    std::lock_guard guard(state().lock);
    auto& keys = state().maskedKeys;
    if (!key.empty() && std::ranges::count(keys, key) == 0) keys.push_back(std::move(key));
}

void maskText(std::string secret) {
    std::lock_guard guard(state().lock);
    auto& texts = state().maskedTexts;
    constexpr size_t shortest = 6; // shorter secrets are not masked, because ordinary words can contain them
    if (secret.size() < shortest || std::ranges::count(texts, secret)) return;
    texts.push_back(std::move(secret));
    std::ranges::stable_sort(texts, [](auto& a, auto& b) { return a.size() > b.size(); });
}

std::string masked(std::string text) {
    std::lock_guard guard(state().lock);
    for (auto& secret : state().maskedTexts)
        if (text.find(secret) != std::string::npos) text = replaced(text, secret, "***");
    for (auto& key : state().maskedKeys) maskValues(text, key);
    return text;
}

void setConsole(bool on) { state().console = on; }

void setFile(const std::string& path) {
    State& all = state();
    if (all.file) std::fclose(all.file);
    std::error_code ignored;
    std::filesystem::create_directories(std::filesystem::path(path).parent_path(), ignored);
    if (!path.empty()) std::filesystem::rename(path, path + ".old", ignored);
    all.file = path.empty() ? nullptr : std::fopen(path.c_str(), "w");
    all.room = 50'000'000;
}

void deliverLogFromThreads() {
    std::vector<LogEntry> entries;
    {
        std::lock_guard guard(state().lock);
        entries.swap(state().fromThreads);
    }
    for (auto& entry : entries) deliver(std::move(entry));
}

} // namespace log

LogCapture::LogCapture() : receiver(log::addReceiver([this](const LogEntry& entry) { entries.push_back(entry); })) {}
LogCapture::~LogCapture() { log::removeReceiver(receiver); }

bool LogCapture::contains(std::string_view part) const {
    return std::ranges::any_of(entries, [&](auto& entry) { return entry.message.find(part) != std::string::npos; });
}

int LogCapture::count(LogKind kind) const {
    return static_cast<int>(std::ranges::count(entries, kind, &LogEntry::kind));
}

} // namespace engine
