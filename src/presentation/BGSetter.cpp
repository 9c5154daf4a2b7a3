/*
 * Puts the background of a level under its node, in place of the one before.
 */
#include "presentation/BGSetter.h"

#include "engine/assets/Assets.h"

namespace game {

DESCRIBE(BGSetter) {
    d.base<Scriptlet>();
    d.field("Backgrounds", &BGSetter::Backgrounds);
    d.field("SubProjectPrefix", &BGSetter::SubProjectPrefix);
    d.field("BGSCount", &BGSetter::BGSCount);
    d.field("stay", &BGSetter::stay);
}

Ref<SceneNode> BGSetter::load(const std::string& name) const {
    return Assets::load<SceneNode>(Backgrounds + SubProjectPrefix + name);
}

void BGSetter::UpdateBg(const LvlModel& lvl) {
    auto blueprint = load(lvl.BackgroundAssetName());
    // Without an asset of its own, a level takes a numbered one: with stay 10 and BGSCount 5,
    // level 25 gives 1 + 2 % 4 = 3. If that fails too, the old background remains.
    if (!blueprint) blueprint = load(std::to_string(1 + std::max(0, lvl.Id - 1) / stay % (BGSCount - 1)));
    if (!blueprint) return;
    destroy(currentBg_);
    currentBg_ = instantiate(blueprint, node());
}

}
