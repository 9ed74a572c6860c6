#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/base/Registered.h"
#include "engine/core/Asset.h"

namespace engine {

class AssetKind;
namespace content {
std::vector<Asset*> loaded();
struct Unread;
Unread unread(std::string_view kind, const std::string& name);
} // namespace content

// A source of assets: a folder or an open bundle. It owns the assets that were loaded from it.
//
// An asset's name contains neither the folder of its kind nor the file extension: loadAsset<Texture>("etc/gold") loads
// "pictures/etc/gold.png". The short name "gold" finds this file, too, unless "pictures/gold.png" exists. Exact matches
// win over matches that ignore letter case.
class ContentSource {
public:
    virtual ~ContentSource();

    virtual std::optional<std::string> read(const std::string& path) const = 0; // path: such as "pictures/etc/gold.png"
    virtual std::vector<std::string> paths() const = 0; // sorted
    // Returns a function that does the same as read(path), but on any thread, even after the source is gone, and
    // without reporting errors. Returns null if there is no such file.
    using Reader = std::function<std::optional<std::string>()>;
    virtual Reader reader(const std::string& path) const;

    template <class T> // returns null if the asset is missing or damaged
    Ref<T> load(const std::string& name) {
        return static_cast<T*>(load(T::kind, name));
    }
    Asset* load(std::string_view kind, const std::string& name);
    bool has(std::string_view kind, const std::string& name) const;
    bool has(const std::string& name) const; // an asset of any kind
    // Adds an asset that was made from a file of this source. Does nothing if that file is loaded already.
    void keep(const std::string& path, std::unique_ptr<Asset> asset);

    // Deletes all loaded assets, which makes references to them null, and reads the list of files again.
    void unload();
    // Keeps the loaded assets in memory after the source is gone.
    void leaveLoaded();
    // Deletes the assets that closed sources have left in memory, except those that `keeps` accepts. References to
    // deleted assets become null.
    using Keeps = std::function<bool(const Asset&)>;
    static void deleteLeftovers(const Keeps& keeps = {});
    // Deletes the loaded assets of all sources in use, except those that `keeps` accepts. Deleted assets are read again
    // when they are needed.
    static void deleteLoaded(const Keeps& keeps);

protected:
    // Takes over the assets that a source with the same files has left in memory when it was closed. `digest` is a hash
    // of the files.
    void takeUpFrom(const std::string& digest);

private:
    friend Asset* findAsset(std::string_view kind, const std::string& name);
    friend std::vector<Asset*> content::loaded();
    friend content::Unread content::unread(std::string_view kind, const std::string& name);
    using Assets = std::unordered_map<std::string, std::unique_ptr<Asset>>; // by path; null: could not be read

    static std::vector<std::shared_ptr<Assets>>& leftovers();
    Asset* loadExactly(const AssetKind& kind, const std::string& name);
    Asset* loadAnywhere(const AssetKind& kind, const std::string& name);
    const std::string* fullName(const AssetKind& kind, const std::string& name) const;

    Assets loaded;
    std::shared_ptr<Assets> keptAssets = std::make_shared<Assets>();
    // Asset names by kind and short name: for the file pictures/etc/gold.png, "pictures/gold" leads to "etc/gold".
    mutable std::unordered_map<std::string, std::string> names;
    mutable bool searched = false;
};

// A content folder on disk, for development and tests.
class ContentFolder : public ContentSource {
public:
    explicit ContentFolder(std::string folder) : folder(std::move(folder)) {}
    std::optional<std::string> read(const std::string& path) const override;
    std::vector<std::string> paths() const override;

private:
    std::string folder;
};

// The sources in use. The last one added is searched first.
namespace content {

void add(std::shared_ptr<ContentSource> source);
void remove(const ContentSource& source); // also deletes the source with its assets, unless another shared_ptr holds it
inline void remove(const std::shared_ptr<ContentSource>& source) { remove(*source); }
void addFolder(std::string folder);

std::optional<std::string> read(const std::string& path);
uint32_t changes(); // a number that increases when sources are added or removed, so that caches can notice it

// The source and the name of an asset that is not loaded yet. The source is null if the asset is loaded or missing.
struct Unread {
    std::shared_ptr<ContentSource> source;
    std::string name; // the asset's name with its folders, such as "etc/gold"
};
Unread unread(std::string_view kind, const std::string& name);

// Reads an asset on another thread, if its kind allows it (see AssetKind::Read) and it is not loaded yet:
//
//     content::Ahead knight("model", "Knight");
//     co_await until([&] { return knight.isDone(); }); // loadAsset is now fast, or logs the fault
class Ahead {
public:
    Ahead(std::string_view kind, const std::string& name);
    bool isDone();

private:
    struct Job;
    std::shared_ptr<Job> job; // shared by all Ahead objects of the same asset
};

// For tools: `heard` is called for each requested file, with its path and the path of the file that needs it.
void listen(std::function<void(const std::string& path, const std::string& by)> heard);

} // namespace content

void logMissingAsset(std::string_view kind, const std::string& name);
Asset* findAsset(std::string_view kind, const std::string& name); // null, without logging, if the asset is missing

// Returns null and logs a warning if the asset is missing or damaged.
template <class T>
Ref<T> loadAsset(const std::string& name) {
    auto* asset = static_cast<T*>(findAsset(T::kind, name));
    if (!asset) logMissingAsset(T::kind, name);
    return asset;
}
template <class T>
bool hasAsset(const std::string& name) {
    return findAsset(T::kind, name) != nullptr;
}

// Describes how a kind of asset is loaded. Define one at the end of the source file of the asset's class:
//     const AssetKind textures("texture", "pictures", {".png", ".jpg"},
//         [](std::string name, std::string bytes, const ContentSource&) {
//             return std::make_unique<Texture>(name, bytes); });
class AssetKind : public Registered<AssetKind> {
public:
    // Makes an asset from the content of its file, and can read further files from the source. If a Make throws an
    // exception, the exception is logged, and the asset counts as missing.
    using Make = std::function<std::unique_ptr<Asset>(std::string name, std::string bytes, const ContentSource& from)>;
    AssetKind(const char* name, std::string folder, std::vector<std::string> endings, Make make);
    // For files that take long to read, pass a Read instead of a Make. A Read can run on another thread, so it may use
    // only the bytes. The Finish that it returns makes the asset on the main thread.
    using Finish = std::function<std::unique_ptr<Asset>(std::string name)>;
    using Read = std::function<Finish(const std::string& bytes)>;
    AssetKind(const char* name, std::string folder, std::vector<std::string> endings, Read read);
    std::string nameOf(const std::string& path) const; // empty for files of other kinds

    const char* name; // such as "texture"
    std::string folder;
    std::vector<std::string> endings;
    Make make;
    Read readAside; // null for kinds that are registered with a Make
};

} // namespace engine
