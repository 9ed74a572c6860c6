/*
 * Opens zip archives as content sources, hands out their files, and packs files into new archives.
 * Both ways of opening first look for a bundle of the same name and otherwise end in enter(),
 * which adds the new one to the content sources. read() unpacks at once through libzip, while
 * reader() usually copies the compressed bytes and leaves the unpacking to the returned function.
 * The archive stays open as long as its bundle lives, and the sorted paths_ decide which files
 * exist.
 */
#include "engine/store/Bundle.h"

#include <zip.h>
#include <zlib.h>

#include <algorithm>

#include "engine/base/Error.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/core/Class.h"

namespace engine {

static constexpr uint64_t LargestFile = 64 << 20; // limit after decompression: a small archive can hold huge files

// libzip reads from `bytes` without copying them. The destructor body runs before the members are
// destroyed, so the archive is discarded while they still exist.
struct Bundle::Archive {
    std::string bytes; // empty if the archive is read from a file
    zip_t* zip = nullptr;
    ~Archive() { zip_discard(zip); }
};

// Owns a libzip error. The result of text() belongs to it and is valid only while this object
// lives.
struct ZipError {
    zip_error_t error;
    ZipError() { zip_error_init(&error); }
    explicit ZipError(int code) { zip_error_init_with_code(&error, code); }
    ZipError(const ZipError&) = delete;
    ~ZipError() { zip_error_fini(&error); }
    const char* text() { return zip_error_strerror(&error); }
};

// Lists the open bundles without keeping them alive: the Ref of a deleted bundle becomes null and
// is dropped at the next call.
static std::vector<Ref<Bundle>>& openBundles() {
    static auto* all = new std::vector<Ref<Bundle>>;
    std::erase_if(*all, [](auto& bundle) { return !bundle; });
    return *all;
}

static Ref<Bundle> opened(const std::string& name) {
    for (auto& bundle : openBundles())
        if (bundle->name() == name) return bundle;
    return nullptr;
}

static Ref<Bundle> refused(const std::string& name, const char* why) {
    log::error("Cannot open the bundle \"{0}\": {1}", name, why);
    return nullptr;
}

Ref<Bundle> Bundle::open(const std::string& file) {
    if (Ref<Bundle> known = opened(file)) return known;
    int code = 0;
    auto archive = std::make_unique<Archive>();
    archive->zip = zip_open(file.c_str(), ZIP_RDONLY | ZIP_CHECKCONS, &code);
    return archive->zip ? enter(std::move(archive), file) : refused(file, ZipError(code).text());
}

Ref<Bundle> Bundle::openBytes(const std::string& name, std::string bytes) {
    // The name alone decides: if it is in use, the new bytes are ignored.
    if (Ref<Bundle> known = opened(name)) return known;
    if (bytes.empty()) return refused(name, "the file is empty");
    auto archive = std::make_unique<Archive>();
    // Moved before libzip gets the pointer, because moving a short string changes the address of
    // its characters.
    archive->bytes = std::move(bytes);
    ZipError error;
    zip_source_t* source = zip_source_buffer_create(archive->bytes.data(), archive->bytes.size(), 0, &error.error);
    if (source) archive->zip = zip_open_from_source(source, ZIP_RDONLY | ZIP_CHECKCONS, &error.error);
    if (archive->zip) return enter(std::move(archive), name);
    // zip_open_from_source takes over the source only if it succeeds. A null source is ignored
    // here.
    zip_source_free(source);
    return refused(name, error.text());
}

Ref<Bundle> Bundle::enter(std::unique_ptr<Archive> archive, const std::string& name) {
    std::shared_ptr<Bundle> bundle(new Bundle(name, std::move(archive)));
    content::add(bundle);
    return openBundles().emplace_back(bundle.get());
}

Bundle::Bundle(std::string name, std::unique_ptr<Archive> opened) : name_(std::move(name)), archive(std::move(opened)) {
    std::string files;
    for (int64_t i = 0; i < zip_get_num_entries(archive->zip, 0); i++) {
        zip_stat_t facts;
        if (zip_stat_index(archive->zip, static_cast<uint64_t>(i), 0, &facts) != 0 || !facts.name) continue;
        paths_.emplace_back(facts.name);
        // Sizes and checksums come from the archive's directory, so nothing is unpacked for the
        // hash. The lines are in archive order: the same files in another order give another hash.
        files += format("{0} {1} {2}\n", facts.name, facts.size, facts.crc);
    }
    // read() and reader() use a binary search, which needs sorted paths.
    std::sort(paths_.begin(), paths_.end());
    takeUpFrom(md5(files));
}

Bundle::~Bundle() = default;

void Bundle::close(Taken taken) {
    // Must come before remove(), after which this object may no longer exist.
    if (taken == Taken::Stays) leaveLoaded();
    content::remove(*this); // deletes this bundle, unless a running load still uses it
}

// An unknown path gives nullopt without a log entry. A file above the limit is logged, but only
// damage sets broken_.
std::optional<std::string> Bundle::read(const std::string& path) const {
    if (!std::binary_search(paths_.begin(), paths_.end(), path)) return std::nullopt;
    zip_stat_t facts;
    zip_file_t* file = zip_fopen(archive->zip, path.c_str(), 0);
    // `facts` is filled only if `whole` is true, so each later use checks `whole` first.
    bool whole = file && zip_stat(archive->zip, path.c_str(), 0, &facts) == 0;
    if (whole && facts.size > LargestFile) {
        log::error("\"{0}\" in the bundle \"{1}\" is too large: {2} bytes", path, name_, facts.size);
        zip_fclose(file);
        return std::nullopt;
    }
    std::string content;
    constexpr uint64_t piece = 1 << 20; // read in pieces: the size in a damaged archive may be wrong
    for (int64_t got = 1; whole && got > 0;) {
        size_t have = content.size();
        // Asks for one byte more than stated, to notice a longer file. With a size of 100, the
        // first round asks for 101 bytes and gets 100, the second asks for 1 and gets 0, which
        // ends the loop. The inner min prevents an underflow once more than the stated size was
        // read.
        content.resize(have + std::min(piece, facts.size - std::min<uint64_t>(have, facts.size) + 1));
        got = zip_fread(file, content.data() + have, content.size() - have); // verifies the checksum at the end
        content.resize(have + static_cast<size_t>(std::max<int64_t>(got, 0)));
        whole = got >= 0;
    }
    if (file && zip_fclose(file) != 0) whole = false;
    if (whole && content.size() == facts.size) return content;
    log::error("\"{0}\" in the bundle \"{1}\" is damaged", path, name_);
    broken_ = true;
    return std::nullopt;
}

// Decompresses a file of the archive. Returns nullopt if the file is damaged.
static std::optional<std::string> unpacked(std::string packed, const zip_stat_t& facts) {
    std::string content;
    if (facts.comp_method == ZIP_CM_STORE) {
        content = std::move(packed);
    } else {
        constexpr uint64_t maxGrowth = 1032; // deflate makes data at most 1032 times smaller
        // Checked before memory is reserved: 100 packed bytes can't hold more than 103200, so a
        // larger stated size is wrong.
        if (facts.size > packed.size() * maxGrowth) return std::nullopt;
        content.resize(facts.size + 1); // one byte more, to notice a file longer than its stated size
        z_stream stream{};
        stream.next_in = reinterpret_cast<Bytef*>(packed.data());
        stream.avail_in = static_cast<uInt>(packed.size());
        stream.next_out = reinterpret_cast<Bytef*>(content.data());
        stream.avail_out = static_cast<uInt>(content.size());
        // Negative window bits mean raw deflate data, as zip files store it, without a zlib
        // header.
        if (inflateInit2(&stream, -MAX_WBITS) != Z_OK) return std::nullopt;
        // A single call must reach the end of the data. If the output buffer fills up first, the
        // file is longer than stated and is refused.
        const bool isWhole = inflate(&stream, Z_FINISH) == Z_STREAM_END;
        content.resize(stream.total_out);
        inflateEnd(&stream);
        if (!isWhole) return std::nullopt;
    }
    // libzip does not verify data that is read compressed, so size and checksum are compared here.
    const uLong sum = crc32(0, reinterpret_cast<const Bytef*>(content.data()), static_cast<uInt>(content.size()));
    return content.size() == facts.size && sum == facts.crc ? std::optional(std::move(content)) : std::nullopt;
}

ContentSource::Reader Bundle::reader(const std::string& path) const {
    zip_stat_t facts;
    if (!std::binary_search(paths_.begin(), paths_.end(), path) || zip_stat(archive->zip, path.c_str(), 0, &facts) != 0)
        return nullptr;
    const bool isKnown = facts.comp_method == ZIP_CM_STORE || facts.comp_method == ZIP_CM_DEFLATE;
    // Files that unpacked() can't handle or that are too large take the route through read().
    if (!isKnown || facts.size > LargestFile || facts.comp_size > LargestFile) return ContentSource::reader(path);
    zip_file_t* file = zip_fopen(archive->zip, path.c_str(), ZIP_FL_COMPRESSED);
    if (!file) return ContentSource::reader(path); // calls read(), which logs the fault
    std::string packed(facts.comp_size, '\0');
    const bool isWhole = zip_fread(file, packed.data(), packed.size()) == static_cast<int64_t>(packed.size());
    zip_fclose(file);
    if (!isWhole) return ContentSource::reader(path);
    // The function owns the packed bytes and copies them at each call, so it can be called
    // repeatedly and without the archive. It must not use facts.name, which points into the
    // archive.
    return [packed = std::move(packed), facts] { return unpacked(packed, facts); };
}

std::string packBundle(const std::vector<std::pair<std::string, std::string>>& files) {
    ZipError error;
    const auto fail = [](const char* why) { throw Error(format("Cannot pack the bundle: {0}", why)); };
    zip_source_t* target = zip_source_buffer_create(nullptr, 0, 0, &error.error);
    if (!target) fail(error.text());
    // zip_close gives up the archive's hold on the target. This second one, released by `held`,
    // keeps the result readable afterwards.
    zip_source_keep(target);
    std::unique_ptr<zip_source_t, void (*)(zip_source_t*)> held(target, zip_source_free);
    zip_t* zip = zip_open_from_source(target, ZIP_TRUNCATE, &error.error);
    if (!zip) fail(error.text());
    // Discards the archive if an exception leaves the function, including after a failed
    // zip_close, which does not free it.
    std::unique_ptr<zip_t, void (*)(zip_t*)> unfinished(zip, zip_discard);
    for (auto& [path, content] : files) {
        // The content is not copied and is read only in zip_close, so `files` must stay unchanged
        // until then.
        zip_source_t* source = zip_source_buffer(zip, content.data(), content.size(), 0);
        // Fails for a path that was added before, so duplicates in `files` end in an Error.
        int64_t index = zip_file_add(zip, path.c_str(), source, ZIP_FL_ENC_UTF_8);
        if (index < 0) {
            zip_source_free(source);
            fail(zip_strerror(zip));
        }
        auto place = static_cast<uint64_t>(index);
        zip_file_set_dostime(zip, place, 0, 0x21, 0); // a fixed date, so that equal content gives equal bytes
        // These formats are compressed already, and deflate would hardly make them smaller.
        bool packed = path.ends_with(".png") || path.ends_with(".jpg") || path.ends_with(".ogg");
        zip_set_file_compression(zip, place, packed ? ZIP_CM_STORE : ZIP_CM_DEFLATE, 0);
    }
    if (zip_close(zip) != 0) fail(zip_strerror(zip));
    (void)unfinished.release(); // zip_close has freed `zip` already

    zip_stat_t facts;
    if (zip_source_open(target) != 0 || zip_source_stat(target, &facts) != 0) fail("it cannot be read back");
    std::string bytes(facts.size, '\0');
    bool whole = zip_source_read(target, bytes.data(), bytes.size()) == static_cast<int64_t>(bytes.size());
    zip_source_close(target);
    if (!whole) fail("it cannot be read back");
    return bytes;
}

// Walks depth first and adds a bundle after its own dependencies. If A needs B and C, and B needs
// C, the result for A is C, B. The bundle asked for is not in it.
std::vector<std::string> BundleManifest::allDependencies(const std::string& bundle) const {
    std::vector<std::string> all, visited{bundle};
    auto visit = [&](auto& self, const std::string& name) -> void {
        auto* direct = needs.find(name);
        // A bundle without an entry has no dependencies of its own, but is still listed where
        // others need it.
        if (!direct) return;
        for (auto& other : *direct) {
            constexpr size_t maxBundles = 1000; // a limit, since each bundle can add a level of recursion
            if (visited.size() == maxBundles || std::find(visited.begin(), visited.end(), other) != visited.end())
                continue;
            // Marked before the recursion, so that bundles that need each other do not recurse
            // forever.
            visited.push_back(other);
            self(self, other);
            all.push_back(other);
        }
    };
    visit(visit, bundle);
    return all;
}

RECORD(BundleManifest) { FIELDS(needs, templates); }

} // namespace engine
