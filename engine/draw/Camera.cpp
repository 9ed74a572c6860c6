/*
 * Keeps the list of enabled cameras and turns a camera's fields and its object's transform into
 * matrices, a View for drawing, and conversions between the world and the screen. projection() is
 * the common base: look() multiplies it by view() and derives the culling planes from the product,
 * while worldToViewport() applies it and viewportToWorld() solves it backwards. The screen
 * functions only add the camera's rectangle within its target. No result is cached, so a changed
 * field takes effect at the next call.
 */
#include "engine/draw/Camera.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/core/World.h"
#include "engine/draw/Graphics.h"

namespace engine {

static std::vector<Camera*>& active() {
    static std::vector<Camera*> list;
    return list;
}

// The list holds plain pointers, so a camera must leave it through onDisabled() before it is
// destroyed.
void Camera::onEnabled() { active().push_back(this); }
void Camera::onDisabled() { std::erase(active(), this); }

std::vector<Camera*> Camera::all() {
    auto list = active();
    // std::sort may reorder equal elements, so the id decides between cameras of equal depth and
    // keeps their order the same in every call.
    std::sort(list.begin(), list.end(),
              [](Camera* a, Camera* b) { return a->depth != b->depth ? a->depth < b->depth : a->id() < b->id(); });
    return list;
}

Camera* Camera::main() {
    for (Object& object : objectsWithTag("MainCamera"))
        if (Camera* camera = object.component<Camera>(); camera && camera->isEnabled()) return camera;
    return nullptr;
}

// Rounds both edges and subtracts, instead of rounding the size, so that adjacent cameras meet
// without a gap or overlap. With 101 pixels split at 0.5, the edge rounds to 51 and the parts get
// 51 and 50 pixels; rounding each size would give 51 twice.
static int share(float from, float to, int of) {
    return static_cast<int>(std::lround(to * static_cast<float>(of)) - std::lround(from * static_cast<float>(of)));
}

int Camera::pixelWidth() const { return share(left, right, target ? target->width() : Graphics::width()); }
int Camera::pixelHeight() const { return share(lower, upper, target ? target->height() : Graphics::height()); }

float Camera::aspect() const {
    if (aspect_) return *aspect_;
    return static_cast<float>(std::max(pixelWidth(), 1)) / static_cast<float>(std::max(pixelHeight(), 1));
}

Matrix Camera::projection() const {
    if (projection_) return *projection_;
    float depth = std::max(farPlane - nearPlane, 0.00001f);
    Matrix m;
    if (orthographic) {
        float half = std::max(orthographicSize, 0.00001f);
        m.at(0, 0) = 1 / (half * aspect());
        m.at(1, 1) = 1 / half;
        m.at(2, 2) = 2 / depth;
        m.at(2, 3) = -(farPlane + nearPlane) / depth;
        // w stays 1 here, so the shift is a plain offset. In the perspective case it is multiplied
        // by z instead, which the division by w = z cancels, so it is equal at every distance.
        m.at(0, 3) = shift.x;
        m.at(1, 3) = shift.y;
    } else {
        // Half the field of view in radians, hence 360 and not 180. For 60 degrees the angle is 30
        // degrees and `scale` about 1.73. The clamp keeps the tangent finite and above zero.
        float angle = std::clamp(fieldOfView, 0.001f, 179.0f) * std::numbers::pi_v<float> / 360;
        float scale = 1 / std::tan(angle);
        m.at(0, 0) = scale / aspect();
        m.at(1, 1) = scale;
        // Together with w = z, these two values map the near plane to -1 and the far plane to 1.
        m.at(2, 2) = (farPlane + nearPlane) / depth;
        m.at(2, 3) = -2 * farPlane * nearPlane / depth;
        m.at(0, 2) = shift.x;
        m.at(1, 2) = shift.y;
        m.at(3, 2) = 1;
        m.at(3, 3) = 0;
    }
    return m;
}

// Returns the inverse of the camera's position and rotation. The scale of its object is ignored.
Matrix Camera::view() const {
    Quaternion turn = transform().rotation().inverse();
    return Matrix::placed(turn * -transform().position(), turn, Vector3::one());
}

static uint64_t maskOf(const std::vector<std::string>& names) {
    uint64_t mask = 0;
    // Only 64 layers fit the mask; `& 63` keeps the shift valid, so layer 64 would share the bit
    // of layer 0.
    for (const std::string& name : names) mask |= 1ull << (layerNumber(name) & 63);
    return mask;
}

// Returns the layers of menus and other widgets. Cameras of the world leave them out. Otherwise they would draw the
// widgets a second time, and letters would get the size that suits these cameras, not the screen.
static uint64_t layersOfScreens() {
    uint64_t mask = maskOf({"UI"});
    std::string name;
    // Stops at the first number without a name, so layers beyond a gap are not found here.
    for (int layer = 0; !(name = layerName(layer)).empty(); layer++)
        if (name.starts_with("UI")) mask |= 1ull << (layer & 63);
    return mask;
}

View Camera::look() const {
    View look;
    look.camera = this;
    look.view = view();
    look.projection = projection();
    look.viewProjection = look.projection * look.view;
    look.place = transform().position();
    look.x = share(0, left, target ? target->width() : Graphics::width());
    look.y = share(0, lower, target ? target->height() : Graphics::height());
    look.width = pixelWidth();
    look.height = pixelHeight();
    // `withoutLayers` is removed last and therefore wins over `layers`.
    look.layers = (layers.empty() ? ~layersOfScreens() : maskOf(layers)) & ~maskOf(withoutLayers);
    for (int i = 0; i < 6; i++) {
        // After projection, visible points satisfy -w <= x, y, z <= w. Each of these six conditions is a plane.
        const Matrix& m = look.viewProjection;
        // Even i gives the condition -w <= axis, odd i gives axis <= w, and i / 2 selects x, y or
        // z.
        float sign = i % 2 == 0 ? 1.0f : -1.0f;
        float plane[4];
        for (int column = 0; column < 4; column++) plane[column] = m.at(3, column) + sign * m.at(i / 2, column);
        // With a normal of length 1, the plane equation yields distances in world units.
        float length = std::sqrt(plane[0] * plane[0] + plane[1] * plane[1] + plane[2] * plane[2]);
        if (length > 0)
            for (float& part : plane) part /= length;
        look.planes[i] = {plane[0], plane[1], plane[2], plane[3]};
    }
    return look;
}

// ---- Between the world and the screen ----

Vector3 Camera::worldToViewport(Vector3 point) const {
    Vector3 seen = transform().rotation().inverse() * (point - transform().position());
    Vector4 clip = projection().apply({seen.x, seen.y, seen.z, 1});
    // Avoids a division by zero but keeps a negative w. In perspective, points behind the camera
    // thus appear mirrored, and callers have to check that z is positive.
    float w = std::abs(clip.w) < 0.00001f ? 0.00001f : clip.w;
    return {clip.x / w * 0.5f + 0.5f, clip.y / w * 0.5f + 0.5f, seen.z};
}

// Solves the projection for x and y at the given distance. Unlike the inverse matrix this also works for distance 0.
Vector3 Camera::viewportToWorld(Vector3 point) const {
    Matrix m = projection();
    float x = point.x * 2 - 1, y = point.y * 2 - 1, z = point.z;
    // Multiplying x = clip.x / w by w gives two linear equations, a * X + b * Y = e and c * X + d
    // * Y = f, solved below by Cramer's rule. With 60 degrees, aspect 1, z = 10 and the right edge
    // (x = 1), a is 1.73 and e is 10, so X is about 5.77.
    float a = m.at(0, 0) - x * m.at(3, 0), b = m.at(0, 1) - x * m.at(3, 1);
    float c = m.at(1, 0) - y * m.at(3, 0), d = m.at(1, 1) - y * m.at(3, 1);
    float w = m.at(3, 2) * z + m.at(3, 3);
    float e = x * w - m.at(0, 2) * z - m.at(0, 3);
    float f = y * w - m.at(1, 2) * z - m.at(1, 3);
    float determinant = a * d - b * c;
    Vector3 seen{0, 0, z};
    // If the equations have no unique solution, the result is the point straight ahead at this
    // distance.
    if (std::abs(determinant) > 1e-12f) seen = {(e * d - b * f) / determinant, (a * f - e * c) / determinant, z};
    return transform().position() + transform().rotation() * seen;
}

Vector3 Camera::worldToScreen(Vector3 point) const {
    Vector3 p = worldToViewport(point);
    int width = target ? target->width() : Graphics::width(), height = target ? target->height() : Graphics::height();
    return {left * static_cast<float>(width) + p.x * static_cast<float>(pixelWidth()),
            lower * static_cast<float>(height) + p.y * static_cast<float>(pixelHeight()), p.z};
}

Vector3 Camera::screenToWorld(Vector3 point) const {
    int width = target ? target->width() : Graphics::width(), height = target ? target->height() : Graphics::height();
    return viewportToWorld(
        {(point.x - left * static_cast<float>(width)) / static_cast<float>(std::max(pixelWidth(), 1)),
         (point.y - lower * static_cast<float>(height)) / static_cast<float>(std::max(pixelHeight(), 1)), point.z});
}

Ray Camera::ray(Vector2 screenPoint) const {
    // Two points at different distances give the direction for both kinds of projection: rays
    // spread out in perspective and are parallel in an orthographic view.
    Vector3 near = screenToWorld({screenPoint.x, screenPoint.y, nearPlane});
    Vector3 beyond = screenToWorld({screenPoint.x, screenPoint.y, nearPlane + 1});
    return {near, (beyond - near).normalized()};
}

REGISTER(Camera, Component) {
    FIELDS(fieldOfView, orthographic, orthographicSize, nearPlane, farPlane, depth, background, clearsColor,
           clearsDepth, layers, withoutLayers, target, left, lower, right, upper);
}

} // namespace engine
