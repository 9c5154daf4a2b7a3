/*
 * Chooses a level's background by trying sources from the most special to the common: night, the
 * goal's view, the level's own name, the season's bundle, then the numbered ones in turn. The
 * first blueprint that loads is instantiated in place of the old background; if none does, the
 * spare picture is asked for.
 */
#include "presentation/scene/BGSetter.h"

#include "core/ports/ILoadedBundles.h"
#include "core/registry/ComponentProvider.h"
#include "engine/assets/Assets.h"
#include "models/ingame/InGameModel.h"

namespace game {

DESCRIBE(BGSetter) {
    d.base<Scriptlet>();
    d.field("Backgrounds", &BGSetter::backgrounds);
    d.field("SubProjectPrefix", &BGSetter::subProjectPrefix);
    d.field("BGSCount", &BGSetter::bgsCount);
    d.field("stay", &BGSetter::stay);
    d.field("night", &BGSetter::night);
    d.field("spare", &BGSetter::spare);
}

Ref<SceneNode> BGSetter::load(const std::string& name) const {
    return Assets::load<SceneNode>(backgrounds + subProjectPrefix + name);
}

Ref<SceneNode> BGSetter::ofGoal(const InGameModel& board) const {
    for (auto& goal : board.winConditionModels) {
        auto* blocks = dynamic_cast<const BlockWinConditionModel*>(goal.get());
        auto block = blocks ? board.getBlockModelByID(blocks->targetBlock) : nullptr;
        // A goal without a background of its own leaves the choice to the next goal.
        if (auto own = block ? Assets::load<SceneNode>(backgrounds + block->view) : nullptr) return own;
    }
    return nullptr;
}

void BGSetter::updateBg(const LvlModel& lvl) {
    auto bundles = D::i<ILoadedBundles>();
    bool isNight = bundles && lvl.inGame() && lvl.inGame()->nightModeOn;
    auto blueprint = isNight ? bundles->loadAssetFromBundle<SceneNode>(night) : nullptr;
    if (!blueprint && lvl.inGame()) blueprint = ofGoal(*lvl.inGame());
    if (!blueprint) blueprint = load(lvl.backgroundAssetName());
    auto season = lvl.episode() ? lvl.episode()->season() : nullptr;
    if (!blueprint && season && bundles && bundles->existsCurrentOrIncludedBundle(season->name()))
        blueprint = bundles->loadAssetFromBundle<SceneNode>({"", "Background", season->name()});
    // With stay 5 and bgsCount 3, levels 1 to 5 get number 1, 6 to 10 get 2, and 11 gets 1 again.
    // Ids below 1 count as 1. It needs stay above 0 and bgsCount above 1, or it divides by zero.
    if (!blueprint) blueprint = load(std::to_string(1 + std::max(0, lvl.id - 1) / stay % (bgsCount - 1)));
    destroy(currentBg_);
    currentBg_ = blueprint ? instantiate(blueprint, node()) : nullptr;
    if (spare) spare->updateBg(!blueprint);
}

}
