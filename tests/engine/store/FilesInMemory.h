/*
 * Serves content from a map of paths to bytes, so tests need no files on disk. An unknown path
 * gives no value, whereas an empty file gives an empty string.
 */
#pragma once

#include <map>

#include "engine/store/Content.h"

// Content in memory. The test writes its files: source->files["scenes/Meadow.txt"] = "[Meadow]".
struct FilesInMemory : engine::ContentSource {
    std::map<std::string, std::string> files;

    std::optional<std::string> read(const std::string& path) const override {
        const auto at = files.find(path);
        return at == files.end() ? std::nullopt : std::optional(at->second);
    }
    std::vector<std::string> paths() const override {
        std::vector<std::string> all;
        for (auto& [path, bytes] : files) all.push_back(path);
        return all;
    }
};
