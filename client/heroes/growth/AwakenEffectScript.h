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
    // Set by the template.
    // The effects of the change for each element, in the order of PROPERTY_TYPE from Water on. Each has the objects
    // Spot1 and Spot2, where the old and the new form stand.
    std::vector<Ref<Object>> Stages;
    std::vector<Ref<Object>> Places; // the scenery, in the same order; visible while the models load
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
