#pragma once

#include <string>

#include "client/ui/WidgCurveAnimation.h"

namespace game {

// Animates the transparency of a widget, a panel or a mesh.
class Widg_AlphaCurveAnimation : public WidgCurveAnimation {
public:
    Ref<Object> target; // null: the object of this component
    float from = 0, to = 1;
    bool ignoreTimeScale = false;
    bool isAutoDisable = false; // hides the target at the end
    Ref<Object> OnFinishNotifyObject;
    std::string OnFinishNotifyFunc;

    void OnNextPlay() { Finish(); } // skips to the end

protected:
    void Apply(float share) override;
    double Now() const override;
    void Finish() override;
};

} // namespace game
