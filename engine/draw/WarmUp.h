#pragma once

#include <vector>

#include "engine/core/Object.h"
#include "engine/core/Task.h"

namespace engine {

class Material;
class Mesh;
class Texture;

// Uploads the textures, meshes and shaders of an object template to the GPU, by drawing each of them once into a single
// pixel. Otherwise the first frame that shows a new kind of character or effect takes 10 to 60 ms longer. This only
// reads the fields of the template, and of the templates and assets to which they refer: it clones no objects and calls
// no functions such as onCreated().
void warmUp(const Object& source);

// Calls warmUp() for each of the given templates, or for all loaded templates if the list is empty. The work is spread
// over several frames and takes most of their time, so await it behind a loading screen.
Task<> warmUpAll(std::vector<Ref<Object>> templates = {});

// Decodes a picture on another thread, then uploads a slice of it in each call. For a large picture that is needed
// soon, call this in each frame until it returns true: then the whole picture is on the GPU.
bool warmUp(Texture& picture);

// Uploads one mesh with its material to the GPU immediately.
void warmUp(const Mesh& mesh, const Material& material);

} // namespace engine
