/*
 * Loads scenes in short slices, run as callbacks posted to World, while the old scene goes on. A
 * slice reads some lines or prepares components for about 5 ms, then posts the next, until enter()
 * replaces the old scene. The progress value doubles as the state: below 0.9 there is work left,
 * at 0.9 the load needs permission to enter. The static `loading` list owns unfinished loads; the
 * callbacks hold only weak pointers.
 */
#include "engine/core/Scene.h"

#include <algorithm>
#include <chrono>

#include "engine/base/Log.h"
#include "engine/core/TemplateReader.h"
#include "engine/core/World.h"
#include "engine/store/Content.h"

namespace engine {

static void collect(const Object& tree, std::vector<Preparable*>& into) {
    for (Component& component : tree.components())
        if (auto* found = dynamic_cast<Preparable*>(&component)) into.push_back(found);
    for (Object& child : tree.children()) collect(child, into);
}

static bool prepareAll(std::vector<Preparable*>& list) {
    using Clock = std::chrono::steady_clock;
    const auto latest = Clock::now() + std::chrono::milliseconds(5); // afterwards, the rest is left to the next call
    // The time is checked only between components, so one slow prepare() can exceed the limit.
    // Unfinished components keep their order for the next call.
    std::erase_if(list, [&](Preparable* each) {
        if (Clock::now() > latest) return false;
        try {
            return each->prepare();
        } catch (...) { // treats the component as ready, so that the scene can begin
            log::exception("A component that was prepared");
            return true;
        }
    });
    return list.empty();
}

// Collects the list anew in each call, so a component that has finished is asked again while
// others are still busy, and must go on returning true.
bool prepare(const Object& tree) {
    std::vector<Preparable*> list;
    collect(tree, list);
    return prepareAll(list);
}

Task<> prepared(Ref<Object> tree) {
    for (int frames = 60; frames > 0 && tree && !prepare(*tree); frames--) co_await nextFrame();
}

struct SceneLoader {
    static inline std::vector<std::string> list;
    static inline std::string current;
    static inline std::vector<std::shared_ptr<SceneLoad>> loading;

    static std::shared_ptr<SceneLoad> start(const std::string& name, bool held) {
        auto load = std::make_shared<SceneLoad>();
        load->name = name;
        load->allowed = !held;
        Ref<SceneText> text = loadAsset<SceneText>(name);
        if (!text) {
            load->error_ = "There is no scene \"" + name + "\"";
            return load;
        }
        load->reader = std::make_shared<TemplateReader>(text->text, "scenes/" + text->name() + ".txt");
        loading.push_back(load);
        // The first slice must be posted: called directly, goOn would count just `load` and the
        // list entry, and cancel a held load before the caller receives it.
        continueLater(load);
        return load;
    }

    static void continueLater(const std::weak_ptr<SceneLoad>& load) {
        World::post([load] {
            if (const auto found = load.lock()) goOn(found);
        });
    }

    static void goOn(const std::shared_ptr<SceneLoad>& load) {
        constexpr int linesAtOnce = 2000; // a few milliseconds at most
        // If only `load` and the entry in `loading` still point to the SceneLoad, the caller of loadScene has dropped
        // its pointer. Loading is then cancelled.
        constexpr int ownUses = 2;
        // After dropAll, a posted callback still arrives here if the caller kept its pointer, and
        // the reader is gone by then.
        if (load->hasFailed()) return;
        if (!load->allowed && load.use_count() == ownUses) {
            std::erase(loading, load);
            return;
        }
        if (load->progress_ < 0.9f) {
            if (load->isRead) {
                // The counter falls only in rounds that leave something unprepared. Starting at
                // 60, it lets the 61st such round give up, and the scene can begin anyway.
                if (prepareAll(load->unprepared) || load->framesToPrepare-- == 0) load->progress_ = 0.9f;
            } else if (load->reader->read(linesAtOnce)) {
                // The factor keeps a fully read scene at 0.89, below the 0.9 that isReady() tests.
                // Half read gives 0.445.
                load->progress_ = 0.89f * load->reader->progress();
            } else {
                load->isRead = true;
                // These pointers refer to objects that the reader still owns, so they must not be
                // used after the reader is reset.
                for (const Object* root : load->reader->objects()) collect(*root, load->unprepared);
            }
        } else if (load->allowed) {
            return enter(*load);
        }
        continueLater(load);
    }

    static void dropAll() {
        for (auto& load : std::exchange(loading, {})) {
            load->error_ = "The scene \"" + load->name + "\" is no longer wanted";
            load->reader.reset();
            load->unprepared.clear();
        }
    }

    static void enter(SceneLoad& load) {
        for (auto& fault : load.reader->faults()) log::error("{0}", fault);
        std::erase_if(loading, [&](auto& other) { return other.get() == &load; });
        World::clearScene();
        // Set after the old scene is cleared but before the new objects wake, so that they already
        // see their own scene's name.
        current = load.name;
        load.progress_ = 1;
        World::wake(load.reader->take());
        load.reader.reset();
        World::announceScene(current);
    }
};

std::shared_ptr<SceneLoad> loadScene(const std::string& name, SceneStart start) {
    return SceneLoader::start(name, start == SceneStart::Held);
}

std::shared_ptr<SceneLoad> loadScene(int number) {
    // A number outside the list is used as a name: with three scenes, 7 looks for a scene called
    // "7".
    bool known = number >= 0 && number < static_cast<int>(SceneLoader::list.size());
    return loadScene(known ? SceneLoader::list[static_cast<size_t>(number)] : std::to_string(number));
}

void dropSceneLoads() { SceneLoader::dropAll(); }

void setSceneList(std::vector<std::string> names) { SceneLoader::list = std::move(names); }
const std::string& currentScene() { return SceneLoader::current; }
int currentSceneNumber() {
    auto at = std::find(SceneLoader::list.begin(), SceneLoader::list.end(), SceneLoader::current);
    return at == SceneLoader::list.end() ? -1 : static_cast<int>(at - SceneLoader::list.begin());
}
bool isSceneLoading() { return !SceneLoader::loading.empty(); }

static const AssetKind scenes("scene", "scenes", {".txt"},
                              [](std::string name, std::string text, const ContentSource&) {
                                  return std::make_unique<SceneText>(std::move(name), std::move(text));
                              });

[[maybe_unused]] static const bool forgetful = (World::addReset([] {
                                                    SceneLoader::current.clear();
                                                    SceneLoader::loading.clear();
                                                }),
                                                true);

} // namespace engine
