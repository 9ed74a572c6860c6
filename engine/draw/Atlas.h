#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/core/Asset.h"
#include "engine/draw/Rect.h"
#include "engine/draw/Texture.h"

namespace engine {

// Many small pictures on few textures: whatever shows sprites of one atlas is drawn in one go.
//
// It is packed from pictures, by the packer of content or at load time. In a folder of pictures every file is
// a sprite called like the file; its file "sprites.txt" tells borders, a line for each: "button 12 12 8 8"
// (left, right, lower, upper), and "#" begins a comment. "density 2" there says that the pictures have two
// pixels for each unit of the screen, so that they stay crisp on large ones; borders and natural sizes count
// in units.
class Atlas : public Asset {
public:
    static constexpr const char* kind = "atlas";

    // One of its pictures.
    struct Sprite {
        std::string name;
        Ref<Texture> texture;
        Rect area;                 // of the texture, 0..1 from the lower left corner
        int width = 0, height = 0; // its natural size in units
        Border border;             // in units too: what a nine-patch keeps unstretched
    };

    struct Picture {
        std::string name;
        Image image;
        Border border;
    };
    Atlas(std::string name, std::vector<Picture> pictures, float density = 1);
    // A packed one: the index that index() gave, and its pages as PNG in order.
    Atlas(std::string name, std::string_view index, std::vector<std::string> pages);
    ~Atlas() override;

    // Pictures by their files' names and contents, with borders as sprites.txt tells them. What cannot be
    // read is logged and left out.
    static std::vector<Picture> readPictures(const std::vector<std::pair<std::string, std::string>>& files,
                                             std::string_view borders);
    static float density(std::string_view borders);

    const Sprite* sprite(std::string_view name) const; // none when it has none of that name
    const std::vector<Sprite>& sprites() const { return sprites_; }
    std::string index() const;
    std::vector<std::string> pages() const; // PNG

private:
    void enter(std::string name, size_t page, Image::Size at, Image::Size size, Border border);
    std::vector<std::unique_ptr<Texture>> textures;
    std::vector<Sprite> sprites_;
    std::unordered_map<std::string, size_t> byName;
    float density_ = 1; // pixels for each unit
};

} // namespace engine
