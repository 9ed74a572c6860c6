#pragma once

#include <string>

#include "client/ui/WidgCurveAnimation.h"

namespace game {

class Widg_AlphaCurveAnimation : public WidgCurveAnimation {
public:
    Ref<Object> target; // a widget, a panel or something of the world; none: its own object
    float from = 0, to = 1;
    bool ignoreTimeScale = false;
    bool isAutoDisable = false; // its target is hidden at the end
    Ref<Object> OnFinishNotifyObject;
    std::string OnFinishNotifyFunc;

    void OnNextPlay() { Finish(); } // ends it at once

protected:
    void Apply(float share) override;
    double Now() const override;
    void Finish() override;
};

} // namespace game
