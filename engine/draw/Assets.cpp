// Textures, atlases, shaders and materials are loaded from these content files:
//
//     pictures/NAME.png, .jpg     texture
//     atlases/NAME.atlas          packed atlas: its index, with the pages NAME.0.png, NAME.1.png and so on beside it
//     atlases/NAME/sprites.txt    atlas packed when it is loaded, from the pictures in that folder (see Atlas.h)
//     shaders/NAME.glsl           shader (see Shader.h)
//     shaders/NAME.part           text that several shaders insert with "#pragma use NAME"
//     materials/NAME.material     material:
//                                     shader = lit
//                                     _Color = F1CF7F          (or numbers: 1, 0.5, 0, 1)
//                                     _MainTex = etc/ground
//                                     queue = 3000             (drawing order, see DrawList in View.h)
#include "engine/base/Error.h"
#include "engine/base/Text.h"
#include "engine/core/Type.h"
#include "engine/draw/Atlas.h"
#include "engine/draw/Material.h"
#include "engine/store/Content.h"

namespace engine {
namespace {

const AssetKind textures("texture", "pictures", {".png", ".jpg", ".jpeg"},
                         [](std::string name, std::string bytes, const ContentSource&) {
                             return std::make_unique<Texture>(std::move(name), std::move(bytes));
                         });

const AssetKind shaders("shader", "shaders", {".glsl"}, [](std::string name, std::string bytes, const ContentSource&) {
    return std::make_unique<Shader>(std::move(name), std::move(bytes));
});

std::unique_ptr<Asset> makeAtlas(std::string name, std::string list, const ContentSource& from) {
    std::vector<std::string> pages;
    while (auto page = from.read("atlases/" + name + "." + std::to_string(pages.size()) + ".png"))
        pages.push_back(std::move(*page));
    if (!pages.empty()) return std::make_unique<Atlas>(std::move(name), list, std::move(pages));

    std::vector<std::pair<std::string, std::string>> files;
    std::string folder = "atlases/" + name + "/";
    for (const std::string& path : from.paths())
        if (path.starts_with(folder) && path.find('/', folder.size()) == path.npos)
            if (auto bytes = from.read(path)) files.emplace_back(path.substr(folder.size()), std::move(*bytes));
    return std::make_unique<Atlas>(std::move(name), Atlas::readPictures(files, list), Atlas::density(list));
}
const AssetKind atlases("atlas", "atlases", {".atlas", "/sprites.txt"}, makeAtlas);

std::unique_ptr<Asset> makeMaterial(std::string name, std::string text, const ContentSource&) {
    std::vector<std::pair<std::string, std::string>> lines;
    Ref<Shader> shader;
    for (const std::string& line : split(text, '\n')) {
        size_t sign = line.find('=');
        std::string key(trimmed(line.substr(0, sign)));
        if (key.empty() || key[0] == '#') continue;
        if (sign == line.npos) throw FormatError("\"" + line + "\" has no \"=\"");
        std::string value(trimmed(std::string_view(line).substr(sign + 1)));
        if (key == "shader") shader = loadAsset<Shader>(value);
        else lines.emplace_back(key, value);
    }
    auto material = std::make_unique<Material>(std::move(name), shader);
    for (auto& [key, value] : lines) {
        const Shader::Property* property = shader ? shader->property(Name(key)) : nullptr;
        if (key == "queue") {
            material->setQueue(toInt(value));
        } else if (!property) {
            if (shader) throw FormatError("the shader \"" + shader->name() + "\" has no value " + key);
        } else if (property->kind == Shader::Property::Kind::Texture) {
            material->set(property->name, loadAsset<Texture>(value).get());
        } else if (value.find_first_of(",.") == value.npos && value.size() >= 6) {
            Color color;
            setFromText(typeOf<Color>(), &color, value);
            material->set(property->name, color);
        } else {
            Vector4 numbers;
            float* to = &numbers.x;
            for (const std::string& number : split(value, ',')) {
                if (to > &numbers.w) throw FormatError(key + " has more than four numbers");
                *to++ = toFloat(number);
            }
            material->set(property->name, numbers);
        }
    }
    return material;
}
const AssetKind materials("material", "materials", {".material"}, makeMaterial);

} // namespace
} // namespace engine
