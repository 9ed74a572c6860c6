#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/Asset.h"
#include "engine/core/Task.h"

namespace engine {

class Object;
class TemplateReader;

// Base of components that take long before they can be seen, because they merge or decode something. A scene is ready
// when they are. What is cloned into a running scene can be kept hidden meanwhile:
//
//     co_await prepared(box);
class Preparable {
public:
    virtual ~Preparable() = default;
    virtual bool prepare() = 0; // does a few milliseconds of work, also on a template; returns true when all is done
};
bool prepare(const Object& tree);
Task<> prepared(Ref<Object> tree); // after a second at the latest; what is not ready then makes the first frame longer

// A scene that is being loaded. It is built in the background over several frames, while the old scene keeps running.
//
//     auto load = loadScene("Meadow", SceneStart::Held);
//     co_await load->ready();
//     door.close();
//     load->allow();
//     co_await load->done(); // the new scene is there; only a task of a kept object comes so far
class SceneLoad : public std::enable_shared_from_this<SceneLoad> {
public:
    const std::string& scene() const { return name; }
    float progress() const { return progress_; } // 0.9: ready to be allowed; 1: the scene is there
    void allow() { allowed = true; }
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
    bool isRead = false;
    int patience = 60; // frames for what is unprepared; after that, its first frame takes longer
    std::vector<Preparable*> unprepared; // in the objects of the reader
};

enum class SceneStart { AtOnce, Held }; // Held: it waits for allow(), and is dropped with its last reference

// Several scenes can be loading at once. If the scene does not exist, the result has failed when this returns.
std::shared_ptr<SceneLoad> loadScene(const std::string& name, SceneStart start = SceneStart::AtOnce);
std::shared_ptr<SceneLoad> loadScene(int number);

void dropSceneLoads(); // none of the scenes that are loading will start; their loads have failed

void setSceneList(std::vector<std::string> names); // the scenes that loadScene(int) knows, from 0
const std::string& currentScene(); // the name as it was passed to loadScene
int currentSceneNumber(); // -1 if it is not in the list
bool isSceneLoading();

// The text of a scene file.
class SceneText : public Asset {
public:
    static constexpr const char* kind = "scene";
    SceneText(std::string name, std::string text) : Asset(std::move(name)), text(std::move(text)) {}
    const std::string text;
};

} // namespace engine
