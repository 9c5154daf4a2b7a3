// Small pictures with their amounts, side by side about the middle of its node. Each takes the room that its letters need, and
// all are smaller where the row would be too long.
#pragma once

#include "goods/views/ResourceViewFactoryMap.h"

namespace game {

class GoodsRow : public Scriptlet {
public:
    Ref<ResourceViewFactoryMap> resourceViewFactoryMap; // a template will do
    float room = 250;                                   // its width at most
    float iconSize = 40, letterSize = 28, spacing = 16;
    std::string labelTemplate; // in place of that of the views

    float show(const UDModifications& goods); // gives its width

    static void describe(Describe<GoodsRow>&);

private:
    float arrange(VexelUIResourceView& view) const;

    ResourceViewFactoryMap::Views shown_;
};

}
