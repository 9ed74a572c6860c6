#pragma once

#include "client/ui/BaseInfoScript.h"
#include "client/ui/UtilPanels.h"

namespace engine {
class Label;
class TextureWidget;
} // namespace engine

namespace game {

// A small panel beside the touched point that describes a skill. UtilFunctions::CreateSkillInfoPanel makes it.
class SkillInfoScript : public BaseInfoScript {
public:
    Ref<TextureWidget> Icon;
    Ref<Object> Stops; // shown for skills that can stop an attack which an enemy has announced
    Ref<Label> Name, Description;

    void Open(const UtilFunctions::SkillInfo& skill);
};

} // namespace game
