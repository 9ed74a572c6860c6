#include "engine/draw/Fader.h"

#include <cmath>
#include <vector>

#include "engine/base/Number.h"
#include "engine/core/Object.h"
#include "engine/core/Time.h"
#include "engine/draw/Device.h"

namespace engine {

static std::vector<Fader*>& active() {
    static std::vector<Fader*> list;
    return list;
}

void Fader::onEnabled() { active().push_back(this); }
void Fader::onDisabled() { std::erase(active(), this); }

float Fader::show(float speed) { return fade(0, speed); }
float Fader::hide(float speed) { return fade(1, speed); }

float Fader::fade(float to, float speed) {
    if (speed <= 0) return 0;
    float change = to - clamp01(alpha);
    // If hide() and show() are called in the same frame, `change` is 0 and nothing must fade.
    speed_ = change > 0 ? speed : change < 0 ? -speed : 0;
    return std::abs(change) / speed;
}

void Fader::onFrame() {
    if (speed_ == 0) return;
    alpha = clamp01(alpha + speed_ * realFrameTime());
    if (alpha == (speed_ > 0 ? 1.0f : 0.0f)) speed_ = 0;
}

void Fader::drawAll() {
    static Shader& shader = *new Shader("fader", R"(
        #pragma blend mix
        #pragma depth none
        #pragma cull none
        uniform vec4 _Color;
        #ifdef VERTEX
        IN vec3 position;
        void main() { gl_Position = vec4(position, 1.0); }
        #else
        void main() { color = vec4(_Color.rgb * _Color.a, _Color.a); }
        #endif
    )");
    static Geometry& screen = *new Geometry({{Attribute::Position, 3}}, Geometry::Shape::Strip);
    if (screen.vertexCount() == 0)
        screen.setVertices(std::vector<Vector3>{{-1, -1, 0}, {1, -1, 0}, {-1, 1, 0}, {1, 1, 0}});
    for (Fader* fader : active()) {
        if (fader->alpha <= 0) continue;
        ShaderValues values;
        values.set("_Color", fader->color.withAlpha(fader->color.a * fader->alpha));
        Device::beginScreen();
        Device::draw(View(), {.geometry = screen, .shader = &shader, .own = &values});
    }
}

REGISTER(Fader, Component) {
    FIELDS(color, alpha);
    OPERATIONS(show, hide);
}

} // namespace engine
