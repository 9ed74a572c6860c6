/*
 * Reads and writes files with POSIX calls and works out the folders for data, cache and
 * configuration. Whole files are written through `replace`, which locks and fills a ".new" file
 * beside the target and renames it over the target. Only writers that go through `replace` wait
 * for each other; `append` and `remove` take no lock. While no application name is set, the
 * folders come from `temporary`, and `sync` does nothing.
 */
#include "engine/store/Files.h"

#include <fcntl.h>
#include <pwd.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <cstdlib>
#include <filesystem>
#include <system_error>

#include "engine/base/Format.h"
#include "engine/core/World.h"

namespace engine {
namespace {

// The default argument reads errno at the place of the call, so nothing that could change errno
// may come between the failed call and this one.
[[noreturn]] void fail(const char* what, const std::string& path, int error = errno) {
    throw FileError(format("Cannot {0} \"{1}\": {2}", what, path, std::generic_category().message(error)));
}

// ---- Folders ----

// The temporary folders of a program that has not called setApplication, such as a test.
class Temporary {
public:
    ~Temporary() {
        // Errors are ignored, because a destructor must not throw.
        std::error_code ignored;
        if (!root.empty()) std::filesystem::remove_all(root, ignored);
    }
    std::string folder(const char* kind) {
        if (root.empty()) {
            std::string made = std::filesystem::temp_directory_path() / "player-XXXXXX";
            // mkdtemp replaces the X characters in place, so `made` then holds the real name.
            if (!mkdtemp(made.data())) fail("make", made);
            root = made;
        }
        return format("{0}/{1}/{2}", root, generation, kind);
    }
    // Deletes nothing: later paths only get a new number, such as "1/cache" after "0/cache". The
    // old files go with `root` at the end.
    void renew() { generation++; }

private:
    std::string root;
    int generation = 0;
};

std::string applicationName;
Temporary temporary;
// Exists only for its initializer, which registers the reset before main starts.
const bool renews = (World::addReset([] { temporary.renew(); }), true);

std::string home() {
    if (const char* set = std::getenv("HOME"); set && *set == '/') return set;
    const passwd* user = getpwuid(getuid());
    return user && user->pw_dir ? user->pw_dir : "/";
}

// With the application "chess", HOME set to "/home/me" and no XDG_CACHE_HOME, the cache folder is
// "/home/me/.cache/chess".
std::string folder(const char* kind, const char* variable, const char* below) {
    if (applicationName.empty()) return temporary.folder(kind);
    const char* set = std::getenv(variable);
    bool counts = set && *set == '/'; // the XDG standard ignores relative paths
    return (counts ? std::string(set) : home() + below) + "/" + applicationName;
}

void makeFolder(const std::string& path) {
    if (path.empty() || mkdir(path.c_str(), 0700) == 0 || errno == EEXIST) return;
    if (errno != ENOENT) fail("make", path);
    // Only a missing parent leads here. If just "/a" exists, "/a/b/c" fails first, then "/a/b" is
    // made, then "/a/b/c". Another process may make the same folder meanwhile, so the next line
    // accepts EEXIST too.
    makeFolder(path.substr(0, path.find_last_of('/')));
    if (mkdir(path.c_str(), 0700) != 0 && errno != EEXIST) fail("make", path);
}

std::string folderOf(const std::string& path) {
    size_t slash = path.find_last_of('/');
    // "name" gives ".", "/name" gives "/" and "/a/name" gives "/a".
    return slash == std::string::npos ? "." : path.substr(0, std::max<size_t>(slash, 1));
}

// ---- One open file ----

class File {
public:
    File(const std::string& path, int flags, const char* what) : path(path), what(what) {
        descriptor = open(path.c_str(), flags | O_CLOEXEC, 0666);
        if (descriptor < 0) fail(what, path);
    }
    File(const File&) = delete;
    ~File() { close(descriptor); }

    void write(std::string_view bytes) {
        // The system may take only a part of the bytes, or a signal may interrupt the call; the
        // loop goes on with the rest.
        while (!bytes.empty()) {
            ssize_t written = ::write(descriptor, bytes.data(), bytes.size());
            if (written > 0) bytes.remove_prefix(static_cast<size_t>(written));
            else if (errno != EINTR) fail(what, path);
        }
    }
    std::string read() {
        struct stat facts;
        if (fstat(descriptor, &facts) != 0) fail(what, path);
        auto expected = static_cast<size_t>(std::max<off_t>(facts.st_size, 4095)); // files in /proc report the size 0
        std::string bytes(expected + 1, '\0'); // one byte more, because a full buffer would be doubled below
        for (size_t size = 0;;) {
            ssize_t got = ::read(descriptor, bytes.data() + size, bytes.size() - size);
            if (got < 0 && errno == EINTR) continue;
            if (got < 0) fail(what, path);
            size += static_cast<size_t>(got);
            if (got == 0) {
                bytes.resize(size);
                return bytes;
            }
            // The buffer must have room before each read, because reading into no space also
            // returns 0 and would look like the end of the file.
            if (size == bytes.size()) bytes.resize(size * 2);
        }
    }
    void sync() { // waits until the file is on the disk; not needed for the temporary files of tests
        if (!applicationName.empty() && fsync(descriptor) != 0) fail(what, path);
    }

