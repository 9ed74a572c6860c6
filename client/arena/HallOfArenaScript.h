#pragma once

#include <string>
#include <vector>

#include "client/Game.h"
#include "client/records/Callback.h"
#include "engine/base/DateTime.h"
#include "engine/core/Task.h"

namespace engine {
class Label;
class Material;
} // namespace engine

namespace game {

class ArenaOpponentUserSlot;
class HeroSlot;
class Party;
struct HallOfHonorInformation;

// The hall of honour, a scene of its own: the best player of each week as a statue, one beside the other, the latest first.
// The player walks along them, and may fight the party of the one before him.
//
// The hall is a row of blocks with three pedestals each, one for each entry of a page. It moves past the camera and never
// ends: blocks that are out of sight come back at the other side.
class HallOfArenaScript : public Component {
public:
    // Set by the scene.
    Ref<Material> GoldenMaterial, SilverMaterial, BronzeMaterial; // by the league of the player
    Ref<Material> StoneMaterial; // without one
    std::vector<Ref<Object>> HeroSpots; // the pedestals, block by block
    Ref<Object> BlockObj; // the row
    std::vector<Ref<Object>> BlockBase;
    float BlockOffset = 1; // metres from block to block
    float StepBack = 0; // metres by which the others stand behind the chosen one
    Ref<Object> CameraRoot; // where the chosen pedestal comes to
    Ref<Object> EmptyStatue; // a template, for weeks without a winner
    std::vector<Ref<HeroSlot>> HeroSlots;
    Ref<Object> InfoContainer, UserInfoContainer, UnRankContainer;
    Ref<ArenaOpponentUserSlot> UserSlot;
    Ref<Label> DateLabel;
    Ref<Object> PrevButton, NextButton, BattleButton;

    void Initialize();
    Task<bool> InitializeProcess(int page); // returns false if the server gives no answer; then nothing has changed
    Task<> InitModel(Ref<Object> spot, Shared<HallOfHonorInformation> entry);
    Task<> MoveSpot(Ref<Object> spot);
    void SetUserInformation(const HallOfHonorInformation& entry);
    static std::string MakeDateString(DateTime date); // the week of the day before
    void RepositionBlocks();
    void OnPrev(); // to the week before
    void OnNext();
    void OnBattle();
    void OnClose();
    void onStarted() override;

    static bool BattleMode(); // the fight that is under way has begun here

    static constexpr int PageLength = 3;
    int Page = 0, TotalPage = 0;
    int CurSpotIdx = 0; // the chosen entry, over all pages
    std::vector<Shared<HallOfHonorInformation>> List; // of the page
    bool bInitialized = false; // the page is laid out
    bool bMoving = false;

private:
    Task<> Step(int by);
    void LineUp() const;
    Task<> ShowNeighbour();
    Object* SpotOf(int index) const;
    Shared<HallOfHonorInformation> Chosen() const; // null: no player is chosen
    Task<Ref<Object>> LoadStatue(Shared<HallOfHonorInformation> entry);
    void Cast(Object& statue, const HallOfHonorInformation& entry) const;
    static void EnterBattle(const HallOfHonorInformation& opponent, const Shared<Party>& party);

    Running<> neighbour; // is being set up
};

} // namespace game
