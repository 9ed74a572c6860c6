#pragma once

namespace engine {

// Reports whether the player uses the program's window, and decides what happens when he closes it. Components are told
// of changes by onPaused and onFocused. World::quit ends the program without asking the player.
class Application {
public:
    static bool isPaused(); // the window is minimised
    static bool isInFront(); // the window is not minimised and has the focus
    static bool isLeft(); // the player has used the window before, and now it is minimised or without focus
    static void noteUse(); // call this when the player presses a key or button, or touches the screen

    // Called when the player closes the window. Opens the question of setCloseQuestion. Quits if no question is set, or
    // if the question is open already.
    static void close();
    // `ask` opens a question such as "Do you want to quit?" and returns true. If `ask` returns false, because the
    // question is open already, close() quits. When the player confirms, the question has to call World::quit.
    static void setCloseQuestion(bool (*ask)());
};

} // namespace engine
