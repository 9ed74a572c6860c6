#pragma once

#include "engine/draw/Image.h"
#include "tools/figures/Recipe.h"

// Paints the texture of a figure: its face, and above it a strip for each colour, from light at the top to dark at the
// bottom.
engine::Image paint(const Recipe& recipe, const Recipe::Colors& colors);
