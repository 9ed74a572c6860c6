#pragma once

#include <memory>
#include <string>

#include "client/Game.h"
#include "engine/core/Task.h"
#include "engine/draw/Texture.h"

namespace engine {
class Label;
class TextInput;
class TextureWidget;
class Widget;
} // namespace engine

namespace game {

class Battle;

// A button over all scenes, for developers only. It freezes the game, takes a screenshot and sends it with a message
// and the console's log to the address "BugReporter" of the server settings.
class BugReportScript : public Component {
public:
    // Filled by the template "BugReport".
    Ref<TextureWidget> CapturedScreen;
    Ref<Object> ReportPanel;
    Ref<Widget> ButtonWidget;
    Ref<TextInput> MessageInput;
    Ref<Label> Notice; // why a report was not sent

    bool isProcessing = false; // a screenshot is being taken or a report sent: all buttons are ignored
    std::string savedShot; // JPEG data of the screenshot
    float SavedTimeScale = 1;

    Task<> OnBugReport();
    Task<> OnSend();
    void OnCancel();

    void onStarted() override;
    void onLateFrame() override;
    void onSceneLoaded(const std::string& scene) override;

private:
    Task<> ReleaseButton();
    Task<> CaptureScreen();
    Task<bool> Send(std::string message, std::string shot);

    std::unique_ptr<Texture> shownShot;
    Ref<Battle> pausedBattle;
};

} // namespace game
