// A jointed figure as its drawing has it: a group for each view, named front, side and so on; in it a group for each
// bone (front.head), placed at its joint, with its pictures. Those that take turns have a name (front.eyes.shut).
//
// The order in the file is the order of drawing. Where that parts a bone from its parent, data-parent names it.
#pragma once

#include "engine/base/Vec2.h"
#include "packer/Work.h"

namespace packer {

class Doll {
public:
    Doll(Work& work, const std::string& file);

    struct Picture {
        std::string name; // front/eyes/shut
        std::string svg;  // a drawing of its own, around the joint
    };
    struct Bone {
        std::string name, parent; // the bones of a view have none
        engine::Vec2 joint;       // from the parent's, in units of the drawing, y down
        int order = 0;
        std::vector<std::pair<std::string, size_t>> looks = {}; // with the number of the picture
    };
    std::vector<Picture> pictures;
    std::vector<std::pair<std::string, std::vector<Bone>>> views;

    const Bone* find(std::string_view name) const;   // in any view
    std::string path(const std::string& name) const; // from its view: body/torso/head
    bool shows(const std::string& name, const std::string& look) const;

    // What its hands can hold: the pictures hand_….svg beside it. From a rod hangs a line: the rod's drawing says
    // data-hangs="line 104 58", the line's picture and where it begins.
    struct Thing {
        std::string name;
        std::string hanging = {}; // empty: nothing
        engine::Vec2 at = {};
    };
    static std::vector<Thing> things(Work& work, const std::string& folder);

    static constexpr double unitsPerWorld = 200; // a unit is half a pixel

private:
    struct Reader;
};

// The blueprint that a doll stands for, as an author would write it.
Source readDoll(Work& work, const std::string& file);

}
