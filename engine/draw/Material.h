#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "engine/base/Matrix.h"
#include "engine/core/Asset.h"
#include "engine/draw/Shader.h"
#include "engine/draw/Texture.h"

namespace engine {

// Values for a shader by name. Those of a draw win over those of its material.
class ShaderValues {
public:
    void set(Name name, float value) { set(name, Vector4{value, 0, 0, 0}); }
    void set(Name name, Vector3 value) { set(name, Vector4{value.x, value.y, value.z, 0}); }
    void set(Name name, Vector4 value);
    void set(Name name, Color value) { set(name, Vector4{value.r, value.g, value.b, value.a}); }
    void set(Name name, const Texture* texture);
    void set(Name name, const Matrix* matrices, int count); // a skeleton, for example
    void clear() { vectors.clear(), textures.clear(), matrices.clear(); }

    const Vector4* vector(Name name) const;
    const Ref<Texture>* texture(Name name) const;

private:
    friend class Device;
    struct Matrices {
        Name name;
        std::vector<Matrix> list;
    };
    std::vector<std::pair<Name, Vector4>> vectors;
    std::vector<std::pair<Name, Ref<Texture>>> textures;
    std::vector<Matrices> matrices;
};

// A shader with values. Those who may change one at run time take a copy() of their own first; who holds it owns it.
// A value that the shader does not know is not written and reads as its type's zero, none or white.
class Material : public Asset {
public:
    static constexpr const char* kind = "material";

    Material(std::string name, Ref<Shader> shader);
    std::unique_ptr<Material> copy() const;
    void become(const Material& other); // like it in everything but the name

    Shader* shader() const { return shader_.get(); }
    void setShader(Shader& shader); // values stay, by name
    bool has(Name property) const;

    float number(Name property) const;
    Color color(Name property) const;
    Vector4 vector(Name property) const;
    Texture* texture(Name property) const;
    void set(Name property, float value) { set(property, Vector4{value, 0, 0, 0}); }
    void set(Name property, Color value) { set(property, Vector4{value.r, value.g, value.b, value.a}); }
    void set(Name property, Vector4 value);
    void set(Name property, const Texture* texture);

    // The texture as it is laid on: a shader that wants it declares "uniform vec4 _MainTex_Laid = vec4(1, 1, 0, 0)"
    // beside _MainTex, and computes uv * _MainTex_Laid.xy + _MainTex_Laid.zw.
    Vector2 textureScale(Name property) const;
    Vector2 textureOffset(Name property) const;
    void setTextureScale(Name property, Vector2 scale);
    void setTextureOffset(Name property, Vector2 offset); // wraps around

    // "_MainTex" and "_Color"
    Texture* mainTexture() const { return texture("_MainTex"); }
    void setMainTexture(const Texture* texture) { set("_MainTex", texture); }
    Color color() const { return color("_Color"); }
    void setColor(Color color) { set("_Color", color); }

    int queue() const { return queue_.value_or(shader_ ? shader_->state().queue : 2000); }
    void setQueue(int queue) { queue_ = queue, version_++; }

    const ShaderValues& values() const { return values_; }
    uint32_t version() const { return version_; } // grows with every change

private:
    Ref<Shader> shader_;
    ShaderValues values_;
    std::optional<int> queue_;
    uint32_t version_ = 1;
};

} // namespace engine
