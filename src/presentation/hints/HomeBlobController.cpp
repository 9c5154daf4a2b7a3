/*
 * Listens to newly created blocks, and has externalDisplay called when a CharacterBlock among them
 * raises cameHome.
 */
#include "presentation/hints/HomeBlobController.h"

#include "core/registry/SceneComponentProvider.h"
#include "level/board/BlockFactoryController.h"
#include "level/mechanics/CharacterBlock.h"

namespace game {

DESCRIBE(HomeBlobController) { d.base<BlobController>(); }

void HomeBlobController::registerSession(const Ref<AbstractInGameCycleController>&) {
    S::di<BlockFactoryController>()->onCreateBlockEvent.add(
        {this, [this](const Ref<Block>& block) {
             // For other blocks the cast gives null, and they are passed over.
             if (auto panda = block.as<CharacterBlock>())
                 panda->cameHome.add({this, &HomeBlobController::externalDisplay});
         }});
}

}
