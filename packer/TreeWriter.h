// Packs the nodes of a blueprint or scene in the form that engine/scene/TreeReader.h reads.
#pragma once

#include "packer/FieldWriter.h"
#include "packer/Tree.h"

namespace packer {

class TreeWriter : private FieldWriter {
public:
    TreeWriter(Work& work, Tree& top) : FieldWriter(work) { count(top); }
    Data write(const Tree& node, int layer = 0); // `layer`: the parent's

private:
    void error(const Place& place, const std::string& text) const override;
    Data reference(const Source& path, const Type& wanted) override;
    Data receiver(const Source& path, const std::string& operation) override;

    void count(Tree& node);
    int layerNamed(const Source& name);
    Data writePart(const Tree::Part& part);
    // The node that a path leads to from the present part; null with a message when it leads nowhere.
    const Tree* follow(const Source& path, std::string_view steps) const;
    std::string whereInstead(const Tree& node, const std::string& operation) const;
    Data firstPart(const Tree& node, const std::function<bool(const Type&)>& fits);

    int nodes_ = 0;
    const Tree* node_ = nullptr; // being written
    const Tree* top_ = nullptr;  // where its paths start with /
};

}
