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

// The show of an awakening: the old form changes into the new one on the stage of its element. The panel asks it to begin
// when the server has answered.
class AwakenEffectScript : public Component {
public:
    // Set by the template.
    std::vector<Ref<Object>> Stages; // in the order of PROPERTY_TYPE, from Water on; each has a Spot1 and a Spot2
    std::vector<Ref<Object>> Places; // in the same order; seen from the beginning, while the heroes load
    Ref<Object> LabelObject; // optional; shown with the stage
    Ref<Label> NameLabel; // of the new form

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
