#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/Asset.h"
#include "engine/core/Task.h"

namespace engine {

class TemplateReader;

// A scene on its way in. It is made in the background, over some frames; the old one stays and runs until the
// new one is let in.
//
//     auto load = loadScene("Meadow", SceneStart::Held);
//     co_await load->ready();
//     door.close();
//     load->allow();
//     co_await load->done();          // the new scene is there; who waits here is kept, or gone with the old
//     one
class SceneLoad : public std::enable_shared_from_this<SceneLoad> {
public:
    const std::string& scene() const { return name; }
    float progress() const { return progress_; } // 0.9: ready, waits to be let in; 1: there
    void allow() { allowed = true; }
    bool isAllowed() const { return allowed; }
    bool isReady() const { return progress_ >= 0.9f || hasFailed(); }
    bool isDone() const { return progress_ >= 1 || hasFailed(); }
    bool hasFailed() const { return !error_.empty(); } // the old scene stays
    const std::string& error() const { return error_; }

    auto ready() {
        return until([self = shared_from_this()] { return self->isReady(); });
    }
    auto done() {
        return until([self = shared_from_this()] { return self->isDone(); });
    }

private:
    friend struct SceneLoader;
    std::string name;
    float progress_ = 0;
    bool allowed = false;
    std::string error_;
    std::shared_ptr<TemplateReader> reader;
};

enum class SceneStart { AtOnce, Held }; // a held one comes in only after allow()

// A scene that does not exist has failed when the call returns. Several may be on their way.
std::shared_ptr<SceneLoad> loadScene(const std::string& name, SceneStart start = SceneStart::AtOnce);
std::shared_ptr<SceneLoad> loadScene(int number);

void setSceneList(std::vector<std::string> names); // scenes by number, from 0
const std::string& currentScene();                 // as it was asked for
int currentSceneNumber();                          // -1: not in the list
bool isSceneLoading();

// The text of a scene, as content holds it.
class SceneText : public Asset {
public:
    static constexpr const char* kind = "scene";
    SceneText(std::string name, std::string text) : Asset(std::move(name)), text(std::move(text)) {}
    const std::string text;
};

} // namespace engine
