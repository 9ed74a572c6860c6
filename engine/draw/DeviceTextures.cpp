#include <cmath>
#include <cstring>
#include <utility>

#include "engine/base/Log.h"
#include "engine/core/Background.h"
#include "engine/draw/DeviceState.h"

namespace engine {

using namespace gpu;

namespace {

// Converts an image for OpenGL: lowest row first, colours premultiplied.
std::vector<uint8_t> forGpu(const Image& image) {
    std::vector<uint8_t> turned(image.pixels.size());
    uint8_t* to = turned.data();
    for (int y = image.height - 1; y >= 0; y--) {
        const uint8_t* from = image.at(0, y);
        for (int x = 0; x < image.width; x++, from += 4, to += 4) {
            unsigned alpha = from[3];
            for (int i = 0; i < 3; i++) to[i] = static_cast<uint8_t>((from[i] * alpha + 127) / 255);
            to[3] = from[3];
        }
    }
    return turned;
}

// A picture for the GPU with its mipmaps, each half as large as the one before. This class makes the mipmaps, often on
// another thread: software drivers would take longer and keep the main thread waiting.
struct Levels {
    int width = 0, height = 0;
    std::vector<std::vector<uint8_t>> list; // empty: the picture cannot be read

    Levels() = default;
    Levels(const Image& image, bool smaller) : width(image.width), height(image.height) {
        if (image.empty()) return;
        list.push_back(forGpu(image));
        if (!smaller) return;
        for (int w = width, h = height; w > 1 || h > 1; w = std::max(w / 2, 1), h = std::max(h / 2, 1))
            list.push_back(halved(list.back(), w, h));
    }

