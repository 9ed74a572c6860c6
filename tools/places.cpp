// "./play places" paints the ground for each kind of soil: pictures/places/NAME.jpg. client/places/Soil.h describes
// soils.
#include <algorithm>
#include <cmath>
#include <cstdio>
#include <filesystem>

#include "client/places/Soil.h"
#include "engine/base/Enum.h"
#include "engine/draw/Image.h"

using namespace game;

int main(int count, char** words) {
    if (count < 2) {
        std::fprintf(stderr, "the folder of the content is needed\n");
        return 2;
    }
    constexpr int size = 2048;
    const std::filesystem::path folder = std::filesystem::path(words[1]) / "pictures/places";
    std::filesystem::create_directories(folder);
    for (auto& [name, value] : enumTable<SOIL>().members()) {
        Image image(size, size, {0, 0, 0, 1});
        for (int y = 0; y < size; y++)
            for (int x = 0; x < size; x++) {
                auto metres = [](int pixel) {
                    return (static_cast<float>(pixel) + 0.5f) / size * SoilSide - SoilSide / 2;
                };
                // Row 0 of the picture is the far side of the place, where z is greatest.
                const Color color = soilOf(static_cast<SOIL>(value)).color(metres(x), -metres(y));
                const float parts[] = {color.r, color.g, color.b};
                for (int i = 0; i < 3; i++)
                    image.at(x, y)[i] = static_cast<uint8_t>(std::lround(std::clamp(parts[i], 0.0f, 1.0f) * 255));
            }
        const std::string path = (folder / (name + ".jpg")).string();
        if (!image.write(path)) {
            std::fprintf(stderr, "\"%s\" cannot be written\n", path.c_str());
            return 1;
        }
        std::printf("%s\n", path.c_str());
    }
    return 0;
}
