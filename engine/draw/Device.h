#pragma once

#include <cstdint>

#include "engine/draw/Geometry.h"
#include "engine/draw/Material.h"
#include "engine/draw/Rect.h"
#include "engine/draw/View.h"

namespace engine {

// A white texture for letters, of which only the alpha is stored. Its texture coordinates begin at the top row, those
// of other textures at the bottom row. Written pixels are uploaded when the texture is next drawn.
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

// Draws with OpenGL. Only the sources of this class call OpenGL, and only engine/draw uses the class. Textures, meshes
// and shaders get to the GPU when they are first drawn, and again after a lost context, so other code does not have to
// handle that.
class Device {
public:
    static bool open(); // uses the current context; false if its version is too old
    static void close(); // call it while the context is still current
    static bool isOpen();
    static bool isLost(); // whether the driver has reset the context
    static std::string name();
    static bool isSoftware(); // whether the processor draws, without a GPU

    // Sets the size of the screen: a picture in memory, which showIn() copies to the window. If intoWindow is true and
    // there is no multisampling, frames are drawn directly into the window instead.
    static void resizeScreen(int width, int height, int samples, bool intoWindow);
    static bool drawsIntoWindow();
    static void beginFrame(); // clears the screen
    static void waitForLastFrame(); // waits until the previous frame is drawn, so the GPU is at most one frame behind
    static void beginScreen(); // binds the whole screen as the target
    static void beginCamera(const View& view); // binds and clears the camera's target
    static void beginTexture(RenderTexture& target, Color clear); // binds and clears a texture as the target
    static void smoothEdges(RenderTexture& texture); // only for software renderers, see Edges.h
    static void beginPixel(); // limits drawing to one pixel, see WarmUp.h
    static void makeReady(const Texture& texture); // uploads the texture if necessary
    static bool uploadSlice(Texture& texture); // uploads a part in each call; returns true after the last one
    struct Call {
        const Geometry& geometry;
        const Shader* shader;
        const ShaderValues* own = nullptr; // values for this call, which override those of the material
        const ShaderValues* material = nullptr; // values of the material, which override sceneValues
        Matrix world;
        int first = 0, count = -1; // range of indices, or of vertices if there are no indices; -1: up to the end
        const DrawState* state = nullptr; // null: the state of the shader
        const Rect* within = nullptr; // scissor rectangle, in pixels of the target
    };
    static void draw(const View& view, const Call& call);
    static void showIn(int width, int height); // copies the drawn frame to the window, scaled to this size
    static Image readScreen();
    static Image read(const RenderTexture& texture);

    static int drawCalls, triangles; // since beginFrame
    static double workTime(); // CPU time of this thread in seconds; other programs do not influence it
    static inline double shadowMapTime = 0; // total CPU time in seconds for drawing shadow maps
    static ShaderValues sceneValues; // values for the shaders of all calls, for example the scene's light

private:
    static void upload(Texture& texture);
    static void uploadPicture(Texture& texture);
    static void uploadTarget(Texture& texture);
    static void uploadCoverage(CoverageTexture& texture);
    static uint32_t nameOf(const Texture* texture, Vector4 whenNone);
    static Shader::OnGpu& compile(Shader& shader, bool isShadowed);
    static const Vector4& vector(const Call& call, const Shader::Property& property);
    static void bind(Geometry& geometry);
    static void setValues(const View& view, const Call& call, Shader::OnGpu& onGpu);
};

} // namespace engine
