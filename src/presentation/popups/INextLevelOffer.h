// Whether a won level leads straight on to the next one, or back to the island first. The story knows; without it there
// is always a next one.
#pragma once

namespace game {

class INextLevelOffer {
public:
    virtual ~INextLevelOffer() = default;

    virtual bool isNextLevelOffered() const = 0;
    virtual int callingTasks() const = 0; // on the island, that can be paid or looked at
};

}
