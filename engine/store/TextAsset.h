#pragma once

#include "engine/core/Asset.h"

namespace engine {

class TextAsset : public Asset {
public:
    static constexpr const char* kind = "text";
    TextAsset(std::string name, std::string text) : Asset(std::move(name)), text(std::move(text)) {}

    const std::string text;
};

} // namespace engine
