#pragma once

#include "tools/figures/Recipe.h"
#include "tools/figures/Sculptor.h"

// Builds the whole figure of a recipe: bones, body, hair, clothes and what it holds.
//
// A figure may wear: tunic, robe, coat, plate, vest, bare (upper body); trousers, shorts, skirt (legs); boots,
// barefoot, gloves, belt, scarf, shoulders, cape; on the head helmet, horned, hood, wizard, crown, band, feather; and
// have longears, catears, horns, tail, wings, beard, bignose. "wears slime" makes a slime, which has nothing but a
// head. A figure may hold: sword, greatsword, dagger, axe, hammer, club, ladle, spear, staff, wand, bow, slingshot;
// shield, book, orb.
void build(Sculptor& sculptor, const Recipe& recipe);
