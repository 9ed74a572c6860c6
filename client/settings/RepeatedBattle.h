#pragma once

namespace game {

// Whether a battle begins again by itself after its result, until the player or an event ends the series. This device
// stores the choice; at first, battles are repeated.
bool isBattleRepeated();
void setBattleRepeated(bool on);

// The choices of the player for a series of repeated battles, by the names of their stored settings. All are on at
// first. BattleFail, ChapterFinish, HeroMaxLevel and KeyNotEnough end the series at such an event, RetryAfter20Min
// begins the next battle after 20 minutes, and PopupIgnore goes on without showing messages.
bool isSeriesOptionOn(const char* option);
void setSeriesOption(const char* option, bool on);

} // namespace game
