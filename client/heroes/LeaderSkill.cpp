#include "client/heroes/LeaderSkill.h"

#include "client/assets/LoadFaceIcons.h"
#include "client/data/GameDataTable.h"
#include "client/data/Skills.h"
#include "client/records/CharacterInformation.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"

namespace game {

void showLeaderSkill(const CharacterInformation* leader, const Ref<TextureWidget>& icon, const Ref<Label>& name,
                     const Ref<Label>& description) {
    const auto skill = leader ? GameDataTable::Instance().GetLeaderSkill(leader->vnum) : nullptr;
    setTexture(icon, LoadFaceIcons().GetIcon("Skill/" + (skill ? skill->IconPath : "riddle")));
    setText(name, skill ? skill->GetSkillName() : "");
    setText(description,
            skill ? skill->GetSkillDesc(leader->leader_level, true) : localized("Text_Party_NoLeaderSkill"));
}

} // namespace game
