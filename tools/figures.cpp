// Makes the heroes and monsters of the game from recipes of a few lines:
//
//     build/figures content            reads figures/NAME.txt, writes models/NAME.glb and a picture for each variant
//     build/figures content Knight     only this one
//     build/figures content --show looks.png Knight Knight_Red Goblin
//     build/figures content --moves moves.png Knight
//     build/figures content --faces 128         writes pictures/faces/NAME.png for every template of a hero
//
// tools/figures/Recipe.h tells how a recipe is written.
#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <fstream>

#include "engine/base/Error.h"
#include "engine/base/Text.h"
#include "engine/draw/Graphics.h"
#include "engine/store/Content.h"
#include "tools/figures/Gallery.h"
#include "tools/figures/GltfFile.h"
#include "tools/figures/Painting.h"
#include "tools/figures/Wardrobe.h"

using namespace engine;

static void write(const std::filesystem::path& path, const std::string& bytes) {
    std::filesystem::create_directories(path.parent_path());
    std::ofstream file(path, std::ios::binary);
    if (!(file << bytes)) throw Error("\"" + path.string() + "\" cannot be written");
}

static void make(const std::filesystem::path& content, const std::string& name, const std::string& text) {
    Recipe recipe(text);
    Sculptor sculptor;
    build(sculptor, recipe);
    float top = 0;
    for (auto& vertex : sculptor.vertices) top = std::max(top, vertex.place.y);
    std::string bytes = gltfFile(name, sculptor, paint(recipe, recipe.colors), recipe.size / 1.5f);
    write(content / "models" / (name + ".glb"), bytes);
    for (auto& [variant, colors] : recipe.variants)
        write(content / "pictures" / "figures" / (name + "_" + variant + ".png"), paint(recipe, colors).png());
    std::printf("%-16s %5zu triangles, %4zu KB, %.2f high\n", name.c_str(), sculptor.triangles.size() / 3,
                bytes.size() / 1024, static_cast<double>(top * recipe.size / 1.5f));
}

// A face for each template of a hero, as screens ask for it by the hero's name.
static void makeFaces(const std::string& content, int size) {
    content::addFolder(content);
    std::filesystem::create_directories(content + "/pictures/faces");
    for (const std::string& path : ContentFolder(content).paths()) {
        if (!path.starts_with("templates/heroes/")) continue;
        std::string hero = std::filesystem::path(path).stem();
        drawFace(hero, content + "/pictures/faces/" + hero + ".png", size);
    }
    Graphics::stop();
}

int main(int count, char** words) {
    try {
        if (count < 2) throw ArgumentError("the folder of the content is needed");
        if (std::string wish = count > 4 ? words[2] : ""; wish == "--show" || wish == "--moves") {
            content::addFolder(words[1]);
            drawGallery({words + 4, words + count}, words[3], wish == "--moves");
            return 0;
        }
        ContentFolder content(words[1]);
        if (count == 4 && std::string(words[2]) == "--faces") {
            makeFaces(words[1], toInt(words[3]));
            return 0;
        }
        int made = 0;
        for (const std::string& path : content.paths()) {
            if (!path.starts_with("figures/") || !path.ends_with(".txt")) continue;
            std::string name = path.substr(8, path.size() - 12);
            if (count > 2 && std::find(words + 2, words + count, name) == words + count) continue;
            try {
                make(words[1], name, content.read(path).value_or(""));
                made++;
            } catch (const Error& error) {
                throw Error(path + ": " + error.what());
            }
        }
        if (made == 0) throw Error("there is no such recipe");
        return 0;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "No figures: %s\n", error.what());
        return 1;
    }
}
