// The root of all classes that can be told apart at run time: objects of the engine and models of the game.
#pragma once

namespace engine {

class Described {
public:
    virtual ~Described() = default;
};

}
