// Runs the routines that were started on components: those that wait for a frame, a time or a condition in the
// routine pass, in order of their start, and those that wait for the end of the frame there.
#pragma once

#include "engine/base/Steplet.h"

namespace engine {

class Scriptlet;

class Routines {
public:
    Routines();
    ~Routines();

    void start(Scriptlet& host, const Steplet& routine, LifeRef<Object> life, bool hasLife);
    void stop(const Steplet& routine);
    void stopAll(Scriptlet& host);
    void endLives(); // stops those whose life is over

    void run();
    void runEndOfFrame();

private:
    struct Run;
    using Runs = std::vector<std::shared_ptr<Run>>;

    void proceed(Run& run);
    bool goesOn(Run& run, const Value& yielded);
    void end(Run& run);
    template<class Filter> void stopWhere(Filter filter);

    Runs runs_;
    int awaiting_ = 0; // runs that wait for the end of another
};

}
