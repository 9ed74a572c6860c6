#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/Asset.h"
#include "engine/core/Task.h"

namespace engine {

class Object;
class TemplateReader;

// Base of components that need much time before they can be shown, for example to decode something. A scene that is
// being loaded waits for them. After cloning an object with such components, keep it hidden and wait:
//
//     co_await prepared(box);
class Preparable {
public:
    virtual ~Preparable() = default;
    virtual bool prepare() = 0; // works for a few milliseconds; returns true when done; can be called before onCreated
};
bool prepare(const Object& tree);
Task<> prepared(Ref<Object> tree); // waits until the components of the tree are ready, but at most 60 frames

// A scene that is being loaded. It is built piece by piece between frames, while the old scene keeps running.
//
//     auto load = loadScene("Meadow", SceneStart::Held);
//     co_await load->ready();
//     loadingScreen.close();
//     load->allow();
//     co_await load->done(); // the new scene has begun, and the tasks of the old one have ended
class SceneLoad : public std::enable_shared_from_this<SceneLoad> {
public:
    const std::string& scene() const { return name; }
    float progress() const { return progress_; } // 0.9: waits for allow(); 1: the new scene has begun
    void allow() { allowed = true; }
    bool isReady() const { return progress_ >= 0.9f || hasFailed(); }
    bool isDone() const { return progress_ >= 1 || hasFailed(); }
    bool hasFailed() const { return !error_.empty(); } // if true, the old scene stays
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
    bool isRead = false;
    int framesToPrepare = 60; // the longest wait for `unprepared`, in frames
    std::vector<Preparable*> unprepared; // components of the new scene that are not ready yet
};

// AtOnce: the new scene begins when it is ready. Held: the new scene also waits for SceneLoad::allow(), and loading is
// cancelled if the caller drops the SceneLoad before calling allow().
enum class SceneStart { AtOnce, Held };

// Begins to load a scene; several can be loading at once. If there is no such scene, hasFailed() returns true at once.
std::shared_ptr<SceneLoad> loadScene(const std::string& name, SceneStart start = SceneStart::AtOnce);
std::shared_ptr<SceneLoad> loadScene(int number);

void dropSceneLoads(); // cancels all scenes that are being loaded: their hasFailed() returns true

void setSceneList(std::vector<std::string> names); // the names that loadScene(int) uses; the first scene has number 0
const std::string& currentScene(); // the name as it was passed to loadScene
int currentSceneNumber(); // -1 if the scene is not in the list
bool isSceneLoading();

class SceneText : public Asset {
public:
    static constexpr const char* kind = "scene";
    SceneText(std::string name, std::string text) : Asset(std::move(name)), text(std::move(text)) {}
    const std::string text;
};

} // namespace engine
