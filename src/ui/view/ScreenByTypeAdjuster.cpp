/*
 * Keeps a list of placements by screen type and puts the fitting one on the node, when it is
 * enabled and each time the type changes. The placement found in the scene is saved as the phone
 * preset first, so that there is a way back from a tablet's.
 */
#include "ui/view/ScreenByTypeAdjuster.h"

#include "core/registry/SceneComponentProvider.h"
#include "engine/ui/UiRect.h"

namespace game {

DESCRIBE(ScreenByTypeAdjuster::ConservableTransform) {
    using T = ScreenByTypeAdjuster::ConservableTransform;
    d.field("screenType", &T::screenType);
    d.field("scale", &T::scale);
    d.field("rotation", &T::rotation);
    d.field("position", &T::position);
    d.field("anchorMin", &T::anchorMin);
    d.field("anchorMax", &T::anchorMax);
    d.field("pivot", &T::pivot);
    d.field("anchor", &T::anchor);
    d.field("sizeDelta", &T::sizeDelta);
}
DESCRIBE(ScreenByTypeAdjuster) {
    d.base<Scriptlet>();
    d.field("conservableTransforms", &ScreenByTypeAdjuster::conservableTransforms);
}

void ScreenByTypeAdjuster::onEnable() {
    auto screen = S::di<UIScreenTypeManager>();
    if (!screen) return;
    listen(screen->screenTypeChangeEvent, {this, &ScreenByTypeAdjuster::changeTransform});
    // Must come before changeTransform(), which overwrites the node. On a later enabling the
    // preset is there already, so a tablet's placement isn't saved as the phone's.
    if (!presetFor(ScreenType::Phone)) saveCurrentTransform(ScreenType::Phone);
    changeTransform(screen->currentScreenType());
}

// Points into the vector, so the result holds only until a preset is added or removed. The first
// of several with the same type wins.
ScreenByTypeAdjuster::ConservableTransform* ScreenByTypeAdjuster::presetFor(ScreenType type) {
    auto found = std::ranges::find(conservableTransforms, type, &ConservableTransform::screenType);
    return found == conservableTransforms.end() ? nullptr : &*found;
}

// A type without a preset leaves the node as it stands, with whatever was applied last.
void ScreenByTypeAdjuster::changeTransform(ScreenType inGameScreenType) {
    auto* preset = presetFor(inGameScreenType);
    if (!preset) return;
    node()->setLocalRotation(preset->rotation);
    node()->setLocalScale(preset->scale);
    auto rect = node()->get<UiRect>();
    if (!rect) return node()->setLocalPosition(preset->position);
    rect->setPivot(preset->pivot);
    rect->setAnchorMin(preset->anchorMin);
    rect->setAnchorMax(preset->anchorMax);
    rect->setSizeDelta(preset->sizeDelta);
    rect->setAnchoredPosition(preset->anchor);
}

// Overwrites the preset of this type or adds one. Without a UiRect the rectangle's values keep
// their defaults.
void ScreenByTypeAdjuster::saveCurrentTransform(ScreenType inGameScreenType) {
    auto* preset = presetFor(inGameScreenType);
    if (!preset) preset = &conservableTransforms.emplace_back();
    preset->screenType = inGameScreenType;
    preset->scale = node()->localScale();
    preset->rotation = node()->localRotation();
    preset->position = node()->localPosition();
    auto rect = node()->get<UiRect>();
    if (!rect) return;
    preset->anchorMin = rect->anchorMin();
    preset->anchorMax = rect->anchorMax();
    preset->pivot = rect->pivot();
    preset->anchor = rect->anchoredPosition();
    preset->sizeDelta = rect->sizeDelta();
}

}
