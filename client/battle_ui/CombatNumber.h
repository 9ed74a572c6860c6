#pragma once

#include "engine/widgets/Label.h"

namespace game {

// A number over a head. Further lines below it are smaller: "+1284" and "Critical!".
class CombatNumber : public engine::Label {
public:
    float wordScale = 0.47f; // of the size

    void paint(engine::Brush& brush, const engine::Rect& where, engine::Color color) override;
    engine::Vector2 contentSize() const override;

private:
    void layOut() const;
    mutable engine::TextLayout number, word;
    mutable std::string text_;
    mutable float size_ = 0;
};

} // namespace game
