/*
 * Keeps a material's uniform values in lists searched by name. A set() on the material passes only
 * if the current shader declares the property, and then raises version_, so a holder of an old
 * number can tell that something changed. Reading a vector tries the material's own value, then
 * the initial value declared by the shader, then zero. Scale and offset of texture coordinates
 * take the same path, packed into one vector under a second name.
 */
#include "engine/draw/Material.h"

#include <algorithm>
#include <cmath>
#include <string>

#include "engine/core/Class.h"

namespace engine {

// Returns null if the name has no entry. The pointer goes into the list itself, so adding an entry
// can leave it dangling.
template <class List>
static auto* entryOf(List& list, Name name) {
    auto at = std::find_if(list.begin(), list.end(), [&](auto& entry) { return entry.first == name; });
    return at == list.end() ? nullptr : &at->second;
}

void ShaderValues::set(Name name, Vector4 value) {
    if (Vector4* there = entryOf(vectors, name)) *there = value;
    else vectors.emplace_back(name, value);
}

void ShaderValues::set(Name name, const Texture* texture) {
    Ref<Texture> reference(const_cast<Texture*>(texture));
    if (auto* there = entryOf(textures, name)) *there = reference;
    else textures.emplace_back(name, reference);
}

void ShaderValues::set(Name name, const Matrix* list, int count) {
    auto at = std::find_if(matrices.begin(), matrices.end(), [&](Matrices& m) { return m.name == name; });
    // insert() may move the whole vector, so its result has to replace the iterator from the
    // search.
    if (at == matrices.end()) at = matrices.insert(at, {name, {}});
    at->list.assign(list, list + count);
}

const Vector4* ShaderValues::vector(Name name) const { return entryOf(vectors, name); }
const Ref<Texture>* ShaderValues::texture(Name name) const { return entryOf(textures, name); }

Material::Material(std::string name, Ref<Shader> shader) : Asset(std::move(name)), shader_(shader) {}

std::unique_ptr<Material> Material::copy() const {
    auto copy = std::make_unique<Material>(name(), shader_);
    copy->become(*this);
    return copy;
}

void Material::become(const Material& other) {
    shader_ = other.shader_;
    values_ = other.values_;
    queue_ = other.queue_;
    // Counts this material's own changes. Taking the other's number instead could make it fall or
    // stay equal.
    version_++;
}

void Material::setShader(Shader& shader) {
    shader_ = shader;
    version_++;
}

bool Material::has(Name property) const { return shader_ && shader_->property(property); }

Vector4 Material::vector(Name property) const {
    if (const Vector4* own = values_.vector(property)) return *own;
    const Shader::Property* declared = shader_ ? shader_->property(property) : nullptr;
    return declared ? declared->initial : Vector4{};
}

float Material::number(Name property) const { return vector(property).x; }

Color Material::color(Name property) const {
    if (!has(property)) return {};
    Vector4 v = vector(property);
    return {v.x, v.y, v.z, v.w};
}

Texture* Material::texture(Name property) const {
    const Ref<Texture>* own = values_.texture(property);
    return own ? own->get() : nullptr;
}

void Material::set(Name property, Vector4 value) {
    if (!has(property)) return;
    values_.set(property, value);
    version_++;
}

void Material::set(Name property, const Texture* texture) {
    if (!has(property)) return;
    values_.set(property, texture);
    version_++;
}

static Name laid(Name texture) {
    if (texture == Name("_MainTex")) return "_MainTex_Laid";
    return Name(std::string(texture.text()) + "_Laid");
}

Vector2 Material::textureScale(Name property) const {
    Name name = laid(property);
    // Without the declaration vector() could give a scale of zero; 1 leaves coordinates unchanged.
    if (!has(name)) return {1, 1};
    Vector4 v = vector(name);
    return {v.x, v.y};
}

Vector2 Material::textureOffset(Name property) const {
    Vector4 v = vector(laid(property));
    return {v.z, v.w};
}

void Material::setTextureScale(Name property, Vector2 scale) {
    // Scale and offset share one vector, so the offset is read first and written back beside the
    // new scale.
    Vector2 offset = textureOffset(property);
    set(laid(property), Vector4{scale.x, scale.y, offset.x, offset.y});
}

void Material::setTextureOffset(Name property, Vector2 offset) {
    // Whole steps are dropped from the offset: 2.25 is stored as 0.25, and -0.25 as 0.75, since
    // floor gives -1.
    Vector2 scale = textureScale(property);
    set(laid(property), Vector4{scale.x, scale.y, offset.x - std::floor(offset.x), offset.y - std::floor(offset.y)});
}

} // namespace engine
