#pragma once

#include <string>

#include "engine/core/Reference.h"

namespace engine {

// Something from content that many may use: a texture, a clip, a text. Whoever holds bundles owns them; when one is
// unloaded, references to it read none. A derived class names its kind: static constexpr const char* kind = "texture";
class Asset : public Tracked {
public:
    explicit Asset(std::string name) : name_(std::move(name)) {}
    ~Asset() override = default;
    const std::string& name() const { return name_; }

    // Its bundle closes while it stays: what it would look for only when it needs it, it looks for now.
    virtual void loadRest() {}

private:
    std::string name_;
};

} // namespace engine
