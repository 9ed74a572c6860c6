#pragma once

#include <string>

#include "client/story/scenario/ScenarioClipBase.h"

namespace game {

class CharacterInformation;

// Leads from a scene into its battle, with the player's party or with heroes that the row names.
class ScenarioEnterStage final : public ScenarioClipBase {
public:
    // "H803500+3_12" is hero 803500 with 3 stars at level 12.
    static Shared<CharacterInformation> GetCharacterInfo(const std::string& text);

    Task<> ScenarioProcess() override;
};

} // namespace game
