// Builds the node trees of blueprints and scenes from packed data: all nodes and components first, then all fields
// with their references, then the onLoaded hooks. The trees are blueprints; no other hook has run.
//
// A reference into the trees is a list: the number of the node, and of the component if it means one. Nodes are
// numbered in the order of make(), depth first.
#pragma once

#include "engine/assets/FieldReader.h"
#include "engine/scene/SceneNode.h"

namespace engine {

class TreeReader : private FieldReader {
public:
    explicit TreeReader(Bundle& home) : FieldReader(home) {}

    SceneNode* make(const Data& node, SceneNode* parent = nullptr); // `node` must live until fill()
    void fill();

private:
    struct Part {
        Scriptlet* made; // null for a class that this version doesn't know
        const Data* fields;
    };
    struct Node {
        SceneNode* made;
        size_t firstPart;
    };
    Object* find(const Data& reference, const Type& wanted) const override;

    std::vector<Node> nodes_;
    std::vector<Part> parts_;
};

}
