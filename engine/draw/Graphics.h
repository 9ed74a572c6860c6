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

// The screen: a window, a picture in memory, or nothing at all. Every call works in each of them; without graphics
// nothing is drawn and pictures come out in the background colour. That is how tests run unless they start it.
class Graphics {
public:
    enum class Mode { None, Offscreen, Window };
    struct Options {
        Mode mode = Mode::Window;
        int width = 1280, height = 720; // of a window in points: a high-density screen has more pixels
        std::string title;
        bool fullScreen = false;
        int samples = 4; // for smooth edges of models; 0 costs least
    };
    // Answers what it became: where there is no screen or no graphics card, the next lesser mode, with a log line.
    static Mode start(const Options& options);
    static void stop();
    static Mode mode();
    static std::string cardName(); // empty without graphics

    static int width(); // pixels
    static int height();
    static float density();       // pixels for each point of a window: 1, or 2 on a high-density screen
    static float dotsPerInch();
    static void resize(int width, int height); // a window in points, a picture in pixels
    static void setFullScreen(bool on);
    static bool isFullScreen();
    struct Resolution {
        int width, height, refreshRate;
    };
    static std::vector<Resolution> resolutions(); // that the screen can show, small ones first
    // How much is drawn for beauty alone. It begins with the highest level; 0 costs least. Edges get rougher with
    // it, and whoever draws things that nobody would miss looks at it too.
    static constexpr int highestQuality = 2;
    static int quality();
    static void setQuality(int level);
    static void keepAwake(bool on); // the screen does not go dark
    static void setTitle(const std::string& title);

    // What the last frame showed.
    static Image picture();

    struct Figures {
        int drawCalls = 0, triangles = 0;
        double preparing = 0; // seconds that sources took to paint, batch and sort, without the graphics card
    };
    static Figures figures(); // of the last frame

    // Low level: draws now, into what the camera of the view draws into. Only inside a Drawable's draw. What a shader
    // asks for is looked up in own, then in the material.
    static void draw(const View& view, const Geometry& geometry, const Material& material, const Matrix& world,
                     const ShaderValues* own = nullptr, int first = 0, int count = -1);

private:
    friend class Renderer;
    static void drawn(const Figures& figures);
};

} // namespace engine
