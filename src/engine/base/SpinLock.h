// A lock of one byte for sections of a few instructions.
#pragma once

namespace engine {

class SpinLock {
public:
    void lock() {
        while (taken_.test_and_set(std::memory_order_acquire)) letOthersRun();
    }
    void unlock() { taken_.clear(std::memory_order_release); }

private:
    static void letOthersRun();

    std::atomic_flag taken_;
};

}
