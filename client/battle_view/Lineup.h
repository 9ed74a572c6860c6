#pragma once

#include <algorithm>
#include <functional>
#include <vector>

namespace game {

// Orders characters that will stand side by side: the tallest ones at the ends, where they hide nobody.
template <class Figure, class Height>
void putTallOnesOutside(std::vector<Figure*>& figures, Height heightOf) {
    std::ranges::stable_sort(figures, std::greater(), heightOf);
    std::vector<Figure*> row(figures.size());
    for (size_t i = 0, left = 0, right = figures.size(); i < figures.size(); i++)
        row[i % 2 == 0 ? left++ : --right] = figures[i];
    figures = row;
}

} // namespace game
