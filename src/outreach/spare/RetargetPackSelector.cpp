/*
 * Keeps one of the packs active, now and after each change of the parameters.
 */
#include "outreach/spare/RetargetPackSelector.h"

#include "core/registry/ComponentProvider.h"
#include "data/parameters/GameParameters.h"

namespace game {

DESCRIBE(RetargetPackSelector) {
    d.base<Scriptlet>();
    d.field("packs", &RetargetPackSelector::packs);
}

void RetargetPackSelector::onStart() {
    auto parameters = D::i<GameParameters>();
    listen(parameters->onChanged, {this, &RetargetPackSelector::update});
    if (parameters->isLoaded()) update();
}

void RetargetPackSelector::update() {
    // The parameter counts from 1: a pack of 2 gives index 1. Without it, or with one out of
    // range, the first is shown.
    int chosen = D::i<GameParameters>()->data()["retargetBanner"].getInt("pack", 1) - 1;
    if (chosen < 0 || chosen >= int(packs.size())) chosen = 0;
    for (int i = 0; i < int(packs.size()); ++i) packs[size_t(i)]->setActive(i == chosen);
}

}
