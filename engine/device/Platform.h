#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace engine {

struct PlatformFacts {
    std::string name;          // for example "Linux"
    std::string language;      // the system's language, for example "Korean" or "ChineseTraditional"
    std::string model;
    std::string processor;
    std::string graphics;      // name of the graphics card; empty without graphics
    std::string deviceId;      // stays the same at every start
    std::string deviceIdFault; // why deviceId could not be stored and will change at the next start; usually empty
    std::string application;   // the name set by Files::setApplication
    std::string user;          // login name
};

struct MemoryFigures { // in bytes; 0 if unknown
    int64_t available = 0;
    int64_t total = 0;
    int64_t threshold = 0; // available memory below this counts as low
    bool low = false;
};

struct Battery {
    float level = 0; // 0..1; 0 without a battery
    bool charging = false;
};

struct DisplaySize { // in pixels
    int width = 0, height = 0;
};

class Platform {
public:
    static PlatformFacts facts();
    // Identifies the device in reports. Reports must not contain deviceId, which is enough to log in as the player.
    static std::string reportId();
    static MemoryFigures memory();
    static Battery battery();
    static DisplaySize display();

    static std::string clipboard();
    static void setClipboard(const std::string& text);

    // Opens an http or https address in the player's browser. This works only just after the player has pressed
    // something: downloaded content must not open pages by itself. Returns false and logs the reason if it fails.
    static bool openAddress(const std::string& address);
};

// For tests. While an object of this class exists, Platform returns its fields and opens no browser.
class PlatformRecorder {
public:
    PlatformRecorder();
    PlatformRecorder(const PlatformRecorder&) = delete;
    ~PlatformRecorder();

    PlatformFacts facts{"Linux", "English", "Model", "Processor", "Graphics", "device-1", "", "application", "user"};
    MemoryFigures memory{int64_t(2) << 30, int64_t(8) << 30, int64_t(1) << 28};
    Battery battery{0.5f};
    DisplaySize display{1920, 1080};
    std::string clipboard;
    bool pressed = true; // whether the player has just pressed something, as openAddress requires
    std::vector<std::string> opened; // addresses passed to openAddress

private:
    PlatformRecorder* previous;
};

} // namespace engine
