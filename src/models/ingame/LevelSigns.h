// What the signs in the pictures of a level's text stand for, unless its legend says otherwise.
#pragma once

namespace game {

class LevelSigns {
public:
    using Stack = std::vector<std::string>; // names of elements, from the outside in

    static const std::map<char, Stack> board, ground;
    static constexpr char none = '-', empty = '.'; // no position; nothing on it
};

}
