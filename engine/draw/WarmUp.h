#pragma once

#include <vector>

#include "engine/core/Object.h"
#include "engine/core/Task.h"

namespace engine {

class Material;
class Mesh;
class Texture;

// Brings what a template shows to the graphics card: textures, meshes and shaders, each drawn once into a single pixel.
// Without it the first frame that shows a new kind of figure or effect takes 10 to 60 ms longer. It only reads fields,
// also those of the templates and assets that they refer to: nothing is cloned, no hook runs, nothing is heard or
// found.
void warmUp(const Object& source);

// The same for a list of templates, or for all that are loaded when the list is empty. It takes most of each
// frame: await it behind a loading screen.
Task<> warmUpAll(std::vector<Ref<Object>> templates = {});

// Decodes a picture on another thread and then uploads a slice of it in each call, for large ones that are needed soon.
// Returns true once all of it is there.
bool warmUp(Texture& picture);

// The same for one mesh, at once.
void warmUp(const Mesh& mesh, const Material& material);

} // namespace engine
