#pragma once

#include <string>
#include <vector>

// Draw figures of the content into a file: several side by side, one in all its moves, or one from eight sides in some
// moves. `isArmed`: also shows the weapons in gestures, which usually hide them.
void drawFigures(const std::vector<std::string>& figures, const std::string& file);
void drawMoves(const std::string& figure, const std::string& file, bool isArmed);
void drawSides(const std::string& figure, const std::string& file, const std::vector<std::string>& moves);

// Draws a face on a transparent background, `size` pixels wide. Examples of `wish`: "H001100_Knight_Red", or with a
// mood "H001100_Knight_Red:Laughing".
void drawFace(const std::string& wish, const std::string& file, int size);
