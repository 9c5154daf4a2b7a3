/*
 * Instantiates a named blueprint beneath the parent node of the popups. A missing blueprint is
 * logged, while a missing parent just yields an empty reference.
 */
#include "quests/commands/BelowPopups.h"

#include "core/log/DebugConsole.h"
#include "core/registry/ComponentProvider.h"
#include "engine/assets/Assets.h"
#include "ui/popups/IPopupManager.h"

namespace game {

Ref<SceneNode> makeBelowPopups(const char* blueprintName, const char* complaint) {
    auto popups = D::i<IPopupParentProvider>();
    auto parent = popups ? popups->popupParent() : nullptr;
    auto blueprint = Assets::load<SceneNode>(blueprintName);
    if (!blueprint) DebugConsole::log(complaint, LogType::Error);
    if (!parent || !blueprint) return {};
    auto node = instantiate(blueprint, parent);
    // Goes before its siblings, so that popups under the same parent cover it.
    node->toFirst();
    return node;
}

}
