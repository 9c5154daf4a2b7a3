/*
 * Writes one colour, sprite or sorting to a list of renderers and skips absent ones. onCreate
 * records the layer and order of each, and setDefaultSorting writes them back; colour and sprite
 * aren't recorded.
 */
#include "ui/spare/SpriteRendererSet.h"

namespace game {

DESCRIBE(SpriteRendererSet) {
    d.base<Scriptlet>();
    d.field("spriteRendereres", &SpriteRendererSet::spriteRendereres);
}

void SpriteRendererSet::onCreate() {
    // Renderers that join the list later have no record, so setDefaultSorting leaves them as they
    // are.
    for (auto& one : spriteRendereres)
        if (one) defaults_.push_back({one, one->sortingLayer, one->sortingOrder});
}

void SpriteRendererSet::setColor(const Colour& colour) {
    for (auto& one : spriteRendereres)
        if (one) one->colour = colour;
}

void SpriteRendererSet::setSprite(const Ref<Sprite>& sprite) {
    for (auto& one : spriteRendereres)
        if (one) one->sprite = sprite;
}

void SpriteRendererSet::setSortingLayer(const std::string& name) {
    for (auto& one : spriteRendereres)
        if (one) one->sortingLayer = name;
}

void SpriteRendererSet::setOrderInLayer(int order) {
    for (auto& one : spriteRendereres)
        if (one) one->sortingOrder = order;
}

void SpriteRendererSet::increaseOrderInLayer(int change) {
    // Keeps the distances between the renderers: orders 1 and 3 raised by 10 become 11 and 13,
    // where setOrderInLayer would make them equal.
    for (auto& one : spriteRendereres)
        if (one) one->sortingOrder += change;
}

void SpriteRendererSet::setDefaultSorting() {
    // The records hold their own references, so a renderer since taken off the list is reset too.
    for (auto& [renderer, layer, order] : defaults_)
        if (renderer) renderer->sortingLayer = layer, renderer->sortingOrder = order;
}

int SpriteRendererSet::calcMinOrderInLayer() const {
    // For an empty list min_element gives the end, which mustn't be read, hence the throw.
    if (spriteRendereres.empty()) throw Error("_spriteRendereres.Count <= 0");
    return (*std::ranges::min_element(spriteRendereres, {}, [](auto& one) { return one->sortingOrder; }))
        ->sortingOrder;
}

int SpriteRendererSet::calcMaxOrderInLayer() const {
    if (spriteRendereres.empty()) throw Error("_spriteRendereres.Count <= 0");
    // Finds the renderer by its order, then reads that order from it: 2, 7 and 5 give 7.
    return (*std::ranges::max_element(spriteRendereres, {}, [](auto& one) { return one->sortingOrder; }))
        ->sortingOrder;
}

}
