// Checks the content, and packs it into bundles for the content server or the application's package:
//
//     pack CONTENT-FOLDER [TARGET-FOLDER]
//
// Without a target folder, it only checks. engine/store/Packer.h describes which file goes into which bundle. Files
// that belong to no bundle are written to application.bundle, beside the target folder.
//
// "pack --classes FILE" lists all fields and operations that templates can use. The build compares this list to know
// whether unchanged content has to be packed again.
#include <algorithm>
#include <cstdio>
#include <filesystem>

#include "client/settings/BuildVersion.h"
#include "client/settings/GameVersion.h"
#include "engine/base/Format.h"
#include "engine/base/Text.h"
#include "engine/core/Class.h"
#include "engine/store/Files.h"
#include "engine/store/Json.h"
#include "engine/store/Packer.h"

using namespace engine;
using namespace game;

static const std::string platform = "Android";

static std::string listIn(const std::string& target) { return target + "/build_" + platform + ".json"; }

static void write(const PackedContent& packed, const std::string& target) {
    BuildVersion list{.platform = platform,
                      .dateTime = DateTime::utcNow(),
                      .clientVersion = GameVersion::MakeString(),
                      .bundles = {}};
    auto add = [&](const std::string& name, const std::string& bytes, size_t files) {
        auto info = make<BuildAssetBundleInfo>();
        info->type = BuildAssetBundleInfo::BundleType::Prefabs;
        info->bundleName = name + "_" + platform;
        info->size = static_cast<int64_t>(bytes.size());
        info->md5_str = md5(bytes);
        info->version = std::stoi(info->md5_str.substr(0, 7), nullptr, 16); // changes with the content
        Files::write(target + "/" + info->FileName(), bytes);
        list.bundles.push_back(info);
        std::printf("%-36s %10zu bytes %6zu files\n", info->FileName().c_str(), bytes.size(), files);
    };
    Files::write(target + "/../application.bundle", packed.application);
    for (auto& bundle : packed.bundles) add(bundle.name, bundle.bytes, bundle.files);
    add("build", packBundle({{"AssetBundleManifest.json", toJson(packed.manifest)}}), 1);
    Files::write(listIn(target), toJson(list));
    for (auto& file : std::filesystem::directory_iterator(target)) // deletes bundles that the content no longer has
        if (file.path().extension() == ".bundle" &&
            std::none_of(list.bundles.begin(), list.bundles.end(),
                         [&](auto& info) { return info->FileName() == file.path().filename(); }))
            std::filesystem::remove(file);
}

// Appends a text that changes when the type changes. The build then packs the content again.
static void describe(const Type& type, std::string& to) {
    to += std::to_string(static_cast<int>(type.kind));
    if (type.members)
        for (auto& member : type.members().members()) to += "," + member.name;
    if (type.record && type.record()) to += std::string(" ") + type.record()->name();
    if (type.kind == Type::Kind::Reference) {
        to += "@" + std::to_string(static_cast<int>(type.target));
        if (const ClassInfo* target = type.targetClass ? type.targetClass() : nullptr) to += target->name();
        if (type.targetName && type.targetName()) to += type.targetName();
    }
    for (auto* part : {type.key, type.element})
        if (part) to += "<", describe(part(), to), to += ">";
}

static std::string describeClasses() {
    std::string text;
    for (const ClassInfo* info : ClassInfo::all()) {
        text += std::string(info->name()) + " : " + (info->base() ? info->base()->name() : "") + "\n";
        for (auto& field : info->fields())
            text += format("  {0} ", field.name.text()), describe(*field.type, text), text += "\n";
        for (auto& operation : info->operations()) {
            text += format("  {0}(", operation.name.text());
            if (operation.parameter) describe(*operation.parameter, text);
            text += ")\n";
        }
    }
    return text;
}

int main(int count, char** arguments) {
    if (count < 2 || count > 3) {
        std::fprintf(stderr, "pack CONTENT-FOLDER [TARGET-FOLDER]\n");
        return 2;
    }
    try {
        if (arguments[1] == std::string_view("--classes") && count == 3) {
            const std::string classes = describeClasses();
            if (!Files::exists(arguments[2]) || Files::read(arguments[2]) != classes)
                Files::write(arguments[2], classes);
            return 0;
        }
        auto content = std::make_shared<ContentFolder>(arguments[1]);
        content::add(content);
        if (count == 3) {
            write(packContent(*content), arguments[2]);
            return 0;
        }
        auto faults = checkContent(*content);
        for (auto& fault : faults) std::fprintf(stderr, "%s\n", fault.c_str());
        return faults.empty() ? 0 : 1;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
