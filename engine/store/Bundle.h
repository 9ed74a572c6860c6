#pragma once

#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "engine/base/OrderedMap.h"
#include "engine/store/Content.h"

namespace engine {

// Content in one archive: templates, scenes, pictures, sounds and texts, laid out like a content folder.
// While it is open, whoever asks for an asset by name finds what is in it.
//
//     Ref<Bundle> heroes = Bundle::open(file);
//     with(heroes, [&](Bundle& bundle) { harpy = bundle.load<Template>("Harpy"); });
//     heroes->close(Bundle::Taken::Stays);      // heroes reads none from here on, harpy stays
class Bundle final : public Tracked, public ContentSource {
public:
    ~Bundle() override;

    // None, and an error in the log, when it is missing, cut or broken. One that is open already is shared.
    static Ref<Bundle> open(const std::string& file);
    static Ref<Bundle> openBytes(const std::string& name, std::string bytes);

    // What was taken out of it stays for good, or goes too: then references to it read none.
    enum class Taken { Stays, Goes };
    void close(Taken taken);

    const std::string& name() const { return name_; } // of the file, or as it was given
    bool isBroken() const { return broken_; }         // a file in it could not be read
    std::optional<std::string> read(const std::string& path) const override; // none and an error when it is broken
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

// An archive of files, by path. The same files give the same bytes.
std::string packBundle(const std::vector<std::pair<std::string, std::string>>& files);

// What the bundles of a package need and hold.
struct BundleManifest {
    OrderedMap<std::string, std::vector<std::string>> needs; // other bundles, directly
    OrderedMap<std::string, std::string> templates; // the bundle of each template, by its name without folders

    // Direct and indirect ones, each once, those first that others build on.
    std::vector<std::string> allDependencies(const std::string& bundle) const;
};

} // namespace engine
