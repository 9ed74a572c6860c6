#pragma once

#include <cstdint>

#include "engine/draw/Geometry.h"
#include "engine/draw/Material.h"
#include "engine/draw/Rect.h"
#include "engine/draw/View.h"

namespace engine {

// How much each pixel is covered, for letters: white, with this as alpha. Unlike in other textures, its first row is
// the lowest. What is written reaches the card when it is next drawn.
class CoverageTexture final : public Texture {
public:
    CoverageTexture(std::string name, int width, int height);
    void write(int x, int y, int width, int height, const uint8_t* values, int pitch);
    void clear();

private:
    friend class Device;
    std::vector<uint8_t> values_;
    int changedFrom = 0, changedTo = 0; // rows that the card lacks
};

// The graphics card, for the sources of this folder alone: all of GL stays in Device.cpp. What lies on the card is made
// when it is first needed and made again when the context is another one, so nobody has to hear of a lost context.
class Device {
public:
    static bool open(); // with the context that is current; false when it can do too little
    static void close(); // while it still is
    static bool isOpen();
    static bool isLost(); // the card has dropped the context
    static std::string name();

    static void resizeScreen(int width, int height, int samples);
    static void beginFrame(); // an empty screen
    static void beginScreen(); // draws over all of it from here on
    static void beginCamera(const View& view); // binds and clears what it draws into
    struct Call {
        const Geometry& geometry;
        const Shader* shader;
        const ShaderValues* own = nullptr; // these win
        const ShaderValues* more = nullptr; // over these
        Matrix world;
        int first = 0, count = -1; // indices, or vertices where there are none
        const DrawState* state = nullptr; // instead of the shader's
        const Rect* within = nullptr; // pixels of the target
    };
    static void draw(const View& view, const Call& call);
    static void showIn(int width, int height); // copies the screen to the window that is current
    static Image readScreen();
    static Image read(const RenderTexture& texture);

    static int drawCalls, triangles; // since beginFrame

private:
    static void upload(Texture& texture);
    static void uploadPicture(Texture& texture);
    static void uploadTarget(Texture& texture);
    static void uploadCoverage(CoverageTexture& texture);
    static uint32_t nameOf(const Texture* texture, Vector4 whenNone);
    static Shader::OnCard& compile(Shader& shader);
    static void bind(Geometry& geometry);
    static void setValues(const View& view, const Call& call, Shader::OnCard& card);
};

} // namespace engine
