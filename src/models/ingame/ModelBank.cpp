/*
 * Finds block models by their view or by the properties a mask selects.
 */
#include "models/ingame/ModelBank.h"

namespace game {

BlockModelBank::Model BlockModelBank::getModelByView(std::string_view view) const {
    auto& models = getModelsList();
    // Searches from the back, so a model added later wins over an earlier one with the same view.
    auto found =
        std::find_if(models.rbegin(), models.rend(), [&](auto& model) { return model->view == view; });
    return found == models.rend() ? nullptr : *found;
}

std::vector<BlockModelBank::Model> BlockModelBank::getBlockModelsFromBank(
    const BlockModel& blockModel, const BlockModelComparisonMask& mask) const {
    std::vector<Model> found;
    // Goes through distinct(), so equal models appear once.
    std::ranges::copy_if(distinct(), std::back_inserter(found),
                         [&](auto& model) { return blockModel.equalsBlockModel(*model, &mask); });
    return found;
}

}
