// Throws the ice cubes of coolers, each onto the first block that can take one. While there is none a cube waits for the
// board to come to rest, also when its cooler is gone by then. Found through the scene's registry.
#pragma once

#include "level/board/RestRule.h"

namespace game {

class IceCubes : public RestRule {
public:
    void throwFrom(Vec3 place);

    static void describe(Describe<IceCubes>&);

protected:
    bool isAwake() const override { return !waiting_.empty(); }
    double act() override;

private:
    double tryThrow(Vec3 from) const; // gives the seconds until it lands; 0: nothing can take it

    std::vector<Vec3> waiting_; // where they come from
};

}
