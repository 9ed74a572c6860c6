#pragma once

#include "tools/figures/Recipe.h"
#include "tools/figures/Sculptor.h"

// Gives the finished body the proportions of its recipe. Everything follows the bones that it hangs on; normals stay.
void reshape(Sculptor& sculptor, const Recipe& recipe);
