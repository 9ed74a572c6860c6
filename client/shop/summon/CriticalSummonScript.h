#pragma once

#include <string>
#include <vector>

#include "client/Game.h"
#include "client/model/SummonedHeroes.h"
#include "client/shop/summon/Farewell.h"

namespace engine {
class Grid;
class Label;
class SoundClip;
class Sprite;
class Texture;
} // namespace engine

namespace game {

class Actor;
class ObjectStarter;
class SoundScript;
class SummonCard_ContinueDrawing;

// The entrance of a rare hero. The lights tell his rank before he can be seen. Touches lead on at once.
class CriticalSummonScript : public Component {
public:
    // Set by the template.
    Ref<Object> HeroSpot; // where he stands
    Ref<Label> NameLabel;
    Ref<Grid> StarGrid;
    std::vector<Ref<Object>> Stars; // six for each awakening step
    Ref<Object> StageObject; // shown when the hero has been loaded
    Ref<Object> GotchaCamera;
    Ref<Object> CardMesh;
    Ref<Object> SellButton, SoulExtractButton;
    Ref<Object> UiPanel; // boxes open above it
    Ref<SummonCard_ContinueDrawing> ContinueDrawingScript;
    // What the design adds; each may be missing.
    Ref<Sprite> element;
    Ref<Label> trade, greeting;
    Ref<Object> speech; // holds the greeting; some heroes have none
    std::vector<Ref<Object>> signs; // lights in the colour of the rank
    std::vector<Color> rankColors; // from 3 stars on
    Ref<SoundScript> fanfare; // with his name
    std::vector<Ref<SoundClip>> fanfares; // from 4 stars on
    Ref<ObjectStarter> show;
    float lastMoment = 0; // seconds after which he stands in the light
    float lastStar = 0; // and after which all is said about him: only then a touch ends the show
    Ref<Actor> guest; // what he does when he has arrived; without it he cheers

    void Initialize(const SummonedHeroes& summoned); // shows the first
    void Initialize(const Shared<CharacterInformation>& hero, const Ref<Texture>& cardTexture, SUMMON_TYPE type);
    void OnAnimationReady() { bAnimReady = true; }
    void OnSkip();
    void ShowVictory();
    void ShowButtons();
    void OnSell() { SayFarewell(Farewell::Sale); }
    void OnSoulExtract() { SayFarewell(Farewell::SoulStones); }
    void Close();

    // Makes a copy of the template at the top of the scene and shows it.
    static Ref<Object> Show(Object& prefab, const Shared<CharacterInformation>& hero, SUMMON_TYPE type,
                            const Ref<Texture>& cardTexture = {});

    Shared<CharacterInformation> Info;

    void onStarted() override;
    void onFrame() override;
    void onDestroyed() override;

private:
    Task<> ShowModel(std::string name);
    void ShowRank();
    bool IsOnlyGreeting() const;
    void SayFarewell(Farewell way);
    Task<> FarewellProcess(Farewell way);

    SUMMON_TYPE summonType{};
    Ref<Object> model;
    bool bReady = false; // the hero has been loaded, or can't be
    bool bAnimReady = false; // the opening has ended
    bool bRequestActiveStageObject = false;
    bool bVictoried = false;
    bool isSeen = false; // with name and stars
    bool isInLesson = false;
    bool isWorking = false;
};

} // namespace game
