#pragma once

#include <cstdint>
#include <vector>

#include "engine/base/Vector.h"

namespace engine {

class Object;
class Panel;
class Widget;

// Visits all visible panels once per frame, before they are drawn. Finds out which panel each widget belongs to, the
// order and alpha of widgets and panels, and which widgets must be painted again. Used only in this folder.
class Arranger {
public:
    static void add(Widget& widget);
    static void remove(Widget& widget);
    static void add(Panel& panel);
    static void remove(Panel& panel);
    static const std::vector<Panel*>& panelsByDepth() { return byDepth; } // lowest first, as of the last run

    static void run();

private:
    struct Above {
        Panel* panel;
        float panelAlpha; // alpha of the nearest panel, multiplied by that of all its ancestors
        float alphaInPanel; // alpha of the widgets between this panel and the visited object
        Color tint;
    };
    static void visit(Object& object, Above above);
    static Above enter(Panel& panel, const Above& above);
    static void place(Widget& widget, const Above& above, bool listens);
    static void sort(Panel& panel);

    static inline std::vector<Widget*> widgets; // all active widgets
    static inline std::vector<Panel*> panels, inTree, byDepth;
    static inline uint32_t runNumber = 0;
};

} // namespace engine
