#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "engine/core/Asset.h"
#include "engine/draw/Image.h"

namespace engine {

// A picture for drawing. It is decoded and uploaded when it is first drawn (or earlier, see WarmUp.h), and again after
// a lost context. Width and height are known at once, also without graphics. Images are not premultiplied; uploading
// premultiplies them.
class Texture : public Asset {
public:
    static constexpr const char* kind = "texture";

    Texture(std::string name, int width, int height); // transparent
    Texture(std::string name, Image image);
    Texture(std::string name, std::string bytes); // a PNG or JPEG file; if unreadable, the placeholder is shown
    // `paint` is called for each upload, since only the GPU keeps the picture. It runs on another thread if possible.
    Texture(std::string name, int width, int height, std::function<Image()> paint);
    ~Texture() override;

    int width() const { return width_; }
    int height() const { return height_; }

    // Replaces the picture by that of a PNG or JPEG file, which may have another size. If the file cannot be read,
    // keeps the old picture and returns false.
    bool load(std::string_view bytes);
    void setImage(Image image);
    Image image() const; // empty if the picture cannot be decoded
    std::function<Image()> reader() const; // returns a function that works like image(), but on any thread

    // Prepares the picture for the GPU on another thread, so that the first drawing only uploads it. Call this until it
    // returns true: the picture is prepared, or there is nothing to do. A prepared picture takes memory until it is
    // drawn.
    bool decodeAhead();
    // Keeps the picture on the GPU as if it were drawn now. After three seconds without being drawn, painted pictures
    // and those from JPEG files may leave the GPU, and their next drawing uploads them again. To prevent this for a
    // picture that is covered for a while, call keep() in each frame.
    void keep();

    struct Sampling {
        bool smooth = true;
        bool mipmaps = true; // smaller copies, which avoid flicker where the picture is drawn smaller than it is
        bool repeatX = false, repeatY = false; // repeats the picture beyond its edges; false: continues its last pixels
    };
    void setSampling(Sampling sampling);
    Sampling sampling() const { return sampling_; }

    static Texture& white(); // one white pixel
    static Texture& placeholder(); // shown for missing pictures

protected:
    friend class Device;
    struct OnGpu;
    struct Decoding;
    int width_ = 0, height_ = 0;
    Sampling sampling_;
    Image image_; // the picture, or empty if `read_` provides it
    std::function<Image()> read_; // decodes or paints the picture, on any thread
    bool isQuick_ = false; // the picture is quick to decode or paint again, so the GPU need not keep it
    bool broken_ = false;
    enum class Source : uint8_t { Picture, Target, Coverage } source_ = Source::Picture;
    std::unique_ptr<OnGpu> onGpu_;
    std::unique_ptr<Decoding> decoding_;
};

// A texture into which a camera draws.
class RenderTexture final : public Texture {
public:
    RenderTexture(std::string name, int width, int height);
    void resize(int width, int height);
    Image read() const; // the drawn picture; transparent without graphics
};

} // namespace engine
