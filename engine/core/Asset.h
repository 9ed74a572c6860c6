#pragma once

#include <string>

#include "engine/core/Reference.h"

namespace engine {

// Content that many objects share, such as a texture or an animation clip. An asset belongs to the content folder or
// bundle (a packed folder) from which it was loaded. When this source is unloaded, references to the asset become null.
// A derived class declares its kind:
//     static constexpr const char* kind = "texture";
class Asset : public Tracked {
public:
    explicit Asset(std::string name) : name_(std::move(name)) {}
    ~Asset() override = default;
    const std::string& name() const { return name_; }

    // Loads the parts that are otherwise loaded at the asset's first use. Called if the asset outlives its bundle.
    virtual void loadRest() {}

private:
    std::string name_;
};

} // namespace engine
