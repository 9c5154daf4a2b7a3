// How long the calling thread has been at work. Other threads and programs don't count.
#pragma once

namespace game {

inline double mainThreadSeconds() {
    timespec time;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) + double(time.tv_nsec) * 1e-9;
}

}
