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

    // Called when the player closes the window. Quits, unless the function of setCloseQuestion opens a question. While
    // the question is open, closing the window again quits if the previous attempt was at least a second ago.
    static void close();
    // `ask` opens the question and returns true, or returns false if there is nothing to open, for example because the
    // question is open already. If the player confirms, the question has to call World::quit.
    static void setCloseQuestion(bool (*ask)());
};

} // namespace engine
