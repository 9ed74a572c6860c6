#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Error.h"

namespace engine {

class FileError : public Error {
    using Error::Error;
}; // what() contains the path and the reason

// Reads and writes files, and returns the folders for the player's files. Errors are thrown as FileError.
class Files {
public:
    // Sets the application's name, after which the player's folders are named. Call this once at the start. Without a
    // name, as in tests, the folders are temporary: World::reset empties them, and the end of the program removes them.
    static void setApplication(std::string name);
    static const std::string& application();

    static std::string dataFolder(); // for files that must not be lost
    static std::string cacheFolder(); // for files that may be deleted at any time
    static std::string configFolder();

    static bool exists(const std::string& path); // a file or a folder
    static std::string read(const std::string& path);
    // Replaces the file atomically: after a crash either the old or the new content is there. Creates missing folders.
    static void write(const std::string& path, std::string_view bytes);
    static void write(const std::string& path, const std::vector<std::string>& fragments); // joins the fragments
    // Replaces the file by the result of `change`, which gets the present content, or null if there is no file. Other
    // programs that write or update the same file wait meanwhile. If the file cannot be read or the result is null,
    // nothing is written.
    using Change = std::function<std::optional<std::string>(const std::optional<std::string>& content)>;
    static void update(const std::string& path, const Change& change);
    static void append(const std::string& path, std::string_view bytes); // creates the file if needed
    static bool remove(const std::string& path); // returns false when it does not exist
    static bool removeFolder(const std::string& path); // with all that is in it; returns false when there is no folder
    static std::vector<std::string> list(const std::string& folder); // sorted names of files and folders
};

} // namespace engine
