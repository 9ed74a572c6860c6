#pragma once

#include <algorithm>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "client/Game.h"
#include "engine/base/Text.h"
#include "engine/store/Content.h"

namespace game {

// The content of the game, with some files replaced or added.
struct ChangedContent : ContentFolder {
    std::map<std::string, std::string> texts; // changed files by path

    ChangedContent() : ContentFolder("content") {}
    std::optional<std::string> read(const std::string& file) const override {
        const auto text = texts.find(file);
        return text == texts.end() ? ContentFolder::read(file) : text->second;
    }
    std::vector<std::string> paths() const override {
        std::vector<std::string> all = ContentFolder::paths();
        for (auto& [file, text] : texts)
            if (!ContentFolder::read(file)) all.push_back(file);
        std::ranges::sort(all);
        return all;
    }

    // Changes a cell of the row that begins with `id`, or the name of the column if `id` is empty. Returns the line
    // number.
    int change(const std::string& file, const std::string& id, std::string_view column, const std::string& cell) {
        auto rows = split(read(file).value_or(""), '\n');
        const auto row =
            std::ranges::find_if(rows, [&](auto& each) { return id.empty() || each.starts_with(id + ","); });
        const auto names = split(rows.front(), ',');
        auto cells = split(*row, ',');
        const auto index = static_cast<size_t>(std::ranges::find(names, column) - names.begin());
        cells.resize(std::max(cells.size(), index + 1));
        cells[index] = cell;
        *row = joined(cells, ",");
        texts[file] = joined(rows, "\n");
        return static_cast<int>(row - rows.begin()) + 1;
    }
};

} // namespace game
