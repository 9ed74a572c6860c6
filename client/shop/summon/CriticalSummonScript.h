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

// A short show that presents a rare hero whom the player has just summoned. Lights in the colour of the hero's rank
// (the number of his stars) announce him before he appears. A touch skips to the next moment of the show.
class CriticalSummonScript : public Component {
public:
    // Set by the template.
    Ref<Object> HeroSpot;
    Ref<Label> NameLabel;
    Ref<Grid> StarGrid;
    std::vector<Ref<Object>> Stars; // six for heroes without awakening, then six for the first awakening, and so on
    Ref<Object> StageObject; // shown when the hero is loaded and the opening animation is over
    Ref<Object> GotchaCamera;
    Ref<Object> CardMesh;
    Ref<Object> SellButton, SoulExtractButton;
    Ref<Object> UiPanel; // parent of message boxes while this screen is open
    Ref<SummonCard_ContinueDrawing> ContinueDrawingScript;
    // Optional parts of the template.
    Ref<Sprite> element;
    Ref<Label> trade, greeting;
    Ref<Object> speech; // the bubble around the greeting; destroyed if the hero has no greeting
    std::vector<Ref<Object>> signs; // lights that take the colour of the hero's rank
    std::vector<Color> rankColors; // colours of `signs`: for up to 3 stars, for 4 stars, and so on
    Ref<SoundScript> fanfare; // plays when the name appears
    std::vector<Ref<SoundClip>> fanfares; // clips of `fanfare` for up to 4 stars, for 5 stars, and so on
    Ref<ObjectStarter> show;
    float lastMoment = 0; // seconds from the start of the show until the hero stands still and greets the player
    float lastStar = 0; // seconds from the start of the show until the last star appears; the buttons follow
    Ref<Actor> guest; // animates the summoned hero

    void Initialize(const SummonedHeroes& summoned); // shows the first hero
    void Initialize(const Shared<CharacterInformation>& hero, const Ref<Texture>& cardTexture, SUMMON_TYPE type);
    void OnAnimationReady() { bAnimReady = true; }
    void OnSkip();
    void ShowVictory();
    void ShowButtons();
    void OnSell() { SayFarewell(Farewell::Sale); }
    void OnSoulExtract() { SayFarewell(Farewell::SoulStones); }
    void Close();

    // Presents a hero in a copy of `prefab`, and returns the copy.
    static Ref<Object> Show(Object& prefab, const Shared<CharacterInformation>& hero, SUMMON_TYPE type,
                            const Ref<Texture>& cardTexture = {});

    Shared<CharacterInformation> Info;
    SUMMON_TYPE cameBy{}; // the summon that brought this hero

    void onStarted() override;
    void onFrame() override;
    void onDestroyed() override;

private:
    Task<> ShowModel(std::string name);
    void ShowRank();
    bool IsOnlyGreeting() const;
    void SayFarewell(Farewell way);
    Task<> FarewellProcess(Farewell way);

    SUMMON_TYPE summonType{}; // the summon that the repeat button makes
    Ref<Object> model;
    bool bReady = false; // the model has been loaded, or loading has failed
    bool bAnimReady = false; // the opening animation is over, or was skipped
    bool bRequestActiveStageObject = false;
    bool bVictoried = false;
    bool isSeen = false; // the hero is shown, with his name and stars
    bool isInTutorial = false;
    bool isWorking = false;
};

} // namespace game
