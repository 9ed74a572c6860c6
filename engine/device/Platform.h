#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace engine {

struct PlatformFacts {
    std::string name;        // "Linux"
    std::string language;    // of the system, by its English name: "Korean", "ChineseTraditional"
    std::string model;
    std::string processor;
    std::string graphics;    // empty without graphics
    std::string deviceId;    // stays the same at every start
    std::string deviceIdFault; // why the next start will have another one; mostly empty
    std::string application; // name of the application, as set at its start
    std::string user;        // login name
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

// Facts and services of the machine. World::quit ends the program.
class Platform {
public:
    static PlatformFacts facts();
    static std::string reportId(); // tells devices apart in reports; with the device id others could log in
    static MemoryFigures memory();
    static Battery battery();
    static DisplaySize display();

    static std::string clipboard();
    static void setClipboard(const std::string& text);

    // Opens the player's browser. Only http and https, and only just after the player has pressed something: content
    // that was downloaded must not open pages by itself. Returns false and logs why when it fails.
    static bool openAddress(const std::string& address);
};

// For tests. While it exists, Platform returns its fields and opens no browser.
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
    bool pressed = true; // the player has just pressed something
    std::vector<std::string> opened; // addresses passed to openAddress

private:
    PlatformRecorder* before;
};

} // namespace engine
