// The root of all classes that can be told apart at run time: objects of the engine and models of the game.
#pragma once

namespace engine {

template<class T> class Describe; // what a class tells the type registry; see Type.h

class Described {
public:
    virtual ~Described() = default;
};

}
