#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/base/Box.h"
#include "engine/core/Component.h"
#include "engine/draw/Texture.h"
#include "engine/draw/View.h"

namespace engine {

// Looks along its object's forward axis. All of it works without graphics.
class Camera : public Component {
public:
    // Filled by templates, free to be written.
    float fieldOfView = 60;     // degrees from the lower to the upper edge
    bool orthographic = false;
    float orthographicSize = 1; // half the height that it sees
    float nearPlane = 0.3f;
    float farPlane = 1000;
    float depth = 0;            // cameras with a lower one draw first
    Color background{0, 0, 0, 1};
    bool clearsColor = true;    // an upper camera leaves what the lower ones drew
    bool clearsDepth = true;
    std::vector<std::string> layers;        // names; none: all
    std::vector<std::string> withoutLayers;
    Ref<RenderTexture> target;  // none: the screen
    float left = 0, lower = 0, right = 1, upper = 1; // the part of the target that it fills

    int pixelWidth() const;
    int pixelHeight() const;
    float aspect() const; // width by height of its part, unless set
    void setAspect(float aspect) { aspect_ = aspect; }
    void resetAspect() { aspect_.reset(); }

    Matrix projection() const;
    void setProjection(const Matrix& matrix) { projection_ = matrix; } // holds until reset, whatever the fields say
    void resetProjection() { projection_.reset(); }
    Matrix view() const; // from the world to the camera
    View look() const;

    // Screen points are pixels from the lower left corner; z is the distance in front of the camera.
    Vector3 worldToScreen(Vector3 point) const;
    Vector3 screenToWorld(Vector3 point) const;
    Vector3 worldToViewport(Vector3 point) const; // 0..1 across its picture
    Vector3 viewportToWorld(Vector3 point) const;
    Ray ray(Vector2 screenPoint) const; // from the near plane

    static Camera* main(); // of the first active object with tag "MainCamera"
    static std::vector<Camera*> all(); // active ones by depth

    void onEnabled() override;
    void onDisabled() override;

private:
    std::optional<float> aspect_;
    std::optional<Matrix> projection_;
};

} // namespace engine
