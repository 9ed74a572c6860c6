#include "engine/core/Scene.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/core/Template.h"
#include "engine/core/World.h"
#include "engine/store/Content.h"

namespace engine {

struct SceneLoader {
    static inline std::vector<std::string> list;
    static inline std::string current;
    static inline std::vector<std::shared_ptr<SceneLoad>> loading;

    static std::shared_ptr<SceneLoad> start(std::string name, bool held) {
        auto load = std::make_shared<SceneLoad>();
        load->name = std::move(name);
        load->allowed = !held;
        loading.push_back(load);
        World::post([load] { read(load); });
        return load;
    }

    static void read(const std::shared_ptr<SceneLoad>& load) {
        auto text = content::read("scenes/" + load->name + ".txt");
        try {
            if (!text) throw Error("there is no such file");
            auto roots = readObjects(*text, load->name);
            load->progress_ = 0.9f;
            World::post([load, roots] { enter(load, roots); });
        } catch (...) {
            log::error("The scene \"{0}\" cannot be loaded: {1}", load->name, describeCurrentError());
            load->failed_ = true;
            std::erase(loading, load);
        }
    }

    static void enter(const std::shared_ptr<SceneLoad>& load, const std::vector<Object*>& roots) {
        if (!load->allowed) {
            World::post([load, roots] { enter(load, roots); });
            return;
        }
        World::clearScene();
        current = load->name;
        load->progress_ = 1;
        std::erase(loading, load);
        World::wake(roots);
        World::announceScene(current);
    }
};

std::shared_ptr<SceneLoad> loadScene(std::string name, bool held) { return SceneLoader::start(std::move(name), held); }

std::shared_ptr<SceneLoad> loadScene(int number) {
    bool known = number >= 0 && number < static_cast<int>(SceneLoader::list.size());
    return loadScene(known ? SceneLoader::list[static_cast<size_t>(number)] : std::to_string(number));
}

void setSceneList(std::vector<std::string> names) { SceneLoader::list = std::move(names); }
const std::string& currentScene() { return SceneLoader::current; }
int currentSceneNumber() {
    auto at = std::find(SceneLoader::list.begin(), SceneLoader::list.end(), SceneLoader::current);
    return at == SceneLoader::list.end() ? -1 : static_cast<int>(at - SceneLoader::list.begin());
}
bool isSceneLoading() { return !SceneLoader::loading.empty(); }

static const bool registeredReset = (World::addReset([] {
    SceneLoader::current.clear();
    SceneLoader::loading.clear();
}), true);

} // namespace engine
