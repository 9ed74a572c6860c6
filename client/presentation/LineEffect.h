#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/base/Enum.h"
#include "engine/core/Component.h"

namespace engine {
class LineRenderer;
class ParticleSystem;
} // namespace engine

namespace game {

// A beam or tether from the position of its object to another position. Each end can follow an object. The line fades
// when it is stopped.
class LineEffect : public Component {
public:
    MEMBER_ENUM(LINE_TYPE, LINEAR, CURVE); // a curve needs a LineRenderer
    MEMBER_ENUM(RENDER_TYPE, LINE_RENDER, PARTICLE_SYSTEM);

    LINE_TYPE lineType{};
    RENDER_TYPE renderType{};
    Ref<Object> lineObject; // has the LineRenderer, or the ParticleSystem whose particles fly to the end
    int lineCount = 2;      // points of the line
    Vector3 endPosition;
    std::vector<Ref<Object>> startPositonEffects, endPositionEffects; // moved to the ends of the line
    Color startColor, endColor;
    bool bRandomColorIntensity = false;                  // flickers if lineType is LINEAR
    float lengthSubtract = 0, effectDistanceOffset = 0;  // metres; both shorten the path of the particles
    float afterImageTimeRange = 0.5f;                    // seconds in which the line fades after it has stopped
    float duration = 0;                                  // seconds until it stops by itself; 0: never
    bool isAutoDisable = false, isAutoDesturct = false;  // hides or destroys the object when the line has faded
    bool isStartVector = false;                          // a CURVE starts towards startVector, not forward
    Vector3 startVector = Vector3::up();

    void SetParent(Object* start); // the start follows this object
    void SetParent(Vector3 start);
    void SetTarget(Object* end); // the end follows this object
    void SetTarget(Vector3 end);
    Object* GetParent() const { return parentObject.get(); }
    Object* GetTarget() const { return targetObject.get(); }
    void Stop();
    void PlzDestroy();               // like Stop(), but also stops the object's ParticleTerminator
    void SetDuration(float seconds); // the line stops after this time; 0: at once
    void Pulse(); // a bulge runs along the line, from its end to its start
    bool CheckParticlePlayEnd() const;

    void onCreated() override;
    void onEnabled() override;
    void onLateFrame() override;

private:
    void Place();
    void DrawCurve();
    void SetColors(float intensity);
    void SetWidths();
    bool Fade(); // makes the line fainter; returns whether it has disappeared
    void End();

    bool bPlaying = true, bEnded = false, destroyRequest = false;
    double changedAt = 0; // game time of the last start or stop
    double pulsedAt = -1; // game time of the last Pulse; below 0: no pulse is running
    float startWidth = 0, endWidth = 0; // usual widths, without a pulse
    float lineLength = 0;
    Ref<LineRenderer> lineRenderer;
    Ref<ParticleSystem> particle;
    Ref<Object> parentObject, targetObject;
    std::vector<Ref<ParticleSystem>> subPS;
};

} // namespace game
