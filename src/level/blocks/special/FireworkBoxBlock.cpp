#include "level/blocks/special/FireworkBoxBlock.h"

#include "core/registry/SceneComponentProvider.h"
#include "engine/base/Random.h"
#include "level/blocks/bonus/InGameHelperBlockController.h"
#include "models/elements/InGameModelsCollection.h"

namespace game {

DESCRIBE(FireworkBoxBlock) { d.base<Block>(); }

namespace {

const std::map<int, const char*> linkBitAndViews{{256, "fireworkRed"},    {64, "fireworkGreen"},
                                                 {32, "fireworkBlue"},    {512, "fireworkYellow"},
                                                 {128, "fireworkPurple"}, {1024, "fireworkCyan"}};

// Goals still know it by its id.
std::shared_ptr<const BlockModel> inSomeColour(const BlockModel& random) {
    std::vector<const char*> views;
    for (auto& model : InGameGrid::live()->blockBank().getModelsList())
        if (auto view = linkBitAndViews.find(model->linkBit);
            model->isBasicColored() && view != linkBitAndViews.end())
            views.push_back(view->second);
    if (views.empty()) views = {"fireworkBlue"};
    const char* view = views[size_t(Random::shared().range(0, int(views.size())))];
    auto model = std::static_pointer_cast<BlockModel>(InGameModelsCollection::instance().getModel(view));
    model->id = random.id;
    return model;
}

}

void FireworkBoxBlock::setBlockModel(std::shared_ptr<const BlockModel> model) {
    Block::setBlockModel(model->view == "fireworkRandom" ? inSomeColour(*model) : model);
}

void FireworkBoxBlock::onDestroy(bool isSilent) {
    if (auto rockets = S::di<InGameHelperBlockController>(); !isSilent && cellPosition && rockets)
        rockets->createHelperBlock(blockModel->helperView, cellPosition);
    Block::onDestroy(isSilent);
}

}
