#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/base/Box.h"
#include "engine/core/Component.h"
#include "engine/draw/Texture.h"
#include "engine/draw/View.h"

namespace engine {

// Looks along the forward axis of its object. Without graphics a camera draws nothing, but functions such as
// worldToScreen() work.
class Camera : public Component {
public:
    float fieldOfView = 60;     // vertical, in degrees
    bool orthographic = false;
    float orthographicSize = 1; // half the visible height, in world units
    float nearPlane = 0.3f;
    float farPlane = 1000;
    float depth = 0;            // cameras draw in the order of this value, lowest first
    Color background{0, 0, 0, 1};
    bool clearsColor = true;    // false: draws over the picture of cameras with a lower depth
    bool clearsDepth = true;
    std::vector<std::string> layers;        // names of the layers to draw; empty: all that do not begin with "UI"
    std::vector<std::string> withoutLayers;
    Ref<RenderTexture> target;  // null: the screen
    // Moves the picture without changing the perspective. With x = 1, the centre of the picture appears at the right
    // edge; with y = 1, at the upper edge.
    Vector2 shift;
    float left = 0, lower = 0, right = 1, upper = 1; // the part of the target that the camera fills, 0..1

    int pixelWidth() const;
    int pixelHeight() const;
    float aspect() const; // width / height of the camera's part of the target, or the value of setAspect()
    void setAspect(float aspect) { aspect_ = aspect; }

    Matrix projection() const;
    void setProjection(const Matrix& matrix) { projection_ = matrix; } // overrides the fields until resetProjection()
    void resetProjection() { projection_.reset(); }
    Matrix view() const; // converts from the world to the camera
    View look() const;

    // Screen points are in pixels from the lower left corner; z is the distance in front of the camera.
    Vector3 worldToScreen(Vector3 point) const;
    Vector3 screenToWorld(Vector3 point) const;
    Vector3 worldToViewport(Vector3 point) const; // 0..1 across the camera's picture
    Vector3 viewportToWorld(Vector3 point) const;
    Ray ray(Vector2 screenPoint) const; // starts on the near plane

    // A covered camera draws nothing, but otherwise works as usual. Calls are counted: it draws again after as many
    // calls of uncover() as of cover(). Menus that fill the screen cover the cameras of the world behind them.
    void cover() { covers++; }
    void uncover() { covers--; }
    bool isCovered() const { return covers > 0; }

    static Camera* main(); // the first enabled camera of an object with the tag "MainCamera", or null
    static std::vector<Camera*> all(); // active cameras, sorted by depth

    void onEnabled() override;
    void onDisabled() override;

private:
    std::optional<float> aspect_;
    std::optional<Matrix> projection_;
    int covers = 0;
};

} // namespace engine
