/*
 * Finds assets by kind and name in a list of sources, loads them on first request and caches them
 * by path. findAsset asks the sources from the last added to the first, once for exact names and
 * then again for short ones. A source reads the bytes, and the kind's `make` turns them into an
 * asset that the source owns. Ahead does the slow part on another thread and hands the result to
 * `keep`, where the next lookup finds it. The source list, the listener and `beingMade` are global
 * and have no lock, so all calls that touch them belong on one thread.
 */
#include "engine/store/Content.h"

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <unordered_set>
#include <utility>

#include "engine/base/Error.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/core/Background.h"

namespace engine {
namespace {

// The list is never deleted, so it can still be used while static objects are destroyed at the end
// of the program.
std::vector<std::shared_ptr<ContentSource>>& sources() {
    static auto* list = new std::vector<std::shared_ptr<ContentSource>>;
    return *list;
}

using Listener = std::function<void(const std::string& path, const std::string& by)>;
Listener& listener() {
    static auto* one = new Listener;
    return *one;
}
std::vector<std::string> beingMade; // paths of assets that are being loaded; each needs the next one

// The last entry of `beingMade` is the asset whose `make` is running now, so it is the one that
// needs `path`. The second argument is empty when no asset is being made.
void tellListener(const std::string& path) {
    if (listener()) listener()(path, beingMade.empty() ? std::string() : beingMade.back());
}

// Compares whole parts of the path: "a/../b" is refused, but "a..b/c" is accepted.
bool isPlain(const std::string& path) { // whether the path stays in the folder of the source
    for (auto& part : std::filesystem::path(path))
        if (part == "..") return false;
    return !path.empty() && path[0] != '/';
}

} // namespace

AssetKind::AssetKind(const char* name, std::string folder, std::vector<std::string> endings, Make make)
    : name(name), folder(std::move(folder)), endings(std::move(endings)), make(std::move(make)) {}

// Builds a `make` that runs both steps at once, so loadExactly can treat all kinds alike. The
// lambda copies `read`, because the body still has to move it into `readAside`.
AssetKind::AssetKind(const char* name, std::string folder, std::vector<std::string> endings, Read read)
    : AssetKind(name, std::move(folder), std::move(endings),
                [read](std::string asset, std::string bytes, const ContentSource&) {
                    return read(bytes)(std::move(asset));
                }) {
    readAside = std::move(read);
}

// With the folder "pictures" and the ending ".png", "pictures/etc/gold.png" has 21 characters and
// `from` is 9, so the 8 characters "etc/gold" remain. "pictures/.png" gives an empty result, as a
// name needs at least one character.
std::string AssetKind::nameOf(const std::string& path) const {
    size_t from = folder.size() + 1;
    if (path.size() <= from || path[folder.size()] != '/' || !path.starts_with(folder)) return {};
    for (auto& ending : endings)
        if (path.size() > from + ending.size() && path.ends_with(ending))
            return path.substr(from, path.size() - from - ending.size());
    return {};
}

ContentSource::~ContentSource() = default;

// Reads the file at once, on the calling thread. The returned function owns the bytes and
// therefore does not need the source any more.
ContentSource::Reader ContentSource::reader(const std::string& path) const {
    auto bytes = read(path);
    return bytes ? [bytes = std::move(bytes)] { return bytes; } : Reader();
}

// The first source with a digest contributes its own map, and later ones switch to that map. Call
// this before anything is put into `keptAssets`, because the source lets go of its previous map
// here.
void ContentSource::takeUpFrom(const std::string& digest) {
    static auto* all = new std::unordered_map<std::string, std::shared_ptr<Assets>>;
    auto& known = (*all)[digest];
    if (!known) known = keptAssets;
    keptAssets = known;
}

// The order of the kind's endings decides: with {".png", ".jpg"}, a PNG file hides a JPG file of
// the same name. A null entry in the cache also ends the search, so a damaged file does not give
// way to the next ending.
Asset* ContentSource::loadExactly(const AssetKind& kind, const std::string& name) {
    for (auto& ending : kind.endings) {
        std::string path = kind.folder + "/" + name + ending;
        for (Assets* known : {&loaded, keptAssets.get()})
            if (auto at = known->find(path); at != known->end()) {
                // Cached assets are reported too, since the listener wants each request and not
                // each reading.
                tellListener(path);
                return at->second.get();
            }
        constexpr size_t Deepest = 64; // limits the recursion when each asset needs another one
        // An asset gets into `loaded` only after its `make` has returned. If A needs B and B needs
        // A, the second request for A finds no cached entry, and only this check stops the
        // recursion.
        if (beingMade.size() >= Deepest || std::ranges::count(beingMade, path) > 0) {
            log::error("\"{0}\" depends on itself or on too long a chain of files", path);
            return nullptr;
        }
        auto bytes = read(path);
        if (!bytes) continue;
        tellListener(path);
        beingMade.push_back(path);
        std::unique_ptr<Asset> asset;
        try {
            asset = kind.make(name, std::move(*bytes), *this);
        } catch (...) {
            log::error("Cannot load the {0} \"{1}\": {2}", kind.name, name, describeCurrentError());
        }
        // Reached after an exception as well, so each push has its pop and later assets are not
        // blamed on this one.
        beingMade.pop_back();
        // Stores null after a failure, so that the file is not read and logged again at each
        // request.
        return (loaded[path] = std::move(asset)).get();
    }
    return nullptr;
}

const std::string* ContentSource::fullName(const AssetKind& kind, const std::string& name) const {
    // The index is built at the first call and kept until `unload` resets the flag. The returned
    // pointer leads into `names` and is valid only until then.
    if (!std::exchange(searched, true)) {
        std::vector<std::pair<std::string, std::string>> found;
        for (auto& path : paths())
            for (auto* known : AssetKind::all()) {
                std::string full = known->nameOf(path);
                if (full.empty()) continue;
                found.emplace_back(known->folder + "/" + full, full);
                // Without a slash, rfind returns npos, and adding 1 gives 0. The key is then the
                // same as the one above, and emplace ignores the repetition.
                found.emplace_back(known->folder + "/" + full.substr(full.rfind('/') + 1), full);
            }
        for (auto& [key, full] : found) names.emplace(key, full);
        // Runs after the loop above has finished, because emplace never replaces an entry. With
        // "pictures/Gold.png" and "pictures/gold.png", the key "pictures/gold" therefore leads to
        // "gold", and not to the lower-cased "Gold".
        for (auto& [key, full] : found) names.emplace(lower(key), full);
    }
    std::string key = kind.folder + "/" + name;
    auto at = names.find(key);
    if (at == names.end()) at = names.find(lower(key));
    return at == names.end() ? nullptr : &at->second;
}

Asset* ContentSource::loadAnywhere(const AssetKind& kind, const std::string& name) {
    const std::string* full = name.find('/') == name.npos ? fullName(kind, name) : nullptr;
    // Passes a copy of the name, as the original lies in `names`, which `unload` clears.
    return full ? loadExactly(kind, std::string(*full)) : nullptr;
}

Asset* ContentSource::load(std::string_view kind, const std::string& name) {
    const AssetKind* known = AssetKind::find(kind);
    if (!known) return nullptr;
    Asset* asset = loadExactly(*known, name);
    return asset ? asset : loadAnywhere(*known, name);
}

void ContentSource::keep(const std::string& path, std::unique_ptr<Asset> asset) {
    // If the path is known, even as a failed file, the new asset is deleted on return and existing
    // references stay valid.
    if (!keptAssets->contains(path)) loaded.try_emplace(path, std::move(asset));
}

bool ContentSource::has(std::string_view kind, const std::string& name) const {
    const AssetKind* known = AssetKind::find(kind);
    return known && fullName(*known, name);
}

bool ContentSource::has(const std::string& name) const {
    return std::any_of(AssetKind::all().begin(), AssetKind::all().end(),
                       [&](auto* kind) { return fullName(*kind, name); });
}

void ContentSource::unload() {
    loaded.clear();
    names.clear();
    searched = false;
}

void ContentSource::leaveLoaded() {
    std::unordered_set<Asset*> ready;
    for (bool more = true; more;) { // repeated for the further assets that loadRest has loaded
        std::vector<Asset*> next;
        for (auto& [path, asset] : loaded)
            if (asset && ready.insert(asset.get()).second) next.push_back(asset.get());
        // loadRest may insert into `loaded`, which would invalidate the iterators of the loop
        // above; hence the list `next`. If A loads B here, the first pass handles A, the second B,
        // and the third finds nothing new and ends the loop.
        for (Asset* asset : next) asset->loadRest();
        more = !next.empty();
    }
    auto& all = leftovers();
    // Sources with the same digest share one map, which must be listed only once.
    if (std::find(all.begin(), all.end(), keptAssets) == all.end()) all.push_back(keptAssets);
    // Moves the entries without moving the assets, so references stay valid. Entries whose path is
    // already in `keptAssets` stay behind and are deleted by the next line.
    keptAssets->merge(loaded);
    loaded.clear();
}

std::vector<std::shared_ptr<ContentSource::Assets>>& ContentSource::leftovers() {
    static auto* all = new std::vector<std::shared_ptr<Assets>>;
    return *all;
}

void ContentSource::deleteLeftovers(const Keeps& keeps) {
    for (auto& assets : leftovers()) {
        const bool isInUse =
            std::any_of(sources().begin(), sources().end(), [&](auto& source) { return source->keptAssets == assets; });
        // Null entries go as well, so files that failed are tried again. The emptied map stays in
        // the list.
        if (!isInUse)
            std::erase_if(*assets, [&](auto& entry) { return !keeps || !entry.second || !keeps(*entry.second); });
    }
}

void ContentSource::deleteLoaded(const Keeps& keeps) {
    // Entries of failed files stay, so those are not read again. `keeps` must hold a function
    // here, unlike in deleteLeftovers.
    for (auto& source : sources())
        std::erase_if(source->loaded, [&](auto& entry) { return entry.second && !keeps(*entry.second); });
}

std::optional<std::string> ContentFolder::read(const std::string& path) const {
    if (!isPlain(path)) return std::nullopt;
    std::ifstream file(folder + "/" + path, std::ios::binary);
    // On some systems a folder can be opened like a file, so the stream alone does not tell.
    if (!file || std::filesystem::is_directory(folder + "/" + path)) return std::nullopt;
    std::string text(static_cast<size_t>(std::filesystem::file_size(folder + "/" + path)), '\0');
    file.read(text.data(), static_cast<std::streamsize>(text.size()));
    // Cuts off the zeros at the end if the file has become shorter since its size was asked.
    text.resize(static_cast<size_t>(file.gcount()));
    return text;
}

std::vector<std::string> ContentFolder::paths() const {
    std::vector<std::string> all;
    std::error_code none;
    // With the error code, a missing folder gives an empty list instead of an exception.
    for (auto& entry : std::filesystem::recursive_directory_iterator(folder, none))
        if (entry.is_regular_file()) all.push_back(entry.path().lexically_relative(folder).generic_string());
    // Makes the order independent of the file system. fullName relies on this, as the first of
    // several equal keys wins.
    std::sort(all.begin(), all.end());
    return all;
}

namespace content {

static uint32_t changeCount = 1;

void add(std::shared_ptr<ContentSource> source) {
    sources().push_back(std::move(source));
    changeCount++;
}
void remove(const ContentSource& source) {
    auto at = std::find_if(sources().begin(), sources().end(), [&](auto& known) { return known.get() == &source; });
    if (at == sources().end()) return;
    auto held = std::move(*at); // deletes the source only at the end, because its destructor may use the list
    sources().erase(at);
    changeCount++;
}
uint32_t changes() { return changeCount; }

std::vector<Asset*> loaded() {
    std::vector<Asset*> all;
    for (auto& source : sources())
        for (const auto* assets : {&source->loaded, source->keptAssets.get()})
            for (auto& [path, asset] : *assets)
                if (asset) all.push_back(asset.get());
    return all;
}

Unread unread(std::string_view kind, const std::string& name) {
    const AssetKind* known = AssetKind::find(kind);
    for (const bool isExact : {true, false}) // like findAsset, prefers an exact name in any source to a partial one
        for (size_t i = known ? sources().size() : 0; i-- > 0;) {
            ContentSource& source = *sources()[i];
            const std::string* full = source.fullName(*known, name);
            if (!full || (isExact && *full != name)) continue;
            // A null entry counts as loaded too, so a file that has failed is not read ahead
            // again.
            const bool isLoaded = std::ranges::any_of(known->endings, [&](auto& ending) {
                const std::string path = known->folder + "/" + *full + ending;
                return source.loaded.contains(path) || source.keptAssets->contains(path);
            });
            return isLoaded ? Unread() : Unread{sources()[i], *full};
        }
    return {};
}

// ---- Reading on other threads ----

struct Ahead::Job {
    std::weak_ptr<ContentSource> source; // null if the source has been closed meanwhile
    std::string name, path;
    // Shared with the work on the other thread, which fills it. This thread may touch it only
    // after `work` is done.
    std::shared_ptr<AssetKind::Finish> finish = std::make_shared<AssetKind::Finish>();
    Background work;

