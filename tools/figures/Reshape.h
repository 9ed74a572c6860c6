#pragma once

#include "tools/figures/Recipe.h"
#include "tools/figures/Sculptor.h"

// Gives the finished body the proportions of its recipe. Each vertex moves with its bones; its normal stays the same.
void reshape(Sculptor& sculptor, const Recipe& recipe);
