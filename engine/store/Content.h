#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/core/Asset.h"

namespace engine {

class AssetKind;
namespace content {
std::vector<Asset*> loaded(); // all assets that have been loaded and not unloaded
}

// A place that content comes from: a folder, or an opened bundle. It owns what was loaded from it.
//
// Names go without the folder of their kind and without ending: loadAsset<Texture>("etc/gold") looks for
// "pictures/etc/gold.png" and its like. "gold" finds it too, as long as nothing lies at "pictures/gold.png".
// "Gold" finds it as well when no other picture is called so.
class ContentSource {
public:
    virtual ~ContentSource();

    virtual std::optional<std::string> read(const std::string& path) const = 0; // "pictures/etc/gold.png"
    virtual std::vector<std::string> paths() const = 0;                         // sorted

    template <class T> // none when it has none
    Ref<T> load(const std::string& name) {
        return static_cast<T*>(load(T::kind, name));
    }
    Asset* load(std::string_view kind, const std::string& name);
    bool has(std::string_view kind, const std::string& name) const;
    bool has(const std::string& name) const; // of any kind

    // From now on references to what was loaded from here read none, and its files are looked at anew.
    void unload();
    // What was loaded outlives the source, for good.
    void leaveLoaded();
    // Deletes the assets that closed sources have left in memory. References to them read null.
    static void deleteLeftovers();

protected:
    // What a source with the same files has left behind serves this one too.
    void takeUpFrom(const std::string& files);

private:
    friend Asset* findAsset(std::string_view kind, const std::string& name);
    friend std::vector<Asset*> content::loaded();
    using Assets = std::unordered_map<std::string, std::unique_ptr<Asset>>; // by path; none: broken

    static std::vector<std::shared_ptr<Assets>>& leftovers();
    Asset* loadExactly(const AssetKind& kind, const std::string& name);
    Asset* loadAnywhere(const AssetKind& kind, const std::string& name);
    const std::string* fullName(const AssetKind& kind, const std::string& name) const;

    Assets loaded;
    std::shared_ptr<Assets> left = std::make_shared<Assets>();
    mutable std::unordered_map<std::string, std::string> names; // full ones, by folder and either name
    mutable bool searched = false;
};

// A folder with the same layout as a bundle: for work on content, and for tests.
class ContentFolder : public ContentSource {
public:
    explicit ContentFolder(std::string folder) : folder(std::move(folder)) {}
    std::optional<std::string> read(const std::string& path) const override;
    std::vector<std::string> paths() const override;

private:
    std::string folder;
};

// The sources in use. The one that was added last is asked first.
namespace content {

void add(std::shared_ptr<ContentSource> source);
void remove(const ContentSource& source); // its assets go with its last holder
inline void remove(const std::shared_ptr<ContentSource>& source) { remove(*source); }
void addFolder(std::string folder);

std::optional<std::string> read(const std::string& path);
uint32_t changes(); // grows when sources come and go

// For tools: told which file was asked for, and by which one while that was being read.
void listen(std::function<void(const std::string& path, const std::string& by)> heard);

} // namespace content

void logMissingAsset(std::string_view kind, const std::string& name);
Asset* findAsset(std::string_view kind, const std::string& name); // none without a word when it is missing

// None, and a line in the log, when it is missing or broken.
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

// How a kind of asset is made. Registered once, at the end of its source:
//     const AssetKind textures("texture", "pictures", {".png", ".jpg"},
//         [](std::string name, std::string bytes, const ContentSource&) { return
//         std::make_unique<Texture>(name, bytes); });
class AssetKind {
public:
    // What it raises is logged, and the asset counts as missing. More of it may be read from the source.
    using Make = std::function<std::unique_ptr<Asset>(std::string name, std::string bytes, const ContentSource& from)>;
    AssetKind(const char* kind, std::string folder, std::vector<std::string> endings, Make make);
    static const AssetKind* find(std::string_view kind);
    static const std::vector<const AssetKind*>& all();
    std::string nameOf(const std::string& path) const; // empty: no file of this kind

    const char* kind;
    std::string folder;
    std::vector<std::string> endings;
    Make make;
};

} // namespace engine
