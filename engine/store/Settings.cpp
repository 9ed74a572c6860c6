#include "engine/store/Settings.h"

#include <chrono>
#include <condition_variable>
#include <map>
#include <mutex>
#include <optional>
#include <thread>
#include <variant>

#include "engine/base/Log.h"
#include "engine/core/World.h"
#include "engine/store/Files.h"
#include "engine/store/Json.h"

namespace engine {
namespace {

using Value = std::variant<int, float, std::string>;
using Values = std::map<std::string, Value, std::less<>>;
constexpr auto pause = std::chrono::milliseconds(100); // delay before writing, to collect several changes

// The content of settings.json.
struct SavedSettings {
    OrderedMap<std::string, int> integers;
    OrderedMap<std::string, float> numbers;
    OrderedMap<std::string, std::string> texts;
};

std::string asText(const Values& values) {
    SavedSettings saved;
    for (auto& [key, value] : values) {
        if (auto* integer = std::get_if<int>(&value)) saved.integers.add(key, *integer);
        else if (auto* number = std::get_if<float>(&value)) saved.numbers.add(key, *number);
        else saved.texts.add(key, std::get<std::string>(value));
    }
    return toJson(saved);
}

Values fromText(const std::string& text) {
    SavedSettings saved;
    fromJson(text, saved);
    Values values;
    values.insert(saved.integers.begin(), saved.integers.end());
    values.insert(saved.numbers.begin(), saved.numbers.end());
    values.insert(saved.texts.begin(), saved.texts.end());
    return values;
}

// The main thread changes settings, and the thread `writer` saves them. The main thread can read `values` without
// `lock`, since no other thread changes them.
class Store {
public:
    ~Store() {
        writer = {};
        save();
    }

    const Value* find(std::string_view key) {
        if (!loaded) load();
        auto at = values.find(key);
        return at == values.end() ? nullptr : &at->second;
    }

    std::vector<std::string> keys(std::string_view beginning) {
        if (!loaded) load();
        std::vector<std::string> found;
        for (auto at = values.lower_bound(beginning); at != values.end() && at->first.starts_with(beginning); ++at)
            found.push_back(at->first);
        return found;
    }

    void change(std::string_view key, std::optional<Value> value) { // null removes the key
        if (!loaded) load();
        {
            std::lock_guard guard(lock);
            apply(key, value, values);
            if (!Settings::areWritten) return;
            changed.insert_or_assign(std::string(key), std::move(value));
            hasNewChange = true;
        }
        wake.notify_one();
        if (writer.joinable()) return;
        // The first call of asText registers the fields of SavedSettings, which only the main thread may do.
        asText({});
        writer = std::jthread([this](std::stop_token stop) { saveChanges(stop); });
    }

    // Another copy of the program may have written other settings meanwhile, so only the changes go into the file.
    void save() {
        std::lock_guard turn(writing);
        Changes changes;
        Values all;
        {
            std::lock_guard guard(lock);
            if (changed.empty()) return;
            changes.swap(changed);
            all = values;
        }
        try {
            Files::update(path, [&](const std::optional<std::string>& content) {
                Values saved = content ? valuesIn(*content).value_or(all) : all;
                for (auto& [key, value] : changes) apply(key, value, saved);
                return asText(saved);
            });
        } catch (const FileError& error) {
            log::error("Cannot save the settings: {0}", error.what());
            std::lock_guard guard(lock);
            changed.merge(changes); // tries again with the next change, or when the program pauses or ends
        }
    }

    void forget() {
        std::scoped_lock both(writing, lock);
        values.clear();
        changed.clear();
        loaded = false;
    }

private:
    using Changes = std::map<std::string, std::optional<Value>, std::less<>>;

    static void apply(std::string_view key, const std::optional<Value>& value, Values& to) {
        if (value) to.insert_or_assign(std::string(key), *value);
        else if (auto at = to.find(key); at != to.end()) to.erase(at);
    }

    // Returns null if the content is damaged, after saving a copy of it in another file.
    std::optional<Values> valuesIn(const std::string& content) const {
        try {
            return fromText(content);
        } catch (const Error& error) {
            const std::string aside = path + ".broken";
            log::error("The settings are damaged and are written anew. The old file is kept as \"{0}\". {1}", aside,
                       error.what());
            Files::write(aside, content);
            return {};
        }
    }

    void load() {
        loaded = true;
        path = Files::configFolder() + "/settings.json";
        try {
            if (!Files::exists(path)) return;
            if (auto saved = valuesIn(Files::read(path))) values = std::move(*saved);
            else Files::remove(path);
        } catch (const FileError& error) {
            log::error("The settings cannot be read: {0}", error.what());
        }
    }

    void saveChanges(std::stop_token stop) {
        for (;;) {
            {
                std::unique_lock guard(lock);
                if (!wake.wait(guard, stop, [this] { return hasNewChange; })) return;
                wake.wait_for(guard, stop, pause, [] { return false; });
                hasNewChange = false;
            }
            save();
        }
    }

    Values values;
    bool loaded = false;
    std::string path;

    std::mutex writing; // held while the file is written; if both mutexes are needed, this one is locked first
    std::mutex lock;
    std::condition_variable_any wake;
    Changes changed; // not yet in the file
    bool hasNewChange = false; // the writer waits until this is true
    std::jthread writer;
};

Store& store() {
    static Store one;
    return one;
}

const bool takesPart = [] {
    World::addTurn(World::Turn::Save, [] { store().save(); });
    World::addReset([] { store().forget(); });
    return true;
}();

RECORD(SavedSettings) { FIELDS(integers, numbers, texts); }

template <class T, class Fallback>
T read(std::string_view key, Fallback fallback) {
    const Value* value = store().find(key);
    const T* content = value ? std::get_if<T>(value) : nullptr;
    return content ? *content : T(fallback);
}

template <class T>
void write(std::string_view key, T value) {
    const Value* old = store().find(key);
    if (old && *old == Value(value)) return;
    store().change(key, Value(std::move(value)));
}

} // namespace

int Settings::integer(std::string_view key, int fallback) { return read<int>(key, fallback); }
float Settings::number(std::string_view key, float fallback) { return read<float>(key, fallback); }
std::string Settings::text(std::string_view key, std::string_view fallback) { return read<std::string>(key, fallback); }
void Settings::setInteger(std::string_view key, int value) { write(key, value); }
void Settings::setNumber(std::string_view key, float value) { write(key, value); }
void Settings::setText(std::string_view key, std::string_view value) { write(key, std::string(value)); }
bool Settings::has(std::string_view key) { return store().find(key); }
std::vector<std::string> Settings::keys(std::string_view beginning) { return store().keys(beginning); }

void Settings::remove(std::string_view key) {
    if (has(key)) store().change(key, {});
}

void Settings::save() { store().save(); }

} // namespace engine
