#pragma once

#include <string>
#include <vector>

#include "client/data/Row.h"
#include "engine/core/Task.h"

namespace engine {
class Label;
}

namespace game {

struct CHeroData;

// The scene of an awakening: the hero's old form changes into the new one, in scenery for his element. HeroAwakeScript
// creates the scene before it sends the request, and calls OnStart if the hero has awakened.
class AwakenEffectScript : public Component {
public:
    // Set by the template. Stages and Places have an object for each element, from PROPERTY_TYPE::Water on.
    std::vector<Ref<Object>> Stages; // effects; the old form stands at the child Spot1, the new form at Spot2
    std::vector<Ref<Object>> Places; // scenery
    Ref<Object> LabelObject; // optional; shown when the change begins
    Ref<Label> NameLabel; // name of the new form

    void Initialize(const Row<CHeroData>& pre, const Row<CHeroData>& post);
    bool IsReady() const { return bReady; }
    void OnStart() { bStart = true; }
    void OnVictory(); // the new form cheers

    void onStarted() override;
    void onFrame() override;

private:
    Task<> Process(std::string prePrefab, std::string postPrefab);
    Object* Place(Object& model, Object& spot);

    Row<CHeroData> Pre, Post;
    Ref<Object> stageObject, originalObject, awakenObject;
    bool bReady = false, bStart = false;
};

} // namespace game
