#include "models/ingame/ModelBank.h"

namespace game {

BlockModelBank::Model BlockModelBank::GetModelByView(std::string_view view) const {
    auto& models = GetModelsList();
    auto found =
        std::find_if(models.rbegin(), models.rend(), [&](auto& model) { return model->View == view; });
    return found == models.rend() ? nullptr : *found;
}

std::vector<BlockModelBank::Model> BlockModelBank::GetBlockModelsFromBank(
    const BlockModel& blockModel, const BlockModelComparsionMask& mask) const {
    std::vector<Model> found;
    std::ranges::copy_if(distinct(), std::back_inserter(found),
                         [&](auto& model) { return blockModel.EqualsBlockModel(*model, &mask); });
    return found;
}

}