    // Returns the picture at half its size. If the number of rows or columns is odd, the last one is left out.
    static std::vector<uint8_t> halved(const std::vector<uint8_t>& from, int width, int height) {
        const size_t right = width > 1 ? 4 : 0, down = height > 1 ? static_cast<size_t>(width) * 4 : 0;
        const int columns = std::max(width / 2, 1), rows = std::max(height / 2, 1);
        std::vector<uint8_t> to(static_cast<size_t>(columns) * static_cast<size_t>(rows) * 4);
        uint8_t* next = to.data();
        for (int y = 0; y < rows; y++) {
            const uint8_t* at = &from[static_cast<size_t>(y) * 2 * static_cast<size_t>(width) * 4];
            for (int x = 0; x < columns; x++, at += 4 + right)
                for (size_t i = 0; i < 4; i++)
                    *next++ =
                        static_cast<uint8_t>((at[i] + at[i + right] + at[i + down] + at[i + down + right] + 2) / 4);
        }
        return to;
    }
};

} // namespace

struct Texture::Decoding {
    std::shared_ptr<Levels> levels = std::make_shared<Levels>();
    Background work;
    GLuint begun = 0; // the texture while only a part of it is uploaded; 0: none
    uint32_t context = 0;
    size_t level = 0;
    int row = 0;
    ~Decoding() {
        if (begun != 0 && context == gpu::context) glDeleteTextures(1, &begun);
    }
};

void gpu::bindTexture(int unit, GLuint name) {
    // The unit for uploads is always activated, since uploads go to the texture of the active unit.
    if (bound.textures[unit] == name && unit != Bound::Work) return;
    glActiveTexture(GL_TEXTURE0 + static_cast<GLenum>(unit));
    glBindTexture(GL_TEXTURE_2D, name);
    bound.textures[unit] = name;
}

// ---- Photos ----

void Texture::OnGpu::countPhoto(const Texture& of) {
    if (!of.isQuick_) return;
    photoSize = static_cast<size_t>(of.width_) * static_cast<size_t>(of.height_) * 4;
    if (of.sampling_.mipmaps) photoSize = photoSize * 4 / 3;
    photos.push_back(this);
}

void Texture::OnGpu::dropUnseenPhotos() {
    // Photos are textures that are quickly decoded again. Up to this many bytes of them stay on the GPU.
    constexpr size_t enough = 64 << 20;
    constexpr double patience = 3; // photos that were drawn within this many seconds always stay
    static double last = 0;
    const double now = realTime();
    if (std::abs(now - last) < 1) return;
    last = now;
    size_t all = 0;
    for (const OnGpu* photo : photos) all += photo->photoSize;
    if (all <= enough) return;
    std::ranges::sort(photos, {}, &OnGpu::lastDrawn);
    while (all > enough && now - photos.front()->lastDrawn > patience) {
        all -= photos.front()->photoSize;
        photos.front()->free();
    }
}

void Texture::keep() { onGpu_->lastDrawn = realTime(); }

// ---- Textures ----

Texture::Texture(std::string name, int width, int height)
    : Asset(std::move(name)), width_(std::max(width, 1)), height_(std::max(height, 1)), onGpu_(new OnGpu) {}
Texture::Texture(std::string name, Image image) : Texture(std::move(name), image.width, image.height) {
    image_ = std::move(image);
}
Texture::Texture(std::string name, std::string bytes) : Texture(std::move(name), 1, 1) {
    if (auto size = Image::sizeOf(bytes)) {
        width_ = size->width;
        height_ = size->height;
        isQuick_ = bytes.starts_with("\xFF\xD8");
        read_ = [file = std::make_shared<const std::string>(std::move(bytes))] {
            return Image::decode(*file).value_or(Image());
        };
    } else {
        broken_ = true;
        log::error("\"{0}\" is not a readable picture", this->name());
    }
}
Texture::Texture(std::string name, int width, int height, std::function<Image()> paint)
    : Texture(std::move(name), width, height) {
    read_ = std::move(paint);
    isQuick_ = true;
}
Texture::~Texture() = default;

bool Texture::load(std::string_view bytes) {
    auto image = Image::decode(bytes);
    if (!image) return false;
    setImage(std::move(*image));
    return true;
}

void Texture::setImage(Image image) {
    width_ = std::max(image.width, 1);
    height_ = std::max(image.height, 1);
    image_ = std::move(image);
    read_ = nullptr;
    isQuick_ = false;
    broken_ = false;
    onGpu_->free();
    decoding_.reset();
}

bool Texture::decodeAhead() {
    keep(); // if the texture is on the GPU already, it must stay there until it is drawn
    // Images of fewer bytes are not prepared ahead, since copying them for another thread would take longer.
    constexpr size_t small = 1 << 16;
    const bool isSmall = !read_ && image_.pixels.size() < small;
    if (broken_ || isSmall || context == 0 || onGpu_->context == context) return true;
    if (!decoding_) {
        decoding_ = std::make_unique<Decoding>();
        decoding_->work = Background([levels = decoding_->levels, picture = reader(), smaller = sampling_.mipmaps] {
            *levels = Levels(picture(), smaller);
        });
    }
    return decoding_->work.isDone();
}

Image Texture::image() const {
    if (read_) return read_();
    if (image_.empty() && !broken_) return Image(width_, height_);
    return image_;
}

std::function<Image()> Texture::reader() const {
    if (read_) return read_;
    return [image = image()] { return image; };
}

void Texture::setSampling(Sampling sampling) {
    sampling_ = sampling;
    onGpu_->free();
    decoding_.reset();
}

Texture& Texture::white() {
    static Texture& only = *new Texture("white", Image(1, 1, {1, 1, 1, 1}));
    return only;
}

Texture& Texture::placeholder() {
    static Texture& only = *[] {
        Image image(16, 16, {0.62f, 0.58f, 0.52f, 0.45f});
        for (int y = 0; y < 16; y++)
            for (int x = 0; x < 16; x++)
                if (x / 8 != y / 8) image.at(x, y)[3] = 70;
        return new Texture("placeholder", std::move(image));
    }();
    return only;
}

// Reserves memory for the bound texture and all its mipmaps at once. Drivers that get one mipmap after the other move
// the earlier ones each time.
static void reserve(int width, int height, bool smaller) {
    static const bool atOnce =
        !epoxy_is_desktop_gl() || epoxy_gl_version() >= 42 || epoxy_has_gl_extension("GL_ARB_texture_storage");
    int levels = 1;
    while (smaller && std::max(width, height) >> levels > 0) levels++;
    if (atOnce) return glTexStorage2D(GL_TEXTURE_2D, levels, GL_RGBA8, width, height);
    for (int i = 0; i < levels; i++)
        glTexImage2D(GL_TEXTURE_2D, i, GL_RGBA8, std::max(width >> i, 1), std::max(height >> i, 1), 0, GL_RGBA,
                     GL_UNSIGNED_BYTE, nullptr);
}

static void sample(const Texture::Sampling& sampling, bool mipmaps) {
    GLint near = sampling.smooth ? GL_LINEAR : GL_NEAREST;
    GLint far = !mipmaps ? near : sampling.smooth ? GL_LINEAR_MIPMAP_LINEAR : GL_NEAREST_MIPMAP_NEAREST;
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, near);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, far);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, sampling.repeatX ? GL_REPEAT : GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, sampling.repeatY ? GL_REPEAT : GL_CLAMP_TO_EDGE);
}

