/*
 * Asks the player before heroes are consumed or sold. askBeforeUse goes through its checks in
 * order: whether the use is ruled out, whether the hero is still owned, the question about this
 * use and the question about favorites. The first check that fails ends it with false.
 */
#include "client/heroes/AskBeforeUse.h"

#include <tuple>

#include "client/data/Heroes.h"
#include "client/model/Belongings.h"
#include "client/model/UserDataManager.h"
#include "client/records/CharacterInformation.h"
#include "client/ui/MessageBox.h"
#include "engine/widgets/Localization.h"

namespace game {

Task<bool> askAbout(const CharacterInformation& leaving, std::string question) {
    return MessageBox::Confirm(BoxText{.text = std::move(question),
                                       .confirm = "Text_OK",
                                       .refuse = "Text_Cancel",
                                       .bNoLocalization = true,
                                       .iconPath = leaving.FACE(),
                                       .iconName = nameOfLeaving(leaving),
                                       .bHero = true});
}
Task<bool> askAbout(std::span<const int64_t> leaving, std::string question) {
    // The box shows the hero whom the player would miss most.
    const auto worth = [&](const CharacterInformation& hero) {
        // Tuples are compared from the left: an only hero of level 1 outranks a duplicate of level
        // 40, and the level decides only if the first two values are equal.
        return std::tuple(IsOnlyOne(hero.id, leaving), !isMadeForTraining(hero), hero.REAL_LEVEL());
    };
    Shared<CharacterInformation> first;
    // Skips ids that the player doesn't own. Of two equally valuable heroes, the earlier one
    // stays.
    for (int64_t id : leaving)
        if (const auto hero = ownHero(id); hero && (!first || worth(*hero) > worth(*first))) first = hero;
    if (first) return askAbout(*first, std::move(question));
    return MessageBox::Confirm(BoxText{.text = std::move(question), .bNoLocalization = true});
}

// `chosen` is passed by value, so that the coroutine owns the list during its waits.
Task<bool> askBeforeUse(int64_t id, HeroUse use, std::vector<int64_t> chosen, int64_t target) {
    if (const std::string why = use.WhyNot(id); !why.empty()) {
        co_await MessageBox::Tell(why);
        co_return false;
    }
    const auto hero = ownHero(id);
    if (!hero) co_return false;
    if (std::string question = questionBeforeChoosing(*hero, use, chosen, target);
        !question.empty() && !co_await askAbout(*hero, std::move(question)))
        co_return false;
    // A hero who isn't a favorite needs no further box.
    co_return !IsFavoriteHero(id) || co_await askAbout(*hero, localized(use.leaveFavorites));
}

} // namespace game
