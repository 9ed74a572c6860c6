#pragma once

#include <vector>

#include "client/presentation/ObjectAnimator.h"
#include "engine/base/Enum.h"
#include "engine/draw/Material.h"

namespace game {

// Fades its object and all children in, and out again when Stop is called.
class MaterialFade final : public ObjectAnimator {
public:
    MEMBER_ENUM(FADE_TYPE, NONE, RGB, ALPHA, RGBA); // the channels of the materials' colours that fade
    FADE_TYPE fade_type = FADE_TYPE::NONE;
    float start_durationTime = 1, end_durationTime = 1; // seconds to fade in, and to fade out
    bool isWaitStopMessage = true; // false: fades out as soon as it has faded in
    bool isAutoDestruction = false; // destroys the object at the end

    void Play() override;
    void Stop() override;

    void onEnabled() override;
    void onStarted() override;
    void onFrame() override;

private:
    float Passed(float of) const; // share of the given seconds that has passed since the fade began
    void Write(float level) const;

    enum class STATE { START, STOP, IDLE, END };
    STATE state = STATE::STOP;
    struct MATERIAL {
        Ref<Material> mat;
        Color orgColor;
    };
    std::vector<MATERIAL> materials;
    double startTime = 0;
};

} // namespace game
