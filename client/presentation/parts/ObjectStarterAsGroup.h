#pragma once

#include <string>
#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Shows groups of objects, each with its own delay and duration. All groups start when the component's object is shown.
class ObjectStarterAsGroup final : public Component {
public:
    struct GroupElement {
        std::string name;
        std::vector<Ref<Object>> targets;
        float startDelay = 0, duration = 1; // seconds; a duration of 0 has no end

        bool isEnable = false;
        double startTime = 0;

        void Start();
        void Update();
        void SetActive(bool on);
    };
    std::vector<GroupElement> group;

    int GetIndex(const std::string& name) const; // -1 without such an element
    void Play(const std::string& name) { Play(GetIndex(name)); }
    void Play(int index);

    void onEnabled() override;
    void onFrame() override;
};

} // namespace game