    static std::shared_ptr<Job> make(const AssetKind& kind, const std::string& asked) {
        const auto [source, name] = unread(kind.name, asked);
        if (!source) return nullptr;
        // Holds the jobs weakly: a job lives only as long as an Ahead object needs it.
        static auto* begun = new std::unordered_map<std::string, std::weak_ptr<Job>>;
        std::erase_if(*begun, [](auto& entry) { return entry.second.expired(); });
        for (const std::string& ending : kind.endings) {
            const std::string path = kind.folder + "/" + name + ending;
            // The path alone is not enough, because two sources can contain the same path.
            if (const auto known = (*begun)[path].lock(); known && known->source.lock() == source) return known;
            ContentSource::Reader bytes = source->reader(path);
            if (!bytes) continue;
            auto job = std::make_shared<Job>();
            job->source = source;
            job->name = name;
            job->path = path;
            // Captures neither the job nor the source, so the source can be closed while this
            // runs.
            job->work = Background([bytes = std::move(bytes), read = kind.readAside, finish = job->finish] {
                if (const auto found = bytes()) *finish = read(*found);
            });
            (*begun)[path] = job;
            return job;
        }
        return nullptr;
    }

    void end() {
        // Takes the function out, so that only the first of several Ahead objects makes the asset.
        // It is null if the file could not be read.
        const auto made = std::exchange(*finish, nullptr);
        const auto open = source.lock();
        if (!made || !open) return;
        try {
            open->keep(path, made(name));
        } catch (...) { // ignored here: loadAsset will report the fault
        }
    }
};

Ahead::Ahead(std::string_view kind, const std::string& name) {
    const AssetKind* known = AssetKind::find(kind);
    // For kinds without `readAside` the job stays null, and isDone returns true at once.
    if (known && known->readAside) job = Job::make(*known, name);
}

// Has to be called until it returns true, because the asset is made and stored here, on the
// caller's thread.
bool Ahead::isDone() {
    if (!job) return true;
    if (!job->work.isDone()) return false;
    std::exchange(job, nullptr)->end();
    return true;
}

void listen(Listener heard) { listener() = std::move(heard); }
void addFolder(std::string folder) { add(std::make_shared<ContentFolder>(std::move(folder))); }

std::optional<std::string> read(const std::string& path) {
    for (size_t i = sources().size(); i-- > 0;)
        if (auto text = sources()[i]->read(path)) return text;
    return std::nullopt;
}

} // namespace content

Asset* findAsset(std::string_view kind, const std::string& name) {
    static auto* found = new std::unordered_map<std::string, Ref<Asset>>;
    static uint32_t foundAt = 0;
    // A new source may contain a better match for a known name, so any change of the list empties
    // the cache.
    if (std::exchange(foundAt, content::changes()) != content::changes()) found->clear();
    std::string key = std::string(kind) + ":" + name;
    // The reference is null if the asset has been deleted meanwhile; it is then loaded again. With
    // a listener the cache is bypassed, as tellListener is called only by the sources.
    if (auto at = found->find(key); at != found->end() && at->second && !listener()) return at->second.get();

    const AssetKind* known = AssetKind::find(kind);
    if (!known) return nullptr;
    // The exact pass goes through all sources first: "gold" finds "pictures/gold.png" in the
    // oldest source before "pictures/etc/gold.png" in the newest.
    for (auto load : {&ContentSource::loadExactly, &ContentSource::loadAnywhere}) {
        auto all = sources(); // a copy: loading an asset may add sources
        for (size_t i = all.size(); i-- > 0;)
            if (Asset* asset = (all[i].get()->*load)(*known, name)) {
                (*found)[key] = asset;
                return asset;
            }
    }
    return nullptr;
}

void logMissingAsset(std::string_view kind, const std::string& name) {
    log::warning("There is no {0} \"{1}\"", kind, name);
}

} // namespace engine
