#pragma once

#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "engine/base/OrderedMap.h"
#include "engine/store/Content.h"

namespace engine {

// A zip archive with the same layout as a content folder. While it is open, loadAsset finds its assets, too.
//
//     Ref<Bundle> heroes = Bundle::open(file);
//     with(heroes, [&](Bundle& bundle) { harpy = bundle.load<Template>("Harpy"); });
//     heroes->close(Bundle::Taken::Stays);      // heroes is null from here on, harpy stays loaded
class Bundle final : public Tracked, public ContentSource {
public:
    ~Bundle() override;

    // If the file is missing or damaged, logs an error and returns null. If it is open already, returns that bundle.
    static Ref<Bundle> open(const std::string& file);
    static Ref<Bundle> openBytes(const std::string& name, std::string bytes);

    // What close() does with the assets that were loaded from the bundle. Stays: they stay in memory until
    // ContentSource::deleteLeftovers. Goes: they are deleted, and references to them become null.
    enum class Taken { Stays, Goes };
    void close(Taken taken);

    const std::string& name() const { return name_; } // the path of the file, or the name passed to openBytes
    bool isBroken() const { return broken_; } // a file in it could not be read
    std::optional<std::string> read(const std::string& path) const override;
    Reader reader(const std::string& path) const override; // the file is unpacked when the Reader is called
    std::vector<std::string> paths() const override { return paths_; }

private:
    struct Archive;
    static Ref<Bundle> enter(std::unique_ptr<Archive> archive, const std::string& name);
    Bundle(std::string name, std::unique_ptr<Archive> archive);

    std::string name_;
    std::unique_ptr<Archive> archive;
    std::vector<std::string> paths_;
    mutable bool broken_ = false;
};

// Packs files given as pairs of path and content. The result depends only on the files, not on the time.
std::string packBundle(const std::vector<std::pair<std::string, std::string>>& files);

// The dependencies and templates of all bundles in a package.
struct BundleManifest {
    OrderedMap<std::string, std::vector<std::string>> needs; // the other bundles that each bundle uses directly
    OrderedMap<std::string, std::string> templates; // the bundle of each template, by template name without folders

    // Returns direct and indirect dependencies, each once, in loading order.
    std::vector<std::string> allDependencies(const std::string& bundle) const;
};

} // namespace engine
