#pragma once

#include "client/ui/BaseInfoScript.h"
#include "client/ui/UtilPanels.h"

namespace engine {
class Label;
class TextureWidget;
} // namespace engine

namespace game {

// Tells about a skill at the place that is touched. UtilFunctions::CreateSkillInfoPanel makes it.
class SkillInfoScript : public BaseInfoScript {
public:
    Ref<TextureWidget> Icon;
    Ref<Object> Stops; // the sign of what stops announced blows
    Ref<Label> Name, Description;

    void Open(const UtilFunctions::SkillInfo& skill);
};

} // namespace game
