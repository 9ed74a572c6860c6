#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/draw/Image.h"
#include "engine/motion/Clip.h"
#include "tools/figures/Sculptor.h"

// Returns a figure with its bones, clips and picture as a binary glTF 2.0 file. `scale`: metres in one unit of the
// figure.
std::string gltfFile(const std::string& name, const Sculptor& figure,
                     const std::vector<std::unique_ptr<engine::Clip>>& moves, const engine::Image& picture,
                     float scale);
