// Makes the models and faces of heroes and monsters from recipes, which are text files of a few lines:
//
//     ./play figures                   makes all models: figures/Knight.txt becomes models/Knight.glb
//     ./play figures Knight            makes only models/Knight.glb
//     ./play figures --show looks.png Knight Knight_Red Goblin    draws these figures side by side
//     ./play figures --moves moves.png Knight                     draws the Knight in all its moves
//     ./play figures --armed moves.png Knight                     the same, with weapons in the hands in all moves
//     ./play figures --sides sides.png Knight Run Attack          draws the moves "Run" and "Attack" from eight sides
//     ./play figures --faces 128                                  draws all missing faces, 128 pixels wide
//     ./play figures --faces 128 H001100_Knight_Red               draws pictures/faces/H001100_Knight_Red.png again
//     ./play figures --faces 128 H001100_Knight_Red:Laughing      draws H001100_Knight_Red_Laughing.png, in this mood
//
// tools/figures/Recipe.h describes the recipes.
#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <set>

#include "client/data/Costumes.h"
#include "client/data/GameDataTable.h"
#include "client/data/Heroes.h"
#include "engine/base/Error.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/draw/Graphics.h"
#include "engine/store/Content.h"
#include "engine/store/Files.h"
#include "tools/figures/Gallery.h"
#include "tools/figures/GltfFile.h"
#include "tools/figures/Ground.h"
#include "tools/figures/Painting.h"
#include "tools/figures/Reshape.h"
#include "tools/figures/Stances.h"
#include "tools/figures/Wardrobe.h"
#include "tools/figures/Weapons.h"

using namespace engine;

static void write(const std::filesystem::path& path, const std::string& bytes) {
    if (Files::exists(path) && Files::read(path) == bytes) return;
    std::filesystem::create_directories(path.parent_path());
    std::ofstream file(path, std::ios::binary);
    if (!(file << bytes)) throw Error("\"" + path.string() + "\" cannot be written");
}

static void makeModel(const std::filesystem::path& content, const std::string& name, const Recipe& recipe) {
    Sculptor sculptor;
    build(sculptor, recipe);
    reshape(sculptor, recipe);
    auto clips = movesOf(recipe);
    if (recipe.has("staff")) keepStaffOnGround(sculptor, *clips.front());
    float top = 0;
    for (auto& vertex : sculptor.vertices) top = std::max(top, vertex.place.y);
    keepWeaponsAboveGround(clips, sculptor);
    keepWeaponsOutside(clips, sculptor);
    std::string bytes = gltfFile(name, sculptor, clips, paint(recipe, recipe.colors), recipe.size / 1.5f);
    write(content / "models" / (name + ".glb"), bytes);
    std::printf("%-16s %5zu triangles, %4zu KB, %.2f high\n", name.c_str(), sculptor.triangles.size() / 3,
                bytes.size() / 1024, static_cast<double>(top * recipe.size / 1.5f));
}

static void make(const std::filesystem::path& content, const std::string& name, const std::string& text) {
    const Recipe recipe(text);
    makeModel(content, name, recipe);
    for (auto& form : recipe.forms) makeModel(content, name + form, Recipe(text, form));
    for (auto& [variant, colors] : recipe.variants)
        write(content / "pictures" / "figures" / (name + "_" + variant + ".png"), paint(recipe, colors).png());
}

// Returns the template names of all heroes, monsters and costumes in the tables, such as "H001100_Knight_Red".
static std::set<std::string> namesInTables() {
    log::setConsole(false); // the loaders log a line for each table
    auto& tables = game::GameDataTable::Instance();
    tables.InitializeAll();
    std::set<std::string> names;
    for (auto& hero : tables.GetHeroInfos()) names.insert(hero->MODEL());
    for (auto& costume : tables.GetHeroCostumeAllData()) names.insert(costume->FACE());
    log::setConsole(true);
    return names;
}

// Draws the faces of these heroes. If `heroes` is empty, draws only faces that have no file yet, since another graphics
// driver would change the existing pictures a little.
static void makeFaces(const std::string& content, int size, std::vector<std::string> heroes) {
    content::addFolder(content);
    std::filesystem::create_directories(content + "/pictures/faces");
    auto fileOf = [&](const std::string& hero) {
        return content + "/pictures/faces/" + replaced(hero, ":", "_") + ".png";
    };
    if (heroes.empty())
        for (auto& hero : namesInTables())
            if (!Files::exists(fileOf(hero))) heroes.push_back(hero);
    for (auto& hero : heroes) {
        drawFace(hero, fileOf(hero), size);
        std::printf("%s\n", fileOf(hero).c_str());
    }
    Graphics::stop();
}

int main(int count, char** words) {
    try {
        if (count < 2) throw ArgumentError("the folder of the content is needed");
        if (std::string wish = count > 4 ? words[2] : "";
            wish == "--show" || wish == "--moves" || wish == "--armed" || wish == "--sides") {
            content::addFolder(words[1]);
            if (wish == "--show") drawFigures({words + 4, words + count}, words[3]);
            else if (wish == "--moves" || wish == "--armed") drawMoves(words[4], words[3], wish == "--armed");
            else drawSides(words[4], words[3], {words + 5, words + count});
            return 0;
        }
        ContentFolder content(words[1]);
        if (count > 3 && std::string(words[2]) == "--faces") {
            makeFaces(words[1], toInt(words[3]), {words + 4, words + count});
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
