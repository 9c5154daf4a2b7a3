/*
 * Finds an effect by name and plays it on several nodes, with a steplet that lasts until all of
 * them are done. Empty entries are skipped, and of two effects with the same name the first wins.
 */
#include "quests/questlog/QuestLogAnimationController.h"

#include "core/log/DebugConsole.h"

namespace game {

DESCRIBE(QuestLogAnimationController) {
    d.base<Scriptlet>();
    d.field("questLogAnimations", &QuestLogAnimationController::questLogAnimations);
}

Ref<QuestLogAnimation> QuestLogAnimationController::getAnimation(const std::string& name) const {
    for (auto& animation : questLogAnimations)
        if (animation && animation->animationName == name) return animation;
    return {};
}

Steplet QuestLogAnimationController::play(std::string name, std::vector<Ref<SceneNode>> nodes) {
    auto animation = getAnimation(name);
    if (!animation) {
        DebugConsole::log("Failed to get QuestLogAnimation " + name, LogType::Error);
        co_return;
    }
    // The count is complete and the listener in place before the first start, so an effect that
    // finishes inside startAnimation() is counted too. Without nodes the count is 0 and nothing is
    // waited for.
    auto running = std::make_shared<size_t>(nodes.size());
    Action<Ref<QuestLogAnimation>> count = [running] { --*running; };
    animation->animationFinished.add(count);
    for (auto& node : nodes) animation->startAnimation(node);
    while (*running) co_yield nullptr;
    animation->animationFinished.remove(count);
}

}
