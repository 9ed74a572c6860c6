#pragma once

#include "engine/draw/Image.h"
#include "tools/figures/Recipe.h"

// The one picture of a figure: its face, and a strip for each colour that runs from light above to deep below.
engine::Image paint(const Recipe& recipe, const Recipe::Colors& colors);
