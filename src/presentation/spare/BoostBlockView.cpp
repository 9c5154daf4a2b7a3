/*
 * When its block is destroyed, it opens the boost named in resourceName, raises its own event and
 * lets BlockView finish last; without a BoostSwitcher only the opening is skipped.
 */
#include "presentation/spare/BoostBlockView.h"

#include "core/registry/SceneComponentProvider.h"
#include "level/boosts/BoostSwitcher.h"

namespace game {

DESCRIBE(BoostBlockView) {
    d.base<BlockView>();
    d.field("resourceName", &BoostBlockView::resourceName).tag("names", "resources");
}

void BoostBlockView::onDestroyEvent(const Ref<Block>& block, bool isSilent) {
    if (auto boosts = S::di<BoostSwitcher>()) boosts->open(resourceName);
    readyToSubDamage.raise();
    BlockView::onDestroyEvent(block, isSilent);
}

}
