#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Error.h"

namespace engine {

class FileError : public Error {
    using Error::Error;
}; // names the file and what the system said

// The player's folders and the files in them. What fails raises a FileError.
class Files {
public:
    // Names the player's folders; once, before anything else. Without a name they lie in a temporary place that is
    // empty after each World::reset and goes when the program ends: that is how tests run.
    static void setApplication(std::string name);
    static const std::string& application();

    static std::string dataFolder();   // what must last
    static std::string cacheFolder();  // may be emptied at any time
    static std::string configFolder(); // what the player has chosen

    static bool exists(const std::string& path); // a file or a folder
    static std::string read(const std::string& path);
    // Replaces the file as a whole: whatever happens, the old or the new one is there. Makes missing folders.
    static void write(const std::string& path, std::string_view bytes);
    static void write(const std::string& path, const std::vector<std::string>& fragments); // one after the other
    static void append(const std::string& path, std::string_view bytes); // makes a missing file
    static bool remove(const std::string& path); // false: there was none
    static std::vector<std::string> list(const std::string& folder); // names of files and folders in it, sorted
};

} // namespace engine
