// A node as authors describe it, with the templates that it uses laid out.
#pragma once

#include "packer/Work.h"

namespace packer {

class Tree {
public:
    // A field's value; paths that start with / start at the top of the file that it stands in.
    struct Field {
        std::string name;
        Place place;
        Source value;
        const Tree* top;
    };
    struct Part {
        std::string type;
        Place place;
        std::vector<Field> fields;
    };

    // The top node of a blueprint, or a nameless one above the nodes of a scene.
    static std::unique_ptr<Tree> ofBlueprint(Work& work, const Source& file);
    static std::unique_ptr<Tree> ofScene(Work& work, const Source& file);

    const Tree* child(std::string_view name) const; // null when there is none
    std::string path() const;                       // for messages: Popup_Win/Next

    Place place;
    std::string name;
    const Tree* parent = nullptr;
    std::vector<Part> parts;
    std::vector<std::unique_ptr<Tree>> children;
    std::map<std::string, Source> settings; // layer, tag, active, position, rotation, scale
    bool isNode = true;                     // false: the top of a scene
    int number = 0;                         // in the order in which nodes are read

private:
    struct Reader;
};

}
