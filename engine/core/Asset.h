#pragma once

#include <string>

#include "engine/core/Reference.h"

namespace engine {

// Something from content that many objects share: a texture, a clip, a text. The bundle that it came from owns it. When
// that bundle is unloaded, references to the asset become null. A derived class declares its kind:
//     static constexpr const char* kind = "texture";
class Asset : public Tracked {
public:
    explicit Asset(std::string name) : name_(std::move(name)) {}
    ~Asset() override = default;
    const std::string& name() const { return name_; }

    // Loads what is otherwise loaded at the asset's first use. Called if the asset is to outlive its bundle.
    virtual void loadRest() {}

private:
    std::string name_;
};

} // namespace engine
