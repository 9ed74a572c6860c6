#pragma once

#include <memory>
#include <string>
#include <vector>

namespace engine {

// A scene on its way in. It loads in the background; the old one stays and runs until the new one is let in.
class SceneLoad {
public:
    float progress() const { return progress_; } // 0.9: ready, waits to be let in; 1: there
    void allow() { allowed = true; }
    bool isAllowed() const { return allowed; }
    bool isDone() const { return progress_ >= 1 || failed_; }
    bool hasFailed() const { return failed_; } // there is no such scene, or it is broken; the old one stays
    const std::string& scene() const { return name; }

private:
    friend struct SceneLoader;
    std::string name;
    float progress_ = 0;
    bool allowed = false;
    bool failed_ = false;
};

// Await it with co_await until([load] { return load->isDone(); }). A held one comes in only after allow().
std::shared_ptr<SceneLoad> loadScene(std::string name, bool held = false);
std::shared_ptr<SceneLoad> loadScene(int number);

void setSceneList(std::vector<std::string> names); // scenes by number, from 0
const std::string& currentScene();
int currentSceneNumber(); // -1: not in the list
bool isSceneLoading();

} // namespace engine
