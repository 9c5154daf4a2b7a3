#include "tests/support/IslandPlayer.h"

#include "core/registry/SceneComponentProvider.h"
#include "engine/device/Input.h"
#include "engine/device/InputScript.h"
#include "lobby/world/select/ImageSelectUI.h"

namespace game {

Ref<StoryTasks> IslandPlayer::tasks() { return S::di<StoryTasks>(); }
Ref<IsoFieldController> IslandPlayer::field() { return S::di<IsoFieldController>(); }
Ref<IsoStaticObject> IslandPlayer::thing(const std::string& name) {
    return field()->getIsoFieldObjectByName(name).as<IsoStaticObject>();
}

bool IslandPlayer::finishTask(int seconds) {
    auto panel = S::di<ImageSelectUI>();
    for (; seconds > 0 && tasks()->isPaid(); seconds--) {
        engine_.seconds(1);
        if (panel->isActive()) acceptLook(1);
        auto site = tasks()->thing() ? tasks()->thing()->buildingObject() : nullptr;
        if (site && site->secondsLeft() <= 0) thing(tasks()->current()->thing)->onBuildCompleted();
    }
    return !tasks()->isPaid();
}

void IslandPlayer::chooseLook(const std::string& thing, int option) {
    S::di<ImageSelectUI>()->show(thing, 0, {});
    engine_.seconds(1);
    acceptLook(option);
    engine_.seconds(1);
}

void IslandPlayer::acceptLook(int option) {
    auto panel = S::di<ImageSelectUI>();
    auto& look = panel->options().at(size_t(option));
    if (!look->toggle->isOn()) Input::simulate().tap(look->node());
    engine_.frames(3);
    Input::simulate().tap(panel->acceptButton->node());
    engine_.frames(3);
}

}
