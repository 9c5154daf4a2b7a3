/*
 * Looks up a display name, stopping at the first override component found; if its text is empty,
 * the parent isn't asked and the node's name serves.
 */
#include "dialogue/lines/OverrideActorName.h"

namespace game {

DESCRIBE(OverrideActorName) {
    d.base<Scriptlet>();
    d.field("overrideName", &OverrideActorName::overrideName);
}

std::string OverrideActorName::getActorName(const Ref<SceneNode>& node) {
    if (!node) return "";
    auto found = node->inChildren<OverrideActorName>();
    if (!found && node->parent()) found = node->parent()->get<OverrideActorName>();
    return found && !found->overrideName.empty() ? found->overrideName : node->name;
}

}
