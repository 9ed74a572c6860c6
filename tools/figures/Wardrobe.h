#pragma once

#include "tools/figures/Recipe.h"
#include "tools/figures/Sculptor.h"

// Builds the whole figure of a recipe. These words can stand in the lines "wears" and "holds" of the recipe:
//
//     wears  tunic robe coat plate vest bare                    upper body
//            trousers shorts skirt boots barefoot               legs and feet
//            helmet horned hood wizard crown band feather       head
//            gloves belt scarf shoulders cape
//            longears catears horns tail wings beard bignose    parts of the body
//            slime                                              a slime, which is nothing but a head
//     holds  sword greatsword dagger axe hammer club ladle spear staff wand bow slingshot shield book orb
void build(Sculptor& sculptor, const Recipe& recipe);
