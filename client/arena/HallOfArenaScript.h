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

// The hall of honour, a scene with a statue of each week's winner, the latest first. BattleButton begins a fight
// against the party of the chosen winner.
//
// The statues stand on a row of blocks. Each block has three pedestals for one page of entries. The row moves past a
// fixed camera; blocks that are out of sight are moved to the other end, so that the row never ends.
class HallOfArenaScript : public Component {
public:
    // Set by the scene.
    Ref<Material> GoldenMaterial, SilverMaterial, BronzeMaterial; // for players in high, middle and low tiers
    Ref<Material> StoneMaterial; // for weeks without a winner
    std::vector<Ref<Object>> HeroSpots; // the pedestals of the statues
    Ref<Object> BlockObj; // the parent of all blocks
    std::vector<Ref<Object>> BlockBase;
    float BlockOffset = 1; // metres from block to block
    float StepBack = 0; // metres by which the other statues stand behind the chosen one
    Ref<Object> CameraRoot; // the position to which the chosen statue moves
    Ref<Object> EmptyStatue; // the statue for weeks without a winner, and for heroes missing in the game's tables
    std::vector<Ref<HeroSlot>> HeroSlots;
    Ref<Object> InfoContainer, UserInfoContainer, UnRankContainer;
    Ref<ArenaOpponentUserSlot> UserSlot;
    Ref<Label> DateLabel;
    Ref<Object> PrevButton, NextButton, BattleButton;

    void Initialize();
    Task<bool> InitializeProcess(int page); // shows a page; returns false and changes nothing if the server refuses
    Task<> InitModel(Ref<Object> spot, Shared<HallOfHonorInformation> entry);
    Task<> MoveSpot(Ref<Object> spot);
    void SetUserInformation(const HallOfHonorInformation& entry);
    static std::string MakeDateString(DateTime date); // the week that ended before `date`, as in "2027, week 3"
    void RepositionBlocks();
    void OnPrev(); // moves to the statue of the previous week
    void OnNext();
    void OnBattle();
    void OnClose();
    void onStarted() override;

    static bool BattleMode(); // whether the present battle was begun in this hall

    static constexpr int PageLength = 3;
    int Page = 0, TotalPage = 0;
    int CurSpotIdx = 0; // index of the chosen entry, counted over all pages
    std::vector<Shared<HallOfHonorInformation>> List; // the entries of this page
    bool bInitialized = false; // false while a page is loading
    bool bMoving = false;

private:
    Task<> Step(int by);
    void LineUp() const;
    Task<> ShowNeighbour();
    Object* SpotOf(int index) const;
    Shared<HallOfHonorInformation> Chosen() const; // the entry of the chosen statue, or null if its pedestal is empty
    Task<Ref<Object>> LoadStatue(Shared<HallOfHonorInformation> entry);
    void TurnToStatue(Object& statue, const HallOfHonorInformation& entry) const;
    static void EnterBattle(const HallOfHonorInformation& opponent, const Shared<Party>& party);

    Running<> neighbour; // loads the first statue of the next page
};

} // namespace game
