#include "client/story/tutorial/TutorialUI.h"

#include "engine/widgets/Set.h"

namespace game {

TextureWidget* TutorialUI::Page() const {
    const auto index = static_cast<size_t>(count);
    return index < Textures.size() ? Textures[index].get() : nullptr;
}

Task<> TutorialUI::Lock() {
    const Ref<TextureWidget> page = Page();
    with(page, [](TextureWidget& picture) { picture.touchable = false; });
    co_await realSeconds(1);
    with(page, [](TextureWidget& picture) { picture.touchable = true; });
}

void TutorialUI::Touch() {
    setShown(Ref<Component>(Page()), false);
    if (count + 1 >= static_cast<int>(Textures.size())) {
        bEndTutorial = true;
        if (bSelfDestroy) object().destroy();
        return;
    }
    count++;
    start(Lock());
    setShown(Ref<Component>(Page()), true);
}

REGISTER(TutorialUI, Component) {
    FIELDS(Textures, count, bSelfDestroy);
    OPERATIONS(Touch);
}

} // namespace game
