#include "engine/store/Bundle.h"

#include <zip.h>

#include <algorithm>
#include <filesystem>

#include "engine/base/Error.h"
#include "engine/base/Log.h"
#include "engine/core/Class.h"

namespace engine {

static std::shared_ptr<Bundle> refused(const std::string& name, const char* why) {
    log::error("The bundle \"{0}\" cannot be opened: {1}", name, why);
    return nullptr;
}

Bundle::Bundle(std::string name, void* archive) : name_(std::move(name)), archive(archive) {
    auto* zip = static_cast<zip_t*>(archive);
    for (int64_t i = 0; i < zip_get_num_entries(zip, 0); i++)
        if (const char* path = zip_get_name(zip, static_cast<uint64_t>(i), 0)) paths_.emplace_back(path);
    std::sort(paths_.begin(), paths_.end());
}

Bundle::~Bundle() { zip_discard(static_cast<zip_t*>(archive)); }

std::shared_ptr<Bundle> Bundle::open(const std::string& file) {
    int code = 0;
    zip_t* zip = zip_open(file.c_str(), ZIP_RDONLY | ZIP_CHECKCONS, &code);
    std::string name = std::filesystem::path(file).stem().string();
    if (zip) return std::shared_ptr<Bundle>(new Bundle(name, zip));
    zip_error_t error;
    zip_error_init_with_code(&error, code);
    auto none = refused(file, zip_error_strerror(&error));
    zip_error_fini(&error);
    return none;
}

std::shared_ptr<Bundle> Bundle::openBytes(std::string name, std::string bytes) {
    if (bytes.empty()) return refused(name, "It is empty");
    auto kept = std::make_shared<const std::string>(std::move(bytes));
    zip_error_t error;
    zip_error_init(&error);
    zip_source_t* source = zip_source_buffer_create(kept->data(), kept->size(), 0, &error);
    zip_t* zip = source ? zip_open_from_source(source, ZIP_RDONLY | ZIP_CHECKCONS, &error) : nullptr;
    std::shared_ptr<Bundle> bundle;
    if (zip) {
        bundle.reset(new Bundle(std::move(name), zip));
        bundle->bytes = kept;
    } else {
        refused(name, zip_error_strerror(&error));
        if (source) zip_source_free(source);
    }
    zip_error_fini(&error);
    return bundle;
}

std::optional<std::string> Bundle::read(const std::string& path) const {
    if (!std::binary_search(paths_.begin(), paths_.end(), path)) return std::nullopt;
    auto* zip = static_cast<zip_t*>(archive);
    zip_stat_t facts;
    zip_file_t* file = zip_fopen(zip, path.c_str(), 0);
    std::string content;
    bool whole = file && zip_stat(zip, path.c_str(), 0, &facts) == 0 && facts.size < (uint64_t(1) << 31);
    if (whole) {
        content.resize(facts.size);
        whole = zip_fread(file, content.data(), facts.size) == static_cast<int64_t>(facts.size);
        char end; // the checksum is compared at the end
        whole = whole && zip_fread(file, &end, 1) == 0;
    }
    if (file && zip_fclose(file) != 0) whole = false;
    if (whole) return content;
    log::error("\"{0}\" in the bundle \"{1}\" is broken", path, name_);
    return std::nullopt;
}

std::string packBundle(const std::vector<std::pair<std::string, std::string>>& files) {
    zip_error_t error;
    zip_error_init(&error);
    zip_source_t* target = zip_source_buffer_create(nullptr, 0, 0, &error);
    zip_t* zip = target ? zip_open_from_source(target, ZIP_TRUNCATE, &error) : nullptr;
    if (!zip) throw Error(std::string("A bundle cannot be packed: ") + zip_error_strerror(&error));
    zip_source_keep(target);
    for (auto& [path, content] : files) {
        zip_source_t* source = zip_source_buffer(zip, content.data(), content.size(), 0);
        int64_t index = zip_file_add(zip, path.c_str(), source, ZIP_FL_ENC_UTF_8);
        if (index < 0) throw Error("\"" + path + "\" cannot be packed: " + zip_strerror(zip));
        zip_file_set_dostime(zip, static_cast<uint64_t>(index), 0, 0x21, 0); // not the time of packing
        bool packed = path.ends_with(".png") || path.ends_with(".jpg") || path.ends_with(".ogg");
        zip_set_file_compression(zip, static_cast<uint64_t>(index), packed ? ZIP_CM_STORE : ZIP_CM_DEFLATE, 0);
    }
    if (zip_close(zip) != 0) throw Error(std::string("A bundle cannot be packed: ") + zip_strerror(zip));
    zip_stat_t facts;
    zip_source_open(target);
    zip_source_stat(target, &facts);
    std::string bytes(facts.size, '\0');
    zip_source_read(target, bytes.data(), bytes.size());
    zip_source_close(target);
    zip_source_free(target);
    return bytes;
}

std::vector<std::string> BundleManifest::allDependencies(const std::string& bundle) const {
    std::vector<std::string> all, visited{bundle};
    auto visit = [&](auto& self, const std::string& name) -> void {
        auto* direct = needs.find(name);
        if (!direct) return;
        for (auto& other : *direct) {
            if (std::find(visited.begin(), visited.end(), other) != visited.end()) continue;
            visited.push_back(other);
            self(self, other);
            all.push_back(other);
        }
    };
    visit(visit, bundle);
    return all;
}

RECORD(BundleManifest) { FIELDS(needs); }

} // namespace engine
