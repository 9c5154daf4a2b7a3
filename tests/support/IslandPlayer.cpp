#include "tests/support/IslandPlayer.h"

#include "core/registry/SceneComponentProvider.h"
#include "engine/device/Input.h"
#include "engine/device/InputScript.h"
#include "lobby/world/select/ImageSelectUI.h"
#include "story/dialogue/running/DialogueManager.h"

namespace game {

Ref<StoryTasks> IslandPlayer::tasks() { return S::di<StoryTasks>(); }
Ref<IsoFieldController> IslandPlayer::field() { return S::di<IsoFieldController>(); }
Ref<IsoStaticObject> IslandPlayer::thing(const std::string& name) {
    return field()->getIsoFieldObjectByName(name).as<IsoStaticObject>();
}

bool IslandPlayer::isThere() { return tasks() && field() && field()->isInitialized(); }

// The island may be opened anew meanwhile.
bool IslandPlayer::finishTask(int seconds) {
    for (; seconds > 0 && (!isThere() || tasks()->isPaid()); seconds--) {
        engine_.seconds(1);
        if (DialogueManager::isConversationActive()) endTalk();
        if (!isThere()) continue;
        if (S::di<ImageSelectUI>()->isActive()) acceptLook(1);
        auto object = isThere() ? tasks()->thing() : nullptr;
        auto site = object ? object->buildingObject() : nullptr;
        if (site && site->secondsLeft() <= 0) thing(tasks()->current()->thing)->onBuildCompleted();
    }
    return isThere() && !tasks()->isPaid();
}

void IslandPlayer::endTalk() {
    auto view = DialogueManager::conversationView();
    if (view && view->isMenuOpen())
        DialogueManager::conversationController()->gotoFirstResponse();
    else if (view)
        view->skip();
}

bool IslandPlayer::openChoice(const std::string& thing) {
    S::di<ImageSelectUI>()->show(thing, 0, {});
    engine_.seconds(1);
    auto panel = S::di<ImageSelectUI>();
    return panel && panel->isActive();
}

void IslandPlayer::acceptLook(int option) {
    auto panel = S::di<ImageSelectUI>();
    if (panel->options().size() <= size_t(option)) return;
    auto& look = panel->options()[size_t(option)];
    if (!look->toggle->isOn()) Input::simulate().tap(look->node());
    engine_.frames(3);
    if (panel) Input::simulate().tap(panel->acceptButton->node());
    engine_.frames(3);
}

}
