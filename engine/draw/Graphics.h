#pragma once

#include <string>
#include <vector>

#include "engine/base/Matrix.h"
#include "engine/draw/Image.h"

namespace engine {

class Geometry;
class Material;
class RenderTexture;
class Shader;
class ShaderValues;
struct View;

// The screen: a window, a picture in memory, or nothing. All calls work in every mode; in Mode::None nothing is drawn
// and picture() is black. Tests run in Mode::None unless they call start().
class Graphics {
public:
    enum class Mode { None, Offscreen, Window };
    static constexpr int Automatic = -1; // 4 samples, or 0 on a software renderer
    struct Options {
        Mode mode = Mode::Window;
        int width = 1280, height = 720; // in points for Mode::Window (see density()), in pixels for Mode::Offscreen
        std::string title;
        bool fullScreen = false;
        int samples = Automatic; // samples per pixel for multisampling, which smooths the edges of models
        // Opens the window as the player left it: with its last size, maximised, or full screen. `width` and `height`
        // count only at the first start, and are enlarged on a large screen.
        bool keepsWindow = false;
    };
    // Opens a window, or prepares drawing in memory (Mode::Offscreen). Returns the mode in use: without a display this
    // is Offscreen, without OpenGL None. The log says why.
    static Mode start(const Options& options);
    static void stop();
    static Mode mode();
    static const std::string& whyNoWindow(); // why start() could not open a window; otherwise empty
    static std::string cardName(); // name of the GPU or renderer; empty in Mode::None

    static int width(); // pixels
    static int height();
    static float density(); // pixels per point: usually 1, or 2 on a high-density screen; setScale() lowers it
    static float dotsPerInch();
    static void resize(int width, int height); // in points for Mode::Window, otherwise in pixels
    // Draws a window's picture with fewer pixels and enlarges it: faster, but less sharp. width() and height() shrink,
    // too.
    static void setScale(float scale);
    static void setFullScreen(bool on);
    static bool isFullScreen();
    struct Resolution {
        int width, height, refreshRate;
    };
    static std::vector<Resolution> resolutions(); // the resolutions that the display supports, smallest first
    // The player's graphics quality, the highest by default. Lower levels have fewer samples per pixel. Code that draws
    // decoration should leave it out at level 0.
    static constexpr int highestQuality = 2;
    static int quality();
    static void setQuality(int level);
    static void setIcon(const Image& icon); // sets the icon of the window and of its button in the taskbar
    static void keepAwake(bool on); // true: no screen saver while the window is in front

    // Returns the last frame.
    static Image picture();

    struct Figures {
        int drawCalls = 0, triangles = 0;
        double preparing = 0; // CPU time in seconds for painting, batching and sorting
    };
    static Figures figures(); // statistics of the last frame

    // Draws immediately, so call it only in Drawable::draw. Values in `own` override those of the material.
    static void draw(const View& view, const Geometry& geometry, const Material& material, const Matrix& world,
                     const ShaderValues* own = nullptr, int first = 0, int count = -1);

private:
    friend class Renderer;
    static void setFigures(const Figures& figures);
    static void drawn(); // shows the frame that was drawn, and replaces a lost OpenGL context
};

} // namespace engine
