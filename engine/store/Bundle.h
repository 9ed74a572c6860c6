#pragma once

#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "engine/base/OrderedMap.h"
#include "engine/store/Content.h"

namespace engine {

// Content in one archive: templates, scenes, pictures, sounds and texts, laid out like a content folder. A cut or
// broken one is refused when it is opened, or when the broken part is read.
class Bundle : public ContentSource {
public:
    // None, and an error in the log, when it cannot be opened.
    static std::shared_ptr<Bundle> open(const std::string& file);
    static std::shared_ptr<Bundle> openBytes(std::string name, std::string bytes);
    ~Bundle() override;

    const std::string& name() const { return name_; } // the file's, without folder and ending
    std::optional<std::string> read(const std::string& path) const override;
    std::vector<std::string> paths() const override { return paths_; }

private:
    Bundle(std::string name, void* archive);
    std::string name_;
    void* archive;
    std::vector<std::string> paths_;
    std::shared_ptr<const std::string> bytes; // what it was opened from, if not a file
};

// An archive of files, by path. The same files give the same bytes.
std::string packBundle(const std::vector<std::pair<std::string, std::string>>& files);

// Which bundles need which others.
struct BundleManifest {
    OrderedMap<std::string, std::vector<std::string>> needs; // directly

    // Direct and indirect ones, each once, those first that others build on.
    std::vector<std::string> allDependencies(const std::string& bundle) const;
};

} // namespace engine
