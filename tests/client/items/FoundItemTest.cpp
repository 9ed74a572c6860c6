// The notice of an item that was found in a battle.
#include "client/data/Enumerations.h"
#include "client/items/CommonItemPopup.h"
#include "client/records/NewItemInformation.h"
#include "engine/store/Content.h"
#include "engine/widgets/Localization.h"
#include "tests/client/emulation/RealScreen.h"
#include "tests/client/journey/Readable.h"

using namespace game;

TEST_F(RealScreen, TellsInReadableLettersWhatTheSetOfAFindDoes) {
    Localization::merge(*content::read("texts/Item.csv"));
    Object& notice = clone(*loadTemplate("screens/battle/FoundItem"), *root);
    notice.show();
    auto item = make<NewItemInformation>();
    item->star_rate = 6;
    item->grade = ITEM_GRADE::LEGEND;
    item->itemType = ITEM_TYPE::NECKLACE;
    for (const char* language : {"Korean", "Chinese", "English"}) {
        Localization::setLanguage(language);
        for (const ITEM_SET set : enumValues<ITEM_SET>()) {
            if (set == ITEM_SET::NONE) continue;
            item->set_type = set;
            notice.component<CommonItemPopup>()->Initialize(item);
            wait(0.2);
            for (auto& fault : Readable::faults())
                ADD_FAILURE() << language << ": \"" << fault.text << "\" " << fault.what;
        }
    }
    Localization::clear();
}
