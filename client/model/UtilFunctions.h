#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "client/data/Enumerations.h"
#include "client/items/GemInformation.h"
#include "client/model/Callback.h"
#include "client/party/Party.h"
#include "engine/base/DateTime.h"
#include "engine/base/Random.h"
#include "engine/base/Vector.h"
#include "engine/core/Name.h"

namespace engine {
class Camera;
class Object;
class Widget;
} // namespace engine

namespace game {

struct CProductData;
class PrefabLoadManager;
class LoadFaceIcons;

// What screens and battles share. One source for each heading.
namespace UtilFunctions {

// ---- Well-known objects; none where they are missing (UtilScene.cpp) ----

Object* GetUIRoot();
Camera* GetMainCamera();
PrefabLoadManager* GetPrefabLoadManager();
LoadFaceIcons* GetTextureLoader();
Object* GetPageDoor();                     // a new one; it belongs to the caller
// Where boxes and spinners go: the UI root, or the result of a summon, which lies above it and tells so here.
Object* GetModalParent();
inline Object* (*summonPanel)() = nullptr;
Object* GetLoadingProgress(int addDepth = 0); // a new spinner over the current screen; send it "SetDestroy"
// A hint at a place; there is one at a time. TBLR: 0 chooses the side that fits, 1 to 4 are top, bottom, left and right.
Object* CreateTooltipBox(Vector3 position, const std::string& text, bool TBreverse = false, bool LRreverse = false,
                         int TBLR = 0, float timeout = 5);
std::vector<Object*> GetPlayers(Name tag);
Object* FindRootObject(std::string_view name);

Object* FindChild(Object* parent, std::string_view Name, bool includeInactive = true);
void SetParent(Object& child, Object& parent); // local position is the plain difference of both in the world
void SetActive(Widget* widget, bool state);
Object* MakeClone(Object* source, bool isPrefab = false); // one from the scene gets the same parent, as last sibling
void ChangeLayer(Object& go, int layer, bool includeInactive = true);
Object* PushToGroup(const std::string& groupName, Object& obj);
std::string ToObjectPath(const Object& go); // "UI Root/Box/"
void PlayUITweens(Object& game_obj, bool bReverse, bool bPlayChilds, int group = -1);

bool GetVector3FromString(std::string_view str, Vector3& vector, Vector3 defaultVector = {}); // "1,2,3" or "1 2 3"
bool GetIntegerFromString(std::string_view str, int& number, int defaultNumber = 0); // "Slot12"

// ---- Times as texts, and what happens once a day, a week, a month (UtilTime.cpp) ----

std::string MakeTimeSpanString(DateTime dateTime); // "played 3 hours ago"
std::string MakeTimeSpanStringOnly(TimeSpan timeSpan);
std::string MakeRemainTimeStr(TimeSpan remainTimeSpan);
std::string MakeRemainTimeStr(DateTime closeTime);
std::string ConvertMsToHumanTime(int64_t time);

void StoreNowDateTime(const std::string& key); // for this player
bool CheckAnotherDay(const std::string& key); // true also when nothing is stored
bool CheckAnotherWeek(const std::string& key); // weeks begin on Monday
bool CheckAnotherMonth(const std::string& key);
void RemoveStoredDateTimeKey(const std::string& key);

bool CheckProductTime(const CProductData& productData); // true: not on sale now
bool CheckProductOpenDay(const CProductData& productData); // true: not on this weekday

// ---- Rewards, money, names (UtilRewards.cpp) ----

// The sprite in the atlas of reward icons; none for another atlas.
std::optional<std::string> GetRewardSpriteName(REWARD_TYPE reward_type, std::string_view reward_value_0,
                                               std::string_view reward_value_1, std::string_view AtlasName);
std::optional<std::string> GetRewardSpriteName(PRODUCT_TYPE type, std::string_view AtlasName);
std::string GetRewardText(REWARD_TYPE reward_type, std::string_view value0, std::string_view value1,
                          std::string_view value2);
std::string GetGemTexturePath(REWARD_TYPE gem, int grade);
std::string GetGemTexturePath(GEM_TYPE gem, int grade);
std::string GetMoneyUnit(int64_t amount); // 1,234,567
// "{Damage:D} ({Rate:F1})" filled by name.
std::string FormatPropertyDict(std::string_view fmt, const OrderedMap<std::string, std::string>& values,
                               std::string_view defaultValue);
float StepValue(float v, float step);
float SinFactor(float v); // an easing
bool WordLimitChecker(std::string_view str, int LengthMin, int LengthMax, bool bEmpty); // true: breaks the limits
Vector2 GetSpriteResize(Vector2 size, float Standard);

// ---- Stages (UtilStages.cpp) ----

PARTY_TYPE GetWorldBossPartyType(int Act); // by the boss's element

// ---- Chance and geometry (UtilRandom.cpp) ----

float GetRand(); // 0 to 1, both possible
Random& rng(); // for shuffles, apart from the game's own stream

template <class T>
T GetRandValue(const std::vector<T>& list) {
    const T* value = gameRandom().pick(list);
    return value ? *value : T();
}
template <class T>
std::vector<T>& ShuffleList(std::vector<T>& list) {
    rng().shuffle(list);
    return list;
}
template <class T>
std::vector<T> GetRandomListIndex(std::vector<T>& list, int count) { // takes them out of the list
    std::vector<T> picked;
    for (; count > 0 && !list.empty(); count--) {
        auto at = list.begin() + gameRandom().range(0, static_cast<int>(list.size()));
        picked.push_back(std::move(*at));
        list.erase(at);
    }
    return picked;
}

bool LinePlaneIntersection(Vector3& intersection, Vector3 linePoint, Vector3 lineDir, Vector3 planeNormal,
                           Vector3 planePoint);
Vector3 LimitRange(float radius, Vector3 position, Vector3 other);
bool SightOfView(float angle, Vector3 forward, Vector3 position, Vector3 other, float range);

} // namespace UtilFunctions
} // namespace game
