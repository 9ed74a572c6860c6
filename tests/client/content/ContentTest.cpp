#include <gtest/gtest.h>

#include "engine/store/Packer.h"

using namespace engine;

// Checks every template, scene, picture, sound and animation of the game for unknown names and files that cannot be
// read.
TEST(Content, HasNoFaults) {
    auto content = std::make_shared<ContentFolder>("content");
    content::add(content);
    for (auto& fault : checkContent(*content)) ADD_FAILURE() << fault;
    content::remove(content);
}
