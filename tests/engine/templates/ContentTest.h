/*
 * Gives a test its own content folder, which write() fills and the engine reads through `source`.
 */
#pragma once

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "engine/core/World.h"
#include "engine/store/Content.h"
#include "engine/store/Files.h"

// Fixture with a temporary content folder.
class ContentTest : public testing::Test {
protected:
    ContentTest() {
        folder = engine::Files::dataFolder();
        source = std::make_shared<engine::ContentFolder>(folder.string());
        engine::content::add(source);
    }
    // The engine lets go of the source and its objects before the files are deleted.
    ~ContentTest() override {
        engine::content::remove(source);
        source->unload();
        engine::World::reset();
        std::filesystem::remove_all(folder);
    }
    // Adds ".txt" to the path, makes missing folders and replaces an existing file.
    void write(const std::string& path, const std::string& text) {
        auto file = folder / (path + ".txt");
        std::filesystem::create_directories(file.parent_path());
        std::ofstream(file) << text;
    }

    std::filesystem::path folder;
    std::shared_ptr<engine::ContentFolder> source;
};
