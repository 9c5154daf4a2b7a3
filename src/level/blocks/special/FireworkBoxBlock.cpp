/*
 * Swaps a random-colour model for a concrete one before the base sees it, and asks for helper
 * blocks when it is destroyed.
 */
#include "level/blocks/special/FireworkBoxBlock.h"

#include "core/registry/SceneComponentProvider.h"
#include "engine/base/Random.h"
#include "level/blocks/bonus/InGameHelperBlockController.h"
#include "models/elements/InGameModelsCollection.h"

namespace game {

DESCRIBE(FireworkBoxBlock) { d.base<Block>().tag(elementType, "fireworkBoxBlock"); }

namespace {

const std::map<int, const char*> linkBitAndViews{
    {LinkBit::red, "fireworkRed"},       {LinkBit::green, "fireworkGreen"},
    {LinkBit::blue, "fireworkBlue"},     {LinkBit::yellow, "fireworkYellow"},
    {LinkBit::purple, "fireworkPurple"}, {LinkBit::cyan, "fireworkCyan"}};

// Goals still know it by its id.
std::shared_ptr<const BlockModel> inSomeColour(const BlockModel& random) {
    std::vector<const char*> views;
    // Only basic colours that the level's bank holds and the table knows are listed. A colour held
    // by two models is listed twice, which raises its chance. With none, blue is taken.
    for (auto& model : InGameGrid::live()->level().blockBank)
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
    // A silent destroy, a block without a position or a missing controller gives no rockets. This
    // runs ahead of the base call, so it doesn't depend on what that does to the position.
    if (auto rockets = S::di<InGameHelperBlockController>(); !isSilent && cellPosition && rockets)
        rockets->createHelperBlock(blockModel->helperView, cellPosition);
    Block::onDestroy(isSilent);
}

}
