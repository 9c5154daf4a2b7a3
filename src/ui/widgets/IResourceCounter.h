#pragma once

namespace game {

// Where an amount of the player's is seen. Whoever pays a reward and then lets it fly there freezes it first.
class IResourceCounter {
public:
    virtual ~IResourceCounter() = default;
    virtual void freeze() = 0;     // shows what is there now until it is unfrozen
    virtual double unfreeze() = 0; // seconds that counting to the present amount takes; 0 when it wasn't frozen
};

}
