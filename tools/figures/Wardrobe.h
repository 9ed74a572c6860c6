#pragma once

#include "tools/figures/Recipe.h"
#include "tools/figures/Sculptor.h"

// Builds the whole figure of a recipe: bones, body, hair, clothes and what it holds.
//
// It may wear: tunic, robe, coat, plate, vest (above); trousers, shorts, skirt (below); boots, gloves, belt, scarf,
// shoulders, cape; on the head helmet, horned, hood, wizard, crown, band, feather; and have longears, catears, horns,
// tail, wings, beard, bignose. Who wears slime has nothing but a head. It may hold: sword, greatsword, dagger, axe,
// hammer, club, ladle, spear, staff, wand, bow, slingshot; shield, book, orb.
void build(Sculptor& sculptor, const Recipe& recipe);
