// A block that counts down until it acts. Its picture shows the number, anew whenever blockDataChanged is raised.
#pragma once

namespace game {

class ICountdown {
public:
    virtual ~ICountdown() = default;
    virtual int countdownValue() const = 0;
};

}
