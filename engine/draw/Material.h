#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "engine/base/Matrix.h"
#include "engine/core/Asset.h"
#include "engine/draw/Shader.h"
#include "engine/draw/Texture.h"

namespace engine {

// Values for the uniforms of a shader, by name.
class ShaderValues {
public:
    void set(Name name, float value) { set(name, Vector4{value, 0, 0, 0}); }
    void set(Name name, Vector3 value) { set(name, Vector4{value.x, value.y, value.z, 0}); }
    void set(Name name, Vector4 value);
    void set(Name name, Color value) { set(name, Vector4{value.r, value.g, value.b, value.a}); }
    void set(Name name, const Texture* texture);
    void set(Name name, const Matrix* matrices, int count); // an array, for example one matrix for each bone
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

// A shader and its values. Renderers share materials, so copy() a material before changing it for one of them. If the
// shader does not declare a value, setting it has no effect, and reading it returns zero, null or white.
class Material : public Asset {
public:
    static constexpr const char* kind = "material";

    Material(std::string name, Ref<Shader> shader);
    std::unique_ptr<Material> copy() const;
    void become(const Material& other); // copies everything but the name

    Shader* shader() const { return shader_.get(); }
    void setShader(Shader& shader); // the material keeps its values
    bool has(Name property) const;

    float number(Name property) const;
    Color color(Name property) const;
    Vector4 vector(Name property) const;
    Texture* texture(Name property) const;
    void set(Name property, float value) { set(property, Vector4{value, 0, 0, 0}); }
    void set(Name property, Color value) { set(property, Vector4{value.r, value.g, value.b, value.a}); }
    void set(Name property, Vector4 value);
    void set(Name property, const Texture* texture);

    // Scale and offset of texture coordinates. They work only if the shader supports them: for _MainTex, it declares
    // "uniform vec4 _MainTex_Laid = vec4(1, 1, 0, 0)" and computes uv * _MainTex_Laid.xy + _MainTex_Laid.zw.
    Vector2 textureScale(Name property) const;
    Vector2 textureOffset(Name property) const;
    void setTextureScale(Name property, Vector2 scale);
    void setTextureOffset(Name property, Vector2 offset); // stored modulo 1

    // Short forms for the properties "_MainTex" and "_Color".
    Texture* mainTexture() const { return texture("_MainTex"); }
    void setMainTexture(const Texture* texture) { set("_MainTex", texture); }
    Color color() const { return color("_Color"); }
    void setColor(Color color) { set("_Color", color); }

    int queue() const { return queue_.value_or(shader_ ? shader_->state().queue : 2000); }
    void setQueue(int queue) { queue_ = queue, version_++; }

    const ShaderValues& values() const { return values_; }
    uint32_t version() const { return version_; } // grows with each change

private:
    Ref<Shader> shader_;
    ShaderValues values_;
    std::optional<int> queue_;
    uint32_t version_ = 1;
};

} // namespace engine