void Device::uploadPicture(Texture& texture) {
    Levels levels;
    if (const auto decoding = std::move(texture.decoding_)) {
        decoding->work.wait();
        levels = std::move(*decoding->levels);
    } else {
        levels = Levels(texture.image(), texture.sampling_.mipmaps);
    }
    if (levels.list.empty()) {
        if (!texture.broken_) log::error("The picture \"{0}\" is damaged", texture.name());
        texture.broken_ = true;
        return;
    }
    reserve(levels.width, levels.height, texture.sampling_.mipmaps);
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    for (size_t i = 0; i < levels.list.size(); i++)
        glTexSubImage2D(GL_TEXTURE_2D, static_cast<GLint>(i), 0, 0, std::max(levels.width >> i, 1),
                        std::max(levels.height >> i, 1), GL_RGBA, GL_UNSIGNED_BYTE, levels.list[i].data());
    sample(texture.sampling_, texture.sampling_.mipmaps);
    texture.onGpu_->countPhoto(texture);
}

// Uploads a part of the picture in each call. If the picture is drawn before the last call, it is uploaded whole.
bool Device::uploadSlice(Texture& texture) {
    constexpr int slice = 1 << 19; // number of pixels that each call uploads
    if (context == 0) return true;
    if (!texture.decodeAhead()) return false;
    if (!texture.decoding_ || texture.decoding_->levels->list.empty() || texture.onGpu_->context == context) {
        makeReady(texture);
        return true;
    }
    Texture::Decoding& part = *texture.decoding_;
    const Levels& levels = *part.levels;
    const auto sizeOf = [](int whole, size_t level) { return std::max(whole >> level, 1); };
    if (part.begun == 0 || part.context != context) {
        part.context = context;
        part.level = 0;
        part.row = 0;
        glGenTextures(1, &part.begun);
        bindTexture(Bound::Work, part.begun);
        reserve(levels.width, levels.height, texture.sampling_.mipmaps);
        sample(texture.sampling_, texture.sampling_.mipmaps);
    }
    bindTexture(Bound::Work, part.begun);
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    for (int left = slice; left > 0 && part.level < levels.list.size();) {
        const int width = sizeOf(levels.width, part.level), height = sizeOf(levels.height, part.level);
        const int rows = std::clamp(left / width, 1, height - part.row);
        glTexSubImage2D(GL_TEXTURE_2D, static_cast<GLint>(part.level), 0, part.row, width, rows, GL_RGBA,
                        GL_UNSIGNED_BYTE,
                        &levels.list[part.level][static_cast<size_t>(part.row) * static_cast<size_t>(width) * 4]);
        left -= rows * width;
        part.row += rows;
        if (part.row < height) continue;
        part.level++;
        part.row = 0;
    }
    if (part.level < levels.list.size()) return false;
    texture.onGpu_->free();
    texture.onGpu_->context = context;
    texture.onGpu_->texture = std::exchange(part.begun, 0);
    texture.onGpu_->countPhoto(texture);
    texture.keep();
    texture.decoding_.reset();
    return true;
}

void Device::uploadTarget(Texture& texture) {
    Texture::OnGpu& onGpu = *texture.onGpu_;
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, texture.width_, texture.height_, 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
    sample(texture.sampling_, false);
    glGenFramebuffers(1, &onGpu.frame);
    glBindFramebuffer(GL_FRAMEBUFFER, onGpu.frame);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, onGpu.texture, 0);
    glGenRenderbuffers(1, &onGpu.depth);
    glBindRenderbuffer(GL_RENDERBUFFER, onGpu.depth);
    glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH24_STENCIL8, texture.width_, texture.height_);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_STENCIL_ATTACHMENT, GL_RENDERBUFFER, onGpu.depth);
    glDisable(GL_SCISSOR_TEST);
    bound.isScissorOn = false;
    glClearColor(0, 0, 0, 0);
    glClear(GL_COLOR_BUFFER_BIT);
    glBindFramebuffer(GL_FRAMEBUFFER, target); // bound again, since a camera may be drawing
}

