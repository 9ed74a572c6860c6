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

// Many small pictures (sprites) packed on few textures. Widgets that show sprites of one atlas share a draw call.
//
// An atlas is packed from a folder of pictures, by the content packer or when it is loaded. Each file is a sprite of
// the same name. The folder's "sprites.txt" has a line for each sprite with borders that are not stretched:
// "button 12 12 8 8" (left, right, lower, upper); "#" starts a comment. The line "density 2" means that pictures have
// two pixels per screen unit, so that they stay sharp on large screens; borders and natural sizes are in screen units.
class Atlas : public Asset {
public:
    static constexpr const char* kind = "atlas";

    struct Sprite {
        std::string name;
        Ref<Texture> texture;
        Rect area; // in the texture, 0..1 from the lower left corner
        int width = 0, height = 0; // natural size in screen units: pixels divided by the atlas's density
        Border border; // the parts of a nine-patch that are not stretched, in screen units
    };

    struct Picture {
        std::string name;
        Image image;
        Border border;
    };
    Atlas(std::string name, std::vector<Picture> pictures, float density = 1);
    // Reads an atlas that was packed before, from the text of index() and the PNG files of pages().
    Atlas(std::string name, std::string_view index, std::vector<std::string> pages);
    ~Atlas() override;

    // Decodes pictures given as file name and content. `borders` is the text of sprites.txt.
    static std::vector<Picture> readPictures(const std::vector<std::pair<std::string, std::string>>& files,
                                             std::string_view borders);
    static float density(std::string_view borders);

    const Sprite* sprite(std::string_view name) const; // null: there is no sprite of this name
    const std::vector<Sprite>& sprites() const { return sprites_; }
    std::string index() const;
    std::vector<std::string> pages() const; // the textures, encoded as PNG files

private:
    void enter(std::string name, size_t page, Image::Size at, Image::Size size, Border border);
    std::vector<std::unique_ptr<Texture>> textures;
    std::vector<Sprite> sprites_;
    std::unordered_map<std::string, size_t> byName;
    float density_ = 1; // pixels of a picture per screen unit
};

} // namespace engine