    int descriptor;

private:
    // Only a reference: the caller's string has to outlive this object.
    const std::string& path;
    const char* what;
};

// Locks an opened file: waits until other threads and processes have finished writing it. If they have renamed or
// deleted it by then, returns false.
bool takeTurn(const File& next, const std::string& path) {
    while (flock(next.descriptor, LOCK_EX) != 0)
        if (errno != EINTR) return true; // goes on without a lock, as the file system has none
    struct stat ours, there;
    // The lock belongs to the opened file and not to its path. If the previous writer has renamed
    // that file, the path now leads nowhere or to another file, and the lock protects nothing.
    return fstat(next.descriptor, &ours) == 0 && stat(path.c_str(), &there) == 0 && ours.st_ino == there.st_ino;
}

// Lets `fill` write a new file, which then replaces the one at this path. Other writers wait meanwhile. Nothing changes
// if `fill` returns false.
template <class Fill>
void replace(const std::string& path, Fill fill) {
    makeFolder(folderOf(path));
    std::string newPath = path + ".new";
    for (;;) {
        // Opened without O_TRUNC, as the lock is not held yet and another writer may be filling
        // this file. It is emptied below, after takeTurn.
        File next(newPath, O_WRONLY | O_CREAT, "write");
        if (!takeTurn(next, newPath)) continue; // another writer has renamed this file meanwhile
        try {
            if (ftruncate(next.descriptor, 0) != 0) fail("write", newPath);
            if (!fill(next)) {
                unlink(newPath.c_str());
                return;
            }
            // Must come before the rename; otherwise a crash could leave the final name with
            // incomplete content.
            next.sync();
            if (rename(newPath.c_str(), path.c_str()) != 0) fail("replace", path);
        } catch (...) {
            unlink(newPath.c_str());
            throw;
        }
        break;
    }
    // Makes the rename itself last through a crash. If this fails, an exception is thrown although
    // the new content is already in place.
    File(folderOf(path), O_RDONLY | O_DIRECTORY, "write").sync();
}

} // namespace

void Files::setApplication(std::string name) { applicationName = std::move(name); }
const std::string& Files::application() { return applicationName; }
std::string Files::dataFolder() { return folder("data", "XDG_DATA_HOME", "/.local/share"); }
std::string Files::cacheFolder() { return folder("cache", "XDG_CACHE_HOME", "/.cache"); }
std::string Files::configFolder() { return folder("config", "XDG_CONFIG_HOME", "/.config"); }

bool Files::exists(const std::string& path) { return access(path.c_str(), F_OK) == 0; }
std::string Files::read(const std::string& path) { return File(path, O_RDONLY, "read").read(); }
void Files::write(const std::string& path, std::string_view bytes) {
    replace(path, [&](File& next) { return next.write(bytes), true; });
}
void Files::write(const std::string& path, const std::vector<std::string>& fragments) {
    replace(path, [&](File& next) {
        for (const std::string& fragment : fragments) next.write(fragment);
        return true;
    });
}
void Files::update(const std::string& path, const Change& change) {
    replace(path, [&](File& next) {
        // Runs while the lock is held, so no other update can come between reading and replacing.
        // `change` must not write or update the same path, as it would wait for this very lock.
        const std::optional<std::string> after = change(exists(path) ? std::optional(read(path)) : std::nullopt);
        if (after) next.write(*after);
        return after.has_value();
    });
}

void Files::append(const std::string& path, std::string_view bytes) {
    makeFolder(folderOf(path));
    // O_APPEND puts each write at the present end of the file, even if others append too.
    File(path, O_WRONLY | O_CREAT | O_APPEND, "write").write(bytes);
}

bool Files::remove(const std::string& path) {
    if (::remove(path.c_str()) == 0) return true;
    if (errno != ENOENT) fail("remove", path);
    return false;
}

bool Files::removeFolder(const std::string& path) {
    std::error_code error;
    // symlink_status does not follow links, so a link to a folder returns false and the folder
    // behind it stays.
    if (!std::filesystem::is_directory(std::filesystem::symlink_status(path, error))) return false;
    std::filesystem::remove_all(path, error);
    if (error) fail("remove", path, error.value());
    return true;
}

std::vector<std::string> Files::list(const std::string& folder) {
    std::vector<std::string> names;
    std::error_code error;
    std::filesystem::directory_iterator at(folder, error), end;
    // After an error `increment` sets the iterator to the end, and the next line reports it. A
    // missing folder gives an empty list.
    for (; !error && at != end; at.increment(error)) names.push_back(at->path().filename());
    if (error && error != std::errc::no_such_file_or_directory) fail("list", folder, error.value());
    std::sort(names.begin(), names.end());
    return names;
}

} // namespace engine
