// Base of acts that lead elsewhere: whoever talks stops, and windows close. The next act waits until the game has arrived.
#pragma once

#include "core/acts/Act.h"
#include "engine/base/Steplet.h"

namespace game {

class JourneyAct : public Act, public std::enable_shared_from_this<JourneyAct> {
public:
    std::string obstacle() const override; // empty: a level or the island is there
    void begin() override;
    int reaching() const override { return way_.isRunning() || !failure_.empty() ? endless : 0; }
    void step(int frame) override;
    static void describe(Describe<JourneyAct>&);

protected:
    using Act::Act;

    virtual void check() {}   // throws an Error when it can't be done at all
    virtual Steplet go() = 0; // nothing stands in the way now
    // Only the way has shown that it can't be done.
    void fail(std::string reason) { failure_ = std::move(reason); }

private:
    static Steplet travel(std::shared_ptr<JourneyAct> act); // who began it need not keep it

    Steplet way_;
    std::string failure_;
};

}
