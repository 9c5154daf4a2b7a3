/*
 * Empties both events whenever a model is set, so earlier subscriptions don't carry over.
 */
#include "level/mechanics/CharacterBlock.h"

namespace game {

DESCRIBE(CharacterBlock) { d.base<Block>().tag(elementType, "characterBlock"); }

void CharacterBlock::setBlockModel(std::shared_ptr<const BlockModel> model) {
    Block::setBlockModel(std::move(model));
    stepStarted.clear();
    cameHome.clear();
}

}
