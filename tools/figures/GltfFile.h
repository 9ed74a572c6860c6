#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/draw/Image.h"
#include "engine/motion/Clip.h"
#include "tools/figures/Sculptor.h"

// A whole figure with its bones, clips and picture as one binary glTF 2.0 file. scale makes metres of its units.
std::string gltfFile(const std::string& name, const Sculptor& figure,
                     const std::vector<std::unique_ptr<engine::Clip>>& moves, const engine::Image& picture,
                     float scale);
