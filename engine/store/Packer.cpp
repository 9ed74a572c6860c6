/*
 * Checks a content folder and packs its files into bundles. Both public functions first build an
 * Inspection, which loads the content once and gathers faults through a log receiver and the uses
 * between files through a content listener. packContent stops if there are faults. Otherwise it
 * assigns paths by the rules in bundles.txt, packs the unassigned files for the application, then
 * packs each bundle and derives from the recorded uses which other bundles it needs.
 */
#include "engine/store/Packer.h"

#include <algorithm>
#include <map>
#include <set>

#include "engine/base/Lines.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/core/Template.h"
#include "engine/core/TemplateReader.h"
#include "engine/draw/Atlas.h"

namespace engine {
namespace {

// Loads all content once to collect faults and dependencies.
struct Inspection {
    std::vector<std::string> faults;
    std::map<std::string, std::set<std::string>> needs; // the files that each file uses, by path

    // Does all the work, so the results are complete once the object exists. Unloading comes
    // first, as the faults and uses are noticed while assets load.
    explicit Inspection(ContentFolder& content) {
        content.unload();
        // The path being loaded. Both callbacks capture it by reference and fall back on it when a
        // message or a use does not name its file.
        std::string current;
        int receiver = log::addReceiver([&](const LogEntry& entry) {
            if (entry.kind == LogKind::Log) return;
            bool tellsWhere = entry.message.find(".txt:") != std::string::npos;
            faults.push_back(tellsWhere ? entry.message : current + ": " + entry.message);
        });
        log::setConsole(false);
        content::listen(
            [&](const std::string& path, const std::string& by) { needs[by.empty() ? current : by].insert(path); });
        for (auto& path : content.paths()) {
            current = path;
            load(content, path);
        }
        // The listener and the receiver refer to the local `current`, so they have to be gone
        // before the constructor ends.
        content::listen(nullptr);
        log::setConsole(true);
        log::removeReceiver(receiver);
    }

    static void load(const ContentFolder& content, const std::string& path) {
        if (path.starts_with("scenes/")) {
            TemplateReader reader(content.read(path).value_or(""), path);
            reader.read();
            // Logging hands these faults to the receiver, which puts them into `faults` with the
            // others.
            for (auto& fault : reader.faults()) log::error("{0}", fault);
        }
        for (auto* kind : AssetKind::all())
            if (auto name = kind->nameOf(path); !name.empty())
                if (Asset* asset = findAsset(kind->name, name)) asset->loadRest();
    }
};

// One line of bundles.txt. The bundle is in lower case, while the beginnings keep their letter
// case and are compared exactly.
struct Rule {
    std::string bundle;
    std::vector<std::string> beginnings;

    // Returns the bundle to which this rule assigns the file, or an empty text if the rule does not match the path.
    std::string takes(std::string_view path) const {
        for (std::string_view beginning : beginnings) {
            // Without a "*", this is the full length, so the whole beginning is compared.
            size_t star = std::min(beginning.find('*'), beginning.size());
            if (!path.starts_with(beginning.substr(0, star))) continue;
            if (star == beginning.size()) return bundle;
            std::string_view behind = beginning.substr(star + 1);
            size_t end = path.find(behind, star + 1);
            if (end == path.npos || end > path.find('/', star)) continue; // "*" does not match a "/"
            return replaced(bundle, "*", path.substr(star, end - star));
        }
        return {};
    }
};

std::vector<Rule> readRules(const ContentFolder& content) {
    std::vector<Rule> rules;
    // A missing bundles.txt counts as empty, which leaves all files to the application.
    for (auto& line : readLines(content.read("bundles.txt").value_or(""))) {
        Rule rule{lower(line.words[0].text), {}};
        for (size_t i = 1; i < line.words.size(); i++) rule.beginnings.push_back(line.words[i].text);
        rules.push_back(std::move(rule));
    }
    return rules;
}

using Files = std::vector<std::pair<std::string, std::string>>;

// Returns true if the file belongs to an atlas folder, whose files are replaced by the finished atlas. The atlas is
// added to `files` when `path` is the folder's sprites.txt.
bool addAtlas(const ContentFolder& content, const std::string& path, Files& files) {
    if (!path.starts_with("atlases/")) return false;
    std::string folder = path.substr(0, path.rfind('/'));
    if (!content.read(folder + "/sprites.txt")) return false;
    // The other files are claimed without adding anything, so the atlas is added once, to the
    // bundle that got sprites.txt.
    if (!path.ends_with("/sprites.txt")) return true;
    // The name is the folder without its first part: atlases/ui/icons gives ui/icons.
    auto* atlas = static_cast<Atlas*>(findAsset(Atlas::kind, folder.substr(folder.find('/') + 1)));
    files.emplace_back(folder + ".atlas", atlas->index());
    auto pages = atlas->pages();
    for (size_t i = 0; i < pages.size(); i++) files.emplace_back(format("{0}.{1}.png", folder, i), std::move(pages[i]));
    return true;
}

} // namespace

std::vector<std::string> checkContent(ContentFolder& content) { return Inspection(content).faults; }

static constexpr const char* application = "-"; // in bundles.txt: these files belong to the application, not a bundle

PackedContent packContent(ContentFolder& content) {
    Inspection inspection(content);
    if (!inspection.faults.empty()) throw FormatError(joined(inspection.faults, "\n"));

    auto rules = readRules(content);
    OrderedMap<std::string, std::vector<std::string>> bundles;
    for (auto& rule : rules) // a bundle exists even without files, unless its name contains "*"
        if (rule.bundle != application && rule.bundle.find('*') == std::string::npos) bundles[rule.bundle];
    std::map<std::string, std::string> bundleOf;
    for (auto& path : content.paths())
        for (auto& rule : rules)
            if (auto bundle = lower(rule.takes(path)); !bundle.empty()) {
                // Without an entry in bundleOf the file goes to the application, and leaving the
                // loop keeps later rules from claiming it.
                if (bundle == application) break;
                bundles[bundle].push_back(path);
                bundleOf[path] = bundle;
                break;
            }

    PackedContent packed;
    Files others;
    // addAtlas also adds to `others`, so it has to come last, after the check that no bundle has
    // the path.
    for (auto& path : content.paths())
        if (!bundleOf.contains(path) && path != "bundles.txt" && !addAtlas(content, path, others))
            others.emplace_back(path, content.read(path).value_or(""));
    packed.application = packBundle(others);
    for (auto& [name, paths] : bundles) {
        Files files;
        std::set<std::string> needs;
        for (auto& path : paths) {
            if (!addAtlas(content, path, files)) files.emplace_back(path, content.read(path).value_or(""));
            // Files of the application are not in bundleOf and cause no need, nor do files of the
            // same bundle. Only direct uses are looked at.
            for (auto& other : inspection.needs[path])
                if (auto at = bundleOf.find(other); at != bundleOf.end() && at->second != name)
                    needs.insert(at->second);
        }
        packed.manifest.needs.set(name, {needs.begin(), needs.end()});
        // Templates are listed by the last part of their name. Without a "/", rfind gives npos,
        // and npos + 1 is 0, so the whole name is kept.
        for (auto& path : paths)
            if (std::string full = AssetKind::find(Template::kind)->nameOf(path); !full.empty())
                packed.manifest.templates.set(full.substr(full.rfind('/') + 1), name);
        // Counted before the placeholder is added, so a bundle without files reports 0. An atlas
        // counts with its finished files, not its sources.
        size_t count = files.size();
        if (files.empty()) files.emplace_back("empty", "");
        packed.bundles.push_back({name, packBundle(files), count});
    }
    return packed;
}

} // namespace engine
