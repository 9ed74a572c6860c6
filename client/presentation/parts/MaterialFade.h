#pragma once

#include <vector>

#include "client/presentation/ObjectAnimator.h"
#include "engine/base/Enum.h"
#include "engine/draw/Material.h"

namespace game {

// Fades everything below its object in, and out again when it is stopped.
class MaterialFade final : public ObjectAnimator {
public:
    MEMBER_ENUM(FADE_TYPE, NONE, RGB, ALPHA, RGBA); // what is faded of the materials' colours
    FADE_TYPE fade_type = FADE_TYPE::NONE;
    float start_durationTime = 1, end_durationTime = 1; // seconds
    bool isWaitStopMessage = true; // false: fades out as soon as it has faded in
    bool isAutoDestruction = false; // destroys the object at the end

    void Play() override;
    void Stop() override;

    void onEnabled() override;
    void onStarted() override;
    void onFrame() override;

private:
    float Passed(float of) const; // share of the phase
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
