#pragma once

#include <cstdint>
#include <vector>

#include "engine/base/Vector.h"

namespace engine {

class Object;
class Panel;
class Widget;

// Runs once before each picture and visits all visible panels. It finds out which panel each widget belongs to, their
// order and alpha, and which widgets must be painted again. Used only by the sources of this folder.
class Arranger {
public:
    static void add(Widget& widget);
    static void remove(Widget& widget);
    static void add(Panel& panel);
    static void remove(Panel& panel);
    static const std::vector<Panel*>& panelsByDepth() { return byDepth; } // ascending, as of the last run

    static void run();

private:
    struct Above {
        Panel* panel;
        float outside; // alpha of everything down to the panel, including it
        float inside;  // alpha of the widgets between the panel and here
        Color tint;
    };
    static void visit(Object& object, Above above);
    static Above enter(Panel& panel, const Above& above);
    static void place(Widget& widget, const Above& above, bool listens);
    static void sort(Panel& panel);

    static inline std::vector<Widget*> widgets; // active ones
    static inline std::vector<Panel*> panels, inTree, byDepth;
    static inline uint32_t round = 0;
};

} // namespace engine
