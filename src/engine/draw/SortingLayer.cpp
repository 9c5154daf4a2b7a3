/*
 * Looks up a layer's number by its name and back in Layers.
 */
#include "engine/draw/SortingLayer.h"

#include "engine/base/Log.h"
#include "engine/scene/Layers.h"

namespace engine {

SortingLayer::SortingLayer(std::string_view name) : number_(Layers::findSorting(name)) {
    // Negative means not found; 0 then stands in.
    if (number_ >= 0) return;
    Log::warning("there is no sorting layer " + std::string(name));
    number_ = 0;
}

std::string SortingLayer::name() const { return Layers::sortingName(number_); }

}
