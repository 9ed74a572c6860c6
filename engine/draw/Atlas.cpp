#include "engine/draw/Atlas.h"

#include <algorithm>
#include <cmath>
#include <map>

#include "engine/base/Error.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"

namespace engine {
namespace {

constexpr int Largest = 2048; // largest side of an atlas texture in pixels, unless a single picture is larger
// Each picture is surrounded by this many copies of its outermost pixels, so that its neighbours on the page don't
// blend into it when it is drawn in another size.
constexpr int Edge = 4;

struct Placed {
    const Atlas::Picture* picture;
    size_t page;
    int x, y;
};

// Places the pictures in rows, highest first, and returns the sizes of the pages.
std::vector<Image::Size> arrange(std::vector<Placed>& list) {
    std::stable_sort(list.begin(), list.end(), [](const Placed& a, const Placed& b) {
        return a.picture->image.height > b.picture->image.height;
    });
    double area = 0;
    int widest = 0;
    for (const Placed& placed : list) {
        const Image& image = placed.picture->image;
        area += static_cast<double>(image.width + 2 * Edge) * (image.height + 2 * Edge);
        widest = std::max(widest, image.width + 2 * Edge);
    }
    int limit = 64;
    while (limit < Largest && (limit < widest || static_cast<double>(limit) * limit < area * 1.1)) limit *= 2;

    std::vector<Image::Size> pages;
    int x = 0, y = 0, row = 0;
    for (Placed& placed : list) {
        int width = placed.picture->image.width + 2 * Edge, height = placed.picture->image.height + 2 * Edge;
        if (x > 0 && x + width > limit) {
            x = 0;
            y += row;
            row = 0;
        }
        if (pages.empty() || (y > 0 && y + height > limit)) {
            pages.push_back({});
            x = y = row = 0;
        }
        placed.page = pages.size() - 1;
        placed.x = x + Edge;
        placed.y = y + Edge;
        x += width;
        row = std::max(row, height);
        pages.back().width = std::max(pages.back().width, x);
        pages.back().height = std::max(pages.back().height, y + row);
    }
    return pages;
}

void pasteWithEdge(Image& page, const Image& image, int x, int y) {
    for (int row = -Edge; row < image.height + Edge; row++) {
        int from = std::clamp(row, 0, image.height - 1);
        for (int i = 1; i <= Edge; i++) {
            std::copy_n(image.at(0, from), 4, page.at(x - i, y + row));
            std::copy_n(image.at(image.width - 1, from), 4, page.at(x + image.width - 1 + i, y + row));
        }
        std::copy_n(image.at(0, from), image.width * 4, page.at(x, y + row));
    }
}

} // namespace

Atlas::~Atlas() = default;

Atlas::Atlas(std::string name, std::vector<Picture> pictures, float density)
    : Asset(std::move(name)), density_(density) {
    std::vector<Placed> list;
    for (const Picture& picture : pictures)
        if (!picture.image.empty()) list.push_back({&picture, 0, 0, 0});
    std::vector<Image> pages;
    for (Image::Size size : arrange(list)) pages.emplace_back(size.width, size.height);
    for (const Placed& placed : list) pasteWithEdge(pages[placed.page], placed.picture->image, placed.x, placed.y);
    for (Image& page : pages) textures.push_back(std::make_unique<Texture>(this->name(), std::move(page)));
    for (const Placed& placed : list) {
        const Image& image = placed.picture->image;
        enter(placed.picture->name, placed.page, {placed.x, placed.y}, {image.width, image.height},
              placed.picture->border);
    }
}

void Atlas::enter(std::string name, size_t page, Image::Size at, Image::Size size, Border border) {
    Texture& texture = *textures[page];
    auto width = static_cast<float>(texture.width()), height = static_cast<float>(texture.height());
    Rect area{static_cast<float>(at.width) / width, 1 - static_cast<float>(at.height + size.height) / height,
              static_cast<float>(size.width) / width, static_cast<float>(size.height) / height};
    if (!byName.emplace(name, sprites_.size()).second) {
        log::warning("Atlas \"{0}\" has two sprites called \"{1}\"", this->name(), name);
        return;
    }
    auto units = [&](int pixels) { return static_cast<int>(std::lround(static_cast<float>(pixels) / density_)); };
    sprites_.push_back({std::move(name), texture, area, units(size.width), units(size.height), border});
}

const Atlas::Sprite* Atlas::sprite(std::string_view name) const {
    auto at = byName.find(std::string(name));
    return at == byName.end() ? nullptr : &sprites_[at->second];
}

// ---- The index: one line per sprite, its name last ----

std::string Atlas::index() const {
    std::string text = density_ == 1 ? "" : format("density {0}\n", density_);
    for (const Sprite& sprite : sprites_) {
        size_t page = 0;
        while (sprite.texture != textures[page].get()) page++;
        const Texture& texture = *textures[page];
        auto x = std::lround(sprite.area.x * static_cast<float>(texture.width()));
        auto y = std::lround((1 - sprite.area.top()) * static_cast<float>(texture.height()));
        auto width = std::lround(sprite.area.width * static_cast<float>(texture.width()));
        auto height = std::lround(sprite.area.height * static_cast<float>(texture.height()));
        const Border& b = sprite.border;
        text += format("{0} {1} {2} {3} {4} {5} {6} {7} {8} {9}\n", page, x, y, width, height, b.left, b.right, b.lower,
                       b.upper, sprite.name);
    }
    return text;
}

std::vector<std::string> Atlas::pages() const {
    std::vector<std::string> list;
    for (auto& texture : textures) list.push_back(texture->image().png());
    return list;
}

// Reads numbers from the start of a line and removes them from it.
static std::vector<float> numbers(std::string_view& line, size_t count) {
    std::vector<float> list;
    while (list.size() < count) {
        line = trimmed(line);
        size_t end = std::min(line.find(' '), line.size());
        list.push_back(toFloat(line.substr(0, end)));
        line.remove_prefix(end);
    }
    line = trimmed(line);
    return list;
}

Atlas::Atlas(std::string name, std::string_view index, std::vector<std::string> pages)
    : Asset(std::move(name)), density_(density(index)) {
    for (std::string& page : pages) textures.push_back(std::make_unique<Texture>(this->name(), std::move(page)));
    for (const std::string& whole : split(index, '\n')) {
        std::string_view line = whole;
        if (trimmed(line).empty() || line.starts_with("density ")) continue;
        try {
            auto n = numbers(line, 9);
            if (!(n[0] >= 0 && n[0] < static_cast<float>(textures.size())))
                throw IndexError("the atlas has no such page");
            auto page = static_cast<size_t>(n[0]);
            auto width = static_cast<float>(textures[page]->width()),
                 height = static_cast<float>(textures[page]->height());
            if (n[1] < 0 || n[2] < 0 || n[3] < 0 || n[4] < 0 || n[1] + n[3] > width || n[2] + n[4] > height)
                throw RangeError("the sprite reaches beyond its page");
            enter(std::string(line), page, {static_cast<int>(n[1]), static_cast<int>(n[2])},
                  {static_cast<int>(n[3]), static_cast<int>(n[4])}, {n[5], n[6], n[7], n[8]});
        } catch (const Error& error) {
            log::error("Atlas \"{0}\", \"{1}\": {2}", this->name(), whole, error.what());
        }
    }
}

// ---- From files ----

float Atlas::density(std::string_view list) {
    for (const std::string& line : split(list, '\n'))
        if (line.starts_with("density ")) return std::max(toFloatOr(std::string_view(line).substr(8), 1), 0.1f);
    return 1;
}

std::vector<Atlas::Picture> Atlas::readPictures(const std::vector<std::pair<std::string, std::string>>& files,
                                                std::string_view list) {
    std::map<std::string, Border> borders;
    for (const std::string& whole : split(list, '\n')) {
        std::string_view line = trimmed(std::string_view(whole).substr(0, whole.find('#')));
        size_t end = std::min(line.find(' '), line.size());
        if (line.empty() || line.starts_with("density ")) continue;
        std::string name(line.substr(0, end));
        line.remove_prefix(end);
        try {
            auto n = numbers(line, 4);
            borders[name] = {n[0], n[1], n[2], n[3]};
        } catch (const Error& error) {
            log::error("sprites.txt, \"{0}\": {1}", whole, error.what());
        }
    }
    std::vector<Picture> pictures;
    for (auto& [file, bytes] : files) {
        size_t dot = std::min(file.rfind('.'), file.size());
        std::string ending = lower(file.substr(dot)), name = file.substr(0, dot);
        if (ending != ".png" && ending != ".jpg" && ending != ".jpeg") continue;
        if (auto image = Image::decode(bytes)) pictures.push_back({name, std::move(*image), borders[name]});
        else log::error("\"{0}\" is not a readable picture", file);
    }
    return pictures;
}

} // namespace engine
