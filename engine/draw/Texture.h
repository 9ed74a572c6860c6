#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/core/Asset.h"
#include "engine/draw/Image.h"

namespace engine {

// A picture that can be drawn. It decodes and reaches the graphics card when it is first drawn, and again after a lost
// context. Width and height are known at once, also without graphics. Colours are premultiplied on the way to the
// card, so nobody else has to think of it.
class Texture : public Asset {
public:
    static constexpr const char* kind = "texture";

    Texture(std::string name, int width, int height); // empty: transparent, may be filled later
    Texture(std::string name, Image image);
    Texture(std::string name, std::string bytes); // PNG or JPEG; an unreadable one shows the placeholder
    ~Texture() override;

    int width() const { return width_; }
    int height() const { return height_; }

    // A new picture, also of another size. False when it cannot be read; then the old one stays.
    bool load(std::string_view bytes);
    void setImage(Image image);
    void change(int x, int y, const Image& part); // only some pixels anew
    Image image() const; // empty when it cannot be read

    struct Sampling {
        bool smooth = true;
        bool mipmaps = true; // stays calm where it is seen smaller than it is
        bool repeat = false; // beyond its edges
    };
    void setSampling(Sampling sampling);
    Sampling sampling() const { return sampling_; }

    static Texture& white();       // one white pixel
    static Texture& placeholder(); // quiet, for what is missing

protected:
    friend class Device;
    struct OnCard; // what the graphics card holds of it
    int width_ = 0, height_ = 0;
    Sampling sampling_;
    Image image_;       // either this
    std::string bytes_; // or this
    bool broken_ = false;
    enum class Source : uint8_t { Picture, Target, Coverage } source_ = Source::Picture;
    std::unique_ptr<OnCard> card_;
};

// A texture that a camera draws into instead of the screen.
class RenderTexture final : public Texture {
public:
    RenderTexture(std::string name, int width, int height);
    void resize(int width, int height);
    Image read() const; // what was drawn; transparent without graphics
};

} // namespace engine
