// Checks all templates and scenes, and packs the content into bundles:
//
//     pack CONTENT-FOLDER [TARGET-FOLDER]
//
// Without a target it only checks. Which files go where stands in CONTENT-FOLDER/bundles.txt, a line for each bundle:
//
//     ui : templates/ui/* pictures/ui/* : common fonts
//
// name, patterns, and the bundles that it needs. A file goes into the first bundle with a pattern that fits.
#include <cstdio>
#include <filesystem>
#include <fstream>

#include "client/boot/BuildVersion.h"
#include "client/boot/GameVersion.h"
#include "engine/base/Error.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/core/Template.h"
#include "engine/core/World.h"
#include "engine/store/Bundle.h"
#include "engine/store/Json.h"

using namespace engine;
using game::BuildAssetBundleInfo;
using game::BuildVersion;

namespace {

struct Rule {
    std::string name;
    std::vector<std::string> patterns;
    std::vector<std::string> needs;
    std::vector<std::pair<std::string, std::string>> files;
};

std::vector<std::string> wordsOf(std::string_view text) {
    std::vector<std::string> list;
    for (auto& word : split(text, ' '))
        if (!trimmed(word).empty()) list.emplace_back(trimmed(word));
    return list;
}

std::vector<Rule> readRules(const std::string& text) {
    std::vector<Rule> rules;
    for (auto& line : split(text, '\n')) {
        std::string_view kept = trimmed(std::string_view(line).substr(0, line.find('#')));
        if (kept.empty()) continue;
        auto parts = split(kept, ':');
        if (parts.size() < 2) throw FormatError("bundles.txt: \"" + std::string(kept) + "\" has no patterns");
        rules.push_back({std::string(trimmed(parts[0])), wordsOf(parts[1]), parts.size() > 2 ? wordsOf(parts[2]) : std::vector<std::string>(), {}});
    }
    return rules;
}

bool fits(std::string_view path, std::string_view pattern) { // one "*", for any text
    size_t star = pattern.find('*');
    if (star == std::string_view::npos) return path == pattern;
    std::string_view before = pattern.substr(0, star), after = pattern.substr(star + 1);
    return path.size() >= before.size() + after.size() && path.starts_with(before) && path.ends_with(after);
}

int check(const ContentFolder& content) {
    int faults = 0;
    for (auto& path : content.paths()) {
        bool scene = path.starts_with("scenes/");
        if (!path.ends_with(".txt") || !(scene || path.starts_with("templates/"))) continue;
        try {
            auto objects = readObjects(*content.read(path), path);
            if (!scene && objects.size() != 1) throw FormatError(path + ": a template has one object at its root");
            for (Object* object : objects) object->destroy();
        } catch (const Error& error) {
            std::fprintf(stderr, "%s\n", error.what());
            faults++;
        }
    }
    return faults;
}

void write(const std::filesystem::path& file, const std::string& bytes) {
    std::ofstream out(file, std::ios::binary);
    out << bytes;
    if (!out.flush()) throw Error("\"" + file.string() + "\" cannot be written");
}

void pack(const ContentFolder& content, const std::filesystem::path& target) {
    auto rules = readRules(content.read("bundles.txt").value_or(""));
    for (auto& path : content.paths()) {
        auto rule = std::find_if(rules.begin(), rules.end(), [&](Rule& r) {
            return std::any_of(r.patterns.begin(), r.patterns.end(), [&](auto& pattern) { return fits(path, pattern); });
        });
        if (rule != rules.end()) rule->files.emplace_back(path, *content.read(path));
    }

    std::filesystem::create_directories(target);
    BundleManifest manifest;
    BuildVersion list;
    list.platform = "Android";
    list.dateTime = DateTime::utcNow();
    list.clientVersion = format("{0}.{1}", game::GameVersion::Major, game::GameVersion::Minor);
    auto add = [&](const std::string& name, const std::vector<std::pair<std::string, std::string>>& files) {
        auto info = make<BuildAssetBundleInfo>();
        bool scenes = std::all_of(files.begin(), files.end(), [](auto& file) { return file.first.starts_with("scenes/"); });
        info->type = scenes ? BuildAssetBundleInfo::BundleType::Scene : BuildAssetBundleInfo::BundleType::Prefabs;
        info->bundleName = name + "_Android";
        std::string bytes = packBundle(files);
        info->size = static_cast<int64_t>(bytes.size());
        info->md5_str = md5(bytes);
        info->version = static_cast<int>(std::stoul(info->md5_str.substr(0, 7), nullptr, 16)); // follows the content
        write(target / info->FileName(), bytes);
        list.bundles.push_back(info);
        std::printf("%-28s %8lld bytes, %zu files\n", info->FileName().c_str(), static_cast<long long>(info->size), files.size());
    };
    for (auto& rule : rules) {
        std::vector<std::string> needs;
        for (auto& other : rule.needs) needs.push_back(other + "_Android");
        manifest.needs.set(rule.name + "_Android", needs);
        add(rule.name, rule.files);
    }
    add("manifest", {{"AssetBundleManifest.json", toJson(manifest)}});
    write(target / "build_Android.json", toJson(list));
}

} // namespace

int main(int count, char** arguments) {
    if (count < 2 || count > 3) {
        std::fprintf(stderr, "pack CONTENT-FOLDER [TARGET-FOLDER]\n");
        return 2;
    }
    try {
        auto content = std::make_shared<ContentFolder>(arguments[1]);
        content::add(content);
        int faults = check(*content);
        if (faults > 0) {
            std::fprintf(stderr, "%d templates or scenes are broken\n", faults);
            return 1;
        }
        if (count == 3) pack(*content, arguments[2]);
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
    return 0;
}
