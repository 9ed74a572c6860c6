#pragma once

namespace engine {

// What the player does with the program's window. Components hear of it by onPaused and onFocused; see also World::quit.
class Application {
public:
    static bool isPaused(); // the window is minimised
    static bool isInFront(); // neither is it, nor does the player use another one
    static bool isLeft(); // so it is, or another one is in front. False as long as nobody has used it, as in tests
    static void noteUse(); // the player has pressed something

    // The player closes the window: the application quits, unless it asks him first. While it asks, another close quits if it
    // comes at least a second after the one before.
    static void close();
    // Returns false if it asks nothing. After a yes it calls World::quit.
    static void setCloseQuestion(bool (*ask)());
};

} // namespace engine
