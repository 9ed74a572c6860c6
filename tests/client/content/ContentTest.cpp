#include <gtest/gtest.h>

#include "engine/store/Packer.h"

using namespace engine;

// Every template, scene, picture, sound and movement of the game: unknown names, files that cannot
// be read.
TEST(Content, HasNoFaults) {
    auto content = std::make_shared<ContentFolder>("content");
    content::add(content);
    for (auto& fault : checkContent(*content)) ADD_FAILURE() << fault;
    content::remove(content);
}
