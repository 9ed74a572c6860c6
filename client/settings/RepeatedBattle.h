#pragma once

namespace game {

// Whether the game repeats a battle until the player or an event ends the series. This is on by default.
bool isBattleRepeated();
void setBattleRepeated(bool on);

// The choices of the player for a series of repeated battles, by the names of their stored settings. All are on at
// first. BattleFail, ChapterFinish, HeroMaxLevel and KeyNotEnough end the series at such an event, RetryAfter20Min
// begins the next battle after 20 minutes, and PopupIgnore goes on without showing messages.
bool isSeriesOptionOn(const char* option);
void setSeriesOption(const char* option, bool on);

} // namespace game
