#pragma once

#include "engine/core/Scene.h"
#include "engine/core/Template.h"
#include "engine/core/World.h"
#include "engine/store/Content.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Localized.h"
#include "engine/widgets/LongPress.h"
#include "engine/widgets/PriceButton.h"
#include "engine/widgets/RowList.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/Toggle.h"
#include "engine/widgets/ValueRow.h"

// The code behind the scene "Gallery": its language tabs and its list. Used by tools/gallery.cpp and by tests.
namespace gallery {

using namespace engine;

inline void openContent(const std::string& folder) {
    auto content = std::make_shared<ContentFolder>(folder);
    content::add(content);
    Localization::merge(content->read("texts/Gallery.csv").value_or(""));
}

inline void bringToLife() {
    Object* root = findObject("UI Root");
    for (const char* language : {"English", "Korean", "Chinese"}) {
        Toggle* tab = root->find(language)->component<Toggle>();
        tab->setQuietly(Localization::language() == language);
        tab->onChange.add([tab, language] {
            if (!tab->isOn()) return;
            changeLanguage(language);
            findObject("Rows")->component<RowList>()->refresh();
        });
    }
    RowList* rows = root->find("Rows")->component<RowList>();
    rows->fill = [](int index, Object& row) {
        static constexpr const char* icons[] = {"icon.hero",  "icon.sword", "icon.bow",
                                                "icon.staff", "icon.rune",  "icon.raid"};
        row.find("Icon")->component<Sprite>()->name = icons[index % 6];
        row.find("Name")->component<Label>()->text = localized("Text_Gallery_Row", index + 1);
        row.find("Level")->component<Label>()->text = localized("Text_Gallery_Level", 1 + index * 7 % 60);
        row.find("Stars")->component<Sprite>()->width = 16 * (1 + index % 6);
    };
    rows->setCount(1000);

    auto price = [&](const char* button, const char* currency, int amount, bool canBePaid = true) {
        root->find(button, Hidden::Include)->component<PriceButton>()->show(currency, amount, canBePaid);
    };
    price("Golden", "gold", 72000);
    price("Teal", "crystal", 700);
    price("Plain", "crystal", 90);
    price("Missing", "crystal", 1400, false);
    auto value = [values = root->find("Values", Hidden::Include)](const char* row, int before, int after) {
        values->find(row, Hidden::Include)->component<ValueRow>()->show(before, after);
    };
    value("Health", 4182, 4390);
    value("Attack", 1265, 1180);
    value("Defence", 538, 538);

    // A long press on a card shows its name and level in the text below the cards.
    const char* names[] = {"Sword", "Bow", "Staff", "Shield"};
    for (int i = 0; i < 4; i++) {
        Object* card = root->findPath("Cards")->child(i);
        card->component<LongPress>()->onLongPress.add([root, card, name = std::string(names[i])] {
            for (Object& other : card->parent()->children()) other.find("Chosen")->show(&other == card);
            const std::string& level = card->find("Level")->component<Label>()->text;
            root->findPath("Tip/Text")->component<Label>()->text =
                localized("Text_Gallery_Held", localized("Text_Gallery_" + name), level);
        });
    }
}

} // namespace gallery
