#pragma once

#include <string>
#include <vector>

#include "client/presentation/CurveMotion.h"
#include "engine/core/Component.h"

namespace game {

// Several CurveMotions. Each moves several objects, and can be played by its name.
class TransformCurveAnimationToGroup final : public Component {
public:
    struct GroupElement : CurveMotion {
        std::string name;
        std::vector<Ref<Object>> targets;

        void Play();
        void SetValue(Vector3 value);
    };
    std::vector<GroupElement> group;

    int GetIndex(const std::string& name) const; // -1 without such an element
    void Play(const std::string& name) { Play(GetIndex(name)); }
    void Play(int index);

    void onEnabled() override;
    void onFrame() override;
};

} // namespace game
