// A block that counts down until it acts. Its picture shows the number, anew whenever BlockDataChanged is raised.
#pragma once

namespace game {

class ICountdown {
public:
    virtual ~ICountdown() = default;
    virtual int CountdownValue() const = 0;
};

}
