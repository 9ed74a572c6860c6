#include "engine/device/Platform.h"

#include <SDL2/SDL.h>
#include <pwd.h>
#include <sys/utsname.h>
#include <unistd.h>

#include <algorithm>
#include <cctype>
#include <cstdio>
#include <cstdlib>
#include <optional>
#include <random>
#include <utility>

#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/core/World.h"
#include "engine/draw/Graphics.h"
#include "engine/input/Input.h"
#include "engine/store/Files.h"

namespace engine {
namespace {

PlatformRecorder* recorder = nullptr;

std::string firstLine(const char* path) {
    try {
        return std::string(trimmed(split(Files::read(path), '\n')[0]));
    } catch (const FileError&) {
        return {};
    }
}

// Reads a value from a system file with lines of the form "name : value".
std::string systemValue(const char* path, std::string_view name) {
    try {
        for (const std::string& line : split(Files::read(path), '\n'))
            if (size_t colon = line.find(':'); colon != std::string::npos && trimmed(line.substr(0, colon)) == name)
                return std::string(trimmed(line.substr(colon + 1)));
    } catch (const FileError&) {}
    return {};
}

std::string language() {
    std::string locale; // for example "ko_KR.UTF-8"
    for (const char* variable : {"LC_ALL", "LC_MESSAGES", "LANG"})
        if (const char* value = std::getenv(variable); value && locale.empty()) locale = value;
    if (locale.starts_with("zh"))
        return locale.starts_with("zh_TW") || locale.starts_with("zh_HK") ? "ChineseTraditional" : "ChineseSimplified";
    static constexpr struct {
        std::string_view code, name;
    } names[] = {
        {"af", "Afrikaans"}, {"ar", "Arabic"},    {"be", "Belarusian"}, {"bg", "Bulgarian"},  {"ca", "Catalan"},
        {"cs", "Czech"},     {"da", "Danish"},    {"de", "German"},     {"el", "Greek"},      {"es", "Spanish"},
        {"et", "Estonian"},  {"eu", "Basque"},    {"fi", "Finnish"},    {"fo", "Faroese"},    {"fr", "French"},
        {"he", "Hebrew"},    {"hu", "Hungarian"}, {"id", "Indonesian"}, {"is", "Icelandic"},  {"it", "Italian"},
        {"ja", "Japanese"},  {"ko", "Korean"},    {"lt", "Lithuanian"}, {"lv", "Latvian"},    {"nb", "Norwegian"},
        {"nl", "Dutch"},     {"nn", "Norwegian"}, {"pl", "Polish"},     {"pt", "Portuguese"}, {"ro", "Romanian"},
        {"ru", "Russian"},   {"sk", "Slovak"},    {"sl", "Slovenian"},  {"sr", "Serbian"},    {"sv", "Swedish"},
        {"th", "Thai"},      {"tr", "Turkish"},   {"uk", "Ukrainian"},  {"vi", "Vietnamese"},
    };
    for (auto& [code, name] : names)
        if (locale.substr(0, locale.find_first_of("_.@")) == code) return std::string(name);
    return "English";
}

std::string randomId() {
    std::random_device source;
    std::string id;
    for (int i = 0; i < 16; i++) {
        char digits[3];
        std::snprintf(digits, sizeof(digits), "%02x", source() & 0xff);
        id += digits;
    }
    return id;
}

struct DeviceId {
    std::string id;
    std::string fault; // why the id could not be stored and will change at the next start; usually empty
};

std::optional<std::string> idIn(const std::string& content) {
    const std::string line(trimmed(content));
    const bool isId = line.size() == 32 && std::ranges::all_of(line, [](unsigned char c) { return std::isxdigit(c); });
    return isId ? std::optional(line) : std::nullopt;
}

// Returns the random id that the first start has stored in the file "device". Players without an account log in with
// this id alone: others must not be able to guess it, and a player who loses it loses his progress. So the content of a
// damaged file, which may still show the id, is kept in another file.
DeviceId deviceId() {
    const std::string path = Files::dataFolder() + "/device";
    static const std::string fresh = randomId();
    DeviceId device{fresh, {}};
    try {
        if (Files::exists(path))
            if (const auto known = idIn(Files::read(path))) return {*known, {}};
        Files::update(path, [&](const std::optional<std::string>& content) -> std::optional<std::string> {
            if (!content) return fresh + "\n";
            if (const auto known = idIn(*content)) { // another running copy of the program has stored an id first
                device.id = *known;
                return {};
            }
            std::string aside = path + ".broken";
            for (int i = 2; Files::exists(aside); i++) aside = format("{0}.broken{1}", path, i);
            Files::write(aside, *content);
            log::error("The device id is damaged. A new one is made, and the old file is kept as \"{0}\".", aside);
            return fresh + "\n";
        });
    } catch (const FileError& error) {
        device.fault = error.what();
        static std::string logged;
        if (std::exchange(logged, device.fault) != device.fault)
            log::error("The device id cannot be read or stored, so this start uses a new one: {0}", device.fault);
    }
    return device;
}

int64_t kibibytes(const std::string& text) { return tryInt64(text.substr(0, text.find(' '))).value_or(0) * 1024; }

utsname systemNames() {
    utsname names{};
    uname(&names);
    return names;
}

std::string machineModel() {
    std::string model = firstLine("/sys/devices/virtual/dmi/id/product_name");
    return model.empty() ? firstLine("/sys/firmware/devicetree/base/model") : model;
}

std::string machineProcessor() {
    std::string processor = systemValue("/proc/cpuinfo", "model name");
    return processor.empty() ? systemNames().machine : processor;
}

std::string userName() {
    const passwd* user = getpwuid(getuid());
    return user ? user->pw_name : "player"; // containers can run programs as a user without a name
}

} // namespace

PlatformFacts Platform::facts() {
    if (recorder) return recorder->facts;
    static const std::string name = systemNames().sysname, model = machineModel(), processor = machineProcessor();
    auto [id, fault] = deviceId();
    return {name, language(), model, processor, Graphics::cardName(), id, fault, Files::application(), userName()};
}

std::string Platform::reportId() { return md5("report of " + facts().deviceId); }

MemoryFigures Platform::memory() {
    if (recorder) return recorder->memory;
    MemoryFigures figures;
    figures.available = kibibytes(systemValue("/proc/meminfo", "MemAvailable"));
    figures.total = kibibytes(systemValue("/proc/meminfo", "MemTotal"));
    figures.threshold = kibibytes(firstLine("/proc/sys/vm/min_free_kbytes"));
    figures.low = figures.available < figures.threshold;
    return figures;
}

Battery Platform::battery() {
    if (recorder) return recorder->battery;
    int percent = 0;
    SDL_PowerState state = SDL_GetPowerInfo(nullptr, &percent);
    bool charging = state == SDL_POWERSTATE_CHARGING || state == SDL_POWERSTATE_CHARGED;
    return {static_cast<float>(std::max(percent, 0)) / 100, charging};
}

DisplaySize Platform::display() {
    if (recorder) return recorder->display;
    Graphics::Resolution largest = Graphics::resolutions().back();
    return {largest.width, largest.height};
}

// The clipboard while the program has no window: the system's clipboard needs one.
static std::string ownClipboard;

std::string Platform::clipboard() {
    if (recorder) return recorder->clipboard;
    if (!SDL_WasInit(SDL_INIT_VIDEO)) return ownClipboard;
    char* text = SDL_GetClipboardText();
    std::string copy = text ? text : "";
    SDL_free(text);
    return copy;
}

void Platform::setClipboard(const std::string& text) {
    if (recorder) recorder->clipboard = text;
    else if (!SDL_WasInit(SDL_INIT_VIDEO)) ownClipboard = text;
    else if (SDL_SetClipboardText(text.c_str()) != 0)
        log::warning("Cannot write to the clipboard: {0}", SDL_GetError());
}

// Real time of the player's last key press, click or touch. openAddress resets it, so a press opens at most one page.
static double lastPress = -1000;

static const bool notesPresses = [] {
    Input::addReader([] {
        bool pressed = !Input::strokes().empty() || std::ranges::any_of(Input::touches(), [](const Touch& touch) {
            return touch.phase == TouchPhase::Began || touch.phase == TouchPhase::Ended;
        });
        if (pressed) lastPress = realTime();
    });
    World::addReset([] { lastPress = -1000; });
    return true;
}();

bool Platform::openAddress(const std::string& address) {
    std::string scheme = lower(address.substr(0, address.find(':') + 1));
    if (scheme != "http:" && scheme != "https:") {
        log::warning("Refused to open \"{0}\": only http and https addresses are allowed", address);
        return false;
    }
    // Maximum age of the player's last press, in seconds. The game sometimes loads something before it opens a page.
    constexpr double maxDelay = 5;
    const bool pressed = recorder ? recorder->pressed : realTime() - std::exchange(lastPress, -maxDelay) < maxDelay;
    if (!pressed) {
        log::warning("\"{0}\" is not opened: the player has pressed nothing", address);
        return false;
    }
    if (recorder) {
        recorder->opened.push_back(address);
        return true;
    }
    if (SDL_OpenURL(address.c_str()) == 0) return true; // without a shell, so an address cannot run commands
    log::warning("Cannot open \"{0}\" in a browser: {1}", address, SDL_GetError());
    return false;
}

PlatformRecorder::PlatformRecorder() : previous(recorder) { recorder = this; }
PlatformRecorder::~PlatformRecorder() { recorder = previous; }

} // namespace engine
