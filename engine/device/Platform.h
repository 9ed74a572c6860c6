#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace engine {

struct PlatformFacts {
    std::string name;        // "Linux"
    std::string language;    // of the system, in English: "Korean", "ChineseTraditional"
    std::string model;
    std::string processor;
    std::string graphics;    // empty without graphics
    std::string deviceId;    // the same at every start
    std::string application; // as named at the start
    std::string user;        // who runs the program, as the system calls him
};

struct MemoryFigures { // in bytes; 0 when unknown
    int64_t available = 0;
    int64_t total = 0;
    int64_t threshold = 0; // below it memory is low
    bool low = false;
};

struct Battery {
    float level = 0; // 0 to 1; 0 when there is none
    bool charging = false;
};

struct DisplaySize { // real pixels
    int width = 0, height = 0;
};

// The machine that the program runs on. To end the program, call World::quit.
class Platform {
public:
    static PlatformFacts facts();
    static MemoryFigures memory();
    static Battery battery();
    static DisplaySize display();

    static std::string clipboard();
    static void setClipboard(const std::string& text);

    // In the player's browser; only http and https. False, with a log line, when it is refused or there is none.
    static bool openAddress(const std::string& address);
};

// Takes the machine's place while it lives, for tests: answers with its fields and keeps what was asked of it.
class PlatformRecorder {
public:
    PlatformRecorder();
    PlatformRecorder(const PlatformRecorder&) = delete;
    ~PlatformRecorder();

    PlatformFacts facts{"Linux", "English", "Model", "Processor", "Graphics", "device-1", "application", "user"};
    MemoryFigures memory{int64_t(2) << 30, int64_t(8) << 30, int64_t(1) << 28};
    Battery battery{0.5f};
    DisplaySize display{1920, 1080};
    std::string clipboard;
    std::vector<std::string> opened; // addresses that would have reached the browser

private:
    PlatformRecorder* before;
};

} // namespace engine
