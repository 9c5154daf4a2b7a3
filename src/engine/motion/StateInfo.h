// A state that an animator is in. Without one, the name is empty.
#pragma once

namespace engine {

struct StateInfo {
    std::string name; // with its groups: "IdleSubtree.BaseIdle"
    int hash = 0;
    double length = 0; // seconds
    double time = 0;   // how far it has got, in lengths (in seconds where the length is 0); grows beyond 1
    bool loops = false;

    bool is(std::string_view fullName) const { return name == fullName; }
};

}
