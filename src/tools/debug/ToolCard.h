// The card around a tool. Its title is the name of the tool's node.
#pragma once

#include "core/game.h"
#include "engine/ui/Label.h"

namespace game {

class ToolCard : public Scriptlet {
public:
    Ref<Label> title;
    Ref<SceneNode> place; // where the tool goes

    void put(const Ref<SceneNode>& blueprint);
    int rows() const { return rows_; }
    static void describe(Describe<ToolCard>&);

private:
    int rows_ = 0;
};

}
