#pragma once

#include <string>
#include <vector>

// These draw figures of the content: some of them side by side, one in the midst of all its moves, or one from eight sides
// in the midst of a few moves.
void drawFigures(const std::vector<std::string>& figures, const std::string& file);
void drawMoves(const std::string& figure, const std::string& file, bool isArmed);
void drawSides(const std::string& figure, const std::string& file, const std::vector<std::string>& moves);

// The head of a hero on a clear ground, for lists and buttons.
// HERO or HERO:MOOD
void drawFace(const std::string& wish, const std::string& file, int size);
