#pragma once

#include "engine/draw/Image.h"
#include "tools/figures/Recipe.h"

// Paints the texture of a figure: its face, and above the face a vertical strip for each colour. Each strip gets darker
// from its top to its bottom.
engine::Image paint(const Recipe& recipe, const Recipe::Colors& colors);