void Device::uploadCoverage(CoverageTexture& texture) {
    glTexImage2D(GL_TEXTURE_2D, 0, GL_R8, texture.width_, texture.height_, 0, GL_RED, GL_UNSIGNED_BYTE, nullptr);
    sample(texture.sampling_, false);
    for (GLenum part : {GL_TEXTURE_SWIZZLE_R, GL_TEXTURE_SWIZZLE_G, GL_TEXTURE_SWIZZLE_B, GL_TEXTURE_SWIZZLE_A})
        glTexParameteri(GL_TEXTURE_2D, part, GL_RED); // shaders read premultiplied white: alpha in all channels
    texture.changedFrom = 0;
    texture.changedTo = texture.height_;
}

void Device::upload(Texture& texture) {
    Texture::OnGpu& onGpu = *texture.onGpu_;
    onGpu.free();
    onGpu.context = context;
    glGenTextures(1, &onGpu.texture);
    bindTexture(Bound::Work, onGpu.texture);
    switch (texture.source_) {
        case Texture::Source::Picture: return uploadPicture(texture);
        case Texture::Source::Target: return uploadTarget(texture);
        case Texture::Source::Coverage: return uploadCoverage(static_cast<CoverageTexture&>(texture));
    }
}

// Returns the GL name of a texture, which is uploaded if necessary. Null stands for a texture of one pixel in the
// colour that the shader declares as default.
uint32_t Device::nameOf(const Texture* asked, Vector4 whenNone) {
    auto* texture = const_cast<Texture*>(asked);
    if (!texture) {
        if (whenNone.x == 1) {
            texture = &Texture::white();
        } else {
            static Texture& black = *new Texture("black", Image(1, 1, {0, 0, 0, 1}));
            static Texture& clear = *new Texture("clear", Image(1, 1, {0, 0, 0, 0}));
            texture = whenNone.y == 1 ? &black : &clear;
        }
    }
    texture->keep();
    if (!texture->broken_ && texture->onGpu_->context != context) upload(*texture);
    if (texture->broken_) return nameOf(&Texture::placeholder(), {});
    if (texture->source_ == Texture::Source::Coverage) {
        auto& coverage = static_cast<CoverageTexture&>(*texture);
        if (coverage.changedFrom < coverage.changedTo) {
            bindTexture(Bound::Work, texture->onGpu_->texture);
            glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
            glTexSubImage2D(GL_TEXTURE_2D, 0, 0, coverage.changedFrom, texture->width_,
                            coverage.changedTo - coverage.changedFrom, GL_RED, GL_UNSIGNED_BYTE,
                            &coverage.values_[static_cast<size_t>(coverage.changedFrom * texture->width_)]);
            coverage.changedFrom = coverage.changedTo = 0;
        }
    }
    return texture->onGpu_->texture;
}

CoverageTexture::CoverageTexture(std::string name, int width, int height) : Texture(std::move(name), width, height) {
    source_ = Source::Coverage;
    values_.resize(static_cast<size_t>(width) * static_cast<size_t>(height));
}

void CoverageTexture::write(int x, int y, int width, int height, const uint8_t* values, int pitch) {
    for (int row = 0; row < height; row++)
        std::memcpy(&values_[static_cast<size_t>((y + row) * width_ + x)], values + row * pitch,
                    static_cast<size_t>(width));
    if (changedFrom == changedTo) changedFrom = y, changedTo = y + height;
    changedFrom = std::min(changedFrom, y);
    changedTo = std::max(changedTo, y + height);
}

void CoverageTexture::clear() {
    std::fill(values_.begin(), values_.end(), uint8_t{0});
    changedFrom = 0;
    changedTo = height_;
}

RenderTexture::RenderTexture(std::string name, int width, int height) : Texture(std::move(name), width, height) {
    source_ = Source::Target;
}

void RenderTexture::resize(int width, int height) {
    if (width == width_ && height == height_) return;
    width_ = std::max(width, 1);
    height_ = std::max(height, 1);
    onGpu_->free();
}

Image RenderTexture::read() const { return Device::read(*this); }

} // namespace engine
