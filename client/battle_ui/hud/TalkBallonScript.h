#pragma once

#include <string>
#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Material;
}

namespace game {

// A speech bubble in the world. It stays over its unit, faces the camera, and fades in and out.
class TalkBallonScript : public Component {
public:
    Ref<Object> target; // the unit below the bubble; null: the bubble stays where it is
    float durationTime = 1.8f; // seconds
    Ref<Object> chatBox; // its MeshRenderer is the bubble
    std::vector<Ref<Material>> materials; // looks of the bubble: for speech, and for shouts
    float speed = 1;

    void SetBallonType(int idx); // 0: speech, 1: shout
    void SetColor(Color col);
    void SetText(const std::string& text);

    void onStarted() override;
    void onFrame() override;

private:
    void SetAlpha(float alpha);
    void SetSize(float width, float height);
    void ShowLook();

    float lapsedTime = 0;
    int look = 0; // index in materials
    Vector3 initialScale; // zero: not set yet
};

} // namespace game
