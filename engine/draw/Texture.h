#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "engine/core/Asset.h"
#include "engine/draw/Image.h"

namespace engine {

// A picture for drawing. It is decoded and uploaded when it is first drawn (see WarmUp.h for earlier), and again after
// a lost context. Width and height are known at once, also without graphics. Images are not premultiplied; the upload
// does that.
class Texture : public Asset {
public:
    static constexpr const char* kind = "texture";

    Texture(std::string name, int width, int height); // transparent
    Texture(std::string name, Image image);
    Texture(std::string name, std::string bytes); // a PNG or JPEG file; if unreadable, the placeholder is shown
    // Painted anew for each upload, if possible on another thread. Only the GPU keeps the picture.
    Texture(std::string name, int width, int height, std::function<Image()> paint);
    ~Texture() override;

    int width() const { return width_; }
    int height() const { return height_; }

    // Replaces the picture, also with another size. Returns false and keeps the old one if it cannot be read.
    bool load(std::string_view bytes);
    void setImage(Image image);
    Image image() const; // empty if it cannot be read
    std::function<Image()> reader() const; // returns the same, and can be called on another thread

    // Decodes and turns the picture on another thread, so that the first drawing only uploads it. Returns true as soon as that
    // is done, or if there is nothing to do. What is decoded takes memory until it is drawn.
    bool decodeAhead();
    // Counts as drawn now. After three seconds without being drawn, painted pictures and those from JPEG files may leave the
    // GPU, and their next drawing uploads them again. Call it in each frame for one that is only covered.
    void keep();

    struct Sampling {
        bool smooth = true;
        bool mipmaps = true; // avoids flicker where it is drawn smaller than it is
        bool repeatX = false, repeatY = false; // beyond the edges
    };
    void setSampling(Sampling sampling);
    Sampling sampling() const { return sampling_; }

    static Texture& white(); // one white pixel
    static Texture& placeholder(); // shown for missing pictures

protected:
    friend class Device;
    struct OnCard; // GPU objects
    struct Decoding;
    int width_ = 0, height_ = 0;
    Sampling sampling_;
    Image image_; // either this,
    std::function<Image()> read_; // or what decodes or paints it, on any thread
    bool isQuick_ = false; // to decode or paint, so that it can leave the GPU
    bool broken_ = false;
    enum class Source : uint8_t { Picture, Target, Coverage } source_ = Source::Picture;
    std::unique_ptr<OnCard> card_;
    std::unique_ptr<Decoding> decoding_;
};

// A texture as a camera's target.
class RenderTexture final : public Texture {
public:
    RenderTexture(std::string name, int width, int height);
    void resize(int width, int height);
    Image read() const; // the drawn picture; transparent without graphics
};

} // namespace engine
