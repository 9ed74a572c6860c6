#include "engine/store/Content.h"

#include <algorithm>
#include <cstring>
#include <filesystem>
#include <fstream>
#include <iterator>

#include "engine/base/Error.h"
#include "engine/base/Log.h"

namespace engine {
namespace {

std::vector<std::shared_ptr<ContentSource>>& sources() {
    static auto* list = new std::vector<std::shared_ptr<ContentSource>>;
    return *list;
}

std::vector<const AssetKind*>& kinds() {
    static auto* list = new std::vector<const AssetKind*>;
    return *list;
}

bool isPlain(const std::string& path) { // stays below the source
    for (auto& part : std::filesystem::path(path))
        if (part == "..") return false;
    return !path.empty() && path[0] != '/';
}

} // namespace

AssetKind::AssetKind(const char* kind, std::string folder, std::vector<std::string> endings, Make make)
    : kind(kind), folder(std::move(folder)), endings(std::move(endings)), make(std::move(make)) {
    kinds().push_back(this);
}
const std::vector<const AssetKind*>& AssetKind::all() { return kinds(); }
const AssetKind* AssetKind::find(std::string_view kind) {
    for (auto* known : kinds())
        if (kind == known->kind) return known;
    return nullptr;
}

ContentSource::~ContentSource() = default;

Asset* ContentSource::load(const char* kind, const std::string& name) {
    for (auto& entry : loaded)
        if (entry.name == name && std::strcmp(entry.kind, kind) == 0) return entry.asset.get();
    const AssetKind* known = AssetKind::find(kind);
    if (!known) return nullptr;
    for (auto& ending : known->endings) {
        auto bytes = read(known->folder + "/" + name + ending);
        if (!bytes) continue;
        try {
            auto asset = known->make(name, std::move(*bytes), *this);
            if (!asset) return nullptr;
            return loaded.emplace_back(Loaded{known->kind, name, std::move(asset)}).asset.get();
        } catch (...) {
            log::error("The {0} \"{1}\" is broken: {2}", kind, name, describeCurrentError());
            return nullptr;
        }
    }
    return nullptr;
}

bool ContentSource::has(const char* kind, const std::string& name) const {
    const AssetKind* known = AssetKind::find(kind);
    auto all = paths();
    return known && std::any_of(known->endings.begin(), known->endings.end(), [&](const std::string& ending) {
        return std::find(all.begin(), all.end(), known->folder + "/" + name + ending) != all.end();
    });
}

bool ContentSource::has(const std::string& name) const {
    return std::any_of(kinds().begin(), kinds().end(), [&](auto* kind) { return has(kind->kind, name); });
}

void ContentSource::unload() { loaded.clear(); }

void ContentSource::leaveLoaded() {
    static auto* ownerless = new std::vector<std::unique_ptr<Asset>>;
    for (auto& entry : loaded) ownerless->push_back(std::move(entry.asset));
    loaded.clear();
}

std::optional<std::string> ContentFolder::read(const std::string& path) const {
    if (!isPlain(path)) return std::nullopt;
    std::ifstream file(folder + "/" + path, std::ios::binary);
    if (!file || std::filesystem::is_directory(folder + "/" + path)) return std::nullopt;
    return std::string(std::istreambuf_iterator<char>(file), {});
}

std::vector<std::string> ContentFolder::paths() const {
    std::vector<std::string> all;
    std::error_code none;
    for (auto& entry : std::filesystem::recursive_directory_iterator(folder, none))
        if (entry.is_regular_file()) all.push_back(std::filesystem::relative(entry.path(), folder).generic_string());
    std::sort(all.begin(), all.end());
    return all;
}

namespace content {

static uint32_t changeCount = 1;

void add(std::shared_ptr<ContentSource> source) {
    sources().push_back(std::move(source));
    changeCount++;
}
void remove(const std::shared_ptr<ContentSource>& source) {
    std::erase(sources(), source);
    changeCount++;
}
uint32_t changes() { return changeCount; }
void addFolder(std::string folder) { add(std::make_shared<ContentFolder>(std::move(folder))); }

std::optional<std::string> read(const std::string& path) {
    for (size_t i = sources().size(); i-- > 0;)
        if (auto text = sources()[i]->read(path)) return text;
    return std::nullopt;
}

} // namespace content

Asset* findAsset(const char* kind, const std::string& name) {
    for (size_t i = sources().size(); i-- > 0;) {
        auto source = sources()[i]; // making an asset may add sources
        if (Asset* asset = source->load(kind, name)) return asset;
    }
    return nullptr;
}

void logMissingAsset(const char* kind, const std::string& name) { log::warning("There is no {0} \"{1}\"", kind, name); }

} // namespace engine
