#pragma once

#include <string>
#include <vector>

// Draws figures of the content side by side from three sides, or one of them in the midst of all its moves.
void drawGallery(const std::vector<std::string>& figures, const std::string& file, bool moves);

// The head of a hero on a clear ground, for lists and buttons.
// HERO or HERO:MOOD
void drawFace(const std::string& wish, const std::string& file, int size);
