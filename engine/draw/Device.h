#pragma once

#include <cstdint>

#include "engine/draw/Geometry.h"
#include "engine/draw/Material.h"
#include "engine/draw/Rect.h"
#include "engine/draw/View.h"

namespace engine {

// A white texture of which only the alpha is stored, for letters. Unlike in other textures, the first row is the
// lowest. Written pixels are uploaded when the texture is next drawn.
class CoverageTexture final : public Texture {
public:
    CoverageTexture(std::string name, int width, int height);
    void write(int x, int y, int width, int height, const uint8_t* values, int pitch);
    void clear();

private:
    friend class Device;
    std::vector<uint8_t> values_;
    int changedFrom = 0, changedTo = 0; // rows that are not yet uploaded
};

// The GPU, for the sources of this folder only: all OpenGL calls are in its own sources. GPU objects are created when they
// are first drawn, and again after a lost context, so other code does not have to handle that.
class Device {
public:
    static bool open(); // uses the current context; false if its version is too old
    static void close(); // while the context is still current
    static bool isOpen();
    static bool isLost(); // the driver has reset the context
    static std::string name();
    static bool isSoftware(); // drawn by the processor, without a GPU

    // With intoWindow and no multisampling, the window itself is the target.
    static void resizeScreen(int width, int height, int samples, bool intoWindow);
    static bool drawsIntoWindow();
    static void beginFrame(); // clears the screen
    static void waitForLastFrame(); // which may still be drawn; no more than one frame is under way then
    static void beginScreen(); // targets the whole screen
    static void beginCamera(const View& view); // binds and clears the camera's target
    static void beginTexture(RenderTexture& target, Color clear); // targets a whole texture
    static void smoothEdges(RenderTexture& texture); // for software renderers, whose textures are in memory: Edges.h
    static void beginPixel(); // targets a single pixel, which the next frame clears
    static void makeReady(const Texture& texture); // uploads it
    static bool uploadSlice(Texture& texture); // returns true once all of it is there
    struct Call {
        const Geometry& geometry;
        const Shader* shader;
        const ShaderValues* own = nullptr; // looked up first
        const ShaderValues* more = nullptr; // looked up next
        Matrix world;
        int first = 0, count = -1; // indices, or vertices if there are no indices
        const DrawState* state = nullptr; // replaces that of the shader
        const Rect* within = nullptr; // scissor rectangle, in pixels of the target
    };
    static void draw(const View& view, const Call& call);
    static void showIn(int width, int height); // copies the screen to the current window
    static Image readScreen();
    static Image read(const RenderTexture& texture);

    static int drawCalls, triangles; // since beginFrame
    static double workTime(); // seconds in which this thread has been running, whatever else the machine does
    static inline double drawnEarly = 0; // seconds for what is drawn while the frame is prepared, such as shadows
    static ShaderValues sceneValues; // looked up last, by all shaders

private:
    static void upload(Texture& texture);
    static void uploadPicture(Texture& texture);
    static void uploadTarget(Texture& texture);
    static void uploadCoverage(CoverageTexture& texture);
    static uint32_t nameOf(const Texture* texture, Vector4 whenNone);
    static Shader::OnCard& compile(Shader& shader, bool isShadowed);
    static const Vector4& vector(const Call& call, const Shader::Property& property);
    static void bind(Geometry& geometry);
    static void setValues(const View& view, const Call& call, Shader::OnCard& card);
};

} // namespace engine
