// A disk that fails when the test says so: for this program all calls that change files below one folder go through here.
//
//   FaultyDisk::watch(folder);
//   FaultyDisk::then = FaultyDisk::Fault::PowerCut;
//   FaultyDisk::callsLeft = 7; // so many calls still work
//
// After a power cut the folder holds only what had been synced: of a file its text, of a folder which files it has.
#pragma once

#include <filesystem>

namespace game {

class FaultyDisk {
public:
    enum class Fault {
        None,
        Full,
        ReadOnly,
        Kill,     // ends the process
        PowerCut, // likewise
    };

    static void watch(const std::filesystem::path& folder); // and forgets all that was there before
    static inline std::atomic<Fault> then = Fault::None;
    static inline std::atomic<int> callsLeft = 0;
    static inline std::atomic<int> calls = 0;       // so far
    static inline std::function<void()> beforeCall; // sees the folder as a kill at this moment would leave it

    [[noreturn]] static void cutPower();
};

}
